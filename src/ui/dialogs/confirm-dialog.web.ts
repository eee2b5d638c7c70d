/*
 * Builds a modal `dialog` element for each question and settles the promise from its `close`
 * event. The buttons don't answer themselves: they close the dialog with a return value, so that a
 * button and Escape end in the same handler, which removes the element and answers.
 */
import { colors } from '@/ui/tokens/colors';
import type { ConfirmDialog } from './confirm-dialog.types';

/**
 * Keyed by tag name, so `element` accepts only tags that have a style here.
 */
const LOOKS = {
  dialog: `width: min(312px, 80vw); padding: 24px 24px 12px; border: 0; border-radius: 28px;
    font: 14px/20px Roboto, system-ui, sans-serif; background: ${colors.raised}; color: ${colors.muted};
    box-shadow: 0 0 0 100vmax ${colors.scrim}; text-align: right`,
  h2: `margin: 0 0 14px; font: 500 20px/26px Roboto, system-ui, sans-serif; color: ${colors.fg}; text-align: left`,
  p: 'margin: 0 0 14px; text-align: left; white-space: pre-line',
  button: `min-height: 44px; padding: 0 12px; border: 0; border-radius: 22px; background: none; cursor: pointer;
    font: inherit; font-weight: 600; color: ${colors.accent}`,
};

/** Styled like Android's dialog: the browser's own `confirm` can't name its buttons. */
export const confirmDialog: ConfirmDialog = ({ title, message, accept, cancel }) =>
  new Promise((answer) => {
    const dialog = element('dialog', '');
    const choice = (label: string, value: string) =>
      Object.assign(element('button', label), { onclick: () => dialog.close(value) });
    // Cancel comes first and so gets the initial focus from `showModal`: pressing Enter at once
    // declines.
    dialog.append(element('h2', title), element('p', message), choice(cancel, ''), choice(accept, 'accept'));
    Object.assign(dialog, { role: 'alertdialog', ariaLabel: title });
    // Escape must close the dialog alone, not also the sheet under it.
    for (const type of ['keydown', 'keyup'])
      dialog.addEventListener(type, (event) => event.stopPropagation());
    dialog.addEventListener('close', () => {
      dialog.remove();
      // Escape sets no return value, so it stays empty, as with cancel, and the answer is false.
      answer(dialog.returnValue === 'accept');
    });
    document.body.append(dialog);
    // Throws on an element outside the document, hence the append before it.
    dialog.showModal();
  });

function element<Tag extends keyof typeof LOOKS>(tag: Tag, text: string): HTMLElementTagNameMap[Tag] {
  const made = document.createElement(tag);
  made.style.cssText = LOOKS[tag];
  made.textContent = text;
  return made;
}

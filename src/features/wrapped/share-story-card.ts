import type { RefObject } from 'react';
import { type Logger, orNull } from '@/core/base';
import { captureView, type DrawnView, sharing } from '@/platform';

const TITLE = 'Partager mon année Ivro';

/** Shares the card as a picture, or else the message. Rejects only when the message can't be shared either. */
export async function shareStoryCard(
  card: RefObject<DrawnView | null>,
  message: string,
  logger: Logger,
): Promise<'image' | 'text'> {
  if (await orNull(() => sharePicture(card.current), logger, 'story_picture_not_shared')) return 'image';
  await sharing.shareText(message, TITLE);
  return 'text';
}

async function sharePicture(view: DrawnView | null): Promise<boolean> {
  if (!view || !(await sharing.canShareFiles())) return false;
  const content = await captureView(view);
  await sharing.shareFile({ name: 'mon-annee-ivro.png', type: 'image/png', content, title: TITLE });
  return true;
}

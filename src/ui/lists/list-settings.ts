import { ListCell } from './ListCell';

export const LIST_SETTINGS = {
  CellRendererComponent: ListCell,
  scrollEventThrottle: 64,
  // The phone's default. The browser's is twice that, and renders screens that nobody has scrolled to.
  drawDistance: 250,
  keyboardShouldPersistTaps: 'handled',
  // Left on, the list would follow its old first item and hide the new ones put before it.
  maintainVisibleContentPosition: { disabled: true },
} as const;

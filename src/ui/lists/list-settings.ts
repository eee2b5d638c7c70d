export const LIST_SETTINGS = {
  scrollEventThrottle: 64,
  keyboardShouldPersistTaps: 'handled',
  // Left on, the list would follow its old first item and hide the new ones put before it.
  maintainVisibleContentPosition: { disabled: true },
} as const;

export { Opener } from './Opener';
export { ShortcutsSettings } from './ShortcutsSettings';

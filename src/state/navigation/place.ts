import { createValueStore } from '@/state/stores/value-store';

/** The path of the page in front, for what runs outside React. */
export const place = createValueStore('/');

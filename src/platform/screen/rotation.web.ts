import type * as Phone from './rotation';

/** A browser's page already follows its window. */
export const turnWithPhone: typeof Phone.turnWithPhone = () => () => undefined;

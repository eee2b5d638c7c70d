import { createContext } from 'react';

/** The system's font size setting, as `LayoutProvider` reads it. A listener in every text would be too many. */
export const FontScaleContext = createContext(1);

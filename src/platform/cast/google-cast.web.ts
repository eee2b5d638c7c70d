import type { GoogleCast } from './google-cast.types';

// Merely importing the Cast module blanks a browser's page.
export const googleCast: GoogleCast = { createGoogleCastPort: () => null, GoogleCastButton: null };

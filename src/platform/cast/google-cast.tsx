/*
 * Provides the Cast port and button on the phone. The port is built only if the app holds the
 * native session manager; otherwise callers get null and must do without casting.
 */
import { NativeModules } from 'react-native';
import { CastButton, CastContext, RemoteMediaClient } from 'react-native-google-cast';
import type { CastButtonProps, GoogleCast } from './google-cast.types';
import { GoogleCastPort } from './google-cast-port';

const BUTTON_SIZE = 44;

export const googleCast: GoogleCast = {
  createGoogleCastPort: (logger) =>
    googleCastAvailable() ? new GoogleCastPort(CastContext, new RemoteMediaClient(), logger) : null,
  GoogleCastButton,
};

function googleCastAvailable(): boolean {
  // A module the app lacks reads as undefined here, which gives false.
  return Boolean(NativeModules.RNGCSessionManager);
}

/** A tap opens the system's list of receivers. */
function GoogleCastButton({ tint, accessibilityLabel }: CastButtonProps) {
  return (
    <CastButton
      accessibilityLabel={accessibilityLabel}
      style={{ width: BUTTON_SIZE, height: BUTTON_SIZE, tintColor: tint }}
    />
  );
}

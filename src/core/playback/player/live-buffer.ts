export type LiveBuffer = {
  /** Media held ahead of the playing position. */
  forwardSeconds: number;
  /** Media needed before playback starts or goes on after a stall. */
  resumeSeconds: number;
  startupSeconds: number;
  hlsMaxSeconds: number;
  backSeconds: number;
};

export const LIVE_BUFFER: LiveBuffer = {
  forwardSeconds: 30,
  resumeSeconds: 5,
  startupSeconds: 6,
  hlsMaxSeconds: 40,
  backSeconds: 30,
};

export type SystemBufferOptions = {
  preferredForwardBufferDuration: number;
  minBufferForPlayback: number;
  waitsToMinimizeStalling: boolean;
  prioritizeTimeOverSizeThreshold: boolean;
  maxBufferBytes: number;
};

export function systemBufferOptions(buffer: LiveBuffer): SystemBufferOptions {
  return {
    preferredForwardBufferDuration: buffer.forwardSeconds,
    minBufferForPlayback: buffer.resumeSeconds,
    waitsToMinimizeStalling: true,
    prioritizeTimeOverSizeThreshold: true,
    // Zero leaves the size of the buffer to the player.
    maxBufferBytes: 0,
  };
}

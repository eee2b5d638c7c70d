export type AppRestart = {
  /** True once the phone's clock shows another time: the script engine keeps the time zone it started with. */
  isDue(): boolean;
  /** Starts the app's scripts anew, to open `route`. */
  run(route: string): Promise<void>;
  /** Whether a restart began this run. Android then hands out once more what had launched the app. */
  hasHappened(): boolean;
  /** The route that the restart was to open; null when asked again, and after any other start. */
  takeRoute(): string | null;
};

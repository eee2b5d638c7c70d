import type { HostPlatform } from '@/platform';

/** Addresses of the stand-in servers. */
export type World = {
  password: string;
  clipBytes: number;
  mp4: string;
  hls: string;
  ts: string;
  missingMp4: string;
  missingTs: string;
  redirected: string;
  ignoringRanges: string;
  stalled: string;
  cut: string;
  unreachable: string;
  image: string;
  hugeImage: string;
  page: string;
};

/** What every host must do. It returns plain data, which can leave a browser's page to be compared. */
export type Scenario = {
  title: string;
  run(platform: HostPlatform, world: World): Promise<unknown>;
  expected: unknown;
};

export function failureOf(work: Promise<unknown>): Promise<string | null> {
  return work.then(() => null, String);
}

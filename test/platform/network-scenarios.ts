/*
 * Tries a host's HTTP and download adapters against the test servers and reduces what happens to
 * plain values that must equal `expected`. The HTTP scenarios only send requests, while the
 * download ones write to the host's storage under fixed names. Awaited steps build on each other,
 * so their order matters.
 */
import type { DownloadAdapters } from '@/core/downloads';
import type { HostPlatform } from '@/platform';
import { failureOf, type Scenario } from './scenario';

export const NETWORK_SCENARIOS: Scenario[] = [
  {
    title: 'a request keeps its range through a redirect, or stops at the redirect when told to',
    async run({ adapters: { http } }, { redirected }) {
      // A range includes both its ends, so this asks for four bytes. In an MP4 they spell `ftyp`,
      // and getting just them with status 206 shows that the header survived the redirect.
      const followed = await http.get(redirected, { headers: { Range: 'bytes=4-7' } });
      const stopped = await http.get(redirected, { redirect: 'manual' });
      return [
        [followed.status, await followed.text(), followed.url.endsWith('&redirected=1')],
        [stopped.status, stopped.header('location') === followed.url],
      ];
    },
    expected: [
      [206, 'ftyp', true],
      [302, true],
    ],
  },
  {
    title: 'a refusal is an answer; no server, a cut body and an abort are failures',
    async run({ adapters: { http } }, { missingMp4, unreachable, cut, stalled }) {
      const stop = new AbortController();
      const silent = await http.get(stalled, { signal: stop.signal });
      // The body of `silent` never comes, so awaiting here would hang. All three reads are started
      // first, with their rejections already caught, and the abort then ends the last one.
      const failures = [
        failureOf(http.get(unreachable)),
        failureOf(http.get(cut).then((answer) => answer.bytes())),
        failureOf(silent.bytes()),
      ];
      stop.abort();
      return [(await http.get(missingMp4)).status, ...(await Promise.all(failures)).map(Boolean)];
    },
    expected: [404, true, true, true],
  },
  {
    title: 'a download keeps what it got, goes on from there, and starts over when ranges are ignored',
    async run(platform, { cut, image, mp4, ignoringRanges, clipBytes }) {
      const { files, transport } = downloadsOf(platform);
      const transfer = async (url: string) => {
        const resumeFrom = (await files.size('film.mp4')) ?? 0;
        const { signal } = new AbortController();
        const request = { url, headers: null, path: files.pathOf('film.mp4'), resumeFrom, signal };
        const { outcome, bytesDone } = await transport.run({ ...request, onProgress() {} });
        const size = (await files.size('film.mp4')) ?? 0;
        // `bytesDone` has to count the bytes resumed from as well, since it is compared with the
        // size of the whole file.
        return { outcome, isCounted: size === bytesDone, isWhole: size === clipBytes };
      };
      const afterCut = await transfer(cut);
      // How much of a cut body arrives is a matter of luck; this beginning is certain.
      await files.saveImage(image, 'film.mp4');
      // The transfers run one after another: the first resumes after the image's 1234 bytes, the
      // second finds a whole film and must start over. Only sizes are compared, so the image can
      // pass for the film's beginning.
      return [afterCut, await transfer(mp4), await transfer(ignoringRanges), await files.list()];
    },
    expected: [
      { outcome: 'failed', isCounted: true, isWhole: false },
      { outcome: 'complete', isCounted: true, isWhole: true },
      { outcome: 'complete', isCounted: true, isWhole: true },
      ['film.mp4'],
    ],
  },
  {
    title: 'only a small image from the web is saved, and a refused one leaves the file as it was',
    async run(platform, { image, hugeImage, page, missingMp4 }) {
      const { files } = downloadsOf(platform);
      const saved = [];
      // The good image comes first, so the final size of 1234 shows that none of the four refusals
      // touched it.
      for (const url of [image, hugeImage, page, missingMp4, 'data:image/png;base64,AAAA']) {
        saved.push(await files.saveImage(url, 'art.jpg'));
      }
      const size = await files.size('art.jpg');
      await files.remove('art.jpg');
      // Removing a file that is already gone must not fail.
      await files.remove('art.jpg');
      return { saved, size, sizeOnceRemoved: await files.size('art.jpg') };
    },
    expected: { saved: [true, false, false, false, false], size: 1234, sizeOnceRemoved: null },
  },
];

function downloadsOf({ adapters: { downloads } }: HostPlatform): DownloadAdapters {
  if (!downloads) throw new Error('This host has no downloads');
  return downloads;
}

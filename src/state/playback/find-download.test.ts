/*
 * Checks where the downloaded file ends up among an episode's variants, depending on the route to
 * the television.
 */
import { requestOf, variantAt } from '@test/support/test-player';
import { expect, test } from 'vitest';
import { LOCAL_SOURCE_ID } from '@/core/base';
import type { TvRoute } from '@/platform';
import { findDownloadWith } from './find-download';

test.each<[string, TvRoute, string[]]>([
  ['first on the phone', { kind: 'here', blocked: null }, ['file.mp4', 'a.mp4', 'b.mp4']],
  ['last while a television plays', { kind: 'cast', device: 'Salon' }, ['a.mp4', 'b.mp4', 'file.mp4']],
])('a downloaded episode comes %s', async (_, route, expected) => {
  // The stub puts the file first, so the "here" case expects that order untouched, while casting
  // must move the file behind a and b, which keep their order.
  const findDownload = findDownloadWith({
    downloads: {
      localRequest: async (request) => ({
        ...request,
        variants: [variantAt('file.mp4', LOCAL_SOURCE_ID), ...request.variants],
      }),
    },
    tv: { route: () => route },
  });
  const { variants } = await findDownload(requestOf('series-episode', 'e2', 'a.mp4', 'b.mp4'));
  expect(variants.map(({ id }) => id)).toEqual(expected);
});

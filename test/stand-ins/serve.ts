import { bundledInput } from '@test/support/run-bundled';
import { type StandInOptions, startStandIns } from './server';

const standIns = await startStandIns(bundledInput<StandInOptions>());
process.on('disconnect', () => process.exit());
process.send?.({
  url: standIns.url,
  username: standIns.username,
  password: standIns.password,
  playlistUrl: standIns.playlistUrl(),
  guideUrl: standIns.guideUrl(),
  gzipGuideUrl: standIns.guideUrl({ gzip: true }),
});

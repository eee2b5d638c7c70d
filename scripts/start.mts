import { buildWeb } from '@host/build';
import { startHostServer } from '@host/server';
import { startStandIns } from '@test/stand-ins';

// Fixed, because the browser keeps the app's data per port, and the app the sample's address.
const APP_PORT = Number(process.env.PORT ?? 4310);
const SAMPLE_PORT = APP_PORT + 1;

try {
  const root = await buildWeb({ onBuild: () => console.log('Building Ivro…') });
  const app = await startHostServer({ root, port: APP_PORT });
  const sample = await startStandIns({ entries: 2000, port: SAMPLE_PORT });
  console.log(
    `\n  Ivro             ${app.url}\n  Sample playlist  ${sample.playlistUrl()}\n\nCtrl+C stops both.`,
  );
} catch (error) {
  if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
  console.error(`Port ${APP_PORT} or ${SAMPLE_PORT} is taken. Is Ivro running already? PORT=… picks others.`);
  process.exit(1);
}

import { createLogger, createMemorySink, systemTimers } from '@/core/base';
import { createIvroServices, type PlatformAdapters } from '@/core/services';
import { createTestPlatform } from './test-platform';

/** Every service, wired as in the app, over an empty database. */
export async function openTestServices(overrides: Partial<PlatformAdapters> = {}) {
  const { sink, records: logs } = createMemorySink();
  const { adapters } = createTestPlatform(systemTimers, { logger: createLogger(sink), ...overrides });
  const services = await createIvroServices(adapters);
  // Keeps the examination of languages from changing the library behind a test's back.
  services.importer.setAppActive(false);
  return { ...services, logs };
}

/*
 * Builds the AI services around one shared CloudAi client, which the search link, the assistant
 * and any embedder all use.
 */
import { CloudSearchLink } from './assistant/cloud-search-link';
import { CloudflareEmbedder } from './assistant/cloudflare-embedder';
import type { SemanticSearch } from './assistant/semantic-search';
import { WatchAssistant } from './assistant/watch-assistant';
import { CloudAi, type CloudAiDeps } from './client/cloud-ai';

export type CloudAiServices = { cloudAi: CloudAi; cloudSearch: CloudSearchLink; assistant: WatchAssistant };

export function createCloudAiServices(deps: CloudAiDeps & { search: SemanticSearch }): CloudAiServices {
  const { search, now, sleep, logger } = deps;
  const ai = new CloudAi(deps);
  // Passed on as a factory, so no embedder is built here; each call makes a new one on the same
  // client.
  const createEmbedder = () => new CloudflareEmbedder({ ai, now, sleep });
  return {
    cloudAi: ai,
    cloudSearch: new CloudSearchLink({ search, ai, createEmbedder, logger }),
    assistant: new WatchAssistant({ search, ai }),
  };
}

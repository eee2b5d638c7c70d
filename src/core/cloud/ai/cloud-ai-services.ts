import type { SemanticSearch } from '@/core/search';
import { CloudAi, type CloudAiDeps } from './client/cloud-ai';
import { CloudSearchLink } from './search/cloud-search-link';
import { CloudflareEmbedder } from './search/cloudflare-embedder';
import { WatchAssistant } from './search/watch-assistant';

export type CloudAiServices = { cloudAi: CloudAi; cloudSearch: CloudSearchLink; assistant: WatchAssistant };

export function createCloudAiServices(deps: CloudAiDeps & { search: SemanticSearch }): CloudAiServices {
  const { search, now, sleep, logger } = deps;
  const ai = new CloudAi(deps);
  const createEmbedder = () => new CloudflareEmbedder({ ai, now, sleep });
  return {
    cloudAi: ai,
    cloudSearch: new CloudSearchLink({ search, ai, createEmbedder, logger }),
    assistant: new WatchAssistant({ search, ai }),
  };
}

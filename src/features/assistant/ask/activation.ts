import type { AiConfig } from '@/core/cloud';
import type { IvroServices } from '@/core/services';

export type AssistantOffer = 'hidden' | 'activate' | 'ask';

type ActivationServices = {
  cloudAi: Pick<IvroServices['cloudAi'], 'setEnabled'>;
  cloudSearch: Pick<IvroServices['cloudSearch'], 'sync' | 'index'>;
};

export function assistantOffer(config: Pick<AiConfig, 'hasKey' | 'enabled'> | undefined): AssistantOffer {
  if (!config?.hasKey) return 'hidden';
  return config.enabled ? 'ask' : 'activate';
}

/** All or nothing: an AI left on behind a sheet that still offers "Activer" would send titles unnoticed. */
export async function activateAi({ cloudAi, cloudSearch }: ActivationServices): Promise<void> {
  try {
    await cloudAi.setEnabled(true);
    await cloudSearch.sync();
  } catch (error) {
    await cloudAi.setEnabled(false);
    throw error;
  }
  void cloudSearch.index();
}

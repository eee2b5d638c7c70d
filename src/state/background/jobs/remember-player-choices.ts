/*
 * Binds the player's memory to the key-value store; the binding's result ends the job.
 */
import { bindPlayerMemory } from '@/core/playback';
import type { Job } from '@/state/background/job';

export const rememberPlayerChoices: Job = ({ player, services, logger }) =>
  bindPlayerMemory(player, services.store.kv, logger);

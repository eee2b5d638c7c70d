/*
 * Declares what the picks code needs from its host, with the optional parts falling back to
 * defaults where they are used.
 */
import type { Clock, Logger } from '@/core/base';
import type { NotificationPort, QuietHours } from '@/core/device';
import type { KeyValueRepository } from '@/core/store';
import type { PicksClient } from './picks-client';
import type { LocalTime } from './rules/result-alert';

export type PicksDeps = LocalTime & {
  client: PicksClient;
  kv: Pick<KeyValueRepository, 'get' | 'set' | 'update'>;
  now?: Clock;
  /** Without it, no result alert is planned. */
  notifications?: NotificationPort;
  quietHours?: () => Promise<QuietHours>;
  newPlayerId?: () => string;
  logger?: Logger;
};

/**
 * The same dependencies once the clock is settled, so helpers needn't choose one.
 */
export type PicksContext = PicksDeps & { now: Clock };

/*
 * Gives each `IvroServices` object one `ZapService`, built on first use and held weakly, so that
 * it can go when the services do.
 */
import { ZapService } from '@/core/playback';
import type { IvroServices } from '@/core/services';

const zapServices = new WeakMap<IvroServices, ZapService>();

export function zapServiceFor(services: IvroServices): ZapService {
  const { library, interests, store } = services;
  const service =
    zapServices.get(services) ??
    new ZapService({ library, interests, reliability: (ids) => store.library.channelReliability(ids) });
  zapServices.set(services, service);
  return service;
}

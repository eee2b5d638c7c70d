import type { ResumeTarget } from '@/core/playback';
import { type AppContext, door } from '@/state';
import type { Toast } from '@/ui';

const NOTHING_TO_RESUME = 'Rien à reprendre pour l’instant : lancez une chaîne, un film ou une série.';

export type Shortcut = { chaine?: string; reprendre?: string };

export type OpenerDeps = Pick<AppContext, 'services' | 'playChannel' | 'playVod'> & {
  replace(route: string): void;
  toast: Toast;
  /** False once the user has left the opener, or another link has taken its place. */
  isWanted(): boolean;
};

/** Leaves the opener for the screen that shows the result. */
export async function openShortcut({ chaine, reprendre }: Shortcut, deps: OpenerDeps): Promise<void> {
  if (chaine !== undefined) await openChannel(chaine, deps);
  else if (reprendre) await openResume(deps);
  else deps.replace('/');
}

async function openChannel(
  name: string,
  { services, playChannel, replace, toast, isWanted }: OpenerDeps,
): Promise<void> {
  const found = await services.shortcuts.resolveChannel(name);
  if (!isWanted()) return;
  if (found.kind === 'channel') {
    replace('/live');
    void playChannel(found.channel);
    return;
  }
  const route = found.query ? `/search?q=${encodeURIComponent(found.query)}` : '/search';
  door.announce(route);
  replace(route);
  if (found.query) toast(`Aucune chaîne ne s’appelle « ${found.query} » : voici la recherche.`);
}

async function openResume(deps: OpenerDeps): Promise<void> {
  const target = await deps.services.shortcuts.resume();
  if (!deps.isWanted()) return;
  if (!target) deps.replace('/');
  if (!target || !(await resumeTarget(target, deps))) deps.toast(NOTHING_TO_RESUME);
}

async function resumeTarget(
  target: ResumeTarget,
  { services, playChannel, playVod, replace }: OpenerDeps,
): Promise<boolean> {
  switch (target.kind) {
    case 'live': {
      const channel = await services.library.channel(target.channelId);
      replace(channel ? '/live' : '/');
      if (channel) void playChannel(channel);
      return channel !== null;
    }
    case 'movie':
      replace(`/movie/${encodeURIComponent(target.id)}`);
      return playVod(services.vod.movieRequest(target.id));
    case 'episode':
      replace(`/serie/${encodeURIComponent(target.seriesId)}`);
      return playVod(services.vod.episodeRequest(target.seriesId, target.season, target.episode));
  }
}

import type { Logger } from '@/core/base';
import type { LibraryService } from '@/core/library';
import { isRestorableRoute, routeToRestore } from './route-restore';

type RouteKeeperDeps = {
  library: Pick<LibraryService, 'session' | 'saveSession'>;
  door: { readonly wasUsed: boolean };
  replace(route: string): void;
  logger?: Logger;
};

/** Restores the last route on the first path it sees, and saves the later ones. */
export class RouteKeeper {
  private path: string | null = null;
  private hasMoved = false;

  constructor(private readonly deps: RouteKeeperDeps) {}

  /** Never rejects: a route that can't be saved isn't worth an error message. */
  async visit(path: string): Promise<void> {
    if (path === this.path) return;
    this.hasMoved = this.path !== null;
    this.path = path;
    try {
      if (!this.hasMoved) await this.restore(path);
      else if (isRestorableRoute(path)) await this.deps.library.saveSession({ route: path });
    } catch (error) {
      this.deps.logger?.warn('route_not_kept', { error });
    }
  }

  private async restore(firstPath: string): Promise<void> {
    const { library, door, replace } = this.deps;
    const route = routeToRestore(firstPath, (await library.session()).route);
    if (route && !this.hasMoved && !door.wasUsed) replace(route);
  }
}

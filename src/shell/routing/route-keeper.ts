import type { Logger } from '@/core/base';
import type { LibraryService } from '@/core/library';
import { isRestorableRoute, routeToRestore } from './route-restore';

type RouteKeeperDeps = {
  library: Pick<LibraryService, 'session' | 'saveSession'>;
  door: { readonly wasUsed: boolean };
  replace(route: string): void;
  logger?: Logger;
};

/** Restores the last route when it is shown the first path, and saves the later ones. */
export class RouteKeeper {
  private path: string | null = null;
  private hasMoved = false;

  constructor(private readonly deps: RouteKeeperDeps) {}

  /** Never rejects: forgetting a route is not worth a word to the user. */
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

import { namesAPlace, redirectDeepLink } from './deep-links';
import { door } from './door';

/** The router passes in every link from the system; `initial` is the one that launched the app. */
export function redirectSystemPath({
  path,
  initial,
}: {
  path: string;
  initial?: boolean;
}): string | Promise<string> {
  const route = routeOrUnchanged(path);
  if (!namesAPlace(path)) return route;
  const admitted = door.enter();
  door.announce(route);
  // The router only mounts once it has its first route, so that one can't wait for it.
  return initial ? route : admitted.then(() => route);
}

function routeOrUnchanged(path: string): string {
  try {
    return redirectDeepLink(path);
  } catch {
    // Half of a surrogate pair can't be encoded.
    return path;
  }
}

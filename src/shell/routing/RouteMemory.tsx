import { router, usePathname } from 'expo-router';
import { useEffect, useState } from 'react';
import { door, place, useApp } from '@/state';
import { RouteKeeper } from './route-keeper';

/** Renders nothing. It is a separate component so that a change of path re-renders nothing else. */
export function RouteMemory() {
  const { services, platform } = useApp();
  const path = usePathname();
  const [keeper] = useState(
    () =>
      new RouteKeeper({
        library: services.library,
        door,
        replace: (route) => router.replace(route),
        logger: platform.adapters.logger,
      }),
  );

  useEffect(() => {
    place.set(path);
    void keeper.visit(path);
  }, [keeper, path]);
  return null;
}

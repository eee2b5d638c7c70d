/*
 * Joins the shell, its screens and the overlays, and tells the shell when a library source is in
 * error.
 */
import { useScreenData } from '@/state';
import { Shell } from './frame/Shell';
import { Overlays } from './Overlays';
import { RouteMemory } from './routing/RouteMemory';
import { ShellContent } from './ShellContent';

/** The running app: the shell, and the overlays above it. */
export function RootShell() {
  const { data: sources } = useScreenData(({ library }) => library.sources(), [], { keepWhenLocked: true });
  // One failed source is enough; while there is no data, the alert stays off.
  const sourceAlert = sources?.some(({ status }) => status === 'error') ?? false;

  return (
    <>
      <Overlays>
        <Shell sourceAlert={sourceAlert}>
          <ShellContent />
        </Shell>
      </Overlays>
      <RouteMemory />
    </>
  );
}

import { PageFrame } from '@/features/page';
import type { Tab } from '@/state';
import { type IconName, StateBlock } from '@/ui';

type ComingPageProps = {
  title: string;
  icon: IconName;
  /** What the screen will show, in one sentence. */
  text: string;
  parent?: Tab;
  /** The item that the route names. */
  itemId?: string;
};

/** Holds the place of a screen that isn't built yet, and says so. */
export function ComingPage({ title, icon, text, parent, itemId }: ComingPageProps) {
  return (
    <PageFrame title={title} parent={parent} testID={itemId && `item:${itemId}`}>
      <StateBlock icon={icon} title="Bientôt ici" text={text} />
    </PageFrame>
  );
}

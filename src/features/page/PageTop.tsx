import { useCanGoBack } from 'expo-router';
import type { ReactNode } from 'react';
import type { Tab } from '@/state';
import { PageHead } from '@/ui';
import { BackButton } from './BackButton';
import { MenuButton } from './MenuButton';

type PageTopProps = {
  title: string;
  sub?: string;
  actions?: ReactNode;
  /** When set, the back button always shows. It leads to this route when a link opened the app on the page. */
  parent?: Tab;
};

/** The head of a page that has no button in the dock. It offers a way back when there is one. */
export function PageTop({ title, sub, actions, parent }: PageTopProps) {
  const canGoBack = useCanGoBack();
  return (
    <PageHead
      title={title}
      sub={sub}
      back={(canGoBack || parent) && <BackButton parent={parent ?? '/'} />}
      actions={
        <>
          {actions}
          <MenuButton />
        </>
      }
    />
  );
}

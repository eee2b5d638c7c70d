import { Redirect, router, useUnstableGlobalHref } from 'expo-router';
import { Platform } from 'react-native';
import { PageFrame } from '@/features/page';
import { routeOfTypedLink } from '@/shell/routing/typed-link';
import { Button, StateBlock } from '@/ui';

export function NotFound() {
  const href = useUnstableGlobalHref();
  const linkedRoute = Platform.OS === 'web' ? routeOfTypedLink(href) : null;
  if (linkedRoute) return <Redirect href={linkedRoute} />;

  return (
    <PageFrame title="Introuvable" parent="/">
      <StateBlock
        icon="search"
        title="Ce lien ne mène à rien"
        text="Il est peut-être incomplet, ou prévu pour une autre version d’Ivro."
        actions={<Button label="Aller à l’accueil" variant="light" onPress={() => router.replace('/')} />}
      />
    </PageFrame>
  );
}

import { ComingPage } from '@/shell';

export default function SyncLinkRoute() {
  return (
    <ComingPage
      title="Synchronisation"
      icon="link"
      text="Vos appareils s’associeront depuis cet écran."
      parent="/settings"
    />
  );
}

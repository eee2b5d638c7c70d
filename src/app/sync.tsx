import { ComingPage } from '@/shell';

export default function SyncLinkRoute() {
  return (
    <ComingPage
      title="Mes appareils"
      icon="link"
      text="Vos appareils s’associeront depuis cet écran."
      parent="/settings"
    />
  );
}

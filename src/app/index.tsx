import { ComingPage } from '@/shell';

export default function HomeRoute() {
  return (
    <ComingPage
      title="Accueil"
      icon="live"
      text="Le direct du moment, vos reprises et les idées du soir seront réunis sur cet écran."
    />
  );
}

import { ComingPage } from '@/shell';

export default function PronosticsRoute() {
  return (
    <ComingPage
      title="Pronostics"
      icon="user"
      text="Vos salons entre amis et leurs classements se tiendront sur cet écran."
    />
  );
}

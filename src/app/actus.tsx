import { ComingPage } from '@/shell';

export default function ActusRoute() {
  return (
    <ComingPage
      title="Actus"
      icon="globe"
      text="Les infos, les marchés et les bons plans se liront sur cet écran."
    />
  );
}

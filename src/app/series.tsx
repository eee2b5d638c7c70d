import { ComingPage } from '@/shell';

export default function SeriesPageRoute() {
  return (
    <ComingPage
      title="Séries"
      icon="series"
      text="Les séries de vos sources seront rangées sur cet écran, saison par saison."
    />
  );
}

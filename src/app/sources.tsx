import { ComingPage } from '@/shell';

export default function SourcesRoute() {
  return (
    <ComingPage
      title="Sources"
      icon="src"
      text="Vos playlists et vos comptes se géreront depuis cet écran."
    />
  );
}

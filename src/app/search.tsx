import { ComingPage } from '@/shell';

export default function SearchRoute() {
  return (
    <ComingPage
      title="Rechercher"
      icon="search"
      text="Chaînes, films, séries et programmes se chercheront depuis cet écran."
    />
  );
}

import { ComingPage } from '@/shell';

export default function LibraryRoute() {
  return (
    <ComingPage
      title="Ma bibliothèque"
      icon="heart"
      text="Vos favoris, votre liste et votre historique seront gardés sur cet écran."
    />
  );
}

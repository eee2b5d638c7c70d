import { ComingPage } from '@/shell';

export default function BadgesRoute() {
  return (
    <ComingPage
      title="Badges"
      icon="badge"
      text="Vos badges et vos séries de jours se collectionneront sur cet écran."
      parent="/settings"
    />
  );
}

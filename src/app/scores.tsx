import { ComingPage } from '@/shell';

export default function ScoresRoute() {
  return (
    <ComingPage
      title="Scores"
      icon="pulse"
      text="Les matchs du jour et leurs scores en direct s’afficheront sur cet écran."
    />
  );
}

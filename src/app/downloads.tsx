import { ComingPage } from '@/shell';

export default function DownloadsRoute() {
  return (
    <ComingPage
      title="Téléchargements"
      icon="download"
      text="Les films et épisodes à regarder sans internet attendront sur cet écran."
    />
  );
}

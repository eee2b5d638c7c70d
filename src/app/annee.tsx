import { ComingPage } from '@/shell';

export default function AnneeRoute() {
  return (
    <ComingPage
      title="Mon année"
      icon="star"
      text="Votre année de télévision se racontera sur cet écran."
      parent="/"
    />
  );
}

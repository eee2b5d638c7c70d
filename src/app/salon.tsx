import { ComingPage } from '@/shell';

export default function SalonRoute() {
  return (
    <ComingPage
      title="Mode salon"
      icon="sparkles"
      text="Une ambiance à laisser tourner quand personne ne regarde."
      parent="/"
    />
  );
}

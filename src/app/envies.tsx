import { ComingPage } from '@/shell';

export default function EnviesRoute() {
  return (
    <ComingPage
      title="Mes envies"
      icon="heart"
      text="Les équipes, émissions et genres que vous suivez se choisiront sur cet écran."
    />
  );
}

import { ComingPage } from '@/shell';

export default function LiveRoute() {
  return (
    <ComingPage
      title="Direct"
      icon="guide"
      text="Vos chaînes et leur guide des programmes prendront place sur cet écran."
    />
  );
}

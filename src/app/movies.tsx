import { ComingPage } from '@/shell';

export default function MoviesRoute() {
  return (
    <ComingPage
      title="Films"
      icon="film"
      text="Les films de vos sources seront rangés sur cet écran, sans doublons."
    />
  );
}

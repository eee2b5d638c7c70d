export { BackButton, goBack } from './BackButton';
export { MenuButton } from './MenuButton';
export { PageFrame } from './PageFrame';
export { PageTop } from './PageTop';
export { ReadingPage } from './ReadingPage';

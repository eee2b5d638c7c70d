export { BackButton, goBack } from './BackButton';
export { MenuButton } from './MenuButton';
export { PageFrame } from './PageFrame';

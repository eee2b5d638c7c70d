export { EnviesScreen } from './EnviesScreen';
export { EMPTY_COPY } from './envies-copy';
export { InterestsHome } from './home/InterestsHome';

export { EnviesScreen } from './EnviesScreen';
export { EMPTY_COPY } from './envies-copy';

export { EnviesScreen } from './EnviesScreen';

export { InterestsHome } from './home/InterestsHome';

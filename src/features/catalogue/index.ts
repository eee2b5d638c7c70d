export { Movies } from './Movies';
export { PersonPage } from './PersonPage';
export { SeriesPage } from './SeriesPage';

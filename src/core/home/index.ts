export type { FeaturedSlide, FilmTonight, HomeModule } from './home-module';
export { type HomeFeed, HomeService, SHELF_FILMS } from './home-service';

export type { FeaturedSlide, FilmTonight, HomeModule } from './home-module';
export { type HomeFeed, HomeService } from './home-service';

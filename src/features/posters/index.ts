export { CardCaption } from './CardCaption';
export { ContinueRail, ResumeCards } from './ContinueRail';
export { type HeroSlide, heroArtwork, pickHeroSlides } from './hero/hero-rules';
export { HeroSkeleton, MediaHero } from './hero/MediaHero';
export { RotatingHero } from './hero/RotatingHero';
export { openVod } from './open-vod';
export { PlayBadge } from './PlayBadge';
export { PosterCard } from './PosterCard';
export { PosterFace } from './PosterFace';
export { PosterRail } from './PosterRail';
export { namesInRow, PosterRow, type PosterRowData, posterRows } from './PosterRow';
export { POSTER_GRID_GAP, posterHeight } from './poster-sizes';

export { resumedWork, resumeKey, resumeRequest } from './resume-item';
export { Tag } from './Tag';

export { heroDescription, taglineKey } from './taglines';
export { usePosterColumns } from './usePosterColumns';
export { useTagline } from './useTaglines';

import type { CategoryId } from '@/core/base';
import type { WordRows } from './word-lists';

/** The first row that matches a group title wins. */
export const GROUP_CATEGORY_WORDS: WordRows<CategoryId> = [
  [
    'regions',
    'region, regions, regional, regionale, regionales, local, locale, locals, locales, france 3, f3',
  ],
  ['information', 'info, infos, information, news, actualite, actualites, actu, politique, meteo'],
  [
    'sport',
    `sport, sports, foot, football, soccer, ligue1, ligue 1, bein, rmc sport, dazn, eurosport, golf,
    tennis, f1, formula, moto, racing, nba, nfl, nhl, mlb, ufc, boxe, boxing, rugby, ppv, match,
    matches, liga, laliga, premier league, calcio`,
  ],
  [
    'jeunesse',
    `enfant, enfants, kid, kids, jeunesse, junior, cartoon, cartoons, dessin anime, dessins anime,
    dessin animes, dessins animes, anime, family, famille`,
  ],
  [
    'documentaires',
    `documentaire, documentaires, doc, docs, documentary, documentaries, decouverte, decouvertes,
    discovery, nature, histoire, history, science`,
  ],
  ['cinema', 'cinema, cinemas, cine, film, films, movie, movies, box office, boxoffice, vod'],
  ['series', 'serie, series, novela, novelas, feuilleton, feuilletons, sitcom, sitcoms'],
  ['musique', 'musique, music, musics, clip, clips, hits, radio'],
  ['religion', 'religion, religieux, religieuse, christian, catholique, islam, quran, coran, gospel, church'],
  [
    'divertissement',
    `divertissement, entertainment, variete, lifestyle, telerealite, reality, shopping, other, autre,
    autres`,
  ],
  [
    'generalistes',
    `general, generale, generals, generales, generaliste, generalistes, tnt, national, nationale,
    nationals, nationales, top chaines, chaines, hertzien*, grand public, channels`,
  ],
];

/** The first row that matches a name wins. */
export const NAME_CATEGORY_WORDS: WordRows<CategoryId> = [
  ['information', 'news, info, infos, meteo, business, parlement, senat'],
  [
    'sport',
    `sport, sports, foot, golf, tennis, racing, fight, arena, bein, dazn, eurosport, ligue, nba, nfl,
    ufc, motogp, moto gp, f1`,
  ],
  ['jeunesse', 'kid, kids, junior, jr, cartoon, disney, nick*, baby, teen, toon, toons, boomerang, gulli'],
  [
    'documentaires',
    `doc, docs, discovery, history, histoire, nat geo, geographic, planete, animaux, nature, science,
    ushuaia, wild`,
  ],
  ['cinema', 'cine, cinema, movie, movies, film, films, paramount, tcm, ocs, hbo, action'],
  ['series', 'series, serie, novela, novelas, polar, syfy, warner'],
  ['musique', 'music, musique, mtv, hits, mezzo, trace, melody, clubbing'],
  ['religion', 'gospel, church, catholic*, islam*, quran, ktotv, god'],
];

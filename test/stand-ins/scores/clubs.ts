import { team } from '@test/stand-ins/teams';

/** The clubs of the two smaller European cups, which no channel of the sample shows. */
export const EUROPEAN_CLUBS = [
  team('Ajax Amsterdam', 'Ajax', 'Ajax', 'AJA', 'd2122e', 'ffffff'),
  team('FC Porto', 'Porto', 'Porto', 'POR', '00428c', 'ffffff'),
  team('Benfica', 'Benfica', 'Benfica', 'SLB', 'e83030', 'ffffff'),
  team('Sporting CP', 'Sporting', 'Sporting', 'SCP', '008057', 'ffffff'),
  team('Celtic', 'Celtic', 'Celtic', 'CEL', '018749', 'ffffff'),
  team('Rangers', 'Rangers', 'Rangers', 'RAN', '1b458f', 'e31b23'),
  team('Feyenoord', 'Feyenoord', 'Feyenoord', 'FEY', 'ed1c24', '111111'),
  team('PSV Eindhoven', 'PSV', 'PSV', 'PSV', 'f00000', 'ffffff'),
  team('Galatasaray', 'Galatasaray', 'Galatasaray', 'GAL', 'a90432', 'fdb912'),
  team('Fenerbahce', 'Fenerbahce', 'Fenerbahçe', 'FEN', 'ffed00', '163962'),
  team('Anderlecht', 'Anderlecht', 'Anderlecht', 'AND', '4c2484', 'ffffff'),
  team('Club Brugge', 'Club Brugge', 'Club Bruges', 'BRU', '0078bf', '111111'),
  team('Olympiacos', 'Olympiacos', 'Olympiakos', 'OLY', 'd0061f', 'ffffff'),
  team('FC Basel', 'Basel', 'Bâle', 'BAS', 'e4002b', '003da5'),
  team('Young Boys', 'Young Boys', 'Young Boys', 'YB', 'f9cc11', '111111'),
  team('Fiorentina', 'Fiorentina', 'Fiorentina', 'FIO', '482e92', 'ffffff'),
  team('Braga', 'Braga', 'Braga', 'BRA', 'dc0b15', 'ffffff'),
  team('Rapid Vienna', 'Rapid Vienna', 'Rapid Vienne', 'RAP', '007a3d', 'ffffff'),
  team('Malmö FF', 'Malmö', 'Malmö', 'MAL', '6ab2e7', 'ffffff'),
  team('Sparta Prague', 'Sparta Prague', 'Sparta Prague', 'SPA', '8b1e2d', 'f6c500'),
  team('Dinamo Zagreb', 'Dinamo Zagreb', 'Dinamo Zagreb', 'DZG', '0a4a9e', 'ffffff'),
  team('Legia Warsaw', 'Legia', 'Legia Varsovie', 'LEG', '1c6b3c', 'd81e26'),
];

/**
 * Holds the clubs and nations that the invented fixtures can draw on, with the names each source
 * gives them. The score service's boards use `name` and `shortName`, while matches are looked up
 * by `guideName`, so the differences between them put the app's matching to work. `name` is also
 * what team ids, squads and football grounds are hashed from: changing its spelling gives the team
 * a new id, other players and perhaps another ground. It is the field to tell teams apart by, as
 * it differs across all the lists here.
 */
export type Team = {
  /** As the score service writes it. */
  name: string;
  /**
   * Sent as the short display name, and in basketball the home arena is named after it: "Celtics"
   * gives "Celtics Arena".
   */
  shortName: string;
  /** As a French guide writes it. */
  guideName: string;
  /**
   * Not unique across the lists: ASM is both Monaco and Clermont, MIL both AC Milan and Milwaukee.
   */
  abbreviation: string;
  /** Six hexadecimal digits, without "#". */
  color: string;
  /**
   * Written like `color`, as both go into the scoreboard unchanged.
   */
  altColor: string;
};

/**
 * Paris has a different spelling in each of its three names, and Monaco, Rennes and Auxerre lose a
 * part of theirs in the guide.
 */
export const LIGUE_1 = [
  team('Paris Saint-Germain', 'PSG', 'Paris SG', 'PSG', '004170', 'da291c'),
  team('Marseille', 'Marseille', 'Marseille', 'OM', '2faee0', 'ffffff'),
  team('Lyon', 'Lyon', 'Lyon', 'OL', '14387f', 'da0812'),
  team('AS Monaco', 'Monaco', 'Monaco', 'ASM', 'e51b22', 'ffffff'),
  team('Lille', 'Lille', 'Lille', 'LIL', 'e01e13', '20325f'),
  team('Nice', 'Nice', 'Nice', 'NIC', 'c8102e', '111111'),
  team('Lens', 'Lens', 'Lens', 'RCL', 'ffd500', 'd2232a'),
  team('Stade Rennais', 'Rennes', 'Rennes', 'REN', 'e13327', '111111'),
  team('Brest', 'Brest', 'Brest', 'BRE', 'ed1c24', 'ffffff'),
  team('Nantes', 'Nantes', 'Nantes', 'NAN', 'fcd405', '007b3d'),
  team('Strasbourg', 'Strasbourg', 'Strasbourg', 'STR', '009fe3', 'ffffff'),
  team('Toulouse', 'Toulouse', 'Toulouse', 'TFC', '5b2c86', 'ffffff'),
  team('AJ Auxerre', 'Auxerre', 'Auxerre', 'AUX', '1a4fa0', 'ffffff'),
  team('Lorient', 'Lorient', 'Lorient', 'LOR', 'f58113', '111111'),
];

/**
 * Some guide names are translated, as with "Séville", and some name the city instead, as with
 * "Athletic Bilbao" for "Athletic Club". Two clubs have Madrid in their name, so the city alone
 * does not identify either.
 */
export const LIGA = [
  team('Real Madrid', 'Real Madrid', 'Real Madrid', 'RMA', 'f5f5f5', 'febe10'),
  team('Barcelona', 'Barcelona', 'FC Barcelone', 'BAR', 'a50044', '004d98'),
  team('Atlético Madrid', 'Atlético', 'Atlético Madrid', 'ATM', 'cb3524', '272e61'),
  team('Sevilla', 'Sevilla', 'Séville', 'SEV', 'd81022', 'ffffff'),
  team('Villarreal', 'Villarreal', 'Villarreal', 'VIL', 'ffe667', '005187'),
  team('Real Betis', 'Betis', 'Real Betis', 'BET', '0bb363', 'ffffff'),
  team('Real Sociedad', 'Real Sociedad', 'Real Sociedad', 'RSO', '0067b1', 'ffffff'),
  team('Athletic Club', 'Athletic', 'Athletic Bilbao', 'ATH', 'ee2523', 'ffffff'),
];

/**
 * The two Manchester clubs share their first word in all three names, so only the second one
 * separates them. The guide shortens Tottenham and Newcastle.
 */
export const PREMIER_LEAGUE = [
  team('Manchester City', 'Man City', 'Manchester City', 'MNC', '6cabdd', '1c2c5b'),
  team('Liverpool', 'Liverpool', 'Liverpool', 'LIV', 'c8102e', 'f6eb61'),
  team('Arsenal', 'Arsenal', 'Arsenal', 'ARS', 'ef0107', 'ffffff'),
  team('Chelsea', 'Chelsea', 'Chelsea', 'CHE', '034694', 'ffffff'),
  team('Manchester United', 'Man United', 'Manchester United', 'MAN', 'da291c', 'fbe122'),
  team('Tottenham Hotspur', 'Tottenham', 'Tottenham', 'TOT', '132257', 'ffffff'),
  team('Newcastle United', 'Newcastle', 'Newcastle', 'NEW', '241f20', 'ffffff'),
  team('Aston Villa', 'Aston Villa', 'Aston Villa', 'AVL', '670e36', '95bfe5'),
];

/**
 * The guide drops the prefix of some clubs, such as "Borussia" or "VfB", but keeps it for others;
 * Frankfurt also gets its French spelling.
 */
export const BUNDESLIGA = [
  team('Bayern Munich', 'Bayern', 'Bayern Munich', 'MUN', 'dc052d', '0066b2'),
  team('Borussia Dortmund', 'Dortmund', 'Dortmund', 'DOR', 'fde100', '111111'),
  team('Bayer Leverkusen', 'Leverkusen', 'Leverkusen', 'B04', 'e32221', '111111'),
  team('RB Leipzig', 'RB Leipzig', 'Leipzig', 'RBL', 'dd0741', 'ffffff'),
  team('Eintracht Frankfurt', 'Frankfurt', 'Eintracht Francfort', 'SGE', '111111', 'e1000f'),
  team('VfB Stuttgart', 'Stuttgart', 'Stuttgart', 'VFB', 'e32219', 'ffffff'),
  team('VfL Wolfsburg', 'Wolfsburg', 'Wolfsburg', 'WOB', '65b32e', 'ffffff'),
  team('Werder Bremen', 'Bremen', 'Werder Bremen', 'SVW', '1d9053', 'ffffff'),
];

/**
 * "Inter Milan" and "Milan AC" both contain the city in the guide, while the service writes
 * "Internazionale" and "AC Milan". A match on the one word "Milan" could therefore mean either
 * club.
 */
export const SERIE_A = [
  team('Juventus', 'Juventus', 'Juventus', 'JUV', '111111', 'ffffff'),
  team('Internazionale', 'Inter Milan', 'Inter Milan', 'INT', '0068a8', '111111'),
  team('AC Milan', 'Milan', 'Milan AC', 'MIL', 'fb090b', '111111'),
  team('Napoli', 'Napoli', 'Naples', 'NAP', '12a0d7', 'ffffff'),
  team('Atalanta', 'Atalanta', 'Atalanta', 'ATA', '1e71b8', '111111'),
  team('Lazio', 'Lazio', 'Lazio Rome', 'LAZ', '87d8f7', 'ffffff'),
  team('AS Roma', 'Roma', 'AS Rome', 'ROM', '8e1f2f', 'f0bc42'),
];

/** Only clubs are known under several names, so these are written alike in English and in French. */
export const NATIONS = [
  team('France', 'France', 'France', 'FRA', '0b1f8f', 'ffffff'),
  team('Portugal', 'Portugal', 'Portugal', 'POR', 'c8102e', '046a38'),
  team('Canada', 'Canada', 'Canada', 'CAN', 'd80621', 'ffffff'),
  team('Senegal', 'Senegal', 'Sénégal', 'SEN', '00853f', 'fdef42'),
  team('Uruguay', 'Uruguay', 'Uruguay', 'URU', '55b5e5', '111111'),
  team('Qatar', 'Qatar', 'Qatar', 'QAT', '8a1538', 'ffffff'),
  team('Paraguay', 'Paraguay', 'Paraguay', 'PAR', 'd52b1e', '0039a6'),
  team('Ghana', 'Ghana', 'Ghana', 'GHA', 'fcd116', '006b3f'),
];

/**
 * Toulouse has the same short name and guide name as the football club in `LIGUE_1`; only `name`
 * differs. Bordeaux has its accent and hyphen in the guide alone.
 */
export const TOP_14 = [
  team('Stade Toulousain', 'Toulouse', 'Toulouse', 'TLS', 'e30613', '111111'),
  team('La Rochelle', 'La Rochelle', 'La Rochelle', 'LAR', 'fdd000', '111111'),
  team('Toulon', 'Toulon', 'Toulon', 'RCT', 'd2001e', '111111'),
  team('Clermont Auvergne', 'Clermont', 'Clermont', 'ASM', 'ffdd00', '003c7d'),
  team('Bordeaux Begles', 'Bordeaux', 'Bordeaux-Bègles', 'UBB', '6d1238', 'ffffff'),
  team('Racing 92', 'Racing 92', 'Racing 92', 'R92', '8ecae6', 'ffffff'),
  team('Castres Olympique', 'Castres', 'Castres', 'CAS', '005ca9', 'ffffff'),
  team('Bayonne', 'Bayonne', 'Bayonne', 'BAY', '5bb5e8', 'ffffff'),
];

/**
 * Guide and service agree on all of these names, and the short name is the nickname without the
 * city.
 */
export const NBA = [
  team('Boston Celtics', 'Celtics', 'Boston Celtics', 'BOS', '007a33', 'ffffff'),
  team('Los Angeles Lakers', 'Lakers', 'Los Angeles Lakers', 'LAL', '552583', 'fdb927'),
  team('San Antonio Spurs', 'Spurs', 'San Antonio Spurs', 'SA', '111111', 'c4ced4'),
  team('Golden State Warriors', 'Warriors', 'Golden State Warriors', 'GS', '1d428a', 'ffc72c'),
  team('New York Knicks', 'Knicks', 'New York Knicks', 'NY', '006bb6', 'f58426'),
  team('Denver Nuggets', 'Nuggets', 'Denver Nuggets', 'DEN', '0e2240', 'fec524'),
  team('Chicago Bulls', 'Bulls', 'Chicago Bulls', 'CHI', 'ce1141', '111111'),
  team('Miami Heat', 'Heat', 'Miami Heat', 'MIA', '98002e', 'f9a01b'),
  team('Milwaukee Bucks', 'Bucks', 'Milwaukee Bucks', 'MIL', '00471b', 'eee1c6'),
  team('Phoenix Suns', 'Suns', 'Phoenix Suns', 'PHX', '1d1160', 'e56020'),
  team('Dallas Mavericks', 'Mavericks', 'Dallas Mavericks', 'DAL', '00538c', 'b8c4ca'),
  team('Toronto Raptors', 'Raptors', 'Toronto Raptors', 'TOR', 'ce1141', '111111'),
];

/**
 * Has to remain a function declaration: the lists above call it while the module loads, which
 * works because declarations are hoisted, whereas a `const` would throw there. All six parameters
 * are strings, so the compiler does not notice two that are swapped; the order is service name,
 * short name, guide name, abbreviation and the two colours.
 */
export function team(
  name: string,
  shortName: string,
  guideName: string,
  abbreviation: string,
  color: string,
  altColor: string,
): Team {
  return { name, shortName, guideName, abbreviation, color, altColor };
}

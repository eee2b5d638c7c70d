import { compactKey, fold, type Sport } from '@/core/base';
import { SPORT_WORDS } from './sport-words';

/** Named, since "L’équipe du soir" is a show. */
const NATIONS = [
  'france|belgique|suisse|luxembourg|allemagne|angleterre|autriche|croatie|danemark|ecosse|espagne|grece',
  'irlande|italie|norvege|pays bas|pays de galles|pologne|portugal|roumanie|serbie|suede|turquie|ukraine',
  'algerie|benin|burkina faso|cameroun|congo|rd congo|cote d ivoire|egypte|gabon|guinee|madagascar|mali',
  'maroc|nigeria|senegal|togo|tunisie|afrique du sud|argentine|australie|bresil|canada|etats unis|haiti',
  'japon|mexique|nouvelle zelande',
].join('|');

const NATIONAL_TEAM = new RegExp(
  `^(?:l )?(?:equipe (?:nationale )?(?:de la |de l |de |du |des |d )|(xv) (?:de |du |d ))(${NATIONS})(?: de (.+))?$`,
);

export type NationalTeam = {
  /** As the titles of its matches name it. */
  nation: string;
  /** null for the teams of every sport. */
  sport: Sport | null;
};

/** "Équipe de France de rugby" is simply "France" in a guide. */
export function readNationalTeam(name: string): NationalTeam | null {
  const [, fifteen, nation, sportName] = NATIONAL_TEAM.exec(fold(name)) ?? [];
  if (!nation) return null;
  if (!sportName) return { nation, sport: fifteen ? 'rugby' : null };
  const sport = SPORT_WORDS.get(compactKey(sportName));
  return sport ? { nation, sport } : null;
}

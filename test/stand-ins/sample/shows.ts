/*
 * Holds a table of invented television programmes, one entry for each kind, with the lengths and
 * wording that such a programme can have. Each entry is written as compact text and goes through
 * `shows`, which has `list` cut the titles and descriptions into arrays, while the category and
 * the minutes go in as given. This happens once, when the module loads. The result is shared,
 * mutable data: a caller that sorted one of the arrays in place would change it for every later
 * reader. Nothing here chooses a programme or fills in a "#".
 */
import { list } from './word-list';

/** A kind of programme. "#" in a description stands for a presenter. */
export type Shows = { category: string; minutes: number[]; titles: string[]; descriptions: string[] };

/**
 * The `satisfies` at the end checks the entries against `Shows` but keeps their exact keys, so a
 * misspelt `SHOWS.wether` fails to compile; an annotation of `Record<string, Shows>` would lose
 * that. The arrays of an entry aren't parallel: `magazine` has 3 lengths, 10 titles and 3
 * descriptions, so an index into one means nothing in another. The descriptions of `short`,
 * `cartoon` and `night` have no "#", so code that puts in a name must accept text without one.
 */
export const SHOWS = {
  morning: shows(
    'Magazine',
    [90, 120],
    'Bonjour la France | Le Grand Réveil | Café crème | Debout tout le monde | Première Heure',
    `# et ses chroniqueurs accompagnent le réveil : actualité, météo, culture et conseils pratiques.
    L’essentiel de l’actualité et un invité chaque matin, autour de #.`,
  ),
  magazine: shows(
    'Magazine',
    [30, 45, 55],
    `La Cuisine d’ici | Maisons de rêve | Ça vous concerne | Côté jardin | Santé, mode d’emploi
    Marchés de France | Tous en brocante | Les Carnets de Lucie | Consommer malin | Au bout de la rue`,
    `# part à la rencontre de celles et ceux qui font vivre les régions.
    Reportages, témoignages et réponses aux questions des téléspectateurs, avec #.
    Des idées simples et des adresses à retenir, réunies par #.`,
  ),
  cinema: shows(
    'Magazine',
    [30],
    'Plein Écran | Les Sorties de la semaine | Hors champ | Le Cercle des critiques',
    'Tournages, rencontres et sorties en salles, avec #.',
  ),
  game: shows(
    'Jeu',
    [35, 45, 50],
    `Le Grand Quiz | Mot pour mot | Qui dit mieux ? | La Bonne Réponse | Duel de familles | Le Dernier Carré
    Chrono Cash | À vous de chanter`,
    `Quatre candidats, trois manches et une cagnotte remise en jeu. Présenté par #.
    Le champion en titre tiendra-t-il un jour de plus ? Réponse avec #.`,
  ),
  talk: shows(
    'Talk-show',
    [50, 65],
    'On en parle | La Grande Table ronde | Entre nous | Ce soir en ville | Le Salon | Rien ne va plus',
    `# reçoit celles et ceux qui font l’actualité culturelle. | Débats, humour et musique en direct, autour de # et de sa bande.`,
  ),
  middayNews: shows(
    'Information',
    [45],
    'Le Journal de 13 h | Midi Actu | L’Édition de la mi-journée',
    'L’actualité de la mi-journée, en France et dans les régions. Présenté par #.',
  ),
  eveningNews: shows(
    'Information',
    [45],
    'Le Journal de 20 h | Le Grand Journal du soir | L’Édition du soir',
    'Les grands titres du jour, les reportages de la rédaction et un invité. Présenté par #.',
  ),
  weather: shows('Météo', [10], 'Météo', 'Les prévisions pour demain et la tendance de la semaine, par #.'),
  short: shows(
    'Divertissement',
    [15],
    'Scènes de palier | Vu d’ici | La Minute des chefs | Petits Travers',
    'Le rendez-vous court du début de soirée.',
  ),
  variety: shows(
    'Divertissement',
    [125, 140],
    `La Plus Belle Voix | Le Grand Cabaret d’hiver | Chefs en duel | Les Aventuriers du lagon
    La Fête de la chanson | Incroyables Numéros`,
    `Une grande soirée en public, présentée par #. | Les candidats encore en lice jouent leur place en finale. Avec #.`,
  ),
  news: shows(
    'Information',
    [30, 30, 60],
    `Le Journal | Le Fil de l’actu | Face à la rédaction | L’Invité politique | Le Monde en direct
    Éco Hebdo | Le Grand Débat | 60 Minutes d’info | Vrai ou faux`,
    `Toute l’actualité en direct, avec # et les envoyés spéciaux de la rédaction.
    # et ses invités décryptent les faits marquants de la journée.`,
  ),
  documentary: shows(
    'Documentaire',
    [50, 55, 90],
    `Terres & océans | Les Derniers Glaciers | Trains de légende | Dans les pas des loups
    Les Secrets des cathédrales | Volcans d’Europe | La Vie des récifs | Routes impossibles | Rome, l’empire englouti | Îles de Bretagne
    Le Génie des abeilles | Mégastructures d’hier`,
    `Une enquête au long cours, nourrie d’images inédites et racontée par #.
    Scientifiques et habitants racontent un monde en pleine transformation. Réalisé par #.`,
  ),
  cartoon: shows(
    'Jeunesse',
    [15, 25, 25],
    `Tilou | Super Patate | Nina et Grumo | La Bande à Pistache | Hibou Hebdo | Les Zigotos
    Capitaine Biscotte | Robo et moi | L’Atelier des petits`,
    `Une nouvelle journée, une nouvelle bêtise : heureusement, les copains sont là. | Toute la bande part à l’aventure. Dès 4 ans.`,
  ),
  sport: shows(
    'Magazine sportif',
    [30, 45, 60],
    `Le Journal du sport | Tribune | Les Plus Beaux Buts | Vestiaires | Légendes du stade
    Le Club du soir | Planète rugby | Tour d’Europe`,
    `Résultats, analyses et coulisses, avec # et ses consultants. | Les images fortes de la semaine, commentées par #.`,
  ),
  contest: shows(
    'Sport',
    [75, 90, 120],
    `Biathlon : poursuite dames | Ski alpin : slalom géant | Cyclisme : étape de montagne
    Golf : dernier tour | Athlétisme : meeting en salle | Voile : course au large | Judo : Grand Chelem`,
    'L’épreuve en intégralité, commentée par #.',
  ),
  music: shows(
    'Musique',
    [60, 90, 120],
    `Top 50 de la semaine | 100 % Hits | Génération 90 | Session acoustique | Nouveautés | Le Grand Concert
    Scène française | Nuit électro`,
    'Les titres du moment et ceux qu’on n’oublie pas, choisis par #.',
  ),
  night: shows(
    'Programme',
    [180],
    'Programmes de la nuit',
    'Rediffusions et programmes courts jusqu’au matin.',
  ),
  english: shows(
    'Entertainment',
    [30, 60, 60],
    `The Morning Room | News at the Hour | Country Houses | The Big Bake | Harbour Street
    Wild Britain | The Late Quiz`,
    'The latest stories from around the country, with # and guests in the studio.',
  ),
  spanish: shows(
    'Entretenimiento',
    [45, 60, 90],
    'Buenos días | Noticias | La cocina de Marta | Amor de verano | El gran concurso',
    'Las historias del día y los mejores invitados, con # en directo desde el plató.',
  ),
  german: shows(
    'Unterhaltung',
    [45, 60, 90],
    'Guten Morgen | Nachrichten | Das große Quiz | Die Bergklinik | Reisezeit',
    'Die Themen des Tages und spannende Gäste, mit # live aus dem Studio.',
  ),
  italian: shows(
    'Intrattenimento',
    [45, 60, 90],
    'Buongiorno | Telegiornale | La cucina di casa | Il grande gioco | Storie italiane di ieri',
    'Le storie del giorno e gli ospiti più amati, con # in diretta dallo studio.',
  ),
} satisfies Record<string, Shows>;

/**
 * A function declaration, because `SHOWS` above calls it while the module is still loading; a
 * `const` arrow in this place would throw at the first entry. A value repeated in `minutes` is
 * kept and acts as a weight: with `[30, 30, 60]`, as in `news`, an even pick by index gives 30 two
 * times in three.
 */
function shows(category: string, minutes: number[], titles: string, descriptions: string): Shows {
  // Neither "|" nor a line end can be part of a title or a description: a sentence broken over two
  // lines of source would become two descriptions. Commas and colons don't divide, so "Santé, mode
  // d’emploi" stays whole. In `morning`, four "|" give 5 titles and one line end gives 2
  // descriptions. The indentation of continued lines is trimmed off and empty pieces are dropped,
  // so a "|" at the end adds nothing, but a blank text gives an empty array and no error.
  return { category, minutes, titles: list(titles), descriptions: list(descriptions) };
}

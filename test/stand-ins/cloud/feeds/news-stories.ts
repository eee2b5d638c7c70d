/*
 * Holds the texts of invented news in French, as constants built once when the module loads.
 * Urgent stories and ordinary ones are separate lists, while the lead story of a foreign edition
 * is looked up by the edition's code. Those lead stories come from one template in which the
 * town's name alone changes, so an edit there reaches every such edition. No story carries a time,
 * a link or an identifier: whoever turns one into an article has to supply them.
 */
import type { Motif } from '@test/stand-ins/cloud/web/pictures';
import type { SiteName } from '@test/stand-ins/cloud/web/sites';

/**
 * The wording and the outlets of a story, without its topic, so that it can also describe a story
 * that isn't filed under one. The three texts go from short to long and build on each other: for
 * the cup upset, the title gives the result, the summary the score of 3-2 and the detail the
 * minute of the last goal. Changing a figure in one means checking the other two.
 */
export type StoryText = {
  /**
   * Different for every story here, which makes it the one text that can tell stories apart: the
   * regional ones share their summary and detail. Apostrophes are the curly kind, as a straight
   * one would end the single-quoted string, so a search through the titles has to use or fold the
   * same character.
   */
  title: string;
  /**
   * One or two sentences that add to the title instead of repeating it, so the two can be shown
   * together.
   */
  summary: string;
  /** The article's first paragraph. */
  detail: string;
  /**
   * The outlets that carry the story. The tuple type demands at least one, so sites[0] is always a
   * name and needs no check, and an empty list fails to compile. The lists here hold one to three
   * names without repeats, though the type doesn't forbid a repeat. An entry with three names is
   * one story told by three outlets, not three stories.
   */
  sites: readonly [SiteName, ...SiteName[]];
  /**
   * Absent for the stories on inflation, the vaccine and the orange card, so a reader must cope
   * with a story that has no picture subject. It isn't unique either: "sea", "train" and "stadium"
   * each serve two of the ordinary stories, so it can't be used as a key.
   */
  motif?: Motif;
};

/**
 * Adds the one section a story belongs to. The union is closed: a new topic has to be added here
 * before an entry can use it, and a misspelt one fails to compile. The regional stories are held
 * to it as well, because their Map names this type, and they are all filed under "une".
 */
export type NewsText = StoryText & { topic: 'une' | 'monde' | 'sport' };

/**
 * Three stories kept apart from STORIES, so that code can bring in urgent news without searching
 * for it. Each has three outlets and a motif, which makes them the fullest entries. Their topics
 * are "une", "monde" and "une": a sport page finds nothing here.
 */
export const BREAKING_STORIES: readonly NewsText[] = [
  {
    title: 'Tempête Isaure : neuf départements de l’Ouest passent en vigilance orange',
    summary:
      'Des rafales de 140 km/h sont attendues sur le littoral. Les liaisons vers les îles sont suspendues jusqu’à demain.',
    detail:
      'La dépression s’est creusée plus vite que prévu au large de la Bretagne. Les préfectures demandent d’éviter les digues et les sentiers côtiers, d’autant que le coefficient de marée atteint 102. Mille techniciens sont prêts à intervenir sur le réseau électrique.',
    sites: ['fil', 'courrier', 'regions'],
    motif: 'storm',
    topic: 'une',
  },
  {
    title: 'La sonde européenne Hélia a décollé de Kourou, direction les lunes de Saturne',
    summary: 'Le lanceur s’est arraché du pas de tir à l’heure prévue. Le voyage durera sept ans.',
    detail:
      'Vingt-huit minutes après le décollage, les applaudissements ont éclaté dans la salle de contrôle : la sonde venait d’envoyer son premier signal. Ses onze instruments chercheront des traces de chimie organique dans les geysers d’Encelade.',
    sites: ['meridien', 'fil', 'courrier'],
    motif: 'rocket',
    topic: 'monde',
  },
  {
    title: 'Le billet unique pour tous les trains et bus du pays est définitivement adopté',
    summary:
      'Le texte a été voté par 412 voix contre 88. Un seul titre suffira du tramway au train régional.',
    detail:
      'Après trois jours de débats, les députés ont suivi le compromis trouvé avec le Sénat. Les régions garderont la main sur leurs tarifs, mais devront accepter le même support, carte ou téléphone. Quatre d’entre elles ouvriront la marche.',
    sites: ['courrier', 'fil', 'meridien'],
    motif: 'palace',
    topic: 'une',
  },
];

/**
 * Twenty stories: eight for "une" and six each for "monde" and "sport". The topics are
 * interleaved, not grouped, so even the first three entries cover all of them; keep that mix when
 * adding one, or a short slice may lose a topic. Six stories have a single outlet and the others
 * two or three, which gives both lone and shared coverage. The sport stories all name "tribune"
 * first. Readonly guards the list at compile time only, as nothing freezes it at run time.
 */
export const STORIES: readonly NewsText[] = [
  {
    title: 'Le train de nuit entre Paris et Lisbonne fait son retour',
    summary:
      'Trois départs par semaine et des couchettes à partir de 49 euros : les premières rames affichent déjà complet.',
    detail:
      'Il faudra dix-sept heures pour relier les deux capitales, avec des arrêts à Bordeaux, Hendaye et Salamanque. Les voitures rénovées offrent des cabines individuelles et un espace pour douze vélos.',
    sites: ['courrier', 'fil', 'meridien'],
    motif: 'train',
    topic: 'une',
  },
  {
    title: 'Océans : soixante-deux pays s’accordent sur une réserve grande comme l’Europe',
    summary:
      'La pêche industrielle sera interdite dans cette zone du Pacifique sud, au terme de huit ans de négociations.',
    detail:
      'L’accord a été arraché à l’aube, après une dernière nuit de discussions sur le financement de la surveillance par satellite. La zone abrite des monts sous-marins dont la moitié des espèces ne vit nulle part ailleurs.',
    sites: ['meridien', 'courrier'],
    motif: 'sea',
    topic: 'monde',
  },
  {
    title: 'Coupe de France : les amateurs de Valcourt renversent un club de l’élite',
    summary:
      'Menés de deux buts à la pause, ils l’emportent 3-2 grâce à une tête de leur capitaine, boulanger de métier.',
    detail:
      'Cinq divisions séparaient les deux équipes. Devant 6 000 spectateurs, soit deux fois la population du bourg, Yanis Morvan a surgi à la 93e minute. « J’ouvre quand même à six heures », a-t-il promis.',
    sites: ['tribune', 'regions', 'fil'],
    motif: 'stadium',
    topic: 'sport',
  },
  {
    title: 'Le plus grand parc éolien flottant du pays livre ses premiers mégawatts',
    summary:
      'Ancrées à trente kilomètres des côtes, ses quarante machines couvriront les besoins de 900 000 habitants.',
    detail:
      'Chaque flotteur a été assemblé à quai avant d’être remorqué au large. Les pêcheurs, longtemps opposés au projet, ont obtenu des couloirs de passage et un suivi scientifique de dix ans.',
    sites: ['regions', 'courrier'],
    motif: 'turbines',
    topic: 'une',
  },
  {
    title: 'L’inflation ralentit à 1,4 %, son plus bas niveau depuis deux ans',
    summary: 'Le recul des prix de l’énergie compense la hausse des services. L’alimentation reste stable.',
    detail:
      'Les économistes tablaient sur 1,6 %. Les ménages restent pourtant prudents : leur taux d’épargne dépasse toujours de trois points sa moyenne de long terme.',
    sites: ['fil', 'courrier'],
    topic: 'une',
  },
  {
    title: 'À Séoul, une autoroute urbaine devient une forêt de onze kilomètres',
    summary:
      'Un an après la fin du chantier, la température a baissé de trois degrés dans les quartiers riverains.',
    detail:
      'Quatre-vingt mille arbres ont remplacé les six voies de circulation. Les embouteillages redoutés n’ont pas eu lieu : un automobiliste sur trois s’est reporté sur le métro.',
    sites: ['wire'],
    motif: 'city',
    topic: 'monde',
  },
  {
    title: 'Athlétisme : Inès Valadier bat le record de France du 400 mètres haies',
    summary:
      'À 21 ans, la Clermontoise efface une marque vieille de douze ans et se qualifie pour les championnats du monde.',
    detail:
      'Partie au couloir 6, elle a tenu quinze foulées entre les haies jusqu’au dernier virage. « Je n’ai regardé le chrono qu’en entendant le stade », raconte l’étudiante en kinésithérapie.',
    sites: ['tribune', 'fil'],
    motif: 'track',
    topic: 'sport',
  },
  {
    title: 'Dans les Alpes, les stations de moyenne montagne apprennent à vivre sans le ski',
    summary:
      'Randonnée, thermalisme, télétravail : reportage dans trois villages qui ont démonté leurs remontées.',
    detail:
      'À 1 200 mètres, l’ancienne gare du télésiège abrite une fromagerie et une salle d’escalade. La commune accueille moins de monde en février, mais ses commerces ouvrent désormais dix mois sur douze.',
    sites: ['regions'],
    motif: 'mountains',
    topic: 'une',
  },
  {
    title: 'Amazonie : la déforestation recule pour la quatrième année de suite',
    summary:
      'Les images satellites montrent une baisse de 31 %. Les scientifiques restent inquiets des incendies.',
    detail:
      'Le recul est le plus net dans les territoires confiés aux communautés autochtones. Les chercheurs soulignent toutefois que la pression se déplace vers les savanes voisines, moins protégées.',
    sites: ['meridien', 'wire'],
    motif: 'forest',
    topic: 'monde',
  },
  {
    title: '« Les Heures bleues », premier film tourné en trois semaines, passe le million d’entrées',
    summary: 'Sorti dans quarante salles, le long métrage de Maud Kerviel doit tout au bouche-à-oreille.',
    detail:
      'Cette chronique d’une nuit dans un hôtel de gare est maintenant à l’affiche de six cents cinémas. La réalisatrice a déjà présenté elle-même cent douze séances.',
    sites: ['courrier'],
    motif: 'night',
    topic: 'une',
  },
  {
    title: 'Voile : quarante minutes séparent les deux premiers après douze jours de mer',
    summary: 'Léna Guivarc’h a repris la tête de la transatlantique en choisissant la route du sud.',
    detail:
      'La navigatrice a touché les alizés avec six heures d’avance sur son rival. Elle dort par tranches de vingt minutes et répare depuis deux jours un safran fissuré.',
    sites: ['tribune', 'regions'],
    motif: 'sea',
    topic: 'sport',
  },
  {
    title: 'Un vaccin contre la dengue efficace à 89 % en une seule dose',
    summary:
      'L’essai a suivi 24 000 volontaires dans sept pays. Une demande d’autorisation sera déposée dans l’année.',
    detail:
      'Le vaccin protège contre les quatre formes du virus et se conserve un mois hors du réfrigérateur, un atout décisif pour les régions isolées.',
    sites: ['wire', 'meridien'],
    topic: 'monde',
  },
  {
    title: 'Lentilles, pois chiches, sorgho : la Beauce change de couleurs',
    summary:
      'Face aux étés secs, un céréalier sur cinq a introduit de nouvelles cultures. Les cantines en profitent.',
    detail:
      'Ces plantes demandent peu d’eau et presque pas d’engrais. Une coopérative vient d’ouvrir un atelier de tri qui fournit déjà deux cents établissements scolaires.',
    sites: ['regions', 'courrier'],
    motif: 'fields',
    topic: 'une',
  },
  {
    title: 'Rugby : le carton orange sera testé dès la saison prochaine',
    summary: 'Le joueur exclu pourra être remplacé après vingt minutes. Les entraîneurs sont divisés.',
    detail:
      'La mesure vise les contacts dangereux mais involontaires. Les médecins de club, consultés tardivement, redoutent qu’elle affaiblisse le message de prévention.',
    sites: ['tribune'],
    topic: 'sport',
  },
  {
    title: 'Le Chili inaugure le télescope qui photographiera le ciel entier chaque nuit',
    summary: 'Perché à 3 100 mètres, il devrait découvrir des milliers d’astéroïdes dès sa première année.',
    detail:
      'Son miroir a demandé sept ans de polissage. Les images seront publiques au bout de vingt-quatre heures, et les amateurs sont invités à aider au classement des galaxies.',
    sites: ['meridien'],
    motif: 'mountains',
    topic: 'monde',
  },
  {
    title: 'Les festivals battent un record de fréquentation, mais leurs comptes restent fragiles',
    summary:
      'Huit millions de billets vendus, et pourtant quatre festivals sur dix ont fini l’année en déficit.',
    detail:
      'Les cachets et les assurances ont augmenté deux fois plus vite que les recettes. Plusieurs organisateurs partagent désormais leurs scènes et leurs équipes techniques.',
    sites: ['courrier', 'fil'],
    motif: 'concert',
    topic: 'une',
  },
  {
    title: 'Football féminin : 58 000 spectateurs pour le derby, du jamais-vu en championnat',
    summary:
      'Les billets étaient partis en quatre jours. Le match s’est joué sur un coup franc à la 88e minute.',
    detail:
      'Le précédent record tenait depuis cinq ans. La ligue envisage de programmer six affiches par saison dans les grands stades.',
    sites: ['tribune', 'courrier'],
    motif: 'stadium',
    topic: 'sport',
  },
  {
    title: 'Dakar et Abidjan lancent le chantier d’un corridor ferroviaire ouest-africain',
    summary: 'La ligne traversera cinq pays. Un premier tronçon de 420 kilomètres doit ouvrir dans six ans.',
    detail:
      'Le trajet des marchandises passerait de neuf jours à quarante heures. Trois écoles formeront les conducteurs et les agents d’entretien de la future compagnie.',
    sites: ['meridien', 'fil'],
    motif: 'train',
    topic: 'monde',
  },
  {
    title: 'Une partition inconnue du XVIIIe siècle retrouvée dans un grenier de Dijon',
    summary:
      'Ce ballet en trois actes dormait dans une malle. Il sera dansé pour la première fois la saison prochaine.',
    detail:
      'Les propriétaires s’apprêtaient à vider la maison quand une voisine, professeure de clavecin, a reconnu l’écriture. Il ne manque que deux pages au manuscrit.',
    sites: ['regions'],
    motif: 'theatre',
    topic: 'une',
  },
  {
    title: 'Cyclisme : un col inédit et deux étapes de chemins blancs au menu du prochain Tour',
    summary: 'Avec 54 000 mètres de dénivelé, le parcours s’annonce comme l’un des plus durs de la décennie.',
    detail:
      'La dernière semaine enchaînera trois arrivées au sommet. Les sprinteurs, eux, ne comptent que cinq occasions, et certains songent déjà à faire l’impasse.',
    sites: ['tribune', 'fil'],
    motif: 'fields',
    topic: 'sport',
  },
];

/** The story that opens an edition other than the French one. */
export const REGIONAL_STORIES = new Map<string, NewsText>(
  Object.entries({
    na: 'Montréal',
    'ca-en': 'Toronto',
    us: 'Chicago',
    gb: 'Manchester',
    de: 'Hambourg',
    es: 'Valence',
    br: 'Recife',
    in: 'Bombay',
    maghreb: 'Casablanca',
    afrique: 'Dakar',
    'africa-en': 'Nairobi',
    'world-en': 'Singapour',
  }).map(([edition, town]) => [
    edition,
    {
      title: `${town} ouvre sa nouvelle ligne de métro avec six mois d’avance`,
      summary:
        'Ses dix-huit stations desservent des quartiers jusqu’ici à l’écart. Les trajets sont gratuits cette semaine.',
      detail:
        'Les rames automatiques passent toutes les deux minutes aux heures de pointe. La ville attend 300 000 voyageurs par jour dès la première année.',
      sites: ['meridien', 'wire'],
      motif: 'city',
      topic: 'une',
    },
  ]),
);

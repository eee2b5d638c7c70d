/*
 * Holds the vocabulary of twelve genres as plain data, from which titles, plots, taglines and
 * lengths can be put together. Each text goes through the splitter when the module is loaded, so
 * the arrays are built once and shared by whoever imports them. Only the outer array is readonly:
 * a change to an inner one would reach all its readers. Within a genre the words are chosen so
 * that any head fits any tail and any hero fits any event, which is the rule to keep when adding
 * some.
 */
import { list } from './word-list';

/** What the works of one genre are made of. Every title is invented. */
export type GenreWords = {
  /**
   * Neighbours refer to a genre by this text, accents and capital included, so a change here has
   * to be made there too. The link may go one way: Thriller names Drame, while Drame names Romance
   * and Historique. Three neighbours, Famille, Historique and Fantastique, have no entry in
   * GENRES, so a search for them by name finds nothing and has to allow for that. No genre is its
   * own neighbour, which keeps a pair such as "Thriller, Drame" from naming the same genre twice.
   */
  name: string;
  /** May stand beside it. */
  neighbours: string[];
  /**
   * The labels tell the order, but the compiler accepts two numbers either way round, so the
   * shorter has to be written first. The ranges differ widely: Documentaire goes from 52 to 96 and
   * Science-fiction from 104 to 152, so these two never overlap. Drawn with Dice.whole, which
   * includes both ends, Animation's 68 to 98 has 31 possible lengths: a draw of 0.5 gives 68 + 0.5
   * * 31 = 83.5, cut down to 83.
   */
  minutes: [shortest: number, longest: number];
  /**
   * Twelve for each genre, 144 in all. A title is complete as it stands, with its own capitals and
   * punctuation, as in "Oups, un dragon !". Some hold a comma, such as "Miro, petit renard", so a
   * reader of a playlist can't count on the last comma of an entry to find where its name starts.
   * None holds a straight double quote, which would end a quoted attribute such as tvg-name too
   * early, nor a bar, since the bar divides one title from the next.
   */
  films: string[];
  /**
   * Six for each genre, half as many as the films and 72 in all. A series is listed with a season
   * and an episode after its name, and some titles end in a number themselves, as "Colonie 9",
   * "Unité 12" and "Terra Incognita 1768" do. Whatever reads the season back from a listed name
   * therefore has to look for the S and E marks, not for the first digits. No title stands in both
   * lists of its genre, so a film and a series don't share a written one.
   */
  series: string[];
  /** Once the written titles are used up, each head goes with each tail. */
  heads: string[];
  /**
   * Nine tails and eight heads make 72 pairs for each genre, which with the twelve written films
   * gives 84 titles. As 8 and 9 have no common divisor, stepping through both lists together meets
   * all the pairs: step 8 is head 0 with tail 8, and step 9 is head 1 with tail 0. No tail has to
   * agree in gender with its head, so "de verre" follows "Le Piège" as well as "La Liste". Some of
   * Animation's tails are singular verbs, such as "sauve Noël", so a head there has to be one
   * character.
   */
  tails: string[];
  /** A plot is a hero, an event and a stake. */
  heroes: string[];
  /**
   * Starts with a small letter and a verb in the third person singular, because it carries on the
   * sentence that a hero such as "une jeune avocate" begins. It has no full stop, so whatever
   * joins the two has to add one, and the capital at the start. No event holds a word that agrees
   * in gender with the hero, since men and women share a list. Six heroes, five events and four
   * stakes allow 120 plots for each genre; stepping through the three lists together would meet
   * only 60.
   */
  events: string[];
  /**
   * A whole sentence with its capital and closing mark, so it follows the event's full stop and
   * needs nothing added; "Une saison suffira-t-elle à tout réparer ?" would otherwise end in two
   * marks. Joined up, a Western plot can read "Un shérif vieillissant revient venger son frère.
   * Ici, la loi arrive toujours trop tard." A stake has to suit each hero and event of its genre,
   * so it names none of them. With four to a genre, each one belongs to 30 of the 120 possible
   * plots.
   */
  stakes: string[];
  /**
   * Three for each genre, the shortest of the lists that go through the splitter, so it repeats
   * soonest: with cycleThrough, indexes 0, 3 and 6 give the same one. None ends in a full stop,
   * though a question keeps its mark. A comma belongs to the text, so "Une nuit, une seule chance"
   * is one tagline and not two. The list mustn't be empty, because cycleThrough would then work
   * out index % 0, which is NaN, and return undefined in spite of its type. The panel's answers
   * leave taglines out.
   */
  taglines: string[];
};

/**
 * Order and length both count when an entry is picked by a draw. With Dice.pick, a draw of 0.7
 * over these twelve gives 0.7 * 12 = 8.4, so index 8, Aventure; a thirteenth genre at the end
 * would make it 9.1, so index 9, Horreur. In the texts a bar stands between two entries of a line
 * and none at a line's end, where the line break alone parts them. Strings in backticks also carry
 * the indentation of the code. Apostrophes are the curly kind, so single-quoted strings hold them
 * without a backslash.
 */
export const GENRES: readonly GenreWords[] = [
  {
    name: 'Thriller',
    neighbours: ['Drame', 'Policier'],
    minutes: [96, 128],
    films:
      list(`Angle aveugle | La Chambre 214 | Faux Témoin | Le Sixième Juré | Ne rappelle pas | La Voisine du 6e
      Dernier Étage | Sosie | Contre-jour | L’Heure grise | Vertige intérieur | Ce que savait Judith`),
    series: list(
      'Les Dormants | Huis ouvert | Source anonyme | La Taupe de Genève | Écoutes | Le Cercle Vauban',
    ),
    heads: list(
      'Le Piège | Le Dossier | La Liste | Le Protocole | L’Appel | Le Mensonge | La Faille | Le Contrat',
    ),
    tails: list(
      'Orlov | de minuit | de verre | Cassandre | de trop | Janus | du silence | Mercure | de Prague',
    ),
    heroes:
      list(`une interprète judiciaire | un veilleur de nuit | une psychiatre réputée | un ancien agent du renseignement
      une jeune avocate | un pianiste amnésique`),
    events:
      list(`reçoit l’enregistrement d’un crime qui n’a pas encore eu lieu | découvre que quelqu’un vit sous son nom
      surprend une conversation que personne ne devait entendre | reconnaît son propre visage sur un avis de recherche
      se réveille avec la clé d’un appartement inconnu`),
    stakes:
      list(`Très vite, chaque proche devient un suspect. | Il reste quarante-huit heures pour démêler le vrai du faux.
      La vérité est à portée de main, et c’est bien le danger. | Le piège se referme, un détail après l’autre.`),
    taglines: list('Tout le monde ment | Ne vous fiez à personne | La vérité a un prix'),
  },
  {
    name: 'Comédie',
    neighbours: ['Famille', 'Romance'],
    minutes: [84, 106],
    films:
      list(`Mamie fait grève | Tout va très mal | Les Cousins d’abord | Chacun son tour ! | Presque parfaits | Qui a invité Gérard ?
      Trois Jours chez ma sœur | Ça ira mieux lundi | Plan de table | Les Rois du rond-point | Pas de vagues | Syndic de choc`),
    series: list(
      'Coloc à vie | Open Space | La Mairie | Les Voisins du dessus | Salle des profs | Service compris',
    ),
    heads: list(
      'Un mariage | Un week-end | Un été | Un héritage | Un Noël | Un patron | Un divorce | Un gendre',
    ),
    tails: list(
      'en pagaille | à crédit | sans réseau | au camping | sur les bras | en solde | de travers | à la ferme | d’enfer',
    ),
    heroes: list(`un notaire hypocondriaque | une cheffe étoilée au bord de la faillite | un éternel étudiant
      une maire dépassée par les événements | un retraité hyperactif | une organisatrice de mariages allergique à l’amour`),
    events: list(`hérite d’un camping et de tous ses habitués | doit héberger sa belle-famille pour l’été
      se fait passer pour un champion de pétanque | gagne au loto et tente de le cacher à ses amis
      prend la tête de la pire chorale du pays`),
    stakes:
      list(`Évidemment, rien ne se passe comme prévu. | Un petit mensonge en appelle vite un beaucoup plus gros.
      Et toute la famille a décidé de s’en mêler. | Les ennuis ne font que commencer.`),
    taglines: list('On ne choisit pas sa famille | Ça partait d’une bonne intention | La comédie de l’année'),
  },
  {
    name: 'Science-fiction',
    neighbours: ['Aventure', 'Thriller', 'Action'],
    minutes: [104, 152],
    films:
      list(`Périhélie | Station Kepler | Les Exilés de Titan | Orbite basse | Mémoire vive | L’An 2140 | Signal faible
      Le Dernier Équinoxe | Apogée | Terre seconde | Parallaxe | Les Dormeurs d’Europe`),
    series: list('Colonie 9 | Héliopause | Les Répliques | Après la Terre | Latence | Arche'),
    heads: list('Mission | Projet | Horizon | Secteur | Nébuleuse | Balise | Exode | Anomalie'),
    tails: list('Andromède | Véga | Oméga | Cassiopée | Sirius | Zénith | Altaïr | Hypérion | Éridan'),
    heroes:
      list(`une astrophysicienne | un pilote de cargo orbital | une intelligence artificielle en fin de service
      un archiviste des souvenirs | la dernière ingénieure d’une base lunaire | un enfant né en apesanteur`),
    events: list(`capte un message envoyé depuis le futur | embarque pour un voyage sans retour vers Titan
      découvre que la même journée se répète depuis un siècle | retrouve un vaisseau disparu depuis quarante ans
      apprend que le Soleil s’éteint plus vite que prévu`),
    stakes:
      list(`L’avenir de l’humanité tient à une seule décision. | Au bout du voyage attend bien plus qu’une réponse.
      Mais le temps ne s’écoule plus de la même façon pour tous. | Quelqu’un, là-haut, écoute déjà.`),
    taglines: list('Le futur se souvient | Nous ne sommes pas les premiers | Plus loin que la lumière'),
  },
  {
    name: 'Drame',
    neighbours: ['Romance', 'Historique'],
    minutes: [98, 138],
    films:
      list(`Les Heures claires | Ce qui reste de nous | La Maison de Jeanne | Un hiver à Ouessant | Le Bruit des marées | Nos pères absents
      L’Âge des départs | Suzanne, en septembre | La Couturière | Après la pluie, Marthe | Les Braises | Terre salée`),
    series: list(
      'Les Héritières | Le Domaine | Gardes de nuit | Une famille française | Les Saisonniers | Rive gauche',
    ),
    heads: list(
      'La Promesse | Les Enfants | Le Silence | La Mémoire | Les Lumières | Le Départ | La Saison | Les Gens',
    ),
    tails: list(
      'des brumes | du phare | de novembre | des salines | du fleuve | de papier | des vendanges | du port | d’en face',
    ),
    heroes:
      list(`une sage-femme proche de la retraite | un marin pêcheur endetté | une violoncelliste qui perd l’ouïe
      un instituteur de campagne | une adolescente placée | un ouvrier devenu veuf`),
    events:
      list(`revient dans la maison de son enfance après vingt ans d’absence | retrouve les lettres que sa mère n’a jamais envoyées
      recueille le fils d’un ami disparu | refuse de vendre la terre familiale | accompagne son père dans un dernier voyage`),
    stakes: list(`Les silences d’autrefois remontent un à un. | Une saison suffira-t-elle à tout réparer ?
      Le portrait pudique d’une famille qui réapprend à se parler. | Il faudra choisir entre partir et pardonner.`),
    taglines: list(
      'On revient toujours quelque part | Il est encore temps | Certains liens ne se défont pas',
    ),
  },
  {
    name: 'Action',
    neighbours: ['Thriller', 'Aventure'],
    minutes: [94, 132],
    films:
      list(`Plein Gaz | Zone de tir | Dernier Convoi | Sans sommation | Riposte immédiate | Autoroute 7 | Pleine Charge
      Le Mur du feu | Tir croisé | Onde de feu | Nuit blindée | Sous les radars`),
    series: list('Unité 12 | Les Rapides | Escorte | Groupe Alpha | Extraction Sahel | Intervention'),
    heads: list('Opération | Code | Cible | Traque | Assaut | Commando | Alerte | Impact'),
    tails: list('Cobra | Tempête | Scorpion | Mistral | Vulcain | Sirocco | Condor | Cyclone | Obsidienne'),
    heroes:
      list(`une ancienne tireuse d’élite | un convoyeur de fonds | une pilote de rallye interdite de circuit
      un garde du corps désavoué | un démineur à la retraite | une cascadeuse`),
    events:
      list(`doit traverser le pays avec un témoin que tout le monde veut abattre | reprend du service pour libérer son frère
      se retrouve au cœur du casse du siècle | a une nuit pour arrêter un train lancé à pleine vitesse
      devient la cible de sa propre unité`),
    stakes: list(`Aucun renfort ne viendra. | La course-poursuite ne s’arrêtera qu’à l’aube.
      Cette fois, c’est une affaire personnelle. | Chaque seconde compte, et les munitions aussi.`),
    taglines: list('Aucune marche arrière | Une nuit, une seule chance | Ils ont choisi la mauvaise cible'),
  },
  {
    name: 'Animation',
    neighbours: ['Famille', 'Aventure', 'Comédie'],
    minutes: [68, 98],
    films:
      list(`Pompon et la Lune | Grabouille | Le Grand Voyage de Noisette | Miro, petit renard | Les Zigotos | Plume au pôle Sud
      Capitaine Biscotte | Oups, un dragon ! | Lulu Tonnerre | L’École des doudous | Moustache Express | Petit Bouh`),
    series: list(
      'Les Pitchouns du jardin | Tilou | Super Patate | Nina et Grumo | La Bande à Pistache | Hibou Hebdo',
    ),
    heads: list('Pipo | Zélie | Bouboule | Kiwi | Praline | Filou | Mirabelle | Gaspard'),
    tails:
      list(`et l’Étoile perdue | au pays des nuages | et le Géant | sauve Noël | et les Pirates | fait son cirque
      et la Forêt magique | prend le large | et le Volcan`),
    heroes: list(`un renardeau trop curieux | une petite chouette qui a peur du noir | un ours inventeur
      une lapine intrépide | un chaton tombé d’un camion | un monstre très timide`),
    events: list(`part décrocher une étoile pour sa petite sœur | trouve un œuf de dragon dans son cartable
      construit une machine à fabriquer des nuages | doit rapporter le printemps avant la grande fête
      suit une carte au trésor dessinée à l’envers`),
    stakes:
      list(`Heureusement, on peut toujours compter sur ses amis. | Une aventure tendre et drôle, dès 4 ans.
      En chemin, les plus petits se révèlent les plus courageux. | Toute la forêt va s’en souvenir !`),
    taglines: list('Petit héros, grande aventure | Pour toute la famille | Ça va décoiffer'),
  },
  {
    name: 'Policier',
    neighbours: ['Thriller', 'Drame'],
    minutes: [92, 124],
    films:
      list(`Quai des Ombres | L’Affaire Delorme | Brigade de nuit | Un flic à Belleville | Garde à vue prolongée | Le Corbeau de Honfleur
      Scellé 47 | Les Disparus du canal | Mobile apparent | Dernière Filature | Rue des Martyrs, 4 h | Le Casse de Deauville`),
    series: list(
      'Commissaire Vasseur | Section Nord | Affaires froides | PJ Marseille | Les Enquêtes d’Irène | Main courante',
    ),
    heads: list(
      'Meurtre | Enquête | Disparition | Crime | Nuit noire | Règlement de comptes | Cavale | Coup de filet',
    ),
    tails: list(
      'à Pigalle | sur les docks | à Étretat | au Vieux-Port | en Camargue | à l’Opéra | à Roubaix | sur la Loire | à Bastia',
    ),
    heroes:
      list(`une commissaire fraîchement mutée | un inspecteur à trois jours de la retraite | une juge d’instruction obstinée
      un détective sans clients | une médecin légiste | un gendarme revenu au pays`),
    events:
      list(`rouvre un dossier classé depuis quinze ans | enquête sur la mort d’un armateur que tous détestaient
      infiltre une bande de braqueurs | reçoit les aveux d’un homme qui ne peut pas être coupable
      suit la trace d’un tableau volé`),
    stakes: list(`L’enquête remonte jusqu’aux notables de la ville. | Tous les témoins ont le même alibi.
      Un polar sec et nocturne, où personne n’a les mains propres. | La piste mène à son propre service.`),
    taglines: list('La ville a ses secrets | Aucun crime n’est parfait | Tous suspects'),
  },
  {
    name: 'Romance',
    neighbours: ['Comédie', 'Drame'],
    minutes: [88, 118],
    films:
      list(`Toi, peut-être | Deux Cafés, l’addition | Le Train de 18 h 12 | Nos étés à Biarritz | Juste une danse encore | Lettres à Léonie
      À contretemps | Un dimanche avec toi | Les Amants du funiculaire | Si on se revoit | Rendez-vous en avril | Elle, lui et la mer`),
    series: list(
      'Cœurs voisins | Premiers Rendez-vous | L’Hôtel des Lilas | Quatre Saisons à deux | Billets doux | Les Fiancés',
    ),
    heads: list(
      'Un baiser | Un amour | Une nuit | Un printemps | Une valse | Un automne | Une rencontre | Un slow',
    ),
    tails: list(
      'à Lisbonne | sous la pluie | à Montmartre | en Toscane | par hasard | à Kyoto | sur le quai | à Capri | en hiver',
    ),
    heroes:
      list(`une libraire qui ne croit plus aux histoires d’amour | un architecte sur le départ | une fleuriste insomniaque
      un traducteur timide | une photographe de mariages | un cuisinier au cœur brisé`),
    events:
      list(`échange sa valise avec celle d’une personne inconnue | recroise son premier amour la veille de ses fiançailles
      répond à une lettre arrivée avec trente ans de retard | partage un compartiment dans le dernier train de nuit
      accepte de jouer les fiancés le temps d’un week-end`),
    stakes: list(`Tout les oppose, sauf l’essentiel. | Il leur reste un été pour oser.
      Et si le hasard faisait bien les choses ? | Une histoire lumineuse sur les secondes chances.`),
    taglines: list('Il suffit d’un instant | Et si c’était le bon moment ? | L’amour n’est jamais à l’heure'),
  },
  {
    name: 'Aventure',
    neighbours: ['Action', 'Famille', 'Fantastique'],
    minutes: [100, 146],
    films:
      list(`Le Col des Géants | Cap Horn, aller simple | L’Or des Andes | La Piste du Nord | Les Naufragés de l’Aurore | Au-delà des cimes
      La Cité des sables | Le Dernier Cartographe | Vent debout | L’Île sans nom | Sept Jours de banquise | La Route du sel`),
    series: list(
      'Les Pionniers du ciel | Corsaires | Terra Incognita 1768 | La Caravane | Grand Nord | Les Chercheurs d’épaves',
    ),
    heads: list(
      'Le Trésor | La Traversée | La Légende | Les Gardiens | L’Expédition | Le Secret | La Vallée | Les Cavaliers',
    ),
    tails: list(
      'du volcan | des glaces | du désert | des marées | du condor | des cimes | de l’Atlas | des loups | d’émeraude',
    ),
    heroes: list(`une cartographe | un guide de haute montagne | une navigatrice solitaire | un jeune mousse
      une archéologue contestée | un pilote de l’Aéropostale`),
    events: list(`part sur les traces d’une expédition disparue | hérite d’une carte dont il manque la moitié
      tente une traversée que personne n’a réussie | cherche une cité que les sables ont engloutie
      doit ramener un enfant de l’autre côté des montagnes`),
    stakes: list(`La nature ne fera aucun cadeau. | D’autres convoitent le même trésor.
      Une épopée tournée dans des décors grandioses. | Le vrai voyage commence là où la carte s’arrête.`),
    taglines: list('Là où la carte s’arrête | L’horizon n’est qu’un début | Une épopée inoubliable'),
  },
  {
    name: 'Horreur',
    neighbours: ['Thriller', 'Fantastique'],
    minutes: [82, 108],
    films:
      list(`N’ouvre pas | La Treizième Marche | Ceux d’en bas | Le Bois des Pendus | Veillée | L’Hôte de la cave | Chuchotements
      La Nuit des cendres | Elle attend | Le Puits | Sous le plancher | Minuit passé`),
    series: list('Le Pensionnat | Les Veilleurs | Malebête | Hameau | Nuits blanches à Morlaix | La Crypte'),
    heads: list(
      'La Malédiction | Le Manoir | Les Ombres | Le Rituel | La Chose | Le Cri | Les Possédés | Le Spectre',
    ),
    tails: list(
      'du marais | de Kermor | des sapins | du grenier | de l’étang | des corbeaux | du couvent | de la lande | de cendre',
    ),
    heroes:
      list(`une baby-sitter | un prêtre qui a perdu la foi | une étudiante en médecine | un garde forestier
      une restauratrice de tableaux | un preneur de son`),
    events:
      list(`s’installe dans une maison où aucune horloge ne fonctionne | entend chaque nuit frapper sous le plancher
      découvre un village absent de toutes les cartes | ouvre une porte murée depuis un siècle
      remarque une silhouette sur toutes ses photos`),
    stakes: list(`Ce qui dormait là vient de se réveiller. | Le jour ne se lèvera pas pour tout le monde.
      Les habitants, eux, savent depuis toujours. | Déconseillé aux moins de 16 ans.`),
    taglines: list('Ne vous retournez pas | Vous n’êtes pas seul | Certaines portes doivent rester closes'),
  },
  {
    name: 'Documentaire',
    neighbours: ['Historique'],
    minutes: [52, 96],
    films:
      list(`Géantes bleues | Alpes sauvages | Le Peuple des abysses | Une année en forêt | Sentinelles du large | Glaciers
      La Nuit étoilée du Chili | Sahara, mer de sable | Paysans d’altitude | Le Souffle de l’océan | Îles | Le Retour du lynx`),
    series: list(
      'Planète fragile | La France vue des cimes | Océans secrets | Bâtisseurs | Aux origines | Terres extrêmes',
    ),
    heads: list(
      'Au cœur | Les Secrets | À l’écoute | Les Saisons | Aux sources | Le Royaume | Les Voix | La Vie cachée',
    ),
    tails: list(
      'des océans | des volcans | de l’Arctique | des forêts | du Mékong | des lagons | des Pyrénées | du delta | des steppes',
    ),
    heroes: list(
      `une biologiste | un photographe animalier | une équipe de plongeurs | un berger | une glaciologue | un vieil explorateur`,
    ),
    events:
      list(`suit pendant un an une espèce que l’on croyait disparue | filme un monde que personne n’avait approché
      mesure, saison après saison, ce qui change | part à la rencontre des derniers gardiens d’un savoir ancien
      retourne sur les lieux de sa première expédition`),
    stakes: list(`Des images rares, fruit de quatre ans de tournage. | Un plaidoyer sensible pour le vivant.
      Un voyage contemplatif, porté par une musique originale. | Le récit d’un équilibre plus fragile qu’il n’y paraît.`),
    taglines: list('Comme vous ne l’avez jamais vu | Quatre ans de tournage | Un monde à protéger'),
  },
  {
    name: 'Western',
    neighbours: ['Aventure', 'Drame'],
    minutes: [98, 142],
    films:
      list(`Poussière rouge | Le Shérif de Santa Rosa | Six Balles pour Dolores | La Dernière Diligence | Rio Seco | Les Fils du canyon
      Un cheval pour deux | Plomb et Prières | La Veuve du Nevada | Midi au désert | Mesa Verde 1871 | Le Prix du bétail`),
    series: list(
      'Frontière | Le Ranch Callahan | Fort Espérance | Les Convoyeurs de l’Ouest | Ruée | Territoires',
    ),
    heads: list('Duel | Embuscade | Vengeance | Le Juge | L’Étranger | Dix Dollars | Le Train | Crépuscule'),
    tails: list(
      'à Red Creek | au Rio Lobos | à Silver Rock | à Fort Alma | à Sonora | à Black Mesa | à Tres Cruces | à Dry Town | à El Vado',
    ),
    heroes:
      list(`un shérif vieillissant | une éleveuse de chevaux | un chasseur de primes | une institutrice venue de l’Est
      un déserteur | une joueuse de poker`),
    events:
      list(`escorte un prisonnier à travers le désert | défend son puits contre la compagnie du chemin de fer
      revient venger son frère | arrive dans une ville où plus personne ne parle | convoie mille bêtes vers le nord`),
    stakes: list(`Ici, la loi arrive toujours trop tard. | Tout se réglera au lever du soleil.
      Un western âpre et crépusculaire. | La frontière ne pardonne rien.`),
    taglines: list('L’Ouest ne pardonne pas | La loi s’arrête ici | Une dette se paie toujours'),
  },
];

/*
 * Holds the tech stories that `verticalsDocument` publishes in rotation, one every 80 minutes. The
 * feed shows the whole list at once, so its length sets how far back the feed reaches. With ten
 * stories the oldest is nine turns behind the newest: at most 10 * 80 minutes plus a shift of
 * under 20, which is less than 13 hours 40 minutes. Another story would add 80 minutes to that. No
 * dates belong here, as `rotate` works them out from the clock.
 */
import type { StoryText } from './news-stories';

/**
 * The order of `sites` matters. The first one gives the story its link, marks it as translated
 * when it is `circuit` or `wire`, and as coming from a newsroom when it is `altair`; all of them
 * are listed as sources. `isLaunch` is independent of that: the Kumo Go is a launch without being
 * a newsroom story. Leave the flag out rather than set it to false; the feed turns its absence
 * into false. A story without `motif`, such as the one on passwords, has no image, and `detail` is
 * not copied into the feed.
 */
export const TECH_STORIES: readonly (StoryText & { isLaunch?: true })[] = [
  {
    title: 'Altaïr présente le Nova 9, un téléphone dont la batterie se change sans outil',
    summary:
      'Écran de 6,3 pouces, dix ans de mises à jour et pièces vendues à l’unité : il arrive à 649 euros.',
    detail:
      'Le dos s’ouvre d’un quart de tour, sans renoncer à l’étanchéité. Le capteur principal passe à 50 mégapixels et l’autonomie annoncée atteint deux jours.',
    sites: ['altair', 'octet'],
    motif: 'phone',
    isLaunch: true,
  },
  {
    title: 'Test du casque Sonora Calme 3 : le silence, enfin à moins de 200 euros',
    summary:
      'Sa réduction de bruit rivalise avec celle de modèles deux fois plus chers. Seul le micro déçoit.',
    detail:
      'Dans le métro comme en avion, les grondements disparaissent presque entièrement. Nous avons mesuré 52 heures d’écoute, et les coussinets se remplacent en quelques secondes.',
    sites: ['labo'],
    motif: 'headphones',
  },
  {
    title: 'Une puce gravée à Grenoble consomme dix fois moins pour traduire la parole',
    summary: 'Elle calcule directement dans sa mémoire, et fonctionne sans connexion.',
    detail:
      'Le prototype tient sur un ongle et se contente de 40 milliwatts. Des fabricants d’aides auditives l’évaluent déjà.',
    sites: ['octet', 'labo'],
    motif: 'chip',
  },
  {
    title: 'La console portable Kumo Go sort aujourd’hui avec quarante jeux',
    summary: 'Écran OLED, huit heures d’autonomie et manettes magnétiques : nos premières impressions.',
    detail:
      'Plus légère que ses rivales de 120 grammes, elle reste silencieuse même dans les jeux exigeants. Le socle pour téléviseur est vendu à part.',
    sites: ['circuit'],
    motif: 'gamepad',
    isLaunch: true,
  },
  {
    title: 'Mots de passe : un internaute sur trois s’en passe déjà',
    summary: 'Les clés d’accès progressent vite, mais changer de téléphone reste un casse-tête.',
    detail:
      'Les sites qui les proposent constatent quatre fois moins de comptes piratés. Un format d’export commun doit simplifier les déménagements.',
    sites: ['octet'],
  },
  {
    title: 'OLED ou Mini-LED : quel téléviseur choisir pour regarder le sport ?',
    summary: 'Fluidité, reflets, angles de vision : nous avons comparé douze modèles de 55 pouces.',
    detail:
      'Dans un salon lumineux, le Mini-LED garde l’avantage. À plusieurs sur le canapé, l’OLED l’emporte : son image ne pâlit pas vue de côté.',
    sites: ['labo', 'octet'],
    motif: 'television',
  },
  {
    title: 'Altaïr Plume 14 : 890 grammes et vingt heures d’autonomie',
    summary: 'Le nouvel ultraportable se passe de ventilateur et conserve une mémoire évolutive.',
    detail:
      'Son châssis en magnésium recyclé s’ouvre avec cinq vis. Il est proposé en trois couleurs, à partir de 1 099 euros.',
    sites: ['altair'],
    motif: 'laptop',
    isLaunch: true,
  },
  {
    title: 'Cette montre tient un mois sans recharge grâce à son cadran solaire',
    summary: 'Deux heures dehors par jour lui suffisent, suivi du sommeil compris.',
    detail:
      'La cellule transparente recouvre tout l’écran. Avec le GPS allumé en continu, l’autonomie retombe à soixante heures, ce qui reste remarquable.',
    sites: ['circuit'],
    motif: 'watch',
  },
  {
    title: 'Pourquoi les appareils photo compacts reviennent à la mode',
    summary: 'Les ventes ont doublé en deux ans, portées par les moins de 25 ans.',
    detail:
      'Un viseur, trois molettes et aucune notification : c’est ce que les acheteurs disent rechercher. Sur le marché de l’occasion, certains modèles dépassent leur prix d’origine.',
    sites: ['octet'],
    motif: 'camera',
  },
  {
    title: 'Vélos électriques : les fabricants s’entendent sur un chargeur commun',
    summary: 'Une même prise équipera les modèles de quatorze marques, et les bornes des gares.',
    detail:
      'Le connecteur accepte jusqu’à 800 watts et reconnaît seul la batterie. Des adaptateurs sont prévus pour les vélos déjà en circulation.',
    sites: ['labo'],
    motif: 'bicycle',
  },
];

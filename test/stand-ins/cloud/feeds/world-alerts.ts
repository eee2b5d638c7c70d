/** None is red, since a red alert notifies through every limit. */
export const WORLD_ALERTS = [
  {
    kind: 'earthquake',
    title: 'Séisme de magnitude 6,4',
    place: 'À 120 km au large des îles Tonga',
    magnitude: 6.4,
    level: 'yellow',
    source: 'USGS',
  },
  {
    kind: 'cyclone',
    title: 'Cyclone tropical Maëva',
    place: 'Océan Indien, à l’est de Madagascar',
    level: 'orange',
    source: 'GDACS',
  },
  {
    kind: 'volcano',
    title: 'Éruption fissurale en Islande',
    place: 'Péninsule de Reykjanes',
    level: 'green',
    source: 'GDACS',
  },
  {
    kind: 'flood',
    title: 'Crue du fleuve Paraná',
    place: 'Nord-est de l’Argentine',
    level: 'orange',
    source: 'GDACS',
  },
  {
    kind: 'earthquake',
    title: 'Séisme de magnitude 5,8',
    place: 'Îles Aléoutiennes, Alaska',
    magnitude: 5.8,
    source: 'USGS',
  },
];

/*
 * Makes repeatable sample data and paints its pictures in the browser. The samples depend on the
 * index alone, and a picture on its seed and size, so two runs show the same page. Pictures go
 * from hash to canvas to JPEG blob, and the pictures map keeps each blob's address for later
 * calls.
 */
import { hashString } from '@/ui';

export type Sample = { id: string; title: string; channel: string; progress: number };

const TITLES = [
  'La Nuit des phares',
  'Marée haute',
  'Le Dernier Col',
  'Orage d’été',
  'Les Heures bleues',
  'Terre de sel',
  'Un hiver à Ouessant',
];
const CHANNELS = ['Cap', 'Rivage', 'Ciné Nord', 'Horizon Sport', 'Ô 24'];
const SKIES = [
  ['#16224F', '#E8826B'],
  ['#0B3B4A', '#8FE0C8'],
  ['#3A1650', '#F29BB0'],
  ['#4A1E12', '#F6C56B'],
  ['#0E1C3D', '#6FAEFB'],
];

/**
 * Titles cycle by seven and channels by five, so a pair returns after 35 samples; only the id is
 * unique. Progress steps by 37 modulo 100: 0.3, 0.67, 0.04 and so on. A count of 0 gives an empty
 * array.
 */
export function samples(count: number): Sample[] {
  return Array.from({ length: count }, (_, index) => ({
    id: String(index),
    title: TITLES[index % TITLES.length] ?? '',
    channel: CHANNELS[index % CHANNELS.length] ?? '',
    progress: ((index * 37 + 30) % 100) / 100,
  }));
}

/**
 * Addresses in here are handed out again, so a blob URL must not be revoked while its entry
 * remains.
 */
const pictures = new Map<string, string>();

/** A landscape at dusk, always the same for a seed: the page needs no network. */
export function picture(seed: string, width: number, height: number): string {
  const key = `${seed} ${width} ${height}`;
  const address = pictures.get(key) ?? paintLandscape(hashString(seed), width, height);
  pictures.set(key, address);
  return address;
}

function paintLandscape(hash: number, width: number, height: number): string {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const brush = canvas.getContext('2d');
  if (!brush) throw new Error('This browser cannot paint');
  // The hash must be a non-negative integer: a negative remainder finds no pair, and addColorStop
  // throws on an empty colour.
  const [night = '', glow = ''] = SKIES[hash % SKIES.length] ?? [];
  const sky = brush.createLinearGradient(0, 0, 0, height * 0.7);
  sky.addColorStop(0, night);
  sky.addColorStop(1, glow);
  brush.fillStyle = sky;
  brush.fillRect(0, 0, width, height);
  brush.fillStyle = '#FFF6E5';
  // The disc's centre lies between 0.3 and 0.7 of the width; a hash of 10 gives 0.3 + 3 / 15 =
  // 0.5. Its lower edge is at most 0.45 of the height, just above the highest possible ridge at
  // 0.455.
  brush.arc(width * (0.3 + (hash % 7) / 15), height * 0.36, Math.min(width, height) * 0.09, 0, 2 * Math.PI);
  brush.fill();
  for (const ridge of [0, 1, 2, 3]) {
    // The suffix is the alpha channel, about 53 percent, so overlapping ridges darken towards the
    // bottom.
    brush.fillStyle = `${night}88`;
    brush.beginPath();
    for (let x = 0; x <= width; x += 2) {
      const turn = (x / width) * (5 + ridge) + (hash % 11) + ridge * 2;
      // On the fresh path the first lineTo only sets the starting point. The baselines descend
      // from 0.52 to 0.82 of the height.
      brush.lineTo(x, height * (0.52 + ridge * 0.1 + 0.05 * Math.sin(turn) + 0.015 * Math.sin(turn * 3.1)));
    }
    brush.lineTo(width, height);
    brush.lineTo(0, height);
    brush.fill();
  }
  return addressOf(canvas);
}

/** A short address, as real pictures have: the whole picture as text would weigh on every redraw. */
function addressOf(canvas: HTMLCanvasElement): string {
  const [, base64 = ''] = canvas.toDataURL('image/jpeg', 0.9).split(',');
  const bytes = Uint8Array.from(atob(base64), (char) => char.charCodeAt(0));
  return URL.createObjectURL(new Blob([bytes], { type: 'image/jpeg' }));
}

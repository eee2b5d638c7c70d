/*
 * Lists made-up bargains as plain data, with enough gaps and extremes among them to exercise a
 * display of deals. The entries hold no date, link or identifier.
 */
import type { Product } from '@test/stand-ins/cloud/web/pictures';

/**
 * Only the title is required. An absent field means the fact is unknown, which differs from 0, so
 * readers should test for undefined.
 */
type DealText = {
  title: string;
  price?: number;
  /**
   * Where it is given, price is given too and is lower: 1299 against 799 is a cut of about 38 %.
   * The reconditioned camera has a price without it.
   */
  oldPrice?: number;
  /**
   * Can be negative, as for the speaker at -18, and is absent for the robot vacuum.
   */
  heat?: number;
  merchant?: string;
  /**
   * Absent for the free games, which have no single product to picture.
   */
  motif?: Product;
};

/**
 * The order follows neither heat nor price, so code that needs a ranking has to sort. Readonly
 * also covers the array's methods that change it in place, so sort a copy.
 */
export const DEALS: readonly DealText[] = [
  {
    title: 'Casque sans fil Sonora Calme 3 à réduction de bruit',
    price: 129.99,
    oldPrice: 199,
    heat: 842,
    merchant: 'Électro Comptoir',
    motif: 'headphones',
  },
  {
    title: 'TV OLED 55" Lumen C5, 4K, 120 Hz',
    price: 799,
    oldPrice: 1299,
    heat: 1260,
    merchant: 'Maison Volta',
    motif: 'television',
  },
  {
    title: 'Manette sans fil Kumo Pro, compatible PC et console',
    price: 39.9,
    oldPrice: 64.99,
    heat: 315,
    merchant: 'Pixel Bazar',
    motif: 'gamepad',
  },
  {
    title: 'Machine à café à grains Barista Uno',
    price: 249,
    oldPrice: 379,
    heat: 188,
    merchant: 'Maison Volta',
    motif: 'coffee',
  },
  {
    title: 'Smartphone Altaïr Nova 8, 256 Go',
    price: 429,
    oldPrice: 599,
    heat: 507,
    merchant: 'Électro Comptoir',
    motif: 'phone',
  },
  { title: 'Trois jeux d’aventure offerts sur PC jusqu’à jeudi', heat: 690, merchant: 'Pixel Bazar' },
  {
    title: 'Aspirateur robot laveur Orbis S7 avec station',
    price: 289,
    oldPrice: 449,
    merchant: 'Grand Rayon',
    motif: 'vacuum',
  },
  {
    title: 'Ordinateur portable Altaïr Plume 13, 16 Go, SSD 512 Go',
    price: 749,
    oldPrice: 949,
    heat: 231,
    merchant: 'Grand Rayon',
    motif: 'laptop',
  },
  {
    title: 'Enceinte Bluetooth étanche Sonora Galet',
    price: 54.5,
    oldPrice: 59.9,
    heat: -18,
    merchant: 'Électro Comptoir',
    motif: 'speaker',
  },
  {
    title: 'Vélo électrique de ville Hirondelle E2, 90 km d’autonomie',
    price: 1190,
    oldPrice: 1690,
    heat: 402,
    merchant: 'Cycles Marceau',
    motif: 'bicycle',
  },
  { title: 'Montre GPS Cime Solar', price: 179, oldPrice: 249, heat: 76, motif: 'watch' },
  {
    title: 'Appareil photo compact Iris X20, reconditionné',
    price: 389,
    heat: 143,
    merchant: 'Seconde Vue',
    motif: 'camera',
  },
];

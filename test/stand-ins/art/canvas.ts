import { escapeXml } from '@test/stand-ins/escape-xml';
import type { Dice } from '@test/stand-ins/random';

/** From the top of the sky down to the light on the horizon, then the shadows and a colour that stands out. */
export type Palette = { sky: string; haze: string; light: string; dark: string; accent: string };

export type Point = readonly [x: number, y: number];
type Stop = readonly [offset: number, color: string, opacity?: number];

/** Writes SVG from shapes and gradients alone: the phone's decoder has no filters, and neither host our fonts. */
export class Canvas {
  private readonly parts: string[] = [];

  constructor(
    readonly width: number,
    readonly height: number,
    readonly dice: Dice,
  ) {}

  get middle(): number {
    return this.width / 2;
  }

  fill(paint: string, opacity = 1): void {
    this.rect(0, 0, this.width, this.height, paint, opacity);
  }

  rect(x: number, y: number, width: number, height: number, paint: string, opacity = 1, radius = 0): void {
    this.add('rect', { x, y, width, height, rx: radius, fill: paint, opacity });
  }

  circle(cx: number, cy: number, r: number, paint: string, opacity = 1): void {
    this.add('circle', { cx, cy, r, fill: paint, opacity });
  }

  ellipse(cx: number, cy: number, rx: number, ry: number, paint: string, opacity = 1): void {
    this.add('ellipse', { cx, cy, rx, ry, fill: paint, opacity });
  }

  path(d: string, paint: string, opacity = 1): void {
    this.add('path', { d, fill: paint, opacity });
  }

  polygon(points: readonly Point[], paint: string, opacity = 1): void {
    this.path(`M${points.map(([x, y]) => `${Math.round(x)} ${Math.round(y)}`).join('L')}Z`, paint, opacity);
  }

  stroke(d: string, paint: string, width: number, opacity = 1): void {
    this.add('path', {
      d,
      fill: 'none',
      stroke: paint,
      'stroke-width': width,
      'stroke-linecap': 'round',
      opacity,
    });
  }

  /** A light that fades to nothing at its edge. */
  glow(x: number, y: number, radius: number, color: string, opacity = 1): void {
    const stops: Stop[] = [
      [0, color],
      [0.35, color, 0.42],
      [0.7, color, 0.1],
      [1, color, 0],
    ];
    this.circle(x, y, radius, this.gradient('radialGradient', '', stops), opacity);
  }

  /** Paint that changes from the top of a shape to its bottom. */
  downwards(...stops: Stop[]): string {
    return this.gradient('linearGradient', 'x2="0" y2="1"', stops);
  }

  slantwise(...stops: Stop[]): string {
    return this.gradient('linearGradient', 'x2="1" y2="1"', stops);
  }

  /** Draws around another origin; a negative scale mirrors left and right. */
  at(x: number, y: number, scale: number, draw: () => void, degrees = 0): void {
    const size = Math.abs(scale).toFixed(3);
    const transform = `translate(${round(x)} ${round(y)}) rotate(${round(degrees)}) scale(${scale.toFixed(3)} ${size})`;
    this.group(`transform="${transform}"`, draw);
  }

  inside(outline: string, draw: () => void): void {
    const id = `c${this.parts.length}`;
    this.parts.push(`<clipPath id="${id}"><path d="${outline}"/></clipPath>`);
    this.group(`clip-path="url(#${id})"`, draw);
  }

  /** With a `share` under 1, only that much of the picture is shown, at the middle of its lower edge. */
  toSvg(title: string, share = 1): string {
    const { width, height } = this;
    const box = [(width * (1 - share)) / 2, height * (1 - share), width * share, height * share];
    const size = `width="${width}" height="${height}" viewBox="${box.map(Math.round).join(' ')}"`;
    return `<svg xmlns="http://www.w3.org/2000/svg" ${size}><title>${escapeXml(title)}</title>${this.parts.join('')}</svg>`;
  }

  private group(attribute: string, draw: () => void): void {
    this.parts.push(`<g ${attribute}>`);
    draw();
    this.parts.push('</g>');
  }

  private gradient(tag: string, attributes: string, stops: Stop[]): string {
    const id = `g${this.parts.length}`;
    const list = stops.map(
      ([offset, color, opacity = 1]) =>
        `<stop offset="${offset}" stop-color="${color}" stop-opacity="${opacity}"/>`,
    );
    this.parts.push(`<${tag} id="${id}" ${attributes}>${list.join('')}</${tag}>`);
    return `url(#${id})`;
  }

  private add(tag: string, { opacity, ...attributes }: Record<string, string | number>): void {
    // Unlike "opacity", these two need no layer of their own.
    const all =
      opacity === 1
        ? attributes
        : { ...attributes, ['stroke' in attributes ? 'stroke-opacity' : 'fill-opacity']: opacity };
    const written = Object.entries(all).map(
      ([name, value]) => `${name}="${typeof value === 'number' ? round(value) : value}"`,
    );
    this.parts.push(`<${tag} ${written.join(' ')}/>`);
  }
}

/** The colour that lies `share` of the way from one to the other. */
export function mix(from: string, to: string, share: number): string {
  const channels = [1, 3, 5].map((start) => {
    const [a = 0, b = 0] = [from, to].map((color) => Number.parseInt(color.slice(start, start + 2), 16));
    return Math.round(a + (b - a) * share)
      .toString(16)
      .padStart(2, '0');
  });
  return `#${channels.join('')}`;
}

function round(value: number): number {
  return Math.round(value * 100) / 100;
}

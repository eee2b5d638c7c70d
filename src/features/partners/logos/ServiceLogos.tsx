/*
 * Draws partner logos in two forms, a small square tile and a wide word. The service's tone picks
 * the path: a drawn tone takes its SVG text from SERVICE_SVG, has prepareSvg adapt it and renders
 * it in the box that TONES gives, while the tone "brand" is set as text in the brand's colours.
 * Both forms are hidden from screen readers.
 */
import { StyleSheet, View } from 'react-native';
import { SvgXml } from 'react-native-svg';
import type { DrawnTone, PartnerService } from '@/features/partners/partner-services';
import { colors, contrast, stage, Text } from '@/ui';
import { prepareSvg } from './prepare-svg';
import { SERVICE_SVG } from './service-svg';

type MarkSize = 'sm' | 'md' | 'lg';
type Box = readonly [width: number, height: number];
type ToneLook = { background: string; border: string; boxes: Record<MarkSize | 'word', Box> };

const TILES = {
  sm: { width: 26, height: 26, borderRadius: 7 },
  md: { width: 28, height: 28, borderRadius: 8 },
  lg: { width: 56, height: 56, borderRadius: 14 },
};

const MIN_WORD_CONTRAST = 3;
const PALE_BORDER = '#F1F4F61F';

/**
 * Boxes are the size of the artwork inside the tile. Prime's equal the tile sizes in TILES, so its
 * drawing fills the tile, while the other two leave a margin.
 */
const TONES: Record<DrawnTone, ToneLook> = {
  netflix: {
    background: '#000000',
    border: '#E5091466',
    boxes: { sm: [12, 18], md: [14, 22], lg: [22, 36], word: [104, 28] },
  },
  prime: {
    background: '#0F171E',
    border: '#0779FF59',
    boxes: { sm: [26, 26], md: [28, 28], lg: [56, 56], word: [90, 28] },
  },
  canal: {
    background: '#FFFFFF',
    border: PALE_BORDER,
    boxes: { sm: [20, 12], md: [22, 14], lg: [40, 24], word: [144, 36] },
  },
};

/** Decorative, like `ServiceWord`: the control around it carries the service's name. */
export function ServiceMark({ service, size = 'md' }: { service: PartnerService; size?: MarkSize }) {
  if (service.tone === 'brand') return <BrandTile service={service} size={size} />;
  const { background, border, boxes } = TONES[service.tone];
  // The scope becomes a prefix for the ids in the drawing. With the size in it, Netflix's gradient
  // is `netflixmarksm-leg` in one size and `netflixmarkmd-leg` in another, so neither refers to
  // the other's.
  const xml = prepareSvg(documentAt(service.mark), `${service.id}-mark-${size}`);
  return (
    <View
      aria-hidden
      style={[styles.tile, TILES[size], { backgroundColor: background, borderColor: border }]}
    >
      <Artwork xml={xml} box={boxes[size]} />
    </View>
  );
}

/**
 * Canal's drawing has black strokes, made for its white tile. The swap turns them white for the
 * word, which has no tile behind it.
 */
export function ServiceWord({ service: { id, name, tone, word, brand } }: { service: PartnerService }) {
  return (
    <View aria-hidden>
      {tone === 'brand' ? (
        <Text style={[styles.word, { color: wordColor(brand?.fg) }]}>{name}</Text>
      ) : (
        <Artwork
          xml={prepareSvg(documentAt(word), `${id}-word`, tone === 'canal')}
          box={TONES[tone].boxes.word}
        />
      )}
    </View>
  );
}

function BrandTile({ service: { brand, short }, size }: { service: PartnerService; size: MarkSize }) {
  // `||` also covers empty initials, which `??` would let through.
  const initials = brand?.initials || short.slice(0, 2);
  // Longer initials get a smaller share of the width: on a 28 wide tile "D+" is set at 11.76 and
  // "RTL+" at 8.4.
  const fontSize = TILES[size].width * (initials.length > 2 ? 0.3 : 0.42);
  return (
    <View aria-hidden style={[styles.tile, TILES[size], { backgroundColor: brand?.bg ?? '#16191D' }]}>
      <Text
        numberOfLines={1}
        allowFontScaling={false}
        style={[styles.initials, { fontSize, color: brand?.fg ?? stage.white }]}
      >
        {initials}
      </Text>
    </View>
  );
}

function Artwork({ xml, box: [width, height] }: { xml: string; box: Box }) {
  return (
    <View style={{ width, height }}>
      <SvgXml xml={xml} width={width} height={height} />
    </View>
  );
}

/** Dark initials suit their bright tile, but the word is on a dark card. */
function wordColor(brandColor: string = stage.white): string {
  // A service without a brand colour gets white through the default parameter.
  return contrast(brandColor, colors.surface) >= MIN_WORD_CONTRAST ? brandColor : stage.white;
}

function documentAt(key: string): string {
  const document = SERVICE_SVG[key];
  // Throwing makes a wrong key show up at render instead of leaving an empty tile. Brand services
  // have no drawing, so both callers look at the tone first.
  if (!document) throw new Error(`Missing partner mark ${key}`);
  return document;
}

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: PALE_BORDER,
    pointerEvents: 'none',
  },
  initials: { fontWeight: '800', textAlign: 'center' },
  word: { fontSize: 26, fontWeight: '800' },
});

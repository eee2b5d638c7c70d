/*
 * Turns React Native styles into calls on Yoga's nodes. `createStyler` builds a table from style
 * names to setters once, and the function it returns looks up each property there, so a name
 * without an entry, such as `color`, is passed over. A node can be given several styles in turn: a
 * later one replaces only what it names.
 */
import type { TextStyle } from 'react-native';
import type { loadYoga, Node } from 'yoga-layout/load';

export type Yoga = Awaited<ReturnType<typeof loadYoga>>;
type Setter = (node: Node, value: unknown) => void;

const SIZES = ['width', 'height', 'minWidth', 'minHeight', 'maxWidth', 'maxHeight'];
const NUMBERS = [...SIZES, 'flex', 'flexGrow', 'flexShrink', 'flexBasis', 'aspectRatio'];
const SIDES = ['', 'Left', 'Top', 'Right', 'Bottom', 'Start', 'End', 'Horizontal', 'Vertical'];
const KEYWORDS = {
  alignContent: 'ALIGN',
  alignItems: 'ALIGN',
  alignSelf: 'ALIGN',
  display: 'DISPLAY',
  flexDirection: 'FLEX_DIRECTION',
  flexWrap: 'WRAP',
  justifyContent: 'JUSTIFY',
  overflow: 'OVERFLOW',
  position: 'POSITION_TYPE',
};

/** Returns how to give a node of Yoga the style of a view. */
export function createStyler(yoga: Yoga): (node: Node, style: TextStyle | undefined) => void {
  // `first` holds what Yoga wants before the value: `marginLeft: 8` becomes
  // `node.setMargin(yoga.EDGE_LEFT, 8)`.
  const call =
    (method: string, ...first: unknown[]): Setter =>
    (node, value) =>
      Reflect.get(node, method).call(node, ...first, value);

  const setters = new Map<string, Setter>([
    ['gap', call('setGap', yoga.GUTTER_ALL)],
    ['rowGap', call('setGap', yoga.GUTTER_ROW)],
    ['columnGap', call('setGap', yoga.GUTTER_COLUMN)],
  ]);
  for (const name of NUMBERS) setters.set(name, call(setterOf(name)));
  for (const [name, kind] of Object.entries(KEYWORDS)) {
    // Yoga's `setPosition` moves an edge, so the style `position` needs a setter of another name.
    const set = call(name === 'position' ? 'setPositionType' : setterOf(name));
    // `justifyContent: 'space-between'` reads `yoga.JUSTIFY_SPACE_BETWEEN`.
    setters.set(name, (node, value) => set(node, Reflect.get(yoga, `${kind}_${toConstant(String(value))}`)));
  }
  for (const side of SIDES) {
    // The empty side means all edges, and gives the names `margin`, `padding`, `borderWidth` and
    // `inset`.
    const edge = Reflect.get(yoga, `EDGE_${side.toUpperCase() || 'ALL'}`);
    setters.set(`margin${side}`, call('setMargin', edge));
    setters.set(`padding${side}`, call('setPadding', edge));
    setters.set(`border${side}Width`, call('setBorder', edge));
    setters.set(side.toLowerCase() || 'inset', call('setPosition', edge));
  }

  return (node, style) => {
    for (const [name, value] of Object.entries(style ?? {})) {
      // A missing value leaves what an earlier style has set.
      if (value !== undefined && value !== null) setters.get(name)?.(node, value);
    }
  };
}

const setterOf = (name: string) => `set${name.charAt(0).toUpperCase()}${name.slice(1)}`;

const toConstant = (keyword: string) =>
  keyword === 'nowrap' ? 'NO_WRAP' : keyword.replaceAll('-', '_').toUpperCase();

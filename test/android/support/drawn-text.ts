import { act, screen } from '@testing-library/react-native';
import { Dimensions, StyleSheet, type TextStyle } from 'react-native';

const LARGE_SETTING = 2;

/** The titles that Android would draw thin. Of a face given by name, it has two weights: regular and, from 700, bold. */
export function thinTitles(): string[] {
  return texts()
    .filter(
      ({ style }) => style.fontFamily !== undefined && isBetweenWeights(Number(style.fontWeight ?? 400)),
    )
    .map(({ words }) => words);
}

/** How much the system's largest font size spreads the lines on screen, at most. */
export async function lineGrowth(): Promise<number> {
  await setFontScale(1);
  const usual = lineHeights(1);
  await setFontScale(LARGE_SETTING);
  const large = lineHeights(LARGE_SETTING);
  return Math.max(...[...large].map(([view, height]) => height / (usual.get(view) ?? height)));
}

/** Android's limit on the font size holds for letters only. */
function lineHeights(fontScale: number) {
  return new Map(
    texts().flatMap(({ view, style: { lineHeight } }) =>
      lineHeight ? [[view, lineHeight * (view.props.allowFontScaling === false ? 1 : fontScale)]] : [],
    ),
  );
}

function texts() {
  const views = screen.root?.queryAll(({ type }) => type === 'Text') ?? [];
  return views.map((view) => {
    const style: TextStyle = StyleSheet.flatten(view.props.style) ?? {};
    return { view, style, words: view.children.join('') };
  });
}

function isBetweenWeights(weight: number): boolean {
  return weight > 400 && weight < 700;
}

async function setFontScale(fontScale: number): Promise<void> {
  const window = { ...Dimensions.get('window'), fontScale };
  await act(async () => Dimensions.set({ window, screen: window }));
}

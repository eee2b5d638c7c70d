import { setImmediate } from 'node:timers';
import { jest } from '@jest/globals';
import { screen } from '@testing-library/react-native';
import {
  Dimensions,
  type MeasureLayoutOnSuccessCallback,
  StyleSheet,
  type TextStyle,
  View,
} from 'react-native';
import type { TestInstance } from 'test-renderer';
import type { Config, Node } from 'yoga-layout/load';
import { createStyler, type Yoga } from './yoga-style';

/** `x` and `y` count from the parent, `pageX` and `pageY` from the window. */
type Frame = { x: number; y: number; width: number; height: number; pageX: number; pageY: number };
/** What a ref holds is the component right above a view. */
type Layout = { views: Map<TestInstance, Frame>; components: Map<unknown, Frame> };

const NOWHERE: Frame = { x: 0, y: 0, width: 0, height: 0, pageX: 0, pageY: 0 };
const PIXELS_PER_POINT = 3;
const SCROLLER = 'RCTScrollView';
/** Lies around its scroller on Android, and takes no room there. Here it stands inside. */
const REFRESHER = 'RCTRefreshControl';
const LIST_MEASURES = '@shopify/flash-list/dist/recyclerview/utils/measureLayout';
/** Far beyond the longest list. Sizes that feed on each other would grow for ever. */
const MAX_SIZE = 1e6;

const createLayout = (): Layout => ({ views: new Map(), components: new Map() });

let layOut = createLayout;
/** None after a change. */
let latest: Layout | null = null;

function readLayout(): Layout {
  // The first effects run before the screen can be read.
  if (screen.isDetached) return createLayout();
  latest ??= layOut();
  return latest;
}

export const frameOf = (view: TestInstance): Frame => readLayout().views.get(view) ?? NOWHERE;

/**
 * Lays out what is rendered from now on as Android does, in a window of this size. Views learn of it as they do
 * there: at once when they measure, and from `onLayout` soon after a change.
 */
export async function layOutOnPhone(width: number, height: number): Promise<void> {
  const window = { width, height, scale: PIXELS_PER_POINT, fontScale: 1 };
  Dimensions.set({ window, screen: window });

  const yoga: Yoga = await Reflect.get(globalThis, 'loadYoga')();
  const config = yoga.Config.create();
  config.setErrata(yoga.ERRATA_ALL);
  config.setPointScaleFactor(PIXELS_PER_POINT);
  const build = createBuilder(yoga, config);
  layOut = () => {
    const layout = createLayout();
    const root = build(screen.container);
    root.calculateLayout(width, height);
    place(screen.container, root, NOWHERE, layout);
    root.freeRecursive();
    return layout;
  };
  answerMeasures();
  reportLayouts();
}

/** Returns how to make Yoga's node of a view, with those of all that it holds. */
function createBuilder(yoga: Yoga, config: Config): (view: TestInstance) => Node {
  const setStyle = createStyler(yoga);
  return function build(view) {
    const { parent, props, type } = view;
    const node = yoga.Node.create(config);
    if (type === SCROLLER) {
      setStyle(node, { flexDirection: axisOf(props), flexGrow: 1, flexShrink: 1, overflow: 'scroll' });
    } else if (parent?.type === SCROLLER) {
      setStyle(node, { flexDirection: axisOf(parent.props) });
      setStyle(node, StyleSheet.flatten(parent.props.contentContainerStyle));
    }
    const style = StyleSheet.flatten(props.style);
    setStyle(node, style);
    if (isText(view)) node.setMeasureFunc((maxWidth) => measureText(view, style, maxWidth));
    for (const [index, child] of viewsIn(view).entries()) node.insertChild(build(child), index);
    return node;
  };
}

function axisOf({ horizontal }: TestInstance['props']) {
  return horizontal ? 'row' : 'column';
}

function isText({ type }: TestInstance): boolean {
  return type === 'Text' || type === 'TextInput';
}

function viewsIn(view: TestInstance): TestInstance[] {
  if (isText(view)) return [];
  return view.children.filter((child) => typeof child !== 'string').filter(({ type }) => type !== REFRESHER);
}

/** Roughly: letters are half as wide as they are high. */
function measureText(view: TestInstance, style: TextStyle | undefined, maxWidth: number) {
  const { fontSize = 14, lineHeight = fontSize * 1.2 } = style ?? {};
  const width = (wordsIn(view).length * fontSize) / 2;
  const lines = Number.isNaN(maxWidth) ? 1 : Math.ceil(width / maxWidth);
  const maxLines = view.props.numberOfLines || lines;
  return { width: lines > 1 ? maxWidth : width, height: lineHeight * Math.max(1, Math.min(lines, maxLines)) };
}

function wordsIn(view: TestInstance): string {
  return view.children.map((child) => (typeof child === 'string' ? child : wordsIn(child))).join('');
}

function place(view: TestInstance, node: Node, parent: Frame, layout: Layout): void {
  const { left: x, top: y, width, height } = node.getComputedLayout();
  if (Math.max(width, height) > MAX_SIZE)
    throw new Error(`A view is ${width} points wide and ${height} high.`);
  const frame = { x, y, width, height, pageX: parent.pageX + x, pageY: parent.pageY + y };
  layout.views.set(view, frame);
  for (
    let fiber = view.unstable_fiber?.return;
    fiber && typeof fiber.type !== 'string';
    fiber = fiber.return
  ) {
    if (!layout.components.has(fiber.stateNode)) layout.components.set(fiber.stateNode, frame);
  }
  for (const [index, child] of viewsIn(view).entries()) place(child, node.getChild(index), frame, layout);
}

function answerMeasures(): void {
  // Where nothing is laid out, the lists are told that all cells have the same size.
  Object.assign(jest.requireMock<object>(LIST_MEASURES), jest.requireActual(LIST_MEASURES));
  const find = (component: unknown) => readLayout().components.get(component) ?? NOWHERE;
  Object.assign(View.prototype, {
    measureInWindow(answer: MeasureLayoutOnSuccessCallback) {
      const { width, height, pageX, pageY } = find(this);
      answer(pageX, pageY, width, height);
    },
    measureLayout(ancestor: unknown, answer: MeasureLayoutOnSuccessCallback) {
      const { width, height, pageX, pageY } = find(this);
      const from = find(ancestor);
      answer(pageX - from.pageX, pageY - from.pageY, width, height);
    },
  });
}

function reportLayouts(): void {
  const reported = new WeakMap<TestInstance, string>();
  const report = () => {
    for (const [view, { x, y, width, height }] of readLayout().views) {
      const news = [x, y, width, height].join();
      if (reported.get(view) === news) continue;
      reported.set(view, news);
      view.props.onLayout?.({ nativeEvent: { layout: { x, y, width, height } } });
      if (view.parent?.type === SCROLLER) view.parent.props.onContentSizeChange?.(width, height);
    }
  };
  let isDue = false;
  const noteChange = () => {
    latest = null;
    if (isDue) return;
    isDue = true;
    setImmediate(() => {
      isDue = false;
      report();
    });
  };
  // The renderer tells its profiler that it has changed the tree, just before the effects of that change run.
  Object.assign(globalThis, { TEST_RENDERER_ENABLE_PROFILING: true });
  Object.assign(performance, { mark: () => undefined, measure: noteChange });
}

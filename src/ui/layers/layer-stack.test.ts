/*
 * Checks the order that LayerStack reports after layers are put, put again and removed.
 */
import { expect, test } from 'vitest';
import { LayerStack } from './layer-stack';

test('layers lie by level, then as they opened, and a redraw does not move one', () => {
  const stack = new LayerStack();
  const put = (id: string, level: number, content = id) => stack.put({ id, level, isModal: false, content });
  const contents = () => stack.getSnapshot().map(({ content }) => content);
  put('goal', 80);
  put('first', 70);
  put('second', 70);
  put('first', 70, 'first again');
  expect(contents()).toEqual(['first again', 'second', 'goal']);
  // A new level is a move: "first" leaves 70 and lands above "goal" at 80.
  put('first', 90);
  stack.remove('second');
  expect(contents()).toEqual(['goal', 'first']);
});

/*
 * Checks that listeners added or removed during a delivery change only the next one.
 */
import { expect, test } from 'vitest';
import { EngineEvents } from './engine-events';

test('an event reaches exactly the listeners held when it was emitted', () => {
  const events = new EngineEvents();
  const heard: string[] = [];
  const late = () => heard.push('late');
  events.subscribe(() => {
    removeSecond();
    events.subscribe(late);
  });
  const removeSecond = events.subscribe(() => heard.push('second'));

  events.emit({ type: 'playing' });
  events.emit({ type: 'paused' });

  // The playing event still reaches the removed listener; the paused event is the first that late
  // hears.
  expect(heard).toEqual(['second', 'late']);
});

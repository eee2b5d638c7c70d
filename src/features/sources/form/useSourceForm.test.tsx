import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { IvroError } from '@/core/base';
import type { OriginInput, SourceDraft, SourceEdit } from '@/core/import';
import type { FormValues, SourceFormDraft } from './form-values';
import { type SourceFormState, useSourceForm } from './useSourceForm';

const sent: string[] = [];
let accepted = '';
async function importFrom(origin: OriginInput | { type: 'unchanged' }) {
  const password = origin.type === 'xtream' ? origin.password : '';
  sent.push(password);
  if (password !== accepted) throw new IvroError('invalid-credentials', 'Refused');
  return { diff: {} };
}

vi.mock('react-native', () => ({ Keyboard: { dismiss() {} } }));
vi.mock('@/ui', () => import('@/ui/data/useBusy'));
vi.mock('@/state', () => ({
  useApp: () => ({
    platform: {},
    addSource: (draft: SourceDraft) => importFrom(draft),
    updateSource: (_: string, { origin }: SourceEdit) => importFrom(origin),
  }),
}));

const ACCOUNT = { kind: 'account', server: 'http://tv.test', username: 'jean' } as const;
const EDITED: SourceFormDraft = { ...ACCOUNT, sourceId: 's', name: 'Salon', fileName: null };
const LINK = { kind: 'link', url: 'http://tv.test/a.m3u', password: ' a' } as const;

let form: SourceFormState;
const events = { onDone() {} };
function Probe({ editing }: { editing: SourceFormDraft | null }) {
  form = useSourceForm(editing, events);
  return null;
}

test.each<[string, SourceFormDraft | null, Partial<FormValues>, string, string[], string]>([
  ['with a pasted space', null, { password: 'a ' }, 'a', ['a ', 'a'], ''],
  ['of an edited account', EDITED, { password: '\ta' }, 'a', ['\ta', 'a'], ''],
  ['that does have a space', null, { password: ' a' }, ' a', [' a'], ''],
  ['that is wrong anyway', null, { password: ' b' }, 'a', [' b', 'b'], ' b'],
  ['without a space', null, { password: 'b c' }, 'a', ['b c'], 'b c'],
  ['of nothing but a space', EDITED, { password: ' ' }, 'a', [' '], ' '],
  ['typed before the user chose a link', null, LINK, 'a', [''], ' a'],
])('a password %s is sent as typed, and again without the space if refused', async (...row) => {
  const [, editing, typed, right, expected, left] = row;
  sent.length = 0;
  accepted = right;
  createHookRoot()(<Probe editing={editing} />);
  act(() => form.change({ ...ACCOUNT, ...typed }));
  await act(() => form.submit());
  expect([sent, form.values.password]).toEqual([expected, left]);
  expect(Object.keys(form.errors)).toHaveLength(left ? 1 : 0);
});

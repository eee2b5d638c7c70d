/*
 * Plays whole pairings between simulated devices and a simulated service, then checks the link,
 * countdown, seal and digit helpers directly. Most of the pairing scenarios start from
 * `claimedOffer`, which stops just before the approval, so that each test can approve, refuse,
 * wait or alter what the service relays. The expected texts are written out in full, so a change
 * of wording fails here too.
 */
import { SyncDevice, startSyncCloud } from '@test/support/sync-device';
import { expect, test } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import { formatPairingCode, generatePairingCode, typedPairingCode } from '@/core/sync/space/pairing-code';
import { buildPairingUrl, PAIRING_TTL_MS, pairingCountdown, parsePairingUrl } from './pairing-link';
import { openPairingBundle, sealPairingBundle, sealPairingLabel, verificationDigits } from './pairing-seals';

/**
 * Has the 24 characters of a well-formed code, so the link cases below fail only for the one thing
 * they change.
 */
const CODE = 'ABCDEFGHJKMNPQRSTUVWXYZ2';
const GONE = {
  ok: false,
  reason: 'Ce code n’est plus valable. Affichez un nouveau QR code sur l’autre appareil.',
};

/** A has shown a code, and B has typed it. */
async function claimedOffer() {
  const cloud = await startSyncCloud();
  const a = await SyncDevice.joined(cloud, 'Salon');
  const b = await SyncDevice.open(cloud, 'Cuisine');
  const offer = await a.sync.startPairing();
  if (!offer.ok) throw new Error(offer.reason);
  expect(await a.sync.pairingRequest(offer.lookup)).toEqual({ status: 'waiting' });
  // Goes through the displayed form and lower case, as a person might type it, and must come back
  // as a code that finds the offer.
  const code = typedPairingCode(formatPairingCode(offer.code).toLowerCase()) ?? '';
  const claim = await b.sync.claimPairing(code);
  // The service's own record of the offer. Tests change its `label` or `bundle` in place to alter
  // what the other device receives.
  const relayed = cloud.subjects.pairing.offers.get(offer.lookup);
  if (!claim.ok || !relayed) throw new Error('Not claimed');
  return { cloud, a, b, offer, claim, relayed, collect: () => b.sync.collectPairing(code, claim.claim) };
}

test('both devices show the same digits, and once approved the new one has the favourites', async () => {
  const { cloud, a, b, offer, claim, collect } = await claimedOffer();
  await a.like('amelie');
  await a.run();
  expect(claim.digits).toMatch(/^\d{4}$/);
  expect(await a.sync.pairingRequest(offer.lookup)).toEqual({
    status: 'requested',
    label: 'Cuisine',
    digits: claim.digits,
  });
  // A code can be claimed once: even the right one is refused after that.
  expect(await b.sync.claimPairing(offer.code)).toEqual(GONE);
  expect(await collect()).toBe('pending');

  expect(await a.sync.answerPairing(offer.lookup, true)).toBe(true);
  // One faulty reply of each sort. Neither may pass for a denial or an expiry, and the approved
  // bundle must still be there for the next try.
  for (const fault of ['cut', 'html'] as const) {
    cloud.misbehave('/v1/sync/pair', fault, 1);
    expect(await collect()).toBe('unreachable');
  }
  expect(await collect()).toBe('joined');
  expect(b.sync.status()).toMatchObject({ enabled: true, phase: 'idle' });
  await b.run();
  expect(await b.liked()).toEqual(['amelie']);
  // Looks through all the request texts, so the code and the device's name must not have left
  // either device in clear.
  expect(cloud.requests.map(({ text }) => text).join()).not.toMatch(
    new RegExp(`${offer.code}|Cuisine|balcon`),
  );
});

test.each([
  ['an expired code', 'gone'],
  ['a refusal', 'denied'],
  ['an altered bundle', 'gone'],
] as const)('%s stores nothing', async (mishap, outcome) => {
  const { cloud, a, b, offer, relayed, collect } = await claimedOffer();
  await a.sync.answerPairing(offer.lookup, mishap !== 'a refusal');
  // The time runs out after the approval: being approved doesn't keep an uncollected offer alive.
  if (mishap === 'an expired code') cloud.advance(PAIRING_TTL_MS);
  if (mishap === 'an altered bundle') {
    const { bundle } = relayed;
    // Changes exactly one character, whatever it was, since an `A` becomes a `B` and anything else
    // an `A`. The bundle then no longer opens, which `collect` reports as `gone`.
    relayed.bundle = bundle.slice(0, 30) + (bundle[30] === 'A' ? 'B' : 'A') + bundle.slice(31);
  }
  expect(await collect()).toBe(outcome);
  expect(b.secrets.size()).toBe(0);
  expect(await b.sync.load()).toMatchObject({ joined: false, enabled: false });
});

test.each([
  ['gets everything from the one that approves it', 0, ['amelie'], false],
  ['replaces no preference, even if it gets nothing', 1, [], true],
])('a device that joins after the data were erased %s', async (_, failedPushes, liked, haptics) => {
  const { cloud, a, b, offer, collect } = await claimedOffer();
  await a.like('amelie');
  await a.store.kv.updatePreferences({ haptics: false });
  await a.run();
  // A third device joins only to erase the space's data on the service, so what A sent earlier is
  // gone when B arrives.
  await (await SyncDevice.joined(cloud, 'Train')).sync.deleteRemote();
  cloud.advance(MINUTE_MS);

  // With one failed push, B finds nothing to receive. Its `haptics` then stays at the initial
  // true, while A must keep its own false.
  if (failedPushes > 0) cloud.misbehave('/v1/sync/push', '500', failedPushes);
  expect(await a.sync.answerPairing(offer.lookup, true)).toBe(true);
  expect(await collect()).toBe('joined');
  // B goes first, so it can only receive what was on the service before A's own run.
  for (const device of [b, a]) await device.run();
  expect([await b.liked(), (await b.store.kv.preferences()).haptics]).toEqual([liked, haptics]);
  expect((await a.store.kv.preferences()).haptics).toBe(false);
});

test('a label swapped on the way shows no name, and the digits of what arrived', async () => {
  const { a, offer, relayed } = await claimedOffer();
  // Sealed under another code, the label can't be opened by A: the name falls back, while the
  // digits follow the swapped text and no longer vouch for B.
  relayed.label = await sealPairingLabel('Intrus', generatePairingCode());
  expect(await a.sync.pairingRequest(offer.lookup)).toEqual({
    status: 'requested',
    label: 'Un appareil',
    digits: verificationDigits(relayed.label),
  });
});

// Without the correction, a five-minute offer would read 15:00 on the clock that is 10 minutes
// behind, and as expired on the one ahead. A few seconds of tolerance cover the service's time
// being known only to the second.
test.each([-10, 10])(
  'a device whose clock is %i minutes ahead shows how long its code lasts',
  async (lead) => {
    const cloud = await startSyncCloud();
    const now = () => cloud.now() + lead * MINUTE_MS;
    const { sync } = await SyncDevice.joined(cloud, 'Salon', now);
    const offer = await sync.startPairing();
    if (!offer.ok) throw new Error(offer.reason);
    expect(pairingCountdown(offer.expiresAt, now() - offer.clockLeadMs)).toMatch(/^Valable (5:00|4:5\d)$/);
  },
);

test('a device without a space has nothing to offer', async () => {
  const cloud = await startSyncCloud();
  const { sync } = await SyncDevice.open(cloud, 'Salon');
  expect(await sync.startPairing()).toEqual({
    ok: false,
    reason: 'Activez d’abord la synchronisation sur cet appareil.',
  });
  // The missing space is noticed before anything is sent.
  expect(cloud.requests).toEqual([]);
});

test('a bundle only opens as a bundle, and with well-formed keys', async () => {
  const space = { secret: 's', spaceId: 'a'.repeat(64), keyHex: 'b'.repeat(64) };
  const open = async (sealed: Promise<string>) => openPairingBundle(await sealed, CODE);
  expect(await open(sealPairingBundle(space, CODE))).toEqual(space);
  // Upper-case hex is refused even though the seal itself opens.
  expect(await open(sealPairingBundle({ ...space, spaceId: 'A'.repeat(64) }, CODE))).toBeNull();
  // Sealed under the same code but for another purpose, a label must not open as a bundle.
  expect(await open(sealPairingLabel('Salon', CODE))).toBeNull();
});

test('the digits come from the first three bytes of the digest', () => {
  // The SHA-256 of "abc" begins with ba 78 16, which is 12,220,438.
  expect(verificationDigits('abc')).toBe('0438');
});

// A link is matched exactly. The grouping and lower case that a typed code may have are refused
// here, as are a 25th character and an upper-case scheme.
test.each([
  [buildPairingUrl(CODE), CODE],
  [`ivro://sync?code=${formatPairingCode(CODE)}`, null],
  [`ivro://sync?code=${CODE.toLowerCase()}`, null],
  [`ivro://sync?code=${CODE}2`, null],
  [`IVRO://sync?code=${CODE}`, null],
])('the link %s holds %s', (link, code) => {
  expect(parsePairingUrl(link)).toBe(code);
});

// Seconds are rounded up, so the last millisecond still shows 0:01 and the text disappears only at
// zero.
test.each([
  [300_000, 'Valable 5:00'],
  [61_000, 'Valable 1:01'],
  [1, 'Valable 0:01'],
  [0, null],
])('%i ms left read as %s', (leftMs, text) => {
  expect(pairingCountdown(1000 + leftMs, 1000)).toBe(text);
});

/*
 * Produces one segment of an endless stream from a finite loop of recorded segments. It copies the
 * segment due, then shifts its clocks and packet counters by the laps already played. The packets
 * are views into that one copy, so the helpers write straight into the returned buffer and leave
 * the loop unchanged.
 */
import { cycleThrough } from './random';

const PACKET_BYTES = 188;
const TICKS_PER_SECOND = 90_000;
const CLOCK_RANGE = 2 ** 33;

/** The segment at that place of an MPEG-TS loop played without end: its clocks and counters run on. */
export function loopedSegment(loop: readonly Buffer[], loopSeconds: number, number: number): Buffer {
  const laps = Math.floor(number / loop.length);
  const ticks = laps * loopSeconds * TICKS_PER_SECOND;
  // Packets without payload are left out, because the continuity counter does not advance on them.
  const packetsOfStream = Map.groupBy(loop.flatMap(packetsOf).filter(hasPayload), streamOf);
  const copy = Buffer.from(cycleThrough(loop, number));
  for (const packet of packetsOf(copy)) {
    const flags = packet.readUInt8(3);
    // With 3 laps of 50 payload packets, a counter of 5 becomes (5 + 150) & 15 = 11.
    const skipped = laps * (packetsOfStream.get(streamOf(packet))?.length ?? 0);
    packet.writeUInt8((flags & 0xf0) | ((flags + skipped) & 0x0f), 3);

    // The length byte does not count itself, hence the 1. A length of zero leaves no flags to
    // read.
    const adaptationBytes = flags & 0x20 ? packet.readUInt8(4) + 1 : 0;
    if (adaptationBytes > 1 && packet.readUInt8(5) & 0x10) delayProgramClock(packet.subarray(6), ticks);

    const payload = packet.subarray(4 + adaptationBytes);
    // Tables set the start bit too; only a PES packet begins with 00 00 01.
    const startsFrame = packet.readUInt8(1) & 0x40 && payload.readUIntBE(0, 3) === 1;
    if (!startsFrame) continue;
    if (payload.readUInt8(7) & 0x80) delayTimestamp(payload.subarray(9), ticks);
    if (payload.readUInt8(7) & 0x40) delayTimestamp(payload.subarray(14), ticks);
  }
  return copy;
}

function packetsOf(segment: Buffer): Buffer[] {
  return Array.from({ length: segment.length / PACKET_BYTES }, (_, index) =>
    segment.subarray(index * PACKET_BYTES, (index + 1) * PACKET_BYTES),
  );
}

function streamOf(packet: Buffer): number {
  return packet.readUInt16BE(1) & 0x1fff;
}

function hasPayload(packet: Buffer): boolean {
  return (packet.readUInt8(3) & 0x10) !== 0;
}

/** 33 bits, then 7 that stay. */
function delayProgramClock(field: Buffer, ticks: number): void {
  // Forty bits exceed the 32-bit operators, so division and remainder replace shifts.
  const bits = field.readUIntBE(0, 5);
  field.writeUIntBE(((Math.floor(bits / 128) + ticks) % CLOCK_RANGE) * 128 + (bits % 128), 0, 5);
}

/** 33 bits in pieces of 3, 15 and 15, each followed by a marker bit. */
function delayTimestamp(field: Buffer, ticks: number): void {
  const first = field.readUInt8(0);
  const before =
    ((first >> 1) & 7) * 2 ** 30 + (field.readUInt16BE(1) >> 1) * 2 ** 15 + (field.readUInt16BE(3) >> 1);
  const time = (before + ticks) % CLOCK_RANGE;
  field.writeUInt8((first & 0xf1) | (Math.floor(time / 2 ** 30) << 1), 0);
  field.writeUInt16BE(((Math.floor(time / 2 ** 15) % 2 ** 15) << 1) | 1, 1);
  field.writeUInt16BE(((time % 2 ** 15) << 1) | 1, 3);
}

/*
 * Draws one search result as a pressable row, in a layout chosen by the result's kind. Channels
 * and programmes show the channel's logo and open its sheet on a long press, while films, series
 * and episodes share a poster layout without a long press. Titles pass through `highlight`, so the
 * matched letters stand out in each kind of row. A press hands the whole result back to `onOpen`;
 * how it is then played or opened is decided by the caller.
 */
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import type { ProgramPick } from '@/core/library';
import { LiveDot, onAirLine, openChannelSheet, RowLogo } from '@/features/channels';
import { colors, FallbackPicture, hhmm, Icon, MediaRow, RowPicture, T, Text } from '@/ui';
import { highlight } from './highlight';
import { type SearchResult, startLabel } from './search-rows';

type Shown = { query: string; onPress: () => void };

type ResultRowProps = {
  result: SearchResult;
  query: string;
  now: number;
  /**
   * Compared by `memo` like the other props: a new function here renders the row again even if its
   * result is the same.
   */
  onOpen: (result: SearchResult) => void;
};

// The list re-renders its cells at each letter typed, and at each of the two results.
export const ResultRow = memo(function ResultRow({ result, query, now, onOpen }: ResultRowProps) {
  const shown = { query, onPress: () => onOpen(result) };
  // There is no default, so a kind added to `SearchResult` needs its own case here, or its row
  // comes out empty.
  switch (result.kind) {
    case 'channel': {
      const { channel } = result.hit;
      const line = onAirLine(channel);
      return (
        <MediaRow
          label={`${channel.name}, ${line}`}
          hint="Lance la lecture"
          thumb={<RowLogo channel={channel} />}
          title={<Marked text={channel.name} query={shown.query} />}
          line={line}
          trailing={<Icon name="play" size={16} color={colors.muted} />}
          onPress={shown.onPress}
          onLongPress={() => openChannelSheet(channel.id)}
        />
      );
    }
    case 'program':
      return <ProgramRow pick={result.pick} now={now} {...shown} />;
    case 'vod':
      return (
        <VodHit title={result.item.title} meta={result.meta} posterUrl={result.item.posterUrl} {...shown} />
      );
    case 'episode':
      return <VodHit title={result.title} meta={result.meta} posterUrl={null} {...shown} />;
  }
});

function ProgramRow({ pick, now, query, onPress }: Shown & { pick: ProgramPick; now: number }) {
  const { channel, program } = pick;
  // For a programme that has begun this reads "Maintenant". The live dot below uses the same test,
  // `start <= now`, so the words and the dot agree.
  const when = startLabel(program.start, now);
  return (
    <MediaRow
      label={`${program.title}, ${when} sur ${channel.name}`}
      hint="Lance la lecture de la chaîne"
      thumb={<RowLogo channel={channel} />}
      title={<Marked text={program.title} query={query} />}
      line={`${when} · ${channel.name}`}
      lineMark={program.start <= now && <LiveDot />}
      trailing={
        <T variant="mono" muted>
          {hhmm(program.start)}
        </T>
      }
      onPress={onPress}
      onLongPress={() => openChannelSheet(channel.id)}
    />
  );
}

type VodHitProps = Shown & { title: string; meta: string; posterUrl: string | null };

function VodHit({ title, meta, posterUrl, query, onPress }: VodHitProps) {
  // `meta` can be an empty string. The label is then the title alone, without a dangling comma.
  return (
    <MediaRow
      label={meta ? `${title}, ${meta}` : title}
      thumb={
        <RowPicture height={80}>
          <FallbackPicture uri={posterUrl} fit="contain">
            <Icon name="film" color={colors.muted} />
          </FallbackPicture>
        </RowPicture>
      }
      title={<Marked text={title} query={query} />}
      line={meta}
      trailing={<Icon name="right" size={16} color={colors.muted} />}
      onPress={onPress}
    />
  );
}

/**
 * Joined in order, the runs give back the text unchanged. "Le Bureau des Légendes" searched with
 * "legende" gives a plain run, a marked "Légende" and a plain "s".
 */
function Marked({ text, query }: { text: string; query: string }) {
  return highlight(text, query).map((segment, at) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a run of letters has only its place
    <Text key={at} style={segment.mark && styles.mark}>
      {segment.text}
    </Text>
  ));
}

const styles = StyleSheet.create({
  mark: { borderRadius: 3, backgroundColor: colors.searchMark },
});

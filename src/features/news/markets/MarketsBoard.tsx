/*
 * Shows the watched markets and lets the user edit the list in place. `useMarkets` supplies one
 * view, which the board passes down; edits come back up as promises through a single `edit`
 * function, which reads the list again on success and reports a failure otherwise. No copy of the
 * list is kept here, so a row moves or disappears only once the stored list has been read again.
 * The home screen switch works apart: it shows the user's choice at once and takes it back when
 * the save fails.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { failureCopy } from '@/core/base';
import {
  delayNotice,
  MARKET_CATALOG,
  MARKETS_ATTRIBUTION,
  MAX_WATCHLIST,
  type WatchedQuotes,
} from '@/core/cloud';
import { Note } from '@/features/news/list/list-rows';
import { SERVICE_SILENT } from '@/features/news/list/RetryRow';
import { useApp, useFailureReport, useOnReturn } from '@/state';
import { Button, Chip, ChipWrap, Skeleton, Switch, space, T, TEXT_BUTTON_INSET } from '@/ui';
import { MissingRow, QUOTE_ROW_HEIGHT, QuoteRow } from './QuoteRow';
import { useHomeTicker, useMarkets } from './useMarkets';

const NOT_SAVED = failureCopy('storage').title;

/**
 * Takes a change already under way, not a function to call: the row or chip starts the save and
 * hands over its promise.
 */
type Edit = (change: Promise<void>) => void;

export function MarketsBoard() {
  const { view, refresh } = useMarkets();
  const showFailure = useFailureReport()('watchlist_not_saved', NOT_SAVED);
  const [editing, setEditing] = useState(false);
  // Both outcomes go to one `then`, so `showFailure` hears of a failed save but not of an error
  // thrown by `refresh`.
  const edit: Edit = (change) => void change.then(refresh, showFailure);

  // `view` is undefined until both the feed and the symbols have arrived, which isn't the same as
  // an empty list. The placeholders have the minimum height of a row, so the layout shifts little
  // when the quotes come.
  if (!view)
    return (
      <View style={styles.board}>
        {[1, 2, 3, 4].map((row) => (
          <Skeleton key={row} width="100%" height={QUOTE_ROW_HEIGHT} />
        ))}
      </View>
    );

  // Unavailable markets count too: with 0 quotes and 2 unavailable ones the list still shows, and
  // these rows can be removed.
  const isEmpty = view.quotes.length + view.unavailable.length === 0;
  return (
    <View style={styles.board}>
      <View style={styles.line}>
        <T role="heading" variant="sectionTitle">
          Ma liste
        </T>
        <Button
          variant="text"
          label={editing ? 'Terminé' : 'Modifier'}
          hitSlop={10}
          style={styles.edit}
          onPress={() => setEditing(!editing)}
        />
      </View>
      {isEmpty ? (
        <T muted>
          {view.feed ? 'Votre liste est vide : touchez « Modifier » pour l’enrichir.' : SERVICE_SILENT}
        </T>
      ) : (
        <QuoteList view={view} editing={editing} edit={edit} />
      )}
      {editing && <ListEditor symbols={view.symbols} edit={edit} />}
      <View>
        <Note text={delayNotice(view.quotes)} />
        <Note text={MARKETS_ATTRIBUTION} />
      </View>
    </View>
  );
}

/**
 * Rows follow the order of `view.symbols`. Each symbol is looked up among the quotes, then among
 * the unavailable markets; one found in neither gives no row.
 */
function QuoteList({ view, editing, edit }: { view: WatchedQuotes; editing: boolean; edit: Edit }) {
  const { watchlist } = useApp().services.markets;
  return (
    <View role="list" style={styles.board}>
      {view.symbols.map((symbol, index) => {
        const quote = view.quotes.find((candidate) => candidate.symbol === symbol);
        const missing = view.unavailable.find((candidate) => candidate.symbol === symbol);
        const row = { editing, onRemove: () => edit(watchlist.remove(symbol)) };
        if (!quote) return missing && <MissingRow key={symbol} item={missing} {...row} />;
        // The ends are those of the whole list, unavailable markets included: among 3 symbols
        // whose last has no quote, the second has index 1, not 2, and can still move down.
        return (
          <QuoteRow
            key={symbol}
            quote={quote}
            isFirst={index === 0}
            isLast={index === view.symbols.length - 1}
            onMove={(delta) => edit(watchlist.move(symbol, delta))}
            {...row}
          />
        );
      })}
    </View>
  );
}

/**
 * Offers the catalogue entries that `symbols` lacks, so a chip leaves once its symbol is added and
 * the view refreshed, and returns after a removal.
 */
function ListEditor({ symbols, edit }: { symbols: readonly string[]; edit: Edit }) {
  const { watchlist } = useApp().services.markets;
  return (
    <View style={styles.editor}>
      <T variant="ui">{`Ajouter (${symbols.length}/${MAX_WATCHLIST})`}</T>
      <ChipWrap>
        {MARKET_CATALOG.filter(({ symbol }) => !symbols.includes(symbol)).map(({ symbol, name }) => (
          <Chip
            key={symbol}
            label={name}
            icon="plus"
            selected={false}
            onPress={() => edit(watchlist.add(symbol))}
          />
        ))}
      </ChipWrap>
      <HomeTickerSwitch />
      <Button
        variant="text"
        label="Revenir à la liste d’origine"
        onPress={() => edit(watchlist.reset())}
        style={styles.reset}
      />
    </View>
  );
}

/**
 * While `chosen` isn't null it hides the stored value, so the switch answers before the save ends.
 */
function HomeTickerSwitch() {
  const { watchlist } = useApp().services.markets;
  const showFailure = useFailureReport()('watchlist_not_saved', NOT_SAVED);
  const { data: stored = false, reload } = useHomeTicker();
  const [chosen, setChosen] = useState<boolean | null>(null);
  // The stored value is read again on return, so an earlier choice must stop hiding it.
  useOnReturn(() => setChosen(null));

  function choose(isOn: boolean) {
    setChosen(isOn);
    // After a success `chosen` stays, so the switch doesn't flick back while `reload` runs. After
    // a failure it returns to null: from a stored false, the switch shows true, then false again.
    watchlist.setHomeTicker(isOn).then(reload, (error: unknown) => {
      setChosen(null);
      showFailure(error);
    });
  }

  return (
    <View style={[styles.line, styles.ticker]}>
      <T variant="ui">Marchés sur l’accueil</T>
      <Switch label="Marchés sur l’accueil" value={chosen ?? stored} onChange={choose} />
    </View>
  );
}

const styles = StyleSheet.create({
  board: { gap: space.s2, maxWidth: 820 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  edit: { marginRight: -TEXT_BUTTON_INSET },
  editor: { gap: space.s3, marginTop: space.s3 },
  ticker: { marginTop: space.s2 },
  reset: { alignSelf: 'flex-start', marginLeft: -TEXT_BUTTON_INSET },
});

/*
 * Draws what stands above the list of downloads: the title with a count, the storage bar, up to
 * two notices and the filter chips. Counts and notices come from one slice of the downloads, and
 * the notices' buttons go through the download actions. The chosen filter belongs to the parent,
 * which receives each change through `onFilter`.
 */
import { StyleSheet } from 'react-native';
import { useDownloadsSlice } from '@/features/downloads/useDownloads';
import { PageTop } from '@/features/page';
import { Chip, ChipRow, plural, useScreenLayout } from '@/ui';
import { Column } from './Column';
import { FILTERS, type FilterId } from './list-rules';
import { Notice } from './Notice';
import { StorageBar } from './StorageBar';
import { useDownloadActions } from './useDownloadActions';

type DownloadsHeadProps = { filter: FilterId; onFilter: (filter: FilterId) => void };

export function DownloadsHead({ filter, onFilter }: DownloadsHeadProps) {
  const { pad } = useScreenLayout();
  const { keepAll, acknowledgeSummary } = useDownloadActions();
  // `ready` counts completed rows among all items, not the filtered ones, so pressing a chip
  // leaves the subtitle as it is.
  const { summary, banner, hasItems, ready } = useDownloadsSlice(({ summary, banner, items }) => ({
    summary,
    banner,
    hasItems: items.length > 0,
    ready: items.filter(({ row }) => row.status === 'completed').length,
  }));

  // The outer column is flush so that the chip row can reach the screen's sides and apply `pad`
  // itself, while the inner one gives the notices their margins. Without items there is nothing to
  // filter, so the chips go, and the spacing meant for a list with them.
  return (
    <Column flush style={hasItems && styles.overList}>
      <PageTop
        title="Téléchargements"
        sub={ready > 0 ? `${plural(ready, 'prêt', 'prêts')} hors connexion` : 'Regardez sans internet'}
      />
      <Column style={[styles.notices, hasItems && styles.overList]}>
        <StorageBar />
        {summary && (
          <Notice
            icon="info"
            text={summary.line}
            action="Compris"
            actionLabel="Fermer ce message"
            onAction={acknowledgeSummary}
          />
        )}
        {banner && (
          <Notice
            icon="alert"
            text={banner.line}
            action="Garder"
            actionLabel={
              banner.itemIds.length > 1 ? 'Garder ces téléchargements' : 'Garder ce téléchargement'
            }
            onAction={() => keepAll(banner.itemIds)}
          />
        )}
      </Column>
      {hasItems && (
        <ChipRow pad={pad}>
          {FILTERS.map(({ id, label }) => (
            <Chip key={id} label={label} selected={id === filter} onPress={() => onFilter(id)} />
          ))}
        </ChipRow>
      )}
    </Column>
  );
}

/**
 * `overList` is used twice: between the notices and the chips, and between the whole head and the
 * first card.
 */
const styles = StyleSheet.create({
  notices: { gap: 14 },
  overList: { paddingBottom: 16 },
});

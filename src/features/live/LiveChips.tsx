/*
 * Shows the filters of the live screen and keeps one thing of its own, which sheet is open. The
 * chosen category and languages belong to `live`: a press goes out through `chooseCategory` or
 * `chooseLanguages`, and the new value comes back to mark the selected chip. Until the header has
 * data, both lists count as empty, and the favourites chip shows all the same because it needs
 * nothing from them.
 */
import { useState } from 'react';
import { categoryNote } from '@/core/catalogue';
import type { GuideFilter } from '@/core/library';
import { AdultChip, AdultGate } from '@/features/adult';
import { Chip, ChipRow, useScreenLayout } from '@/ui';
import { LanguagePill } from './LanguagePill';
import { LanguageSheet } from './LanguageSheet';
import { hasLanguageChoice } from './language-rules';
import { adultChipOf, ordinaryChips } from './live-header';
import type { LiveState } from './useLive';

/** The row of filters, and the two sheets that it opens. */
export function LiveChips({ live }: { live: LiveState }) {
  const { category, languages, chooseCategory, chooseLanguages } = live;
  const { pad } = useScreenLayout();
  // One value serves both sheets, so they can't be visible together, and null closes either.
  const [sheet, setSheet] = useState<'languages' | 'adult' | null>(null);
  const chips = live.header.data?.chips ?? [];
  const offered = live.header.data?.offered ?? [];
  // The first chip stands for all channels: it keeps its label, but selects 'all' whatever its own
  // id is. An empty list gives undefined, and the chip is left out.
  const [everything] = chips;
  const adult = adultChipOf(chips);
  const choiceOf = (id: GuideFilter) => ({ selected: category === id, onPress: () => chooseCategory(id) });
  const showAdult = () => chooseCategory('adultes');
  const close = () => setSheet(null);

  return (
    <>
      <ChipRow pad={pad}>
        {hasLanguageChoice(offered, languages) && (
          <LanguagePill picked={languages} onPress={() => setSheet('languages')} />
        )}
        {everything && <Chip label={everything.label} {...choiceOf('all')} />}
        <Chip label="Favoris" icon="heart" {...choiceOf('favorites')} />
        {ordinaryChips(chips).map(({ id, label, count }) => (
          <Chip key={id} label={label} count={count} note={categoryNote(id) ?? undefined} {...choiceOf(id)} />
        ))}
        {adult && (
          <AdultChip
            locked={adult.locked === true}
            count={adult.count}
            selected={category === 'adultes'}
            onOpen={showAdult}
            onLocked={() => setSheet('adult')}
          />
        )}
      </ChipRow>
      <LanguageSheet
        visible={sheet === 'languages'}
        offered={offered}
        picked={languages}
        onChange={chooseLanguages}
        onClose={close}
      />
      <AdultGate visible={sheet === 'adult'} onClose={close} onUnlocked={showAdult} />
    </>
  );
}

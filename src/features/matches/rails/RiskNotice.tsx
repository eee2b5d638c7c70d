/*
 * Shows the `RISK_NOTICE` text small and muted, aligned with the screen's side padding.
 */
import { RISK_NOTICE } from '@/features/matches/wording/probability';
import { T, useScreenLayout } from '@/ui';

export function RiskNotice() {
  const { pad } = useScreenLayout();
  return (
    <T variant="smallMeta" muted style={{ paddingHorizontal: pad }}>
      {RISK_NOTICE}
    </T>
  );
}

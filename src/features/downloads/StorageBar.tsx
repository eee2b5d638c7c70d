/*
 * Shows the download storage as a bar and a sentence, both worked out from the same byte counts of
 * the downloads hook. The group is one accessible element labelled with that sentence, so the bar
 * needs no label of its own.
 */
import { StyleSheet, View } from 'react-native';
import { Progress, T, tabular } from '@/ui';
import { spaceLine, usedShare } from './screen/list-rules';
import { useDownloads } from './useDownloads';

/** How much of the space set aside for downloads is taken. */
export function StorageBar() {
  const { usedBytes, quotaBytes, freeBytes } = useDownloads();
  const line = spaceLine(usedBytes, quotaBytes, freeBytes);
  return (
    <View accessible role="group" aria-label={line} style={styles.storage}>
      <Progress value={usedShare(usedBytes, quotaBytes)} height={5} />
      <T variant="smallMeta" muted style={tabular}>
        {line}
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  storage: { gap: 8 },
});

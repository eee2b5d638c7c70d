/*
 * Shows the download storage as a bar and a sentence, the sentence also serving as the group's
 * spoken label.
 */
import { StyleSheet, View } from 'react-native';
import { NO_BREAK_SPACE } from '@/core/base';
import { useDownloads } from '@/features/downloads/useDownloads';
import { Progress, T, tabular } from '@/ui';
import { spaceLine, usedShare } from './list-rules';

/** How much of the space set aside for downloads is taken. */
export function StorageBar() {
  const { isLoaded, usedBytes, quotaBytes, freeBytes } = useDownloads();
  // Until the downloads are loaded, a no-break space keeps the line's height, so no unread counts
  // are worded and nothing shifts when the sentence arrives.
  const line = isLoaded ? spaceLine(usedBytes, quotaBytes, freeBytes) : NO_BREAK_SPACE;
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

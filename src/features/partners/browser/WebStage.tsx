/*
 * Puts a web page on screen under a cover with a spinner, and offers the matching block for a page
 * that failed. WebStage passes most props straight to the platform's page and keeps one piece of
 * state, whether the page can be read yet. It goes from false to true once per mount, so a later
 * navigation in the same view is not covered again.
 */
import { useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import { type WebPageProps, webView } from '@/platform';
import { Button, colors, StateBlock, space, T } from '@/ui';

/**
 * Both callbacks are taken out because WebStage handles them itself; onLoadEnd comes back as
 * optional.
 */
type WebStageProps = Omit<WebPageProps, 'onReadable' | 'onLoadEnd'> & {
  onLoadEnd?(): void;
  /** The user touched the page itself, which may still be loading. */
  onTouch?(): void;
};

/** An outside page, covered until it can be read. */
export function WebStage({ onLoadEnd, onTouch, ...page }: WebStageProps) {
  const [isReadable, setReadable] = useState(false);
  const uncover = () => setReadable(true);

  // The end of a load uncovers too, so a page that never reported itself readable does not stay
  // behind the spinner.
  function endLoad() {
    uncover();
    onLoadEnd?.();
  }

  // The cover comes after the page so that it is drawn on top. Touches are not passed on while it
  // is there.
  return (
    <>
      {!webView.canSeeInside && (
        <T variant="smallMeta" muted style={styles.notice}>
          Dans un navigateur, un site peut refuser de s’afficher ici.
          {page.isPrivate && page.script ? ' Ses publicités n’y sont pas bloquées.' : ''}
        </T>
      )}
      <View style={styles.stage} onTouchStart={() => isReadable && onTouch?.()}>
        <webView.Page {...page} onReadable={uncover} onLoadEnd={endLoad} />
        {!isReadable && (
          <View style={styles.cover}>
            <ActivityIndicator aria-label="Chargement" color={colors.muted} size="large" />
          </View>
        )}
      </View>
    </>
  );
}

export function WebFailure({ title, text, onRetry }: { title: string; text: string; onRetry(): void }) {
  return (
    <ScrollView contentContainerStyle={styles.failure}>
      <StateBlock
        icon="alert"
        title={title}
        text={text}
        actions={<Button label="Réessayer" onPress={onRetry} />}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  notice: {
    paddingVertical: 6,
    paddingHorizontal: space.s3,
    textAlign: 'center',
    backgroundColor: colors.raised,
  },
  stage: { flex: 1 },
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.bg,
  },
  failure: { flexGrow: 1, justifyContent: 'center' },
});

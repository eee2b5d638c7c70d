/*
 * Draws the one popover that the model names, or nothing, and ties its lines to the player's
 * actions. The name is a single value, so opening one replaces another. Picks from the menu, the
 * tracks and the sleep timer close the popover through closing(). A picked source doesn't need it,
 * as pickVariant closes the popover itself.
 */
import { isHevc, shownTitle } from '@/core/playback';
import type { PlayerControl } from '@/features/player/controls/control-list';
import type { PlayerModel } from '@/features/player/usePlayerHost';
import { MorePopover } from './MorePopover';
import { SleepPopover } from './SleepPopover';
import { SourcePopover } from './SourcePopover';
import { StreamHealthPopover } from './StreamHealthPopover';
import { TrackPopover } from './TrackPopover';

/** `overflow` holds the controls that found no room in the row. */
export function OpenPopover({ model, overflow }: { model: PlayerModel; overflow: readonly PlayerControl[] }) {
  const { view, info, now, actions, popover, setPopover } = model;
  const { channel, variants } = info;

  function closing<Choice>(apply: (choice: Choice) => void) {
    return (choice: Choice) => {
      // First, because what is picked may open a popover of its own.
      setPopover(null);
      // The other way round, a line that sets 'audio' would have it overwritten with null at once.
      apply(choice);
    };
  }

  switch (popover) {
    case null:
      return null;
    case 'more':
      // On a tablet that is turned while the menu is open, all of them may now fit in the row.
      return (
        overflow.length > 0 && (
          <MorePopover controls={overflow} onPick={closing((control) => control.onPress())} />
        )
      );
    // There is no line to turn the sound off, so a null id is dropped: selectAudio takes only a
    // string.
    case 'audio':
      return (
        <TrackPopover
          title="Audio"
          tracks={view.audioTracks}
          selectedId={view.audioTrackId}
          empty="Aucune autre version audio"
          offLabel={null}
          onSelect={closing((id) => id !== null && actions.selectAudio(id))}
        />
      );
    // Here null is a choice of its own, no subtitles, and goes through to the action.
    case 'subtitles':
      return (
        <TrackPopover
          title="Sous-titres"
          tracks={view.subtitleTracks}
          selectedId={view.subtitleTrackId}
          empty="Aucun sous-titre"
          offLabel="Désactivés"
          onSelect={closing(actions.selectSubtitle)}
        />
      );
    // Without a channel nothing is drawn. If shownTitle leaves an empty text, the full name is
    // used.
    case 'source':
      return (
        channel && (
          <SourcePopover
            channelName={shownTitle(channel.name) || channel.name}
            variants={variants}
            currentVariantId={view.variantId}
            onPick={actions.pickVariant}
            onDetails={actions.openChannel}
          />
        )
      );
    case 'sleep':
      return (
        view.item && (
          <SleepPopover
            kind={view.item.kind}
            programmeEnd={channel?.now?.end ?? null}
            now={now}
            sleep={view.sleep}
            onPick={closing(actions.sleep)}
          />
        )
      );
    // Gets a function rather than a value, so the popover can read the health again while it is
    // open. With a single variant there is no other source to offer.
    case 'health':
      return (
        <StreamHealthPopover
          read={actions.streamHealth}
          hevc={isHevc(variants.find(({ variant }) => variant.id === view.variantId)?.variant.codec)}
          onChangeSource={variants.length > 1 ? () => setPopover('source') : null}
        />
      );
  }
}

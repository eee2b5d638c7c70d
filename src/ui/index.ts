// The kit needs these providers, outermost first: `LayoutProvider`, `ToastProvider`, the app's own providers,
// then `LayerProvider`, which renders every `Sheet` and `Layer` over the screens and under the toasts.

export { hashString } from '@/core/base';
export { ambientKey } from './color/ambient';
export { CATEGORY_CHIPS, type CategoryChip, categoryChipFor } from './color/category-chips';
export {
  type HeroPalette,
  heroPalette,
  useHeroPalette,
} from './color/hero-palette';

export {
  contrast,
  contrastRatio,
  parseColor,
  type Rgb,
  rgba,
  toHex,
} from './color/rgb';
export { Button, TEXT_BUTTON_INSET } from './controls/Button';
export type { ButtonVariant } from './controls/button-looks';
export { Chip, ChipRow, ChipWrap, useChipHeight } from './controls/Chip';
export { Field, type FieldProps } from './controls/Field';
export { IconButton, type IconButtonProps } from './controls/IconButton';
export { LabelledToggle } from './controls/LabelledToggle';
export { isActive, PressTarget, type PressTargetProps } from './controls/PressTarget';
export { SearchBox } from './controls/SearchBox';
export { type Segment, Segmented } from './controls/Segmented';
export { Switch } from './controls/Switch';
export { Tile } from './controls/Tile';
export { type AsyncState, useAsync } from './data/useAsync';
export { useBusy } from './data/useBusy';
export { useDebounced } from './data/useDebounced';
export { useLastKnown } from './data/useLastKnown';
export { useStable } from './data/useStable';
export { confirmDialog } from './dialogs/confirm-dialog';
export type { ConfirmDialog } from './dialogs/confirm-dialog.types';
export { AlertText } from './feedback/AlertText';
export { ErrorNote } from './feedback/ErrorNote';
export type { HapticMoment } from './feedback/haptic-call';
export { haptic, useHapticsPreference } from './feedback/haptics';
export { LiveDot } from './feedback/LiveDot';
export { LoadFailure } from './feedback/LoadFailure';
export { Progress } from './feedback/Progress';
export { ChannelCardSkeleton, Skeleton } from './feedback/Skeleton';
export { StateBlock } from './feedback/StateBlock';

export { type Toast, ToastProvider, useHasBanner, useToast, useToastsUnder } from './feedback/ToastProvider';
export { liveRegion, useLiveRegion } from './feedback/useLiveRegion';
export { useScreenReader } from './feedback/useScreenReader';

export { ICON_NAMES, type IconName } from './icons/glyphs';
export { Icon } from './icons/Icon';
export { Illustration } from './icons/Illustration';
export { IvroWave } from './icons/IvroWave';

export { type Confirmation, ConfirmSheet } from './layers/ConfirmSheet';
export { dismissSheets, useDismissal } from './layers/dismissal';
export { Layer, LayerProvider } from './layers/Layer';
export { coveredProps } from './layers/modal-focus';
export { Sheet, type SheetProps } from './layers/Sheet';
export { TaskSheet } from './layers/TaskSheet';
export { isAnythingOpen, useBackPress } from './layers/useBackPress';
export { useIsLow } from './layers/useIsLow';
export { ContentInsetsProvider, useContentInsets } from './layout/ContentInsets';
export { PageHead } from './layout/PageHead';
export { Screen } from './layout/Screen';
export {
  LayoutProvider,
  useContentWidth,
  useGridColumns,
  useScreenLayout,
} from './layout/ScreenLayout';
export { SectionHeader } from './layout/SectionHeader';
export { SeeMore } from './layout/SeeMore';
export { useKeyboardInset } from './layout/useKeyboardInset';
export { useSafeInsets } from './layout/useSafeInsets';
export { useSectionGap } from './layout/useSectionGap';
export {
  useInViewport,
  type ViewHandle,
} from './layout/ViewportProvider';

export { GridScreen, type GridScreenProps } from './lists/GridScreen';
export { MEDIA_ROW_THUMB, MediaRow } from './lists/MediaRow';
export { PagedRail } from './lists/PagedRail';
export { RailSection } from './lists/RailSection';
export { RowPicture } from './lists/RowPicture';

export { List, panelLook, Row, RowBody, SettingsGroup } from './lists/SettingsList';
export { ActionRow, SwitchRow } from './lists/SettingsRows';
export { ChannelLogo } from './media/ChannelLogo';
export { FallbackPicture } from './media/FallbackPicture';
export { KenBurnsImage } from './media/KenBurnsImage';
export { Picture } from './media/Picture';

export { curve, PLANNED, springTo, timeTo } from './motion/curves';
export { EnterItem } from './motion/EnterItem';

export { PressableScale } from './motion/PressableScale';
export { useMotion, useReducedMotion } from './motion/useMotion';
export { usePresence } from './motion/usePresence';
export { AmbientBackdrop } from './surfaces/AmbientBackdrop';
export { AmbientProvider, setAmbientTint, useAmbient, useAmbientColours } from './surfaces/AmbientProvider';
export { GlassScope, GlassTarget } from './surfaces/GlassScope';
export { GlassSurface } from './surfaces/GlassSurface';
export { Panel } from './surfaces/Panel';
export {
  gradient,
  shadowStyle,
} from './surfaces/paint';
export { Scrim } from './surfaces/Scrim';
export { CountUp } from './text/CountUp';

export { fitWords } from './text/fit-words';
export { fonts } from './text/fonts';
export {
  formatCount,
  hhmm,
  percent,
  plural,
  progressOf,
  quoted,
  relativeTime,
  whenLabel,
} from './text/format';
export { T } from './text/T';
export { Text, type TextProps } from './text/Text';

export { cardText, displayBold, evenLines, tabular, tailRoom } from './text/text-styles';
export {
  colors,
  line,
  type StatTone,
  semantic,
  stage,
  statTones,
} from './tokens/colors';
export {
  cq,
  fluid,
  railCardWidth,
  type ShellKind,
} from './tokens/layout';
export {
  elevation,
  glass,
} from './tokens/materials';
export {
  GUIDE,
  PLAYER_PLAY_BUTTON,
  PLAYER_POPOVER,
  radius,
  rhythm,
  shape,
  space,
  z,
} from './tokens/metrics';
export {
  duration,
  EXIT_PRESENCE_MS,
  easing,
  spring,
} from './tokens/motion';
export {
  cappedSize,
  cardType,
  stackHeight,
} from './tokens/type';

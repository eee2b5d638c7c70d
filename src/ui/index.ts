// The kit needs these providers, outermost first: `LayoutProvider`, `ToastProvider`, the app's own providers,
// then `LayerProvider`, which renders every `Sheet` and `Layer` over the screens and under the toasts.

export { hashString } from '@/core/base';
export {
  AMBIENT_DEFAULT,
  AMBIENT_FADE_MS,
  AMBIENT_MAX_LUMINANCE,
  ambientKey,
  ambientLayers,
  mixAmbient,
  toneAmbient,
} from './color/ambient';
export { CATEGORY_CHIPS, type CategoryChip, categoryChipFor } from './color/category-chips';
export {
  HERO_HUES,
  type HeroPalette,
  heroPalette,
  heroPaletteFromColors,
  useHeroPalette,
} from './color/hero-palette';
export { dominantFromPixels, extractAmbient } from './color/pixels';
export {
  composite,
  contrast,
  contrastRatio,
  luminance,
  parseColor,
  type Rgb,
  rgba,
  rgbTriplet,
  scaleRgb,
  toHex,
} from './color/rgb';
export { Button, type ButtonProps } from './controls/Button';
export type { ButtonVariant } from './controls/button-looks';
export { Chip, type ChipProps, ChipRow, ChipWrap } from './controls/Chip';
export { Field, type FieldProps } from './controls/Field';
export { IconButton, type IconButtonKind, type IconButtonProps } from './controls/IconButton';
export { LabelledToggle } from './controls/LabelledToggle';
export { isActive, type PressState, PressTarget, type PressTargetProps } from './controls/PressTarget';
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
export { ErrorNote } from './feedback/ErrorNote';
export { type HapticFeedback, type HapticMoment, hapticCall } from './feedback/haptic-call';
export { haptic, useHapticsPreference } from './feedback/haptics';
export { LiveDot } from './feedback/LiveDot';
export { LoadFailure } from './feedback/LoadFailure';
export { Progress } from './feedback/Progress';
export { ChannelCardSkeleton, Skeleton } from './feedback/Skeleton';
export { StateBlock } from './feedback/StateBlock';
export type { ToastTone } from './feedback/ToastPill';
export { type Toast, ToastProvider, useToast } from './feedback/ToastProvider';
export { BrandMark } from './icons/BrandMark';
export { ICON_NAMES, type IconName } from './icons/glyphs';
export { Icon } from './icons/Icon';
export { Illustration } from './icons/Illustration';
export { IvroWave } from './icons/IvroWave';
export { type IllustrationName, illustrationFor } from './icons/scenes';
export { type Confirmation, ConfirmSheet } from './layers/ConfirmSheet';
export { Layer, LayerProvider } from './layers/Layer';
export { coveredProps } from './layers/modal-focus';
export { Sheet, type SheetProps } from './layers/Sheet';
export { TaskSheet } from './layers/TaskSheet';
export { useBackPress } from './layers/useBackPress';
export { type ContentInsets, ContentInsetsProvider, useContentInsets } from './layout/ContentInsets';
export { PageHead } from './layout/PageHead';
export { Screen, type ScreenProps } from './layout/Screen';
export {
  LayoutProvider,
  type ScreenLayout,
  useContentWidth,
  useGridColumns,
  useScreenLayout,
} from './layout/ScreenLayout';
export { SectionHeader } from './layout/SectionHeader';
export { SeeMore } from './layout/SeeMore';
export { useKeyboardInset } from './layout/useKeyboardInset';
export { useSafeInsets } from './layout/useSafeInsets';
export {
  useInViewport,
  useViewportSource,
  type ViewHandle,
  ViewportProvider,
} from './layout/ViewportProvider';
export type { Viewport, ViewportSource } from './layout/viewport';
export { GridScreen, type GridScreenProps } from './lists/GridScreen';
export { MEDIA_ROW_THUMB, MediaRow } from './lists/MediaRow';
export { PagedRail, type PagedRailProps } from './lists/PagedRail';
export { RowPicture } from './lists/RowPicture';
export { type RailMetrics, railEdges, railPage } from './lists/rail-paging';
export { List, panelLook, Row, RowBody, SettingsGroup } from './lists/SettingsList';
export { ActionRow, SwitchRow } from './lists/SettingsRows';
export { ChannelLogo } from './media/ChannelLogo';
export { FallbackPicture } from './media/FallbackPicture';
export { KenBurnsImage } from './media/KenBurnsImage';
export { Picture } from './media/Picture';
export type { PictureProps } from './media/Picture.types';
export { curve, PLANNED, springTo, timeTo } from './motion/curves';
export { EnterItem } from './motion/EnterItem';
export { type KenBurnsPath, kenBurnsPath, remainingLeg } from './motion/ken-burns';
export { entranceWindow, type MotionPlan, motionPlan, shouldEnter, staggerDelay } from './motion/motion-plan';
export { PressableScale, type PressableScaleProps } from './motion/PressableScale';
export { useMotion, useReducedMotion } from './motion/useMotion';
export { usePresence } from './motion/usePresence';
export { AmbientBackdrop } from './surfaces/AmbientBackdrop';
export { AmbientProvider, setAmbientTint, useAmbient, useAmbientColours } from './surfaces/AmbientProvider';
export { GlassScope, GlassTarget, useGlassLive } from './surfaces/GlassScope';
export {
  GlassBar,
  type GlassEdge,
  GlassFeather,
  GlassSurface,
  type GlassSurfaceProps,
} from './surfaces/GlassSurface';
export { Panel } from './surfaces/Panel';
export {
  type GlassBlurMode,
  glassBlurMode,
  gradient,
  type ScrimEdge,
  scrimGradient,
  shadowStyle,
} from './surfaces/paint';
export { Scrim } from './surfaces/Scrim';
export { CountUp } from './text/CountUp';
export { COUNT_UP_MS, countAt } from './text/count-at';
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
export { TextInput, type TextInputHandle, type TextInputProps } from './text/TextInput';
export { cardText, tabular, textStyle } from './text/text-styles';
export {
  colors,
  darkColors,
  line,
  type StatTone,
  semantic,
  stage,
  statTones,
  type ThemeColors,
} from './tokens/colors';
export {
  computeLayout,
  cq,
  type FormFactor,
  fluid,
  type RailCardKind,
  railCardWidth,
  type ShellKind,
} from './tokens/layout';
export {
  type ElevationLevel,
  type ElevationName,
  elevation,
  type GlassLevel,
  type GlassMaterial,
  glass,
} from './tokens/materials';
export {
  GUIDE,
  PLAYER_PLAY_BUTTON,
  PLAYER_POPOVER,
  PLAYER_SIDE_PANEL,
  radius,
  rhythm,
  SIDEBAR_NARROW_WIDTH,
  SIDEBAR_WIDTH,
  shape,
  space,
  z,
} from './tokens/metrics';
export {
  duration,
  EXIT_PRESENCE_MS,
  easing,
  kenBurns,
  motion,
  spring,
  stagger,
  travel,
} from './tokens/motion';
export {
  type CardTextRole,
  cappedSize,
  cardType,
  MAX_FONT_SCALE,
  stackHeight,
  type TypeRole,
  type TypeToken,
  typeScale,
  typeScale as type,
} from './tokens/type';

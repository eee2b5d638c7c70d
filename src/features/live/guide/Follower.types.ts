import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { TimelineScroll } from './useTimeAxis';

export type FollowerProps = {
  timeline: TimelineScroll;
  /** The timeline's greatest offset. */
  maxX: number;
  /** How far to the right the view has moved by then. */
  travel: number;
  style: StyleProp<ViewStyle>;
  children?: ReactNode;
};

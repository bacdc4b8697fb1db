import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { ChartCardHeader, type ChartCardHeaderProps } from '@/ui/charts/ChartCardHeader';
import { Card } from './Card';

interface Props extends ChartCardHeaderProps {
  /** How it lies among its neighbours. */
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A section of the statistics. */
export function StatsCard({ style, children, ...header }: Props) {
  return (
    <Card isWide style={style}>
      <ChartCardHeader {...header} />
      {children}
    </Card>
  );
}

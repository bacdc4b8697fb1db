import type { ReactNode } from 'react';
import { ChartCardHeader, type ChartCardHeaderProps } from '@/ui/charts/ChartCardHeader';
import { Card } from './Card';

interface Props extends ChartCardHeaderProps {
  children?: ReactNode;
}

/** A section of the statistics. */
export function StatsCard({ children, ...header }: Props) {
  return (
    <Card isWide>
      <ChartCardHeader {...header} />
      {children}
    </Card>
  );
}

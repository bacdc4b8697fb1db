import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { useCollapsedSection } from '@/ui/hooks/useCollapsedSection';
import { FoldingCard } from './FoldingCard';

interface Props {
  /** The screen, a dot and the section: "eventDetail.diary". */
  sectionId: string;
  title: string;
  /** Before the chevron, a count for instance. */
  badge?: ReactNode;
  defaultCollapsed?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A card whose body folds away below its title; the device remembers it. */
export function CollapsibleSection({ sectionId, defaultCollapsed, ...card }: Props) {
  const { isCollapsed, toggle } = useCollapsedSection(sectionId, defaultCollapsed);
  return <FoldingCard {...card} isOpen={!isCollapsed} onToggle={toggle} />;
}

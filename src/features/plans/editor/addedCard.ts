import { type ComponentRef, createContext, use, useEffect, useRef } from 'react';
import type { FlatListInstance, View } from 'react-native';
import { giveFocus } from '@/platform/giveFocus';
import { spacing } from '@/ui/theme/tokens';
import type { PlanCommands } from './planCommands';

export type CardHead = ComponentRef<typeof View>;

/** Of the list that the cards lie in. */
export const ScrollToCard = createContext<(head: CardHead) => void>(() => {});

export function scrollTo(list: FlatListInstance | null, head: CardHead): void {
  const content = list?.getNativeScrollRef()?.getInnerViewRef();
  if (!content) return;
  head.measureLayout(content, (_, top) => list!.scrollToOffset({ offset: top - spacing.md }));
}

/** For the head of a week's or session's card: whoever adds one goes on there. */
export function useAddedCard(id: string, { takeAdded }: PlanCommands) {
  const head = useRef<CardHead>(null);
  const scrollToCard = use(ScrollToCard);
  // biome-ignore lint/correctness/useExhaustiveDependencies: when the card appears
  useEffect(() => {
    if (!takeAdded(id) || !head.current) return;
    scrollToCard(head.current);
    giveFocus(head.current);
  }, []);
  return head;
}

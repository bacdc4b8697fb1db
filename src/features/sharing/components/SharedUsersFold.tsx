import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { CollapsibleSection } from '@/ui/components/CollapsibleSection';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { ItemToShare } from '../model/shares';
import { SharedUsersSection } from './SharedUsersSection';

interface Props {
  sectionId: string;
  item: ItemToShare;
  isOwner: boolean;
  canEdit: boolean;
  /** Each new number loads the list again. */
  refreshTrigger: number;
  onSharePress: () => void;
  onManagePress: () => void;
  /** Below the list. */
  children?: ReactNode;
}

/** On an item's page: who else sees it. Whoever may not know has no such card. */
export function SharedUsersFold({ sectionId, children, ...section }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [count, setCount] = useState(0);
  const mayKnow = section.isOwner || section.canEdit;
  if (!mayKnow && !children) return null;
  return (
    <CollapsibleSection
      sectionId={sectionId}
      title={t('share.accessTitle')}
      defaultCollapsed
      badge={count > 0 && <Text style={styles.badge}>{count}</Text>}
    >
      <View style={styles.column}>
        {mayKnow && <SharedUsersSection {...section} onCountChange={setCount} />}
        {children}
      </View>
    </CollapsibleSection>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    badge: {
      ...typography.small,
      overflow: 'hidden',
      minWidth: 24,
      paddingHorizontal: spacing.sm,
      paddingVertical: 2,
      borderRadius: borderRadius.full,
      textAlign: 'center',
      fontWeight: typography.weights.semibold,
      color: colors.textDark,
      backgroundColor: colors.primary,
    },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import type { SyncedRecord } from '@/shared/records';
import { makeStyles } from '@/ui/theme/makeStyles';

type Shared = Pick<SyncedRecord, 'is_shared'> & { owner_name?: string | null };

/** On the card of a record that somebody else shares: who it is. */
export function SharedBy({ record: { is_shared, owner_name } }: { record: Shared }) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (!is_shared || !owner_name) return null;
  return (
    <Text numberOfLines={1} style={styles.owner}>
      {t('events.sharedBy', { name: owner_name })}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    owner: { fontSize: 13, fontStyle: 'italic', color: colors.textSecondary },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { TrashIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { IntensityChip } from '../components/IntensityChip';
import { SessionTypeIcon } from '../components/SessionTypeIcon';
import type { LibrarySession } from '../model/librarySession';
import { getSessionCategoryColorLight, sessionTitle } from '../model/sessionTypes';

interface Props {
  visible: boolean;
  items?: readonly LibrarySession[];
  onPick: (session: LibrarySession) => void;
  onRemove: (id: string) => void;
  onClose: () => void;
}

/** The sessions that the user has kept for other plans. */
export function SessionLibrarySheet({ visible, items = [], onPick, onRemove, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <FormModal
      visible={visible}
      hideSave
      narrow
      title={t('trainingPlans.library.title')}
      onClose={onClose}
    >
      {items.length === 0 && <Text style={styles.empty}>{t('trainingPlans.library.empty')}</Text>}
      {items.map((item) => {
        const title = sessionTitle(t, item);
        return (
          <View key={item.id} style={styles.row}>
            <Pressable role="button" onPress={() => onPick(item)} style={styles.session}>
              <View
                style={[
                  styles.icon,
                  { backgroundColor: getSessionCategoryColorLight(item.session_type) },
                ]}
              >
                <SessionTypeIcon type={item.session_type} title={item.title} />
              </View>
              <View style={styles.texts}>
                <Text numberOfLines={1} style={styles.title}>
                  {title}
                </Text>
                <View style={styles.facts}>
                  <IntensityChip rpe={item.intensity} compact />
                  {item.duration_minutes !== null && (
                    <Text
                      style={styles.duration}
                    >{`${item.duration_minutes} ${t('diary.minutesShort')}`}</Text>
                  )}
                </View>
              </View>
            </Pressable>
            <Pressable
              role="button"
              aria-label={`${t('common.delete')}, ${title}`}
              onPress={() => onRemove(item.id)}
              style={styles.remove}
            >
              <TrashIcon size={20} color={colors.error} />
            </Pressable>
          </View>
        );
      })}
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    empty: { ...typography.body, textAlign: 'center', color: colors.textSecondary },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      marginBottom: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    session: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      minHeight: 64,
      paddingLeft: spacing.sm,
      borderRadius: borderRadius.md,
    },
    icon: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 40,
      height: 40,
      borderRadius: borderRadius.full,
    },
    texts: { flex: 1, gap: spacing.xs },
    title: { ...typography.body, color: colors.text },
    facts: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    duration: { ...typography.small, color: colors.textSecondary },
    remove: { alignItems: 'center', justifyContent: 'center', width: 48, height: 48 },
  }),
);

import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { SharePermission } from '@/shared/records';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { RemoveButton } from '@/ui/components/RemoveButton';
import { SwipeableRow } from '@/ui/swipe/SwipeableRow';
import { createRemoveAction } from '@/ui/swipe/swipeActions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { SharedUser } from '../model/shares';
import { InitialAvatar } from './InitialAvatar';

interface Props {
  user: SharedUser;
  isBusy: boolean;
  onPermission: (permission: SharePermission) => void;
  onRemove: () => void;
}

/** An account with access, and what it may do. */
export function SharedUserRow({ user, isBusy, onPermission, onRemove }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const name = user.name || user.email;
  const spokenRemove = `${t('common.remove')} ${name}`;
  return (
    <SwipeableRow
      areOffered
      rightActions={[createRemoveAction(colors, t('common.remove'), onRemove, spokenRemove)]}
      style={styles.row}
    >
      <View style={styles.card}>
        <View style={styles.line}>
          <InitialAvatar name={name} />
          <View style={styles.texts}>
            <Text
              numberOfLines={1}
              ellipsizeMode={user.name ? 'tail' : 'middle'}
              style={styles.name}
            >
              {name}
            </Text>
            {user.name ? (
              <Text numberOfLines={1} ellipsizeMode="middle" style={styles.email}>
                {user.email}
              </Text>
            ) : null}
          </View>
          <RemoveButton name={name} onPress={onRemove} />
        </View>
        <View>
          <ChoiceRow<SharePermission>
            options={[
              { key: 'view', label: t('share.view') },
              { key: 'edit', label: t('share.edit') },
            ]}
            selectedKey={user.permission}
            about={name}
            disabled={isBusy}
            onSelect={onPermission}
          />
          {isBusy && (
            <View style={styles.busy}>
              <ActivityIndicator size="small" color={colors.textAccent} />
            </View>
          )}
        </View>
      </View>
    </SwipeableRow>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { marginBottom: spacing.sm },
    card: {
      gap: 12,
      padding: 12,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    texts: { flex: 1 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    email: { ...typography.caption, color: colors.textSecondary },
    busy: {
      ...StyleSheet.absoluteFill,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.surface,
    },
  }),
);

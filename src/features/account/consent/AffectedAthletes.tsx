import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import {
  athleteDisplayName,
  type Decisions,
  type DeletionPreview,
  ownerDisplayName,
} from '../model/deletionPreview';
import { HeirChoice } from './HeirChoice';

interface Props {
  preview: DeletionPreview;
  decisions: Decisions;
  /** An empty heir stands for deleting the athlete. */
  onDecide: (athleteId: string, heirId: string) => void;
}

/** What becomes of the athletes of an account that is about to go. */
export function AffectedAthletes({ preview, decisions, onDecide }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { needs_selection, auto_transfer, will_be_deleted, total_athletes } = preview;
  return (
    <>
      {total_athletes === 0 && (
        <Text style={styles.description}>{t('settings.deleteAccountNoAthletes')}</Text>
      )}
      {needs_selection.length > 0 && (
        <Group name="NeedsOwner">
          {needs_selection.map((athlete) => (
            <HeirChoice
              key={athlete.id}
              athlete={athlete}
              decision={decisions[athlete.id] ?? ''}
              onDecide={(heirId) => onDecide(athlete.id, heirId)}
            />
          ))}
        </Group>
      )}
      {auto_transfer.length > 0 && (
        <Group name="AutoTransfer">
          {auto_transfer.map((athlete) => (
            <Row
              key={athlete.id}
              name={athleteDisplayName(athlete)}
              note={t('settings.deleteAccountGoesTo', {
                name: ownerDisplayName(athlete.new_owner),
              })}
            />
          ))}
        </Group>
      )}
      {will_be_deleted.length > 0 && (
        <Group name="WillBeDeleted" isLoss>
          {will_be_deleted.map((athlete) => (
            <Row
              key={athlete.id}
              name={athleteDisplayName(athlete)}
              note={athlete.is_guest ? t('settings.deleteAccountGuestAthlete') : undefined}
            />
          ))}
        </Group>
      )}
    </>
  );
}

interface GroupProps {
  name: 'NeedsOwner' | 'AutoTransfer' | 'WillBeDeleted';
  isLoss?: boolean;
  children: ReactNode;
}

function Group({ name, isLoss = false, children }: GroupProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={[styles.group, isLoss && styles.loss]}>
      <Text role="heading" aria-level={3} style={[styles.title, isLoss && styles.lossTitle]}>
        {t(`settings.deleteAccount${name}Title`)}
      </Text>
      <Text style={styles.description}>{t(`settings.deleteAccount${name}Description`)}</Text>
      {children}
    </View>
  );
}

function Row({ name, note }: { name: string; note?: string }) {
  const styles = useStyles();
  return (
    <View>
      <Text style={styles.name}>{name}</Text>
      {note && <Text style={styles.description}>{note}</Text>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    group: {
      gap: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      borderWidth: 1,
      borderColor: colors.surfaceLight,
    },
    loss: { borderColor: colors.error },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    lossTitle: { color: colors.textError },
    description: { ...typography.caption, lineHeight: 20, color: colors.textSecondary },
    name: { ...typography.body, color: colors.text },
  }),
);

import IconMoodSmile from '@tabler/icons-react-native/IconMoodSmile';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { RowButton } from '@/ui/components/RowButton';
import { haptics } from '@/ui/haptics';
import { loadPart } from '@/ui/loadPart';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';

type CheckIn = typeof import('./WellnessCheckInModal').WellnessCheckInModal;

interface Props {
  athleteId: string;
  /** Of today; the row goes, and what is open stays. */
  isDone: boolean;
}

/** Asks how the athlete feels today, as long as nobody has said. */
export function CheckInRow({ athleteId, isDone }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { canEdit } = useAthletePermissions(athleteId);
  const [CheckIn, setCheckIn] = useState<CheckIn | null>(null);
  const [isLoading, setIsLoading] = useState(false);
  const open = async () => {
    haptics.light();
    setIsLoading(true);
    const part = await loadPart('CheckInRow', () => import('./WellnessCheckInModal'));
    if (part) setCheckIn(() => part.WellnessCheckInModal);
    setIsLoading(false);
  };
  return (
    <>
      {canEdit && !isDone && (
        <RowButton
          text={t('diary.howAreYouFeeling')}
          icon={<IconMoodSmile size={20} color={colors.textAccent} />}
          isBusy={isLoading}
          onPress={() => void open()}
        >
          {isLoading ? (
            <ActivityIndicator size="small" color={colors.textSecondary} />
          ) : (
            <Text style={styles.action}>{t('diary.dailyCheckIn')}</Text>
          )}
        </RowButton>
      )}
      {CheckIn && <CheckIn athleteId={athleteId} onClose={() => setCheckIn(null)} />}
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({ action: { ...typography.caption, color: colors.textAccent } }),
);

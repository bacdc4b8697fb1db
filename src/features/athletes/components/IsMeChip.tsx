import IconStar from '@tabler/icons-react-native/IconStar';
import IconStarFilled from '@tabler/icons-react-native/IconStarFilled';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { showDialog } from '@/shared/dialogs';
import { Pressable } from '@/ui/components/Pressable';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { mayShareAthlete } from '../athletePermissions';
import type { Athlete } from '../model/athlete';
import { toggleIsMe } from '../ownProfile';

/** Says which athlete the user is. Whoever a coach keeps a profile of needs no mark. */
export function IsMeChip({ athlete }: { athlete: Athlete }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // The server takes the mark from nobody whose right comes through a team.
  const hasOwnRight = useStore((state) => mayShareAthlete(state, athlete.id));
  const hasConnectedProfile = useStore((state) =>
    state.athleteConnections.some(({ status }) => status === 'accepted'),
  );
  const isOtherMarked = useStore((state) =>
    state.athletes.some(({ id, is_me }) => is_me && id !== athlete.id),
  );
  const [isBusy, setIsBusy] = useState(false);
  const isMe = athlete.is_me === true;
  const isSomebodyElse = athlete.has_account === true && !isMe;
  if (hasConnectedProfile || !hasOwnRight || isSomebodyElse) return null;

  const isRefused = isOtherMarked && !isMe;
  const press = async () => {
    if (isRefused) {
      showDialog({ title: t('athletes.markAsMe'), message: t('athletes.meAlreadySet') });
      return;
    }
    setIsBusy(true);
    await toggleIsMe(athlete);
    setIsBusy(false);
  };
  const color = isMe ? colors.textDark : colors.textSecondary;
  const Star = isMe ? IconStarFilled : IconStar;
  return (
    <Pressable
      {...spokenChoice(isMe)}
      disabled={isBusy}
      onPress={() => void press()}
      style={styles.touchArea}
    >
      <View style={[styles.chip, isMe && styles.marked, isRefused && styles.dimmed]}>
        {isBusy ? (
          <ActivityIndicator size="small" color={color} />
        ) : (
          <>
            <Star size={14} color={color} />
            <Text style={[styles.text, { color }]}>
              {t(isMe ? 'athletes.thisIsMe' : 'athletes.markAsMe')}
            </Text>
          </>
        )}
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Larger than the chip, for thumbs in gloves.
    touchArea: { flexShrink: 1, justifyContent: 'center', minHeight: 48, marginVertical: -8 },
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 4,
      minHeight: 32,
      paddingHorizontal: 10,
      borderRadius: borderRadius.full,
      borderWidth: 1,
      borderColor: colors.surfaceLight,
    },
    marked: { borderColor: colors.warning, backgroundColor: colors.warning },
    dimmed: { opacity: 0.5 },
    text: { flexShrink: 1, fontSize: 12, fontWeight: typography.weights.semibold },
  }),
);

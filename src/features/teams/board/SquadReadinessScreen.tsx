/*
 * Loads the squad's board and shows it as a single list, with the notice, today's figures, the
 * flagged athletes and the heatmap as its header and the roster as its rows. ReportScreen chooses
 * between skeleton, error and content, so the parts further down are drawn only with a board at
 * hand. Pressing an athlete in the roster, the flagged list or the heatmap ends in the same
 * handler, which opens the detail screen.
 */
import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { NoticeBox } from '@/features/account/components/NoticeBox';
import { useAnyWithheld } from '@/features/athletes/useWithheld';
import type { AthletesRoutes } from '@/shared/routes';
import { Card } from '@/ui/components/Card';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { SkeletonCard } from '@/ui/components/Skeletons';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { CoachBoard } from '../model/readinessBoard';
import { ReportScreen } from '../ReportScreen';
import { ReadinessHeatmapGrid } from '../reports/ReadinessHeatmapGrid';
import { useReport } from '../useReport';
import { AttentionList } from './AttentionList';
import { BoardRow } from './BoardRow';
import { loadBoard } from './loadBoard';
import { SquadToday } from './SquadToday';

/** How the whole squad is today: who needs their coach, and everybody else. */
export function SquadReadinessScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  // BoardRow is memoised and gets this handler directly, so it needs the same identity from render
  // to render; otherwise each render of the screen would draw the visible rows again.
  const openAthlete = useSteadyHandler((athleteId: string) =>
    navigation.navigate('AthleteDetail', { athleteId }),
  );
  const report = useReport({
    ask: loadBoard,
    logText: '[SquadReadinessScreen] Failed to load board:',
  });
  // The sections go into the list's header, and not beside the list, so that they scroll along
  // with the roster. The skeleton heights serve as keys too, so they have to differ from one
  // another.
  return (
    <ReportScreen
      title={t('coachBoard.title')}
      report={report}
      icon={<AthletesIcon size={64} color={colors.textSecondary} />}
      skeleton={[110, 180, 220].map((height) => <SkeletonCard key={height} height={height} />)}
    >
      {(board) => (
        <RefreshableList
          data={board.rows}
          keyExtractor={({ athlete_id }) => athlete_id}
          renderItem={({ item }) => <BoardRow row={item} onPress={openAthlete} />}
          refreshing={report.refreshing}
          onRefresh={report.onRefresh}
          ListHeaderComponent={<AboveRoster board={board} onAthletePress={openAthlete} />}
          ListEmptyComponent={<NobodyYet />}
        />
      )}
    </ReportScreen>
  );
}

interface Props {
  board: CoachBoard;
  onAthletePress: (athleteId: string) => void;
}

/**
 * Shows one notice at most: restricted analytics come first, and missing consent is mentioned only
 * without them. The flagged list takes its closing number from the rollup, as the board's
 * attention doesn't include those athletes.
 */
function AboveRoster({ board, onAthletePress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The selector returns the answer and not the function, so that giving or withdrawing consent
  // changes the selected value and the notice follows.
  const hasConsent = useStore((state) => state.hasHealthConsent());
  return (
    <View style={styles.sections}>
      {board.analytics_restricted ? (
        <NoticeBox tone="warning" text={t('coachBoard.analyticsRestricted')} />
      ) : (
        !hasConsent && <NoticeBox tone="warning" text={t('diary.stats.pmc.consentRequired')} />
      )}
      <SquadToday rollup={board.rollup} />
      <AttentionList
        attention={board.attention}
        unlisted={board.rollup.stopped_more}
        onPress={onAthletePress}
      />
      <Card>
        <Text role="heading" aria-level={2} style={styles.title}>
          {t('teamAnalytics.readinessHeatmap')}
        </Text>
        <Text style={styles.detail}>{t('teamAnalytics.readinessHeatmapHint')}</Text>
        <ReadinessHeatmapGrid heatmap={board.heatmap} onAthletePress={onAthletePress} />
      </Card>
      <Text role="heading" aria-level={2} style={[styles.title, styles.roster]}>
        {t('coachBoard.roster')}
      </Text>
    </View>
  );
}

/**
 * Tells two reasons for an empty roster apart: when athletes are withheld, the text says that none
 * can be analysed, since it would be wrong to claim that there are none.
 */
function NobodyYet() {
  const { t } = useTranslation();
  const nobody = useAnyWithheld() ? 'teamAnalytics.noAnalyzableAthletes' : 'coachBoard.noAthletes';
  return <Text style={useStyles().detail}>{t(nobody)}</Text>;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    sections: { gap: spacing.md },
    title: { ...typography.h3, color: colors.text },
    roster: { marginVertical: spacing.sm },
    detail: { ...typography.caption, color: colors.textSecondary },
  }),
);

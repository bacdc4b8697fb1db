import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import type { CoachBoardRow } from '../model/readinessBoard';
import { SignalPill } from './SignalPill';
import { SquadRow } from './SquadRow';
import { recencyText } from './signals';

interface Props {
  row: CoachBoardRow;
  onPress: (athleteId: string) => void;
}

/** An athlete of the squad: shooting, last session, the plan's week, and how they are today. */
export const BoardRow = memo(function BoardRow({ row, onPress }: Props) {
  const { t } = useTranslation();
  const { accuracy_30d: value, plan } = row;
  const details = [
    value === null ? t('coachBoard.noShooting') : t('coachBoard.accuracy30d', { value }),
    recencyText(row.days_since_session, t),
    // Of a week at rest or on the sickbed nothing is left to do.
    plan?.planned ? t('coachBoard.planWeek', { ...plan }) : null,
  ];
  return (
    <SquadRow
      name={row.name}
      detail={details.filter(Boolean).join(' · ')}
      onPress={() => onPress(row.athlete_id)}
    >
      <SignalPill signal={row} />
    </SquadRow>
  );
});

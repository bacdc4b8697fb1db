import { FiringChoice } from '../inputs/FiringChoice';
import { SessionAttachmentPicker } from '../inputs/SessionAttachmentPicker';
import { ShotsField } from '../inputs/ShotsField';
import type { EnteredActivity } from '../model/enteredActivity';

interface Props {
  activity: EnteredActivity;
  enter: (changes: Partial<EnteredActivity>) => void;
  /** Whose shootings can be attached, and of which day. */
  athleteId: string | undefined;
  date: string;
}

export function ShootingFields({ activity, enter, athleteId, date }: Props) {
  const { isDryFiring, shotsCount, shootingSessionIds } = activity;
  return (
    <>
      <FiringChoice
        isDryFiring={isDryFiring === true}
        // The shots were of the other kind.
        onChange={(isDry) => enter({ isDryFiring: isDry, shotsCount: null })}
      />
      <ShotsField value={shotsCount} onChange={(shots) => enter({ shotsCount: shots })} />
      {!isDryFiring && athleteId && (
        <SessionAttachmentPicker
          compact
          athleteId={athleteId}
          date={date}
          selectedSessionIds={shootingSessionIds ?? noIds}
          onSelectionChange={(ids) => enter({ shootingSessionIds: ids })}
        />
      )}
    </>
  );
}

const noIds: string[] = [];

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatQuantity } from '@/shared/formatNumber';
import { ActionButton } from '@/ui/components/ActionButton';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { NumberField } from '@/ui/components/NumberField';
import { openAndroidPicker } from '@/ui/components/openAndroidPicker';
import { Setting, ToggleSetting } from '@/ui/components/Setting';
import { useRevocableChoice } from '@/ui/hooks/useRevocableChoice';
import { wholeNumber } from '@/ui/numberFormats';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { withHours } from './model/clockDisplay';
import { CLOCK_INTERVAL_OPTIONS, type ClockSettings } from './model/clockSettings';
import { proposedStart, startFrom } from './model/startTime';

interface Props {
  settings: ClockSettings;
  startAt: number | null;
  onChange: (changes: Partial<ClockSettings>) => void;
  onStartAt: (startAt: number | null) => void;
}

export function ClockSettingRows(props: Props) {
  const { settings, startAt, onChange, onStartAt } = props;
  const { selectedInterval, intervalRepeats, beepEnabled } = settings;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();

  const chooseInterval = useRevocableChoice(selectedInterval, (interval) =>
    onChange({ selectedInterval: interval }),
  );
  const pickStart = () =>
    openAndroidPicker({
      mode: 'time',
      value: proposedStart(Date.now()),
      positiveColor: colors.primary,
      negativeColor: colors.textSecondary,
      source: 'ClockScreen',
      onPicked: (date) => onStartAt(startFrom(date, Date.now())),
    });

  return (
    <>
      <Setting title={t('training.startTime')}>
        <View style={styles.row}>
          {startAt !== null && <Text style={styles.start}>{timeOf(startAt)}</Text>}
          {startAt === null ? (
            <ActionButton look="choice" label={t('training.setStartTime')} onPress={pickStart} />
          ) : (
            <ActionButton
              look="choice"
              label={t('training.clearStartTime')}
              onPress={() => onStartAt(null)}
            />
          )}
        </View>
      </Setting>
      <ToggleSetting
        title={t('training.clockBeep')}
        value={beepEnabled}
        onToggle={() => onChange({ beepEnabled: !beepEnabled })}
      />
      <Setting title={t('training.clockInterval')}>
        <ChoiceRow
          about={t('training.clockInterval')}
          options={CLOCK_INTERVAL_OPTIONS.map(({ key }) => ({
            key,
            label: formatQuantity(key, 's'),
          }))}
          selectedKey={selectedInterval}
          onSelect={chooseInterval}
        />
      </Setting>
      {selectedInterval !== null && startAt !== null && (
        <Setting title={t('training.repeats')}>
          <View style={styles.row}>
            <NumberField
              hidesLabel
              label={t('training.repeats')}
              placeholder="∞"
              maxLength={3}
              format={wholeNumber}
              value={intervalRepeats}
              onChange={(count) => onChange({ intervalRepeats: count || null })}
              style={styles.count}
            />
            {intervalRepeats !== null && (
              <ActionButton
                look="choice"
                label={t('training.clockReset')}
                onPress={() => onChange({ intervalRepeats: null })}
              />
            )}
          </View>
        </Setting>
      )}
    </>
  );
}

function timeOf(startAt: number): string {
  const date = new Date(startAt);
  return withHours(date.getHours() * 3600 + date.getMinutes() * 60);
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
    start: { ...typography.h2, fontVariant: ['tabular-nums'], color: colors.textAccent },
    count: { width: 120 },
  }),
);

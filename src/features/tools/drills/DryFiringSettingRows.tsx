import { useTranslation } from 'react-i18next';
import { formatNumber } from '@/shared/formatNumber';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { Setting, SliderSetting, ToggleSetting } from '@/ui/components/Setting';
import type { Metronome } from './useMetronome';

export interface DryFiringSettings {
  metronome: Metronome;
  /** From 0 to 4. */
  blurLevel: number;
  contrastLevel: number;
}

interface Props {
  settings: DryFiringSettings;
  onChange: (changes: Partial<DryFiringSettings>) => void;
}

const levels = [0, 1, 2, 3, 4].map((level) => ({ key: level, label: String(level) }));

export function DryFiringSettingRows({ settings, onChange }: Props) {
  const { t } = useTranslation();
  const { metronome, blurLevel, contrastLevel } = settings;
  const changeMetronome = (changes: Partial<Metronome>) =>
    onChange({ metronome: { ...metronome, ...changes } });
  return (
    <>
      <ToggleSetting
        title={t('training.metronome')}
        value={metronome.isOn}
        onToggle={() => changeMetronome({ isOn: !metronome.isOn })}
      />
      {metronome.isOn && (
        <>
          <SliderSetting
            title={t('training.clockInterval')}
            minimum={1}
            maximum={10}
            step={0.1}
            value={metronome.interval}
            valueText={`${formatNumber(metronome.interval, 1)} s`}
            onChange={(interval) => changeMetronome({ interval })}
          />
          <ToggleSetting
            title={t('training.vibration')}
            value={metronome.vibrates}
            onToggle={() => changeMetronome({ vibrates: !metronome.vibrates })}
          />
        </>
      )}
      <Setting title={t('training.blur')}>
        <ChoiceRow
          about={t('training.blur')}
          options={levels}
          selectedKey={blurLevel}
          onSelect={(level) => onChange({ blurLevel: level })}
        />
      </Setting>
      <Setting title={t('training.contrast')}>
        <ChoiceRow
          about={t('training.contrast')}
          options={levels}
          selectedKey={contrastLevel}
          onSelect={(level) => onChange({ contrastLevel: level })}
        />
      </Setting>
    </>
  );
}

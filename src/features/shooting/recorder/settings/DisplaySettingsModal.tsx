import IconAdjustments from '@tabler/icons-react-native/IconAdjustments';
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { showDialog } from '@/shared/dialogs';
import { FormModal } from '@/ui/components/FormModal';
import { Setting, ToggleSetting } from '@/ui/components/Setting';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { ShootingDisplaySettings } from '../displaySettings';
import type { RecorderTarget, TargetKey } from '../engine/recorderTarget';
import { Choices } from './Choices';
import { ClickValueField } from './ClickValueField';
import { CompareChips } from './CompareChips';
import { SettingsSection } from './SettingsSection';

interface Props {
  visible: boolean;
  onClose: () => void;
  settings: ShootingDisplaySettings;
  onChange: (changes: Partial<ShootingDisplaySettings>) => void;
  /** Two athletes side by side are always athletes of one event. */
  hasEvent: boolean;
  /** All open targets but the current one. */
  compareTargets: readonly RecorderTarget[];
  compared: readonly TargetKey[];
  onToggleCompared: (target: TargetKey) => void;
  onClearCompared: () => void;
}

/** How the recorder looks and behaves on this device. Each change counts at once. */
export const DisplaySettingsModal = memo(function DisplaySettingsModal(props: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <FormModal
      hideSave
      visible={props.visible}
      onClose={props.onClose}
      title={t('shooting.displaySettings')}
      icon={<IconAdjustments color={colors.textAccent} />}
    >
      <SettingsSection title={t('shooting.settingsGroupTarget')}>
        <TargetSettings {...props} />
      </SettingsSection>
      <SettingsSection title={t('shooting.settingsGroupTimer')}>
        <Toggle {...props} name="hideTimer" />
        <Toggle {...props} name="timerAutoSplit" />
        <Toggle {...props} name="showSplitSum" />
      </SettingsSection>
      <SettingsSection title={t('shooting.settingsGroupInterface')}>
        <InterfaceSettings {...props} />
      </SettingsSection>
      <SettingsSection title={t('shooting.settingsGroupBehavior')}>
        <BehaviorSettings {...props} />
      </SettingsSection>
    </FormModal>
  );
});

type Changes = Pick<Props, 'settings' | 'onChange'>;

type ToggleName =
  | 'showAveragePosition'
  | 'showDispersion'
  | 'hideTimer'
  | 'timerAutoSplit'
  | 'showSplitSum'
  | 'showAthleteTabs'
  | 'showAllZeroingTables';

/** A setting whose texts are named after it. */
function Toggle({ name, settings, onChange }: Changes & { name: ToggleName }) {
  const { t } = useTranslation();
  return (
    <ToggleSetting
      title={t(`shooting.${name}`)}
      description={t(`shooting.${name}Desc`)}
      value={settings[name]}
      onToggle={() => onChange({ [name]: !settings[name] })}
    />
  );
}

const MOST_PREVIOUS_TARGETS = 5;

function TargetSettings({ settings, onChange, ...props }: Props) {
  const { t } = useTranslation();
  const previous = Array.from({ length: MOST_PREVIOUS_TARGETS + 1 }, (_, count) => ({
    value: count,
    title: count === 0 ? t('common.none') : String(count),
  }));
  return (
    <>
      <Setting title={t('shooting.shotSize')}>
        <Choices
          label={t('shooting.shotSize')}
          choices={[
            { value: 1, title: t('shooting.shotSizeSmall') },
            { value: 1.5, title: t('shooting.shotSizeMedium') },
            { value: 2, title: t('shooting.shotSizeLarge') },
          ]}
          selected={settings.shotMarkerScale}
          onSelect={(shotMarkerScale) => onChange({ shotMarkerScale })}
        />
      </Setting>
      <Setting
        title={t('shooting.showPreviousShots')}
        description={t('shooting.showPreviousShotsDesc')}
      >
        <Choices
          label={t('shooting.showPreviousShots')}
          choices={previous}
          selected={settings.previousShotsCount}
          onSelect={(previousShotsCount) => onChange({ previousShotsCount })}
        />
      </Setting>
      <Toggle settings={settings} onChange={onChange} name="showAveragePosition" />
      <ToggleSetting
        title={t('shooting.targetZoom')}
        description={t('shooting.targetZoomDesc')}
        value={settings.targetZoomEnabled}
        onToggle={() => onChange({ targetZoomEnabled: !settings.targetZoomEnabled })}
      />
      <Toggle settings={settings} onChange={onChange} name="showDispersion" />
      {settings.showDispersion && (
        <Setting
          title={t('shooting.defaultClickValue')}
          description={t('shooting.defaultClickValueDesc')}
        >
          <ClickValueField
            value={settings.defaultClickValueMm}
            onChange={(defaultClickValueMm) => onChange({ defaultClickValueMm })}
          />
        </Setting>
      )}
      <ToggleSetting
        title={t('shooting.quickTallyToggle')}
        description={t('shooting.quickTallyToggleDesc')}
        value={settings.quickTallyEnabled}
        onToggle={() => onChange({ quickTallyEnabled: !settings.quickTallyEnabled })}
      />
      <Setting title={t('shooting.compareWith')} description={t('shooting.compareWithDesc')}>
        <CompareChips
          targets={props.compareTargets}
          selected={props.compared}
          onToggle={props.onToggleCompared}
          onClear={props.onClearCompared}
        />
      </Setting>
    </>
  );
}

function InterfaceSettings({ settings, onChange, hasEvent, onClose }: Props) {
  const { t } = useTranslation();
  const { isTablet } = useResponsive();
  const toggleSplitScreen = () => {
    if (!hasEvent && !settings.splitScreenEnabled) {
      showDialog({ title: t('splitScreen.title'), message: t('splitScreen.needsEvent') });
      return;
    }
    onChange({ splitScreenEnabled: !settings.splitScreenEnabled });
    onClose();
  };
  return (
    <>
      <Toggle settings={settings} onChange={onChange} name="showAthleteTabs" />
      {isTablet && (
        <>
          <Toggle settings={settings} onChange={onChange} name="showAllZeroingTables" />
          <ToggleSetting
            title={t('splitScreen.enable')}
            description={t('splitScreen.description')}
            value={settings.splitScreenEnabled}
            onToggle={toggleSplitScreen}
          />
        </>
      )}
    </>
  );
}

function BehaviorSettings({ settings, onChange }: Changes) {
  const { t } = useTranslation();
  return (
    <>
      <Setting
        title={t('shooting.athleteSwitchBehavior')}
        description={t('shooting.athleteSwitchBehaviorDesc')}
      >
        <Choices
          label={t('shooting.athleteSwitchBehavior')}
          choices={[
            {
              value: 'reassign',
              title: t('shooting.athleteSwitchReassign'),
              description: t('shooting.athleteSwitchReassignDesc'),
            },
            {
              value: 'switch',
              title: t('shooting.athleteSwitchView'),
              description: t('shooting.athleteSwitchViewDesc'),
            },
          ]}
          selected={settings.athleteSwitchBehavior}
          onSelect={(athleteSwitchBehavior) => onChange({ athleteSwitchBehavior })}
        />
      </Setting>
      <Setting
        title={t('shooting.eventSwitchBehavior')}
        description={t('shooting.eventSwitchBehaviorDesc')}
      >
        <Choices
          label={t('shooting.eventSwitchBehavior')}
          choices={[
            {
              value: 'reassign',
              title: t('shooting.eventSwitchReassign'),
              description: t('shooting.eventSwitchReassignDesc'),
            },
            {
              value: 'switch',
              title: t('shooting.eventSwitchNew'),
              description: t('shooting.eventSwitchNewDesc'),
            },
          ]}
          selected={settings.eventSwitchBehavior}
          onSelect={(eventSwitchBehavior) => onChange({ eventSwitchBehavior })}
        />
      </Setting>
    </>
  );
}

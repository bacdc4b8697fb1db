/*
 * Builds the privacy settings: the accepted terms, the consent switches, the restriction and
 * objection cards, and rows for export, account deletion and history. The screen makes one
 * useOneAtATime object and spreads it into the cards that change something, so they share one busy
 * state and one run function. While that is busy, a translucent layer with a spinner lies over the
 * cards. The consent status is fetched on mount, while the terms card reads its record from the
 * store.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { ownConnection } from '@/features/athletes/ownConnection';
import { isFemaleAthlete } from '@/features/health/model/cycleAnalysis';
import { fetchConsentStatus } from '@/server/auth/consentStatus';
import { formatDate } from '@/shared/dateFormat';
import { confirm } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { type OneAtATime, useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { SettingsCard } from '../components/SettingsCard';
import { SettingsRow, SettingsSwitch } from '../components/SettingsRow';
import { exportData } from '../exportData';
import { ConsentHistoryRow } from './ConsentHistoryRow';
import { ConsentWithdrawalModal } from './ConsentWithdrawalModal';
import { DeleteAccountRow } from './DeleteAccountRow';
import { ObjectionCard } from './ObjectionCard';
import { PolicyLinks } from './PolicyLinks';
import { RequiredBadge } from './RequiredBadge';
import { RestrictionCard } from './RestrictionCard';
import { useConsentSwitches } from './useConsentSwitches';

const LOG_PREFIX = '[PrivacySettingsScreen]';

/** What the user agreed to, and what they can do about their data. */
export function PrivacySettingsScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation();
  // One instance serves the whole screen. A card with an instance of its own would neither raise
  // the overlay here nor notice work that another card has started.
  const work = useOneAtATime();
  // Runs once per mount. The result is not used here, and a failure is only logged: the screen
  // still renders from what the store holds.
  useEffect(() => {
    fetchConsentStatus().catch((error) =>
      logger.warn(`${LOG_PREFIX} Failed to load the consent status:`, error),
    );
  }, []);
  // The spinner's layer is a sibling that follows the scroll view, so it is drawn on top and does
  // not scroll away with the cards.
  return (
    <ScreenFrame needsNoRecords title={t('consent.privacySettings')} onBack={navigation.goBack}>
      <View style={styles.fill}>
        <RefreshableScrollView>
          <LegalCard />
          <ConsentCards {...work} />
          <RestrictionCard {...work} />
          <ObjectionCard {...work} />
          <RightsCard {...work} />
        </RefreshableScrollView>
        {work.isBusy && (
          <View style={styles.busy}>
            <ActivityIndicator size="large" color={colors.textAccent} />
          </View>
        )}
      </View>
    </ScreenFrame>
  );
}

function LegalCard() {
  const { t } = useTranslation();
  const styles = useStyles();
  // Terms and privacy policy share this one record, so there is a single date for both.
  const terms = useStore((state) => state.consentSettings.consents.terms_privacy);
  // A missing record and a record without a date both end up as the word for "never".
  const date = terms?.consented_at ? formatDate(terms.consented_at) : t('common.never');
  return (
    <SettingsCard title={t('consent.legalAgreements')}>
      <SettingsRow
        title={t('consent.termsAndPrivacy')}
        description={t('consent.acceptedOn', { date })}
        end={<RequiredBadge />}
      />
      <View style={styles.links}>
        <PolicyLinks />
      </View>
    </SettingsCard>
  );
}

/**
 * One useConsentSwitches call feeds all the switches and the modal. switchFor gives each switch
 * its props by consent type, and the single withdrawal modal stands beside the cards because it
 * serves every switch.
 */
function ConsentCards(work: OneAtATime) {
  const { t } = useTranslation();
  // Without a profile that says female, the switch for cycle data is left out altogether.
  const hasCycles = useStore(isFemale);
  const { switchFor, withdrawal } = useConsentSwitches(LOG_PREFIX, work);
  return (
    <>
      <SettingsCard title={t('consent.dataProcessing')}>
        <SettingsSwitch
          {...switchFor('health_data')}
          title={t('consent.healthDataTitle')}
          description={t('consent.healthDataShort')}
        />
        {hasCycles && (
          <SettingsSwitch
            {...switchFor('cycle_data')}
            title={t('consent.cycleDataTitle')}
            description={t('consent.cycleDataShort')}
          />
        )}
      </SettingsCard>
      <SettingsCard title={t('consent.communications')}>
        <SettingsSwitch
          {...switchFor('marketing')}
          title={t('consent.marketingTitle')}
          description={t('consent.marketingDescription')}
        />
      </SettingsCard>
      <ConsentWithdrawalModal {...withdrawal} />
    </>
  );
}

/** By the profile that a coach keeps, or by the user's own: only one of them may tell the gender. */
function isFemale(state: ReturnType<typeof useStore.getState>): boolean {
  // Either id can be undefined, and an id may match no athlete. The optional chaining then passes
  // on an undefined gender instead of throwing, and one female match among the two is enough.
  const profiles = [ownConnection(state)?.athlete_id, state.user?.my_athlete_id];
  return profiles.some((id) => isFemaleAthlete(rowsBy(state.athletes, 'id', id)[0]?.gender));
}

function RightsCard({ run }: OneAtATime) {
  const { t } = useTranslation();
  // The question comes before run, so the screen is not marked busy while the dialog waits for an
  // answer. Declining ends here without a request.
  const download = async () => {
    const isWanted = await confirm({
      title: t('consent.exportData'),
      message: t('consent.exportDataDescription'),
      confirmText: t('common.continue'),
    });
    // Passes the function itself, not its promise, which leaves it to run when the export starts.
    // The other arguments are the text for the log and the translation key of the message.
    if (isWanted) await run(`${LOG_PREFIX} Failed to export:`, 'common.error', exportData);
  };
  return (
    <SettingsCard title={t('consent.yourRights')}>
      <SettingsRow
        hasChevron
        title={t('consent.downloadMyData')}
        description={t('consent.downloadDescription')}
        onPress={download}
      />
      <DeleteAccountRow description={t('consent.deleteAccountDescription')} />
      <ConsentHistoryRow />
    </SettingsCard>
  );
}

/**
 * The layer fills its parent and takes the taps meant for the cards beneath. Appending 99 to the
 * background gives it an alpha of 153 out of 255, or 60 %, which works only if that colour is a
 * six-digit hex string.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    fill: { flex: 1 },
    links: { paddingHorizontal: spacing.md },
    busy: {
      ...StyleSheet.absoluteFill,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: `${colors.background}99`,
    },
  }),
);

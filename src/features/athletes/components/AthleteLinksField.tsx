import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { LONGEST_LINE } from '@/shared/textLimits';
import { translateSocialPlatform } from '@/shared/translate';
import { FormField } from '@/ui/components/FormField';
import { Pressable } from '@/ui/components/Pressable';
import { RemoveButton } from '@/ui/components/RemoveButton';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { AthleteLink } from '../model/athlete';
import { linkPlatform } from '../model/linkPlatform';

interface Props {
  links: AthleteLink[];
  onChange: (links: AthleteLink[]) => void;
}

export function AthleteLinksField({ links, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const write = (place: number, url: string) =>
    onChange(
      links.map((link, index) =>
        index === place ? { ...link, url, platform: linkPlatform(url) } : link,
      ),
    );
  return (
    <>
      {links.map(({ url, platform }, index) => (
        <View key={index} style={styles.row}>
          <View style={styles.link}>
            <FormField
              value={url}
              onChangeText={(text) => write(index, text)}
              aria-label={`${t('athletes.linkUrl')} ${index + 1}`}
              placeholder={t('athletes.linkUrl')}
              inputMode="url"
              autoCapitalize="none"
              autoCorrect={false}
              error={
                url.length > LONGEST_LINE ? t('common.tooLong', { limit: LONGEST_LINE }) : undefined
              }
            />
            {platform && <Text style={styles.badge}>{translateSocialPlatform(t, platform)}</Text>}
          </View>
          <RemoveButton onPress={() => onChange(links.filter((_, other) => other !== index))} />
        </View>
      ))}
      <Pressable
        role="button"
        onPress={() => onChange([...links, { url: '', platform: null }])}
        style={styles.add}
      >
        <Text style={styles.addText}>{t('athletes.addLink')}</Text>
      </Pressable>
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    link: { flex: 1 },
    // Sits on the upper edge of the field.
    badge: {
      ...typography.badge,
      position: 'absolute',
      top: -8,
      left: spacing.sm,
      overflow: 'hidden',
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      color: colors.textDark,
      backgroundColor: colors.primary,
      pointerEvents: 'none',
    },
    add: {
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 48,
      borderRadius: borderRadius.md,
      borderWidth: 1,
      borderStyle: 'dashed',
      borderColor: colors.textSecondary,
    },
    addText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
  }),
);

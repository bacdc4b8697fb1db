import { StyleSheet, Text, View } from 'react-native';
import { photoAddress } from '@/server/photoAddress';
import { LazyImage } from '@/ui/components/LazyImage';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, getContrastTextColor, typography } from '@/ui/theme/tokens';
import type { Athlete } from '../model/athlete';
import { athleteInitials } from '../model/athleteName';
import { AthleteIcon } from './AthleteIcon';

interface Props {
  athlete: Athlete;
  size: number;
  iconSize?: 'sm' | 'md' | 'lg';
  /** The initials are enough where the athlete is known. */
  showsPhoto?: boolean;
  /** Behind the initials, where it tells athletes apart. */
  color?: string;
}

/** The photo or the initials, with the athlete's icon at the edge. */
export function AthleteAvatar(props: Props) {
  const { athlete, size, iconSize = 'sm', showsPhoto = false, color } = props;
  const styles = useStyles();
  const circle = { width: size, height: size, borderRadius: borderRadius.full };
  const initials = (
    <View aria-hidden style={[styles.initials, circle, color && { backgroundColor: color }]}>
      <Text
        allowFontScaling={false}
        style={[
          styles.text,
          { fontSize: size * 0.36 },
          color && { color: getContrastTextColor(color) },
        ]}
      >
        {athleteInitials(athlete)}
      </Text>
    </View>
  );
  return (
    <View style={{ width: size, height: size }}>
      {showsPhoto && athlete.photo_url ? (
        <LazyImage
          source={{ uri: photoAddress(athlete.photo_url) }}
          style={circle}
          fallback={initials}
        />
      ) : (
        initials
      )}
      {athlete.icon_id && <AthleteIcon showBadge iconId={athlete.icon_id} size={iconSize} />}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    initials: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.primary },
    text: { fontWeight: typography.weights.bold, color: colors.textDark },
  }),
);

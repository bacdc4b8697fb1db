import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { MiniTarget } from '@/features/shooting/components/MiniTarget';
import { MiniTargetSelector } from '@/features/shooting/components/MiniTargetSelector';
import { ShootingTarget } from '@/features/shooting/components/ShootingTarget';
import { WindIndicator } from '@/features/shooting/components/WindIndicator';
import type { Shot } from '@/features/shooting/model/shot';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

const shotAt = (id: string, position_x: number, position_y: number): Shot => ({
  id,
  shooting_session_id: 'sample',
  target_number: 1,
  shot_number: 1,
  position_x,
  position_y,
});
const earlier = [
  { colorIndex: 0, shots: [shotAt('a', 42, 44), shotAt('b', 45, 40)] },
  { colorIndex: 1, shots: [shotAt('c', 60, 62)] },
];
const compared = [{ colorIndex: 3, shots: [shotAt('d', 35, 60), shotAt('e', 38, 66)] }];

/** The drawn target and what belongs to it; here it can be tried with all fingers. */
export function ShootingSamples() {
  const styles = useStyles();
  const [shots, setShots] = useState<readonly Shot[]>([]);
  const [wind, setWind] = useState(-4);
  const [count, setCount] = useState(0);
  const [selected, setSelected] = useState(0);
  const place = (id: string, x: number, y: number) =>
    setShots((known) => known.map((shot) => (shot.id === id ? shotAt(id, x, y) : shot)));
  return (
    <View style={styles.samples}>
      <View style={styles.target}>
        <ShootingTarget
          fillContainer
          showAveragePosition
          shots={shots}
          stance="prone"
          previousShotsGrouped={earlier}
          compareShotsGrouped={compared}
          onAddShot={(x, y) => {
            setCount(count + 1);
            setShots((known) => [...known, shotAt(`shot-${count}`, x, y)]);
          }}
          onMoveShot={place}
          onRemoveShot={(id) => setShots((known) => known.filter((shot) => shot.id !== id))}
        />
      </View>
      <View style={styles.row}>
        {(['xs', 'small', 'medium', 'large'] as const).map((size) => (
          <WindIndicator key={size} size={size} value={wind} onChange={setWind} />
        ))}
        <WindIndicator disabled value={wind} onChange={setWind} />
      </View>
      <Text style={styles.text}>{wind}</Text>
      <View style={styles.row}>
        {(['training', 'zeroing', 'race'] as const).map((type, index) => (
          <MiniTargetSelector
            key={type}
            shots={shots}
            type={type}
            stance={index === 1 ? 'standing' : 'prone'}
            isActive={index === selected}
            onPress={() => setSelected(index)}
          />
        ))}
        <MiniTarget shots={shots} size={32} />
        <MiniTarget shots={shots} />
        <MiniTarget shots={shots} size={80} />
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    samples: { gap: spacing.md },
    target: { height: 360 },
    row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: spacing.md },
    text: { ...typography.body, color: colors.text },
  }),
);

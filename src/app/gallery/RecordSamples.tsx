import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { TabRoutes } from '@/shared/routes';
import { searchFor } from '@/shared/search';
import { AppModal } from '@/ui/components/AppModal';
import { FormField } from '@/ui/components/FormField';
import { FieldPair, FormSection } from '@/ui/components/FormSection';
import { RecordSection } from '@/ui/components/RecordSection';
import { RowButton } from '@/ui/components/RowButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SearchableList } from '@/ui/components/SearchableList';
import { Wheel } from '@/ui/components/Wheel';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import { EquipmentIcon, TeamIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { SampleButton } from './SampleButton';

/** What the pages of records, their lists and their forms are made of. */
export function RecordSamples() {
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<TabRoutes>>();
  const [isListOpen, setIsListOpen] = useState(false);
  const [count, setCount] = useState(3);
  const add = () => setCount(count + 1);
  return (
    <View style={styles.samples}>
      <SampleButton
        label="Equipment"
        onPress={() => navigation.navigate('Athletes', { screen: 'EquipmentList', initial: false })}
      />
      <SampleButton label="List to search" onPress={() => setIsListOpen(true)} />
      <AppModal visible={isListOpen} onClose={() => setIsListOpen(false)}>
        <EquipmentList onBack={() => setIsListOpen(false)} />
      </AppModal>

      <RecordSection
        Icon={EquipmentIcon}
        title="Ausrüstung"
        count={count}
        onPress={add}
        add={{ label: 'Add', onPress: add }}
      />
      <RecordSection Icon={TeamIcon} title="Mannschaften" count={0}>
        <Text style={styles.text}>Noch keine Mannschaften</Text>
      </RecordSection>

      <FormSection title="Körperliche Angaben">
        <FieldPair>
          <FormField label="Gewicht (kg)" required defaultValue="61,5" />
          <FormField label="Größe (cm)" error="Bitte eine Zahl eingeben" defaultValue="1,70 m" />
        </FieldPair>
        <Duration />
      </FormSection>
      <Week />
    </View>
  );
}

function Duration() {
  const styles = useStyles();
  const [hours, setHours] = useState(1);
  const [minutes, setMinutes] = useState(30);
  const upTo = (last: number, step: number) =>
    Array.from({ length: last / step + 1 }, (_, index) => ({
      value: index * step,
      label: `${index * step}`,
    }));
  return (
    <View style={styles.wheels}>
      <Wheel label="Stunden" options={upTo(9, 1)} value={hours} onChange={setHours} />
      <Wheel label="Minuten" options={upTo(55, 5)} value={minutes} onChange={setMinutes} />
    </View>
  );
}

/** Seven cells that share the width which the page leaves them. */
function Week() {
  const styles = useStyles();
  const { width, onLayout } = useMeasuredWidth();
  return (
    <View onLayout={onLayout} style={styles.week}>
      {['Mo', 'Di', 'Mi', 'Do', 'Fr', 'Sa', 'So'].map((day) => (
        <Text key={day} style={[styles.day, { width: width / 7 }]}>
          {day}
        </Text>
      ))}
    </View>
  );
}

const equipment = ['Rennski', 'Ersatzgewehr', 'Trainingsski', 'Skiroller', 'Rennstöcke'].map(
  (name) => ({ id: name, name }),
);

function EquipmentList({ onBack }: { onBack: () => void }) {
  const [search, setSearch] = useState('');
  const found = useMemo(() => equipment.filter(({ name }) => searchFor(search)(name)), [search]);
  return (
    <ScreenFrame title="Ausrüstung" onBack={onBack}>
      <SearchableList
        items={found}
        search={search}
        onSearch={setSearch}
        placeholder="Ausrüstung suchen"
        emptyText="Keine passende Ausrüstung"
        renderItem={renderEquipment}
        refreshing={false}
        onRefresh={() => setSearch('')}
      />
    </ScreenFrame>
  );
}

const renderEquipment = (item: { name: string }) => <EquipmentRow name={item.name} />;

function EquipmentRow({ name }: { name: string }) {
  const colors = useColors();
  return (
    <RowButton
      icon={<EquipmentIcon size={24} color={colors.textSecondary} />}
      text={name}
      detail="Im Einsatz"
      onPress={() => {}}
    />
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    samples: { gap: spacing.md },
    text: { ...typography.caption, color: colors.textSecondary },
    wheels: { flexDirection: 'row', gap: spacing.sm },
    week: { flexDirection: 'row' },
    day: { ...typography.caption, textAlign: 'center', color: colors.text },
  }),
);

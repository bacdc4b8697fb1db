import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeDiaryEntry } from '@/testing/factories';
import { server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { DiaryEntryDetailScreen } from './DiaryEntryDetailScreen';

const Stack = createNativeStackNavigator();

test('an entry that was deleted elsewhere, and kept here, stays open', async () => {
  await startAnew();
  server.answers['GET /diary-entries/kept/comments'] = () => ({ data: [] });
  const athlete = makeAthlete();
  const kept = { id: 'kept', continues_id: 'lost', athlete_id: athlete.id, title: 'Morning run' };
  appStore.setState({
    areRecordsLoaded: true,
    athletes: [athlete],
    diaryEntries: [makeDiaryEntry(kept)],
  });
  await renderInApp(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen
          name="DiaryEntryDetail"
          component={DiaryEntryDetailScreen}
          initialParams={{ entryId: 'lost', athleteId: athlete.id }}
        />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await screen.findByText('Morning run');
});

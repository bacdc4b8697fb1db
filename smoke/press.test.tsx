import { fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet, Text } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';

test('a button answers the finger while it is down', async () => {
  await render(
    <Pressable role="button" style={{ width: 48 }} onPress={() => {}}>
      <Text>Save</Text>
    </Pressable>,
  );
  const look = () => StyleSheet.flatten(screen.getByRole('button').props.style);
  const touch = (name: string) =>
    fireEvent(screen.getByRole('button'), name, { persist: () => {}, nativeEvent: {} });
  expect(look()).toEqual({ width: 48 });
  await touch('responderGrant');
  expect(look()).toEqual({ width: 48, opacity: 0.7 });
});

import { useNavigation } from '@react-navigation/native';
import { useBackAction } from './useBackAction';

/** While the component is mounted, "back" ends what it stands for, such as a selection, and leaves the screen open. */
export function useEndOnBack(end: () => void, isBusy = false): void {
  const navigation = useNavigation();
  useBackAction(() => {
    // The screen stays open below others and behind the other tabs.
    if (!navigation.isFocused()) return false;
    if (!isBusy) end();
    return true;
  });
}

import { useState } from 'react';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';

interface Props {
  title: string;
  placeholder: string;
  saveLabel?: string;
  initialText?: string;
  /** Gets the text without the blanks around it, and never an empty one. */
  onSave: (text: string) => void;
  onClose: () => void;
}

/** Asks for a few words. Mounted while it is open. */
export function TextPrompt(props: Props) {
  const { title, placeholder, saveLabel, initialText = '', onSave, onClose } = props;
  const [text, setText] = useState(initialText);
  const words = text.trim();
  const save = () => {
    if (!words) return;
    onSave(words);
    onClose();
  };
  return (
    <FormModal
      visible
      narrow
      title={title}
      saveLabel={saveLabel}
      saveDisabled={!words}
      onSave={save}
      onClose={onClose}
    >
      <FormField
        aria-label={placeholder}
        placeholder={placeholder}
        value={text}
        onChangeText={setText}
        autoFocus
        selectTextOnFocus
        returnKeyType="done"
        onSubmitEditing={save}
      />
    </FormModal>
  );
}

import { useLingui } from '@lingui/react';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

import { BottomBar } from '@/components/ui/bottom-bar';
import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Typography } from '@/components/ui/typography';

import { OptionChip } from '../option-chip';
import { type BodyInfo, USUAL_BODY_INFO, useBodyInfo, useBodyInfoStore } from './body-info-store';
import { RulerPicker } from './ruler-picker';

type BodyInfoModalProps = {
  visible: boolean;
  onClose: () => void;
  onConfirm: (gender: BodyInfo['gender'], height: number, weight: number) => void;
  initialGender: BodyInfo['gender'];
  initialHeight: number;
  initialWeight: number;
  screenWidth: number;
};

/** Asks for the shopper's measurements. Whoever opens it keeps them, and closes it. */
export function BodyInfoModal({ visible, onClose, ...form }: BodyInfoModalProps) {
  const { _ } = useLingui();
  const title = _('qVVx_i' /* Body measurements */);
  return (
    <BottomSheet accessibilityLabel={title} bottomSpacing={0} onClose={onClose} visible={visible}>
      <SheetHeader align="center" onClose={onClose} title={title} />
      {/* Drawn anew at each opening, and so it starts from the initial values. */}
      <BodyInfoForm {...form} />
    </BottomSheet>
  );
}

type EditorProps = { visible: boolean; onClose: () => void; screenWidth: number };

/** The same, for what the device knows of the shopper. */
export function BodyInfoEditor({ onClose, ...props }: EditorProps) {
  const { setBodyInfo } = useBodyInfoStore();
  const { gender, height, weight } = useBodyInfo() ?? USUAL_BODY_INFO;
  return (
    <BodyInfoModal
      {...props}
      initialGender={gender}
      initialHeight={height}
      initialWeight={weight}
      onClose={onClose}
      onConfirm={(newGender, newHeight, newWeight) => {
        setBodyInfo({ gender: newGender, height: newHeight, weight: newWeight });
        onClose();
      }}
    />
  );
}

type BodyInfoFormProps = Omit<BodyInfoModalProps, 'visible' | 'onClose'>;

function BodyInfoForm({
  onConfirm,
  initialGender,
  initialHeight,
  initialWeight,
  screenWidth,
}: BodyInfoFormProps) {
  const { _ } = useLingui();
  const [gender, setGender] = useState(initialGender);
  const [height, setHeight] = useState(initialHeight);
  const [weight, setWeight] = useState(initialWeight);
  const [resets, setResets] = useState(0);
  const ruler = { screenWidth, step: 1, syncKey: resets };

  const reset = () => {
    setGender(USUAL_BODY_INFO.gender);
    setHeight(USUAL_BODY_INFO.height);
    setWeight(USUAL_BODY_INFO.weight);
    setResets(resets + 1);
  };
  const genders = [
    { value: 'female', label: _('N-UKNS' /* Female */) },
    { value: 'male', label: _('pkTYVP' /* Male */) },
  ] as const;
  return (
    <>
      <BottomSheetScrollView bounces={false} contentContainerClassName="gap-6 px-panel-inset pb-4">
        <Question title={_('p4jvZB' /* Gender */)}>
          <View className="flex-row gap-3" role="radiogroup">
            {genders.map(({ value, label }) => (
              <OptionChip
                className="min-h-12 flex-1"
                key={value}
                label={label}
                onPress={() => setGender(value)}
                selected={value === gender}
                testID={`body-info-gender-${value}`}
              />
            ))}
          </View>
        </Question>
        <Question title={_('HcUzfT' /* Height */)}>
          <RulerPicker
            {...ruler}
            accessibilityLabel={_('HcUzfT' /* Height */)}
            max={230}
            min={90}
            onChange={setHeight}
            unit="cm"
            value={height}
          />
        </Question>
        <Question title={_('PH0S7n' /* Weight */)}>
          <RulerPicker
            {...ruler}
            accessibilityLabel={_('PH0S7n' /* Weight */)}
            max={200}
            min={25}
            onChange={setWeight}
            unit="kg"
            value={weight}
          />
        </Question>
      </BottomSheetScrollView>
      <BottomBar className="px-panel-inset">
        <Button className="flex-1" onPress={reset} testID="body-info-reset" variant="outline">
          {_('3mjHNG' /* Reset */)}
        </Button>
        <Button
          className="flex-1"
          onPress={() => onConfirm(gender, height, weight)}
          testID="body-info-confirm"
          variant="brand"
        >
          {_('7HDCCc' /* Confirm */)}
        </Button>
      </BottomBar>
    </>
  );
}

const Question = ({ title, children }: { title: string; children: ReactNode }) => (
  <View className="gap-3">
    <Typography className="text-sm" weight="semibold">
      {title}
    </Typography>
    {children}
  </View>
);

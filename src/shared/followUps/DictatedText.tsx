import microphone from '@tabler/icons/outline/microphone.svg?raw';
import { TextArea } from 'antd-mobile';
import { useState } from 'react';
import type { DiscernedVoice } from '@/api/projects/records';
import { rentalProjectDiscernService } from '@/api/projects/services';
import { voiceForm } from '@/api/shared/uploads';
import { FormBlock } from '@/components/FormRow';
import { TextCount } from '@/components/TextCount';
import { Icon } from '@/framework/frame/Icon';
import { HoldToSpeak } from '../voice/HoldToSpeak';
import { hear } from '../voice/hear';
import { VoiceLayer } from '../voice/VoiceLayer';

/** More than this can't be saved; it is never cut, as nobody would notice. */
export const longestText = 300;

interface DictatedTextProps {
  title: string;
  /** What the button calls it. */
  subject?: string;
  text?: string;
  fault?: string;
  onChange: (text: string) => void;
  /** Receives what was spoken, to stand after the text as it is by then, and the stored recording. */
  onHear: (text: string, recording: DiscernedVoice['Attach']) => void;
}

/** A long text to type or to dictate. */
export function DictatedText({
  title,
  subject = title,
  text = '',
  fault,
  onChange,
  onHear,
}: DictatedTextProps) {
  const [isConverting, setConverting] = useState(false);
  const dictate = () =>
    hear(async recording => {
      setConverting(true);
      try {
        const heard = await rentalProjectDiscernService.getDiscernVoice(voiceForm(recording));
        onHear(heard.ResponseData?.returnData ?? '', heard.Attach);
      } finally {
        setConverting(false);
      }
    });
  return (
    <FormBlock title={title} required fault={fault}>
      <TextArea
        value={text}
        onChange={onChange}
        placeholder={`请输入${title}`}
        rows={5}
        autoSize={{ minRows: 5 }}
        showCount={length => <TextCount length={length} most={longestText} />}
      />
      <HoldToSpeak
        className="dictate"
        onSpeak={dictate}
        refusal={isConverting ? '正在解析语音，请稍等' : undefined}
      >
        {isSpeaking => (
          <>
            <Icon svg={microphone} />
            <span>{isSpeaking ? '录音中...' : `建议使用语音输入${subject}，录入快人一步`}</span>
          </>
        )}
      </HoldToSpeak>
      {isConverting && <VoiceLayer state="converting" />}
    </FormBlock>
  );
}

import microphone from '@tabler/icons/outline/microphone.svg?raw';
import { TextArea } from 'antd-mobile';
import { FormBlock } from '@/components/FormRow';
import { TextCount } from '@/components/TextCount';
import { Icon } from '@/framework/frame/Icon';
import { HoldToSpeak } from '../voice/HoldToSpeak';
import { VoiceLayer } from '../voice/VoiceLayer';
import { WaitingVoice } from '../voice/WaitingVoice';

/** More than this can't be saved; it is never cut, as nobody would notice. */
export const longestText = 300;

interface DictatedTextProps {
  title: string;
  /** What the button calls it. */
  subject?: string;
  text?: string;
  fault?: string;
  onChange: (text: string) => void;
  onSpeak: () => unknown;
  /** Why nothing can be dictated now: the server is turning speech into text. */
  converting?: string;
  /** What was spoken and is not in the text yet. */
  unheard?: readonly File[];
  onHearAgain: (recording: File) => unknown;
  onDrop: (recording: File) => void;
}

/** A long text to type or to dictate. */
export function DictatedText(props: DictatedTextProps) {
  const { title, subject = title, text = '', fault, onChange } = props;
  const { onSpeak, converting, unheard = [], onHearAgain, onDrop } = props;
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
      {!converting &&
        unheard.map(recording => (
          <WaitingVoice
            key={recording.lastModified}
            again="重新识别"
            onAgain={() => onHearAgain(recording)}
            onDrop={() => onDrop(recording)}
          >
            语音没有转成文字
          </WaitingVoice>
        ))}
      <HoldToSpeak className="dictate" {...{ onSpeak }} refusal={converting}>
        {isSpeaking => (
          <>
            <Icon svg={microphone} />
            <span>{isSpeaking ? '录音中...' : `建议使用语音输入${subject}，录入快人一步`}</span>
          </>
        )}
      </HoldToSpeak>
      {converting && <VoiceLayer state="converting" />}
    </FormBlock>
  );
}

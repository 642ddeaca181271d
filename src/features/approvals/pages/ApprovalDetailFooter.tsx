import { TextArea, type TextAreaRef } from 'antd-mobile';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { TaskLogs } from '@/api/approvals/records';
import { OperateKind, type QuickPhrase, TaskFlag } from '@/api/flowstate/records';
import { Foot, type FootButton } from '@/components/Foot';
import { popupTime } from '@/components/Popup';
import { Tap } from '@/components/Tap';
import { useBack } from '@/components/useBack';
import { isAtStart } from '@/features/flowstate/models/sendStep';
import { opinionBoxes, signaturePlaces } from '@/forms/checks';
import { mayDo } from '@/forms/nodes';
import type { OpenForm } from '@/forms/OpenForm';
import { useOpinion } from './Opinions';
import './ApprovalDetailFooter.css';

interface DetailFooterProps {
  form: OpenForm;
  /** The user only reads the request. */
  isReading: boolean;
  /** He can take back what he has sent. Absent until it is known. */
  isCanRecover?: boolean;
  logs?: TaskLogs;
  /** The user's common phrases, or why there are none yet. */
  dicts?: readonly QuickPhrase[];
  missing?: ReactNode;
  recover: () => void;
  circulate: () => void;
  read: () => void;
  sendBack: () => void;
  submit: () => void;
}

/** The box for the only thing that is asked for. Everything else is written and signed in a place of its own. */
export function onlyOpinion(form: OpenForm): string | undefined {
  const [box, ...others] = opinionBoxes(form);
  return others.length || signaturePlaces(form).length ? undefined : box?.code;
}

const { SEND, RETURN, CIRCULATE, RECYCLE } = OperateKind;
const recalled = -30;

/** What has just been recalled goes back to nobody. */
function hasWayBack({ ProjectTaskWriteLogs: steps = [] }: TaskLogs): boolean {
  const last = steps[steps.length - 1];
  return !!last && last.Status !== recalled;
}

/** What the user can do with the request, in this order. */
function buttonsFor(props: DetailFooterProps): FootButton[] {
  const { form, isReading, isCanRecover, logs } = props;
  const { record } = form;
  const flag = record.Task?.Flag;
  // A button that may still turn out to be missing is disabled meanwhile: the others must not move under a finger.
  const recall = mayDo(record, RECYCLE) &&
    isCanRecover !== false && { text: '回收', onTap: props.recover, disabled: !isCanRecover };
  const circulate = mayDo(record, CIRCULATE) && { text: '传阅', onTap: props.circulate };
  const sendBack = mayDo(record, RETURN) &&
    record.PrimaryNode?.NodeID !== 1 &&
    !isAtStart(record) &&
    (!logs || hasWayBack(logs)) && { text: '退回', onTap: props.sendBack, disabled: !logs };
  const submit = mayDo(record, SEND) && { text: '提交', onTap: props.submit, primary: true };
  const read = { text: '已阅', onTap: props.read, primary: true };
  const offered = isReading
    ? [recall, circulate]
    : flag === TaskFlag.CY
      ? [read]
      : flag === TaskFlag.HQJD
        ? [circulate, submit]
        : [circulate, sendBack, submit];
  return offered.filter(button => !!button);
}

interface OpinionLineProps extends Pick<DetailFooterProps, 'form' | 'dicts' | 'missing'> {
  code: string;
  /** Stands below it, unless the phrases take its place. */
  children: ReactNode;
}

/** The opinion, over the buttons that send it. */
function OpinionLine({ form, code, dicts, missing, children }: OpinionLineProps) {
  const { text, write, className, fault } = useOpinion(form, code);
  const [isChoosing, setChoosing] = useState(false);
  /** Follows a moment later: the second of two taps on a phrase must not reach "提交", which takes its place. */
  const [wasChoosing, setWasChoosing] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setWasChoosing(isChoosing), popupTime);
    return () => clearTimeout(timer);
  }, [isChoosing]);
  const box = useRef<TextAreaRef>(null);
  useBack(() => setChoosing(false), isChoosing);
  const add = (phrase: string) => {
    write(text + phrase);
    setChoosing(false);
    // Whoever has more to say goes on behind it.
    box.current?.focus();
  };
  return (
    <>
      <div className={`opinion ${fault ? 'failed' : className}`}>
        <TextArea
          ref={box}
          rows={1}
          autoSize={{ minRows: 1, maxRows: 5 }}
          value={text}
          placeholder="请填写审批意见"
          onChange={next => {
            write(next);
            setChoosing(false);
          }}
        />
        <Tap className="link" onClick={() => setChoosing(!isChoosing)}>
          常用语
        </Tap>
      </div>
      {isChoosing ? (
        <div className="phrases">
          {dicts?.map(({ Content }, index) => (
            <Tap key={index} className="choice" onClick={() => add(Content)}>
              {Content}
            </Tap>
          )) ?? missing}
        </div>
      ) : (
        children
      )}
      {isChoosing !== wasChoosing && <div className="popup-shield" />}
    </>
  );
}

/** The foot of a request: what the user can do with it. */
export function ApprovalDetailFooter(props: DetailFooterProps) {
  const { form, isReading, dicts, missing } = props;
  const buttons = buttonsFor(props);
  if (!form.record.Task || !buttons.length) return null;
  const foot = <Foot buttons={buttons} />;
  const code = isReading ? undefined : onlyOpinion(form);
  if (!code) return foot;
  return <OpinionLine {...{ form, code, dicts, missing }}>{foot}</OpinionLine>;
}

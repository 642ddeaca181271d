import { PickerView } from 'antd-mobile';
import {
  type ComponentProps,
  cloneElement,
  type MouseEvent,
  type ReactElement,
  type ReactNode,
  useDeferredValue,
  useMemo,
  useState,
} from 'react';
import { Popup } from './Popup';

export interface SheetProps {
  title?: string;
  okText?: string;
  onOk: () => void;
  /** Gives the left button the text "清空" and this task. Without it the button only closes. */
  onClear?: () => void;
  close: () => void;
  children: ReactNode;
}

/** The inside of a picker: its buttons on top, its columns below. */
export function PickerSheet({ title, okText = '确定', onOk, onClear, close, children }: SheetProps) {
  const closing = (task?: () => void) => () => {
    close();
    task?.();
  };
  return (
    <>
      <div className="adm-picker-header">
        <button type="button" className="adm-picker-header-button" onClick={closing(onClear)}>
          {onClear ? '清空' : '取消'}
        </button>
        <div className="adm-picker-header-title">{title}</div>
        <button type="button" className="adm-picker-header-button" onClick={closing(onOk)}>
          {okText}
        </button>
      </div>
      {children}
    </>
  );
}

/** The columns of a picker. They may be long, so they are rendered right after the sheet, not with it. */
export function PickerColumns(props: ComponentProps<typeof PickerView>) {
  const isReady = useDeferredValue(true, false);
  return isReady ? <PickerView {...props} /> : <div className="adm-picker-view" />;
}

export interface TriggerProps {
  disabled?: boolean;
  /** What opens the picker when it is tapped: a row, a link, an icon. */
  children: ReactElement<{ onClick?: (event: MouseEvent) => void }>;
}

interface PickerTriggerProps extends TriggerProps, Pick<SheetProps, 'title'> {
  /** The sheet, rendered anew for every opening. */
  sheet: (close: () => void) => ReactNode;
}

export function PickerTrigger({ title = '请选择', disabled, children, sheet }: PickerTriggerProps) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      {cloneElement(children, {
        onClick: event => {
          children.props.onClick?.(event);
          if (!disabled) setOpen(true);
        },
      })}
      <Popup name={title} visible={isOpen} onClose={close}>
        {sheet(close)}
      </Popup>
    </>
  );
}

export interface PickerOption<V> {
  label: ReactNode;
  value: V;
}

interface PickerProps<V, T extends PickerOption<V>>
  extends TriggerProps,
    Pick<SheetProps, 'title' | 'okText' | 'onClear'> {
  options: readonly T[];
  value?: V | null;
  onConfirm: (value: V, option: T) => void;
  /** The end of the options comes into reach: others may follow. */
  onEndReached?: () => void;
  /** Stands in the place of the column while there are no options. */
  empty?: ReactNode;
}

/** One column to choose from; a tap beside it closes it and changes nothing. */
export function Picker<V, T extends PickerOption<V>>(props: PickerProps<V, T>) {
  const { title, disabled, children } = props;
  return (
    <PickerTrigger {...{ title, disabled }} sheet={close => <PickerColumn {...props} close={close} />}>
      {children}
    </PickerTrigger>
  );
}

/** Options that a column shows below the chosen one. */
const shownBelow = 4;

function PickerColumn<V, T extends PickerOption<V>>(props: PickerProps<V, T> & { close: () => void }) {
  const { options, value, title, okText, onConfirm, onClear, onEndReached, close, empty } = props;
  const [moved, setMoved] = useState<number>();
  // Positions stand for the values, which may be of any type. The options may arrive after the opening.
  const position = moved ?? Math.max(0, options.map(option => option.value).indexOf(value as V));
  const option = options[position] as T | undefined;
  const columns = useMemo(() => [options.map(({ label }, index) => ({ label, value: index }))], [options]);
  const positions = useMemo(() => [position], [position]);
  const move = (next: number) => {
    setMoved(next);
    if (next >= options.length - shownBelow) onEndReached?.();
  };
  return (
    <PickerSheet
      {...{ title, okText, onClear, close }}
      onOk={() => option && onConfirm(option.value, option)}
    >
      {option ? (
        <PickerColumns columns={columns} value={positions} onChange={([next]) => move(Number(next))} />
      ) : (
        (empty ?? <div className="no-data">暂无数据</div>)
      )}
    </PickerSheet>
  );
}

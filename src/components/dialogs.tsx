import { type ReactNode, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { LayerContext } from '@/framework/PageWrap';
import { toast } from '@/framework/toast';
import { failureText } from '@/framework/toastError';
import { FormRow } from './FormRow';
import { Popup, popupTime } from './Popup';
import { useBack } from './useBack';
import { useFault } from './useFault';

export interface DialogButton {
  text: string;
  onTap?: () => unknown;
  disabled?: boolean;
}

interface DialogBoxProps {
  title: ReactNode;
  /** From left to right; the last one is the one that goes on, "back" means the first. */
  buttons: readonly DialogButton[];
  isBusy?: boolean;
  children?: ReactNode;
}

/** What stands in a dialog: title, text or fields, and a row of buttons. */
export function DialogBox({ title, buttons, isBusy, children }: DialogBoxProps) {
  const leave = buttons[0]?.onTap;
  useBack(leave && (() => !isBusy && leave()));
  return (
    <div className="adm-dialog-body">
      <h2 className="adm-dialog-title">{title}</h2>
      <div className="adm-dialog-content">{children}</div>
      {buttons.length > 0 && (
        <div className="adm-dialog-footer">
          <div className="adm-dialog-action-row">
            {buttons.map(({ text, onTap, disabled }, index) => (
              <button
                key={text}
                type="button"
                className={`adm-button adm-button-block adm-dialog-button ${
                  index === buttons.length - 1 ? 'adm-dialog-button-bold' : ''
                }`}
                disabled={isBusy || disabled}
                onClick={onTap}
              >
                {text}
              </button>
            ))}
          </div>
        </div>
      )}
    </div>
  );
}

function topLayer(): HTMLElement {
  const top = document.getElementById('root')?.lastElementChild;
  return top instanceof HTMLElement && top.matches('.container-pages') ? top : document.body;
}

/** Opens a dialog from anywhere, over the page that is on top; it leaves with that page. */
function openDialog(title: string, render: (close: () => void) => ReactNode, layer = topLayer()): () => void {
  // A toast would cover the question, and one that blocks the screen would keep it from being answered.
  toast.hide();
  const root = createRoot(document.createElement('div'));
  const show = (visible: boolean) =>
    root.render(
      <LayerContext value={() => layer}>
        <Popup name={title} position="center" visible={visible}>
          {render(close)}
        </Popup>
      </LayerContext>,
    );
  const close = () => {
    show(false);
    setTimeout(() => root.unmount(), popupTime);
  };
  show(true);
  return close;
}

/**
 * Tells or asks something. Each button closes the dialog, then does what it is for; without buttons it stays.
 * Answers a function that closes it. With the document's body as its `layer` it outlasts the page.
 */
export function showAlert(
  title: string,
  text?: ReactNode,
  buttons: readonly DialogButton[] = [{ text: '确定' }],
  layer?: HTMLElement,
): () => void {
  return openDialog(
    title,
    close => (
      <DialogBox
        title={title}
        buttons={buttons.map(({ text, onTap }) => ({
          text,
          onTap: () => {
            close();
            onTap?.();
          },
        }))}
      >
        {text}
      </DialogBox>
    ),
    layer,
  );
}

interface Prompt {
  title: string;
  placeholder?: string;
  /** The text to start with. */
  value?: string;
  /** Says what is wrong with the text. */
  check?: (text: string) => string | undefined;
  /** Receives the text. The dialog keeps it, and stays open, when this fails. */
  onOk: (text: string) => unknown;
}

/** Asks for a line of text. */
export function showPrompt(prompt: Prompt): () => void {
  return openDialog(prompt.title, close => <PromptBox {...prompt} close={close} />);
}

function PromptBox({ title, placeholder, value = '', check, onOk, close }: Prompt & { close: () => void }) {
  const [text, setText] = useState(value);
  const [isBusy, setBusy] = useState(false);
  const [fault, note] = useFault();
  const confirm = async () => {
    if (!note(check?.(text))) return;
    setBusy(true);
    try {
      await onOk(text);
      close();
    } catch (failure) {
      note(failureText(failure));
    } finally {
      setBusy(false);
    }
  };
  return (
    <DialogBox
      title={title}
      isBusy={isBusy}
      buttons={[
        { text: '取消', onTap: close },
        { text: '确定', onTap: confirm },
      ]}
    >
      <div className="adm-list">
        <FormRow fault={fault}>
          <input
            className="adm-input-element"
            autoFocus
            value={text}
            placeholder={placeholder}
            onChange={event => {
              setText(event.target.value);
              note();
            }}
          />
        </FormRow>
      </div>
    </DialogBox>
  );
}

import alert from '@tabler/icons/outline/alert-circle.svg?raw';
import chevronRight from '@tabler/icons/outline/chevron-right.svg?raw';
import type { ReactNode } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { Tap } from './Tap';
import './FormRow.css';

export const requiredMark = <b className="color-red">&nbsp;*</b>;

/** A second thing to do in a row, beside what a tap on it opens. */
export interface RowAction {
  svg: string;
  /** What it does, for those who don't see it. */
  label: string;
  onTap: () => void;
}

interface FormRowProps {
  title?: ReactNode;
  required?: boolean;
  /** Why the field has failed the check. */
  fault?: string;
  /** Opens something to choose from. */
  onClick?: () => void;
  /** Stands at the right of the value. */
  extra?: ReactNode;
  action?: RowAction;
  className?: string;
  children?: ReactNode;
}

export const Fault = ({ text }: { text?: string }) =>
  text ? (
    <p className="fault">
      <Icon svg={alert} />
      {text}
    </p>
  ) : null;

/** A field of a form: its title, beside it the value. A tap on the title reaches the text that is typed. */
export function FormRow(props: FormRowProps) {
  const { title, required, fault, onClick, extra, action, className = '', children } = props;
  const Row = onClick ? Tap : 'label';
  const row = (
    <Row className={`adm-list-item ${className} ${fault ? 'failed' : ''}`} onClick={onClick}>
      <div className={`adm-list-item-content ${extra ? 'loose' : ''}`}>
        {title && (
          <div className="adm-list-item-content-prefix util-label">
            {inPhrases(title)}
            {required && requiredMark}
          </div>
        )}
        <div className="adm-list-item-content-main util-value">
          {children}
          <Fault text={fault} />
        </div>
        {extra && <div className="adm-list-item-content-extra">{extra}</div>}
        {onClick && <Icon svg={chevronRight} className="adm-list-item-content-arrow" />}
      </div>
    </Row>
  );
  if (!action) return row;
  return (
    <div className={`row-with-action ${fault ? 'failed' : ''}`}>
      {row}
      <button type="button" className="row-action" aria-label={action.label} onClick={action.onTap}>
        <Icon svg={action.svg} />
      </button>
    </div>
  );
}

/** A field that needs the whole width, under its title: a long text, pictures, files, a group of rows. */
export function FormBlock({ title, required, fault, extra, className = '', children }: FormRowProps) {
  return (
    <section className={`adm-list form-block ${className} ${fault ? 'failed' : ''}`}>
      <h2 className="adm-list-header title">
        <span>
          {title}
          {required && requiredMark}
        </span>
        {extra}
      </h2>
      <div className="form-block-content">
        {children}
        <Fault text={fault} />
      </div>
    </section>
  );
}

interface ReadOnlyRowProps {
  label: ReactNode;
  className?: string;
  children?: ReactNode;
}

/** A label that is too long breaks before its unit: 注册资本(万). */
const inPhrases = (label: ReactNode): ReactNode => {
  const phrases = typeof label === 'string' ? label.split(/(?=[（(][^（(]*[）)]$)/) : [];
  return phrases.length > 1
    ? phrases.map(phrase => (
        <span key={phrase} className="phrase">
          {phrase}
        </span>
      ))
    : label;
};

/** Label and value of what can only be read. */
export const ReadOnlyRow = ({ label, className = '', children }: ReadOnlyRowProps) => (
  <div className={`flowstate-readonly-item ${className}`}>
    <div className="flowstate-readonly-item-label label">{inPhrases(label)}</div>
    <div className="flowstate-readonly-item-value value">{children}</div>
  </div>
);

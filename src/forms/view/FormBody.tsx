/*
 * Draws one open form as a run of cards and holds the state they share. Form, host and the choose
 * setter go down through FormContext, and what a descendant passes to choose comes back as the
 * choosing prop of ChoiceDrawer. The load triggers run in an effect, after the first cards are in
 * the page.
 */
import { useCallback, useDeferredValue, useEffect, useMemo, useState } from 'react';
import { DisplayMode } from '@/api/flowstate/records';
import type { FormHost } from '../FormHost';
import { runLoadTriggers } from '../loads';
import type { OpenForm } from '../OpenForm';
import { ChoiceDrawer } from './ChoiceDrawer';
import { cardsOf, type FormCard } from './cards';
import { Field } from './Field';
import { placeForm } from './getFormData';
import { ReleasedFiles } from './ReleasedFiles';
import { Section } from './Section';
import { type Choosing, FormContext } from './useForm';
import './form.css';

interface FormBodyProps {
  form: OpenForm;
  /** What the form needs of its page. */
  host: FormHost;
}

/** A request's form. */
export const FormBody = (props: FormBodyProps) => <Opened key={props.form.key} {...props} />;

/** More than fit on a screen. */
const firstCards = 6;

/**
 * Another form key mounts this anew, so an open choice and the deferred cards do not carry over.
 */
function Opened({ form, host }: FormBodyProps) {
  const [choosing, choose] = useState<Choosing>();
  // Kept stable so that setting choosing does not redraw each reader of the context.
  const tools = useMemo(() => ({ form, host, choose }), [form, host]);
  const close = useCallback(() => choose(undefined), []);
  const all = useMemo(() => cardsOf(form), [form]);
  // A long form shows its beginning at once.
  const cards = useDeferredValue(all, all.slice(0, firstCards));
  // A new function on each render would make React detach and reattach the ref every time.
  const place = useCallback((element: HTMLElement | null) => placeForm(form, element), [form]);
  // Runs again for another form object, but not when only the host changes.
  useEffect(() => runLoadTriggers(form, host), [form]);

  const isQuestions = form.policy.asksQuestions && form.record.Flow.DisplayMode === DisplayMode.Quest;
  // Index keys hold because the first cards are a prefix of all: with ten cards, 0 to 5 stay
  // mounted while 6 to 9 are added.
  const draw = (card: FormCard, index: number) =>
    Array.isArray(card) ? (
      <section key={index} className="adm-list form-card">
        {card.map(item => (
          <Field key={item.code} item={item} />
        ))}
      </section>
    ) : (
      <Section key={index} item={card} />
    );
  return (
    <FormContext value={tools}>
      <div
        className={`form-body ${isQuestions ? 'questions' : ''} ${form.isOnlyRead ? 'reading' : ''}`}
        ref={place}
      >
        {cards.map(draw)}
      </div>
      {!form.isReadOnly && <ReleasedFiles form={form} tableName={form.policy.fileTable} />}
      <ChoiceDrawer choosing={choosing} close={close} />
    </FormContext>
  );
}

import { useCallback, useEffect, useMemo, useState } from 'react';
import { DisplayMode } from '@/api/flowstate/records';
import type { FormHost } from '../FormHost';
import { runLoadTriggers } from '../loads';
import type { OpenForm } from '../OpenForm';
import { ChoiceDrawer } from './ChoiceDrawer';
import { cardsOf } from './cards';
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
export function FormBody({ form, host }: FormBodyProps) {
  const [choosing, choose] = useState<Choosing>();
  const tools = useMemo(() => ({ form, host, choose }), [form, host]);
  const cards = useMemo(() => cardsOf(form), [form]);
  const close = useCallback(() => choose(undefined), []);
  useEffect(() => {
    close();
    runLoadTriggers(form, host);
  }, [form]);

  const isQuestions = form.policy.asksQuestions && form.record.Flow.DisplayMode === DisplayMode.Quest;
  return (
    <FormContext value={tools}>
      <div
        className={isQuestions ? 'form-body questions' : 'form-body'}
        ref={element => placeForm(form, element)}
      >
        {cards.map((card, index) =>
          Array.isArray(card) ? (
            <section key={index} className="adm-list form-card">
              {card.map(item => (
                <Field key={item.code} item={item} isForInput={form.policy.items === 'editable'} />
              ))}
            </section>
          ) : (
            <Section key={index} item={card} />
          ),
        )}
      </div>
      {!form.isReadOnly && <ReleasedFiles form={form} tableName={form.policy.fileTable} />}
      <ChoiceDrawer choosing={choosing} close={close} />
    </FormContext>
  );
}

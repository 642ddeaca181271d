/*
 * Shows the chosen route as a form row and its people as removable entries, and opens
 * `ApprovalChoose` to pick both anew. The parent owns the choice: route and people come in as
 * props, and each edit goes out through `change`. Only whether the picker is open is remembered
 * here.
 */
import { useState } from 'react';
import { FormRow } from '@/components/FormRow';
import type { SendStep } from '@/features/flowstate/models/sendStep';
import { routeName } from '@/features/flowstate/routeList';
import type { OpenForm } from '@/forms/OpenForm';
import { PickedPerson } from '@/shared/pickers/PickedPeople';
import { ApprovalChoose } from './ApprovalChoose';
import './People.css';

/**
 * `fault` reaches the row only while `approvals` is empty, so it disappears once somebody is
 * picked.
 */
interface ApproversProps extends Pick<SendStep, 'route' | 'approvals' | 'fault'> {
  form: OpenForm;
  /**
   * The step may be partial: removing a person sends the remaining people without a `route`, so
   * the receiver has to keep the one it has.
   */
  change: (step: SendStep) => void;
  onMovedOn?: () => void;
}

/** The route that a request is to take, and who decides on it there. */
export function Approvers({ form, route, approvals = [], fault, change, onMovedOn }: ApproversProps) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      <section className="adm-list">
        <FormRow
          title="审批人"
          required
          fault={approvals.length ? undefined : fault}
          onClick={() => setOpen(true)}
        >
          {route ? routeName(route) : <span className="placeholder">请选择</span>}
        </FormRow>
        {route && approvals.length > 0 && (
          <div className="people">
            {approvals.map(user => (
              <PickedPerson
                key={user.ID}
                user={user}
                onRemove={({ ID }) =>
                  change({ approvals: approvals.filter(other => other.ID !== ID), isChosen: true })
                }
              />
            ))}
          </div>
        )}
      </section>
      <ApprovalChoose
        isOpen={() => isOpen}
        {...{ form, route, approvals, close, onMovedOn }}
        confirm={(chosen, people) => {
          close();
          change({ route: chosen, approvals: people, isChosen: true });
        }}
      />
    </>
  );
}

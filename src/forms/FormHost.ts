import type { ReactNode } from 'react';
import type { PickedUser } from '@/api/contacts/records';
import type { ControlOption, FormControl, TriggerEvent } from '@/api/flowstate/records';
import type { PickedDept } from './choices';
import type { TemplateItem } from './template';
import type { ListRequest } from './triggers';

/** Some rows of a list. */
export interface ListPage {
  rows: unknown[];
  /** Others follow on the next page. */
  hasMore: boolean;
}

/** What a form needs of the page that shows it. When one of these functions fails, the form tells the user. */
export interface FormHost {
  /** The work order behind the request, if there is one. */
  orderID?: number | string;
  /** Answers a page of a list. It runs as an effect of the page's model, so a sign-out ends it. */
  ask(request: ListRequest, page: number): Promise<ListPage>;
  /** Draws the serial number that a NUM trigger names. */
  drawNumber?(trigger: TriggerEvent, code: string): Promise<string>;
  /** Answers the users that are picked, or nothing when the picker is closed. The trigger says whether several may be. */
  pickUsers?(trigger: TriggerEvent, picked: PickedUser[]): Promise<PickedUser[] | undefined>;
  /** Users have been picked for a field: who approves may depend on them. */
  onUsersPicked?(code: string): void;
  pickDepartments?(trigger: TriggerEvent, picked: PickedDept[]): Promise<PickedDept[] | undefined>;
  /** Picks rows that come page by page; the control says where from. */
  pickRows?(trigger: TriggerEvent, control: FormControl): Promise<ControlOption[] | undefined>;
  /** Shows a control or an item in its own way; `undefined` leaves it to the form. */
  ownItem?(item: TemplateItem, control?: FormControl): ReactNode;
  /** One of several options has been chosen. */
  onChoice?(code: string, option: ControlOption): void;
}

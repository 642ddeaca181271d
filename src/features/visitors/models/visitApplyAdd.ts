import { type VisitedCompany, type VisitedPerson, VisitorNamespace } from '@/api/visitors/records';
import { defineModel } from '@/framework/defineModel';
import { type VisitState, visitFlow } from './visitFlow';

export interface VisitApplyState extends VisitState {
  Company?: VisitedCompany;
  Person?: VisitedPerson;
  showCompanyModal?: boolean;
  showPersonModal?: boolean;
  /** One application is enough until the client starts again. */
  hasSubmit?: boolean;
}

/** The application of a visitor, who may have no account. */
export const visitApplyAdd = defineModel<VisitApplyState>(VisitorNamespace.visitApplyAdd)(
  visitFlow('FKYY_fk'),
);

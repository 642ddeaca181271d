/*
 * Keeps the form of a new contact person and saves it, tied to a project. The project and a
 * scanned card are loaded into the state beforehand, and addLinkMan gathers both with the form's
 * fields into one record to post.
 */
import type { SavedAnswer } from '@/api/clues/services';
import type { PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import { ProjectNamespace, type RentalProjectDetail } from '@/api/projects/records';
import { rentalProjectService } from '@/api/projects/services';
import { savedID } from '@/features/clues/models/clueAdd';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ContactFields, contactContent } from '@/shared/contactFields';
import { type ReadCard, readCard } from '@/shared/scanCard';

export interface ProjectAddLinkmanState extends ContactFields {
  /** The project that the person will belong to. */
  projectDetail?: RentalProjectDetail;
  /** What was read on the card. */
  cardIdentify?: ReadCard;
}

/** A new contact person of a project. */
export const projectAddLinkman = defineModel<ProjectAddLinkmanState>(ProjectNamespace.projectAddLinkman, {
  IsShare: true,
})({
  getProjectDetail: load('projectDetail', ({ data }: { data: Id }) => rentalProjectService.getById(data)),

  cardIdentify: load('cardIdentify', () => readCard()),

  // NeedCheck is sent only if the caller passes it. Resolves to the ID that savedID takes from the
  // answer.
  addLinkMan: async ({ data }: { data?: { NeedCheck: true } }, { call, getState }): Promise<Id> => {
    const state = getState();
    // Undefined until getProjectDetail has loaded; the person is then posted without the three
    // Bind fields.
    const project = state.get('projectDetail')?.RentalProject;
    const content = contactContent(state);
    // Later spreads win, so the form's fields override those of the same name before them. The
    // full name is sent as ContactName, too.
    const contact = {
      ...data,
      ...(project && {
        BindTableID: project.ID,
        BindTableName: 'TQRentalProject',
        BindTableValue: project.ProjectName.trim(),
      }),
      ...content,
      ContactName: content.FullName,
      Attach: state.get('cardIdentify')?.Attach,
    } as Partial<PersonalContact>;
    return savedID((await call(() => personalService.post(contact))) as SavedAnswer);
  },
});

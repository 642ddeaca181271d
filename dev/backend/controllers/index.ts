/*
 * Merges the actions of all features into one table, keyed by controller path and then by action
 * name. The table is filled once, when the module loads. Which of the two lists a feature stands
 * in decides whether its handlers are wrapped by signedIn, and a feature in neither list is not in
 * the table.
 */
import type { Controllers, Handler } from '../backend.ts';
import { account } from './account.ts';
import { approvals } from './approvals.ts';
import { attendance } from './attendance.ts';
import { clues } from './clues.ts';
import { contactPersons } from './contactPersons.ts';
import { contacts } from './contacts.ts';
import { contracts } from './contracts.ts';
import { control, video } from './control.ts';
import { customers } from './customers.ts';
import { documents } from './documents.ts';
import { fees } from './fees.ts';
import { files } from './files.ts';
import { flowstate } from './flowstate.ts';
import { gallery } from './gallery.ts';
import { home } from './home.ts';
import { leasing } from './leasing.ts';
import { leasingProjects } from './leasingProjects.ts';
import { leasingReports } from './leasingReports.ts';
import { leasingRooms } from './leasingRooms.ts';
import { library } from './library.ts';
import { apps, my } from './my.ts';
import { scheduling } from './scheduling.ts';
import { common, shared } from './shared.ts';
import { stock } from './stock.ts';
import { visitors } from './visitors.ts';
import { visits } from './visits.ts';
import { openWork, workorder } from './workorder.ts';

/** What only those who are signed in may ask for. */
const forStaff = [
  approvals,
  clues,
  contactPersons,
  contacts,
  contracts,
  control,
  customers,
  documents,
  fees,
  home,
  leasing,
  leasingProjects,
  leasingReports,
  leasingRooms,
  library,
  my,
  scheduling,
  shared,
  stock,
  visits,
  workorder,
];

/** These check by themselves: visitors without an account use some of it. */
const forAll = [account, apps, attendance, common, files, flowstate, gallery, openWork, video, visitors];

/**
 * Without a user the handler does not run and the empty user itself is the answer, so handlers in
 * forStaff can read call.user without a check.
 */
const signedIn =
  (handler: Handler): Handler =>
  call =>
    call.user && handler(call);

/** Each file holds the controllers of one feature; the actions of a controller may stand in several. */
export const controllers: Controllers = {};
// For the same path and name the later feature wins, and forAll comes last.
for (const feature of [...forStaff, ...forAll]) {
  for (const [path, actions] of Object.entries(feature)) {
    // Keeps what earlier features put there: RentalProject/Index gets actions from both leasing
    // and leasingProjects.
    controllers[path] ??= {};
    for (const [name, handler] of Object.entries(actions)) {
      controllers[path][name] = forStaff.includes(feature) ? signedIn(handler) : handler;
    }
  }
}

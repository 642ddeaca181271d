/*
 * Puts the sample records together into one object, built anew by each call of sampleData().
 * Staff, stock, orders and contracts are made first and handed to the builders that refer to them,
 * so that IDs agree across the lists. Orders and flow states are shared by reference, and
 * inspections() adds to both. Files that come with the records are split off and gathered in the
 * single files list.
 */
import type { NoticeReading } from '../../../src/api/home/records.ts';
import type { SheduleChange } from '../../../src/api/scheduling/records.ts';
import type { OrderData } from '../flow.ts';
import { cameras, doors, loops } from './building.ts';
import { clues } from './clues.ts';
import { contactPersons } from './contactPersons.ts';
import { addressBook } from './contacts.ts';
import { contractFiles, contracts } from './contracts.ts';
import { customerFiles, customers } from './customers.ts';
import { alarms, documentFiles, documents } from './documents.ts';
import { files, type StoredFile, samplePicture } from './files.ts';
import { goods, goodsPictures, suppliers, wareHouses } from './goods.ts';
import { inspections } from './inspections.ts';
import { projectFiles, rentalProjects } from './leasingProjects.ts';
import { weeklyReports } from './leasingReports.ts';
import { leasingRooms } from './leasingRooms.ts';
import { ledger } from './ledger.ts';
import { libraryEntries } from './library.ts';
import { personal } from './my.ts';
import { news } from './news.ts';
import { orders } from './orders.ts';
import { people } from './people.ts';
import { parks, tenants } from './places.ts';
import { approvalFiles, projects } from './projects.ts';
import { receivables } from './receivables.ts';
import { requests } from './requests.ts';
import { type Clock, repairs } from './shifts.ts';
import { tags } from './tags.ts';
import { topics } from './topics.ts';
import { visitPlans, visits } from './visits.ts';

/** Photos of the newest reports. */
const reportPictures = (list: OrderData[]): StoredFile[] =>
  list
    .filter(({ OrderNo }) => /^(WX|SJ)/.test(OrderNo))
    .slice(0, 20)
    .map(({ FlowStateID }) => samplePicture('现场照片', ['TQFlowState', FlowStateID, 2]));

/** What the firm of the samples has. It changes as the client works with it. */
export const sampleData = () => {
  const staff = people();
  const stock = goods();
  // Sets FilePath on the goods in stock, so it runs before requests() and documents() are given
  // them.
  const stockPictures = goodsPictures(stock);
  const work = orders(staff);
  const rowPictures = requests(staff, stock, work.states, work.orders);
  const papers = documents(staff, stock);
  const { equipment: machines, equipmentFiles } = ledger();
  const alarmRecords = alarms();
  // news() is given the ID of the first alarm, so there must be at least one. The pictures are
  // taken out so that spreading the rest into the result doesn't add them as a field of their own;
  // facePictures below is parted for the same reason.
  const { pictures, ...told } = news(staff, work, papers, alarmRecords[0].ID);
  const requested = projects(staff);
  // Runs before inspections(), so work.orders doesn't yet hold the orders that register equipment.
  const { facePictures, ...own } = personal({
    people: staff,
    documents: papers,
    projects: requested,
    ...work,
    ...told,
  });
  const library = libraryEntries();
  const leases = contracts();
  const clients = customers();
  const leasing = rentalProjects(staff);
  // Takes the projects as input, so these have to exist first.
  const persons = contactPersons(staff, leasing.rentalProjects);
  // The entries are evaluated from top to bottom. inspections() pushes its orders into the very
  // array that work.orders refers to, so the calls of reportPictures() and topics() further down
  // see them too. projects, by contrast, is a new array: adding to it leaves requested unchanged,
  // though the project objects are shared.
  return {
    people: staff,
    library,
    addressBook: addressBook(staff),
    contacts: persons,
    ...clues(staff),
    ...leases,
    receivables: receivables(leases.contracts, leases.contractTerms),
    ...leasing,
    ...leasingRooms(),
    weeklyReports: weeklyReports(staff),
    /** How often the leasing staff report: a `WeeklyType`. */
    weeklyType: '1',
    parks: parks(),
    tenants: tenants(),
    customers: clients,
    visitPlans: visitPlans(staff, clients, persons),
    tags: tags(),
    goods: stock,
    wareHouses: wareHouses(),
    suppliers: suppliers(),
    documents: papers,
    alarms: alarmRecords,
    doors: doors(),
    loops: loops(),
    cameras: cameras(),
    equipment: machines,
    clocks: [] as Clock[],
    repairs: repairs(staff),
    /** Shifts that are not those of the rotation, by the ID of the day's record. */
    shiftChanges: new Map<number, SheduleChange>(),
    ...work,
    ...inspections(work.states, work.orders),
    ...told,
    ...own,
    /** How many serial numbers of each kind have been drawn. */
    serialNumbers: new Map<string, number>(),
    /** Numbers that stand in a request already. */
    takenNumbers: new Set<string>(),
    projects: [...requested, ...visits(staff, clients)],
    files: [
      ...files(),
      ...equipmentFiles,
      ...library.flatMap(entry => entry.files),
      ...stockPictures,
      ...contractFiles(leases.contracts),
      ...customerFiles(clients),
      ...projectFiles(),
      ...documentFiles(papers, alarmRecords),
      ...pictures,
      ...facePictures,
      ...reportPictures(work.orders),
      ...rowPictures,
      ...approvalFiles(staff, requested),
    ],
    noticeReadings: [] as NoticeReading[],
    /** Evaluations and comments. */
    topics: topics(work.orders, work.states),
  };
};

/**
 * Derived from the function, so a field added to the result is typed without a second declaration.
 */
export type SampleData = ReturnType<typeof sampleData>;

/*
 * Makes up the files of the customers, which vary by the position of the tenant: remainders of its
 * index decide how long a list is and which special cases apply. customers() resets the shared
 * counter, lets enterprise() build a file for each tenant and adds the two from others().
 * records() draws the IDs from that counter, so the order in which lists are built fixes them.
 * customerFiles() then attaches papers and pictures to these IDs and has to be given a list that
 * customers() has made.
 */
import {
  type ContributionYear,
  type CustomerProfile,
  type CustomerRecord,
  CustomerType,
  ParkStatus,
  type PersonalCustomerProfile,
  type Settlement,
} from '../../../src/api/customers/records.ts';
import { type StoredFile, sampleDocument, samplePicture } from './files.ts';
import { parks, type Tenant, tenants } from './places.ts';
import { inDays } from './times.ts';

/** All that is known about one customer, list by list. */
export interface CustomerFile {
  ID: number;
  CustomerName: string;
  CustomerType: CustomerType;
  IndustryCategory: string;
  Address?: string;
  /** Joined with ",". */
  Identifying: string;
  /** The client asks for true when it wants those who are really there. */
  IsVirtualRegister: boolean;
  /**
   * Filled for enterprises; the team and the person have `personal` instead.
   */
  Company?: CustomerProfile['Company'];
  /**
   * May be empty. The first entry alone decides the status in parkStatusOf(), while isServedBy()
   * looks at all of them.
   */
  Settleds: Settlement[];
  relations: string[];
  personal?: Omit<PersonalCustomerProfile, 'CustomerRelations'>;
  equities: CustomerRecord[];
  members: CustomerRecord[];
  products: CustomerRecord[];
  clients: CustomerRecord[];
  lands: CustomerRecord[];
  certificates: CustomerRecord[];
  financings: CustomerRecord[];
  trademarks: CustomerRecord[];
  patents: CustomerRecord[];
  copyrights: CustomerRecord[];
  judgments: CustomerRecord[];
  broken: CustomerRecord[];
  /**
   * From the oldest year to the current one; empty for the customer about whom nothing is known.
   */
  years: ContributionYear[];
}

/**
 * enterprise() leaves out one mark by its position, so each enterprise bears two of the three: the
 * first lacks the last mark, the second the middle one, the third the first one. A change of order
 * or length changes who bears which.
 */
export const customerMarks = ['高新技术企业', '规上企业', '专精特新企业'];
const surnames = ['沈', '陆', '顾', '程', '韩', '罗', '苏', '贺', '江', '黎', '余', '魏'];
const titles = ['总经理', '技术总监', '财务总监', '销售总监'];

/**
 * Shared by all lists of all customers. records() raises it before it calls `make`, so `make` can
 * read the ID of its own record here, as the equities do. A `make` that itself called records()
 * would spoil that.
 */
let nextID = 0;
/** So many records, each with an ID of its own. */
const records = (count: number, make: (place: number) => Record<string, unknown>): CustomerRecord[] =>
  Array.from({ length: count }, (_, place) => ({ ID: ++nextID, ...make(place) }));

/** "澄明数据": what tells the records of one customer from those of the others. */
const shortName = ({ CustomerName }: Tenant) => CustomerName.slice(0, 4);

/** A year of loss, a year without figures, and growth, depending on who it is. */
function yearsOf(index: number): ContributionYear[] {
  const thisYear = new Date().getFullYear();
  return [2, 1, 0].map(back => {
    // Grows from year to year: the first customer has 2000, 2137 and 2274. The other figures are
    // mostly fractions or multiples of it.
    const size = (index + 2) * 1000 + (2 - back) * 137 * (index + 1);
    // Every fourth customer, starting with the second, slides into loss: 40, then -40, then -120.
    // The others earn a twentieth of their size.
    const profit = index % 4 === 1 ? (back - 1) * 80 - 40 : size / 20;
    const figures = {
      IndustrialOutput: size,
      PrincipalRevenue: size * 1.2,
      ResearchStaffCount: 20 + index * 6 - back,
      Profit: profit,
      Asset: size * 3,
      ResearchInvestment: size / 10,
      FixedAsset: size / 4,
      EnergyConsumption: size / 50,
      IndustrialValueAdded: size / 3,
      TotalImports: index % 3 ? size / 8 : 0,
      ExportValue: size / 6,
      Tax: size / 12,
    };
    // Two decimals at most: 2137 / 3 becomes 712.33.
    const rounded = Object.entries(figures).map(([name, value]) => [name, Math.round(value * 100) / 100]);
    const Econimic = Object.fromEntries(rounded);
    // For the third, seventh and eleventh customer last year stays in the list but has no figures,
    // so readers must cope with an undefined Econimic.
    return { Year: thisYear - back, Econimic: index % 4 === 2 && back === 1 ? undefined : Econimic };
  });
}

function settlementsOf({ ID, Address }: Tenant, index: number): Settlement[] {
  const all = parks();
  // One has no park, another one two.
  const own = index === 10 ? [] : all.slice(0, index === 9 ? 2 : 1);
  // A second park comes 300 days after the first, and moving in follows 40 days after the
  // signing-up. For the tenant at index 9 that makes 540 and 500 days ago, then 240 and 200. The
  // two parks also get different servicers, so isServedBy() holds for both of them.
  return own.map(({ ID: ParkID, ParkName }, place) => ({
    CustomerID: ID,
    ParkID,
    ParkName,
    ParkProjectName: place ? '研发楼' : Address.slice(0, 2),
    MerchantManager: '顾晨',
    Servicer: (index + place) % 2 ? '邹明辉' : '顾晨',
    MerchantDate: inDays(-900 + index * 40 + place * 300),
    SettledDate: inDays(-860 + index * 40 + place * 300),
    EmployeeNum: 20 + index * 6,
    EnterpriseRatingValue: (index % 5) + 1,
  }));
}

function enterprise(tenant: Tenant, index: number): CustomerFile {
  const name = shortName(tenant);
  // The same place gives the same name throughout one file: place 0 is the legal person and the
  // first member, and later places recur among shareholders and members. The remainders keep both
  // lookups within their lists.
  const person = (place: number) =>
    `${surnames[(index + place) % surnames.length]}${'嘉文思远明'[place % 5]}`;
  // Each further record is 120 days older, and each further customer shifts by one day, so lists
  // run from new to old.
  const day = (place: number) => inDays(-120 * (place + 1) - index);
  // The last one has just been entered: nothing is known about it.
  const many = (count: number) => (index === 11 ? 0 : (index + count) % (count + 1));
  // many(n) runs through 0 to n as the index rises: the first customer gets n records, the second
  // none, the third one, and so on. The n must not exceed the number of texts that a list looks up
  // by place, such as the four ratios, which add up to 100. Land, judgments and broken promises
  // don't use many(); their conditions happen to pass over the last customer too, whose company
  // data is nonetheless filled in.
  return {
    ID: tenant.ID,
    CustomerName: tenant.CustomerName,
    CustomerType: tenant.CustomerType,
    IndustryCategory: tenant.IndustryCategory,
    Address: tenant.Address,
    Identifying: customerMarks.filter((_, place) => (index + place) % 3 !== 2).join(),
    IsVirtualRegister: index % 6 !== 5,
    Company: {
      LegalPerson: person(0),
      RegisteredCapital: index % 5 === 4 ? 0 : 500 * (index + 1),
      RegistDate: `${2008 + index}-04-18`,
      InsuredEmployeeNum: 18 + index * 6,
      CreditCode: `91330108MA2${String(index).padStart(2, '0')}K7Q4X`,
      Organizational: '有限责任公司',
      IndustryType: tenant.IndustryCategory,
      RegisteredAddress: tenant.Address,
      BusinessDateStart: `${2008 + index}-04-18`,
      BusinessStatus: '存续',
      BusinessScope: `${tenant.IndustryCategory}领域的技术开发、咨询与服务`,
    },
    Settleds: settlementsOf(tenant, index),
    relations: index % 3 ? [] : [`${name}（上海）分公司`],
    equities: records(many(4), place => ({
      CompanyEquity: {
        ID: nextID,
        ShareholderType: place ? '自然人股东' : '法人股东',
        InvestRatio: [51, 29, 12, 8][place],
        RecordDate: day(place),
        IDCardType: '身份证',
      },
      Personal: { FullName: place ? person(place) : `${name}控股有限公司`, Mobile: '13957120400' },
      CompanyEquityCatipal: [{ Periods: 1, Amount: 300, InvestTime: day(place), ContractCatipal: 200 }],
    })),
    members: records(many(5), place => ({
      ContactName: person(place),
      Position: titles[place % titles.length],
      Mobile: `1395712${5000 + index * 10 + place}`,
      Gender: (place % 2) + 1,
      Resume: `加入${name}${place + 2}年`,
    })),
    products: records(many(3), place => ({
      CustomerID: tenant.ID,
      ProductName: `${name}${['云平台', '咨询服务', '终端'][place]}`,
      ProductDescription: `面向园区企业的${tenant.IndustryCategory}产品，支持按需开通与远程维护。`,
      ServiceCustomer: '中小企业',
    })),
    clients: records(many(2), place => ({
      MajorCustomerName: `${name}的客户${place + 1}`,
      SaleAmount: 120.5 * (place + 1),
      SaleRate: 18,
      Relation: '无关联',
    })),
    lands: records(index % 5 ? 0 : 1, () => ({
      LandLocated: `${name}生产基地`,
      LandUse: '工业用地',
      TotalArea: 2.4,
      AdministrativeArea: '滨江区',
      SupplyMode: '出让',
      SignDate: day(3),
    })),
    certificates: records(many(3), place => ({
      CertificateType: ['质量管理体系认证', '高新技术企业证书', '安全生产许可证'][place],
      CertificationAuthority: '认证中心',
      LicenceNo: `ZS-${tenant.ID}-${place + 1}`,
      LicenceDate: day(place),
      ExpiryDate: inDays(400 + place * 30),
    })),
    financings: records(many(2), place => ({
      Investor: `${['启明', '远见'][place]}资本`,
      InvestorType: '机构',
      FinancingTime: day(place),
      FinancingType: '股权融资',
      FinancingStage: ['A轮', 'B轮'][place],
      FinancingAmount: 2000 * (place + 1),
      MoneyType: '万元人民币',
      IsGetParkHelp: place === 0,
    })),
    trademarks: records(many(3), place => ({
      TrademarkName: `${name}${['', '优选', '智联'][place]}`,
      TrademarkApplyNo: `SB${tenant.ID}${place}`,
      ApplyDate: day(place),
      TechnologySource: '自主研发',
      ApplyStatusText: '已注册',
    })),
    patents: records(many(20), place => ({
      PatentName: `${name}专利${place + 1}：一种园区设备的${place % 2 ? '监测' : '控制'}方法`,
      PatentType: place % 2 ? '实用新型' : '发明专利',
      PatentNo: `ZL${tenant.ID}${String(place).padStart(4, '0')}`,
      ApplyDate: day(place),
      AuthorizedDate: day(place),
      PatentOwner: tenant.CustomerName,
    })),
    copyrights: records(many(4), place => ({
      CopyRightName: `${name}软件V${place + 1}.0`,
      CopyRightShortName: name,
      RegisteNo: `2025SR${tenant.ID}${place}`,
      RegisteDate: day(place),
    })),
    judgments: records(index % 4 === 2 ? 2 : 0, place => ({
      CaseName: `${name}买卖合同纠纷案${place + 1}`,
      Court: '滨江区人民法院',
      CaseNo: `（2025）浙0108民初${tenant.ID}${place}号`,
      CaseReason: '买卖合同纠纷',
      SubmitDate: day(place),
      UpdateDate: day(place),
      Prosecutor: place === 0,
      IsDefendant: place === 1,
    })),
    broken: records(index === 5 ? 1 : 0, () => ({
      Name: tenant.CustomerName,
      Anno: `（2025）浙0108执${tenant.ID}号`,
      Executegov: '滨江区人民法院',
      Liandate: day(1),
    })),
    years: index === 11 ? [] : yearsOf(index),
  };
}

/**
 * The two files made from this share these very arrays, as a spread copies only the references.
 * Adding to a list of one would show in the other.
 */
const nothing = {
  Identifying: '',
  IsVirtualRegister: true,
  relations: [],
  equities: [],
  members: [],
  products: [],
  clients: [],
  lands: [],
  certificates: [],
  financings: [],
  trademarks: [],
  patents: [],
  copyrights: [],
  judgments: [],
  broken: [],
  years: [],
};

/** A team and a person who have rented desks; the person has left. */
function others(): CustomerFile[] {
  const [{ ID: ParkID, ParkName }] = parks();
  // The type decides two things: a person gets a day of moving out, which makes parkStatusOf() say
  // OutPark, and a team gets its details. Neither has a servicer, so isServedBy() accepts any
  // name.
  const fileOf = (ID: number, CustomerName: string, type: CustomerType): CustomerFile => ({
    ...nothing,
    ID,
    CustomerName,
    CustomerType: type,
    IndustryCategory: '软件信息',
    Settleds: [
      {
        CustomerID: ID,
        ParkID,
        ParkName,
        MerchantDate: inDays(-200),
        MoveOutDate: type === CustomerType.Personal ? inDays(-30) : undefined,
      },
    ],
    personal: {
      Customer: {
        ID,
        CustomerType: type,
        CustomerAbbr: CustomerName.slice(0, 2),
        MerchantManager: '顾晨',
        MerchantDate: inDays(-200),
        ParkName,
        IndustryCategory: '软件信息',
      },
      Personals: [{ Mobile: '13957120441', Email: 'team@example.com', Address: 'A座3层共享工位' }],
      Team:
        type === CustomerType.Team
          ? {
              MemberAmount: 6,
              RegisterDate: inDays(-260),
              OperationState: '试运营',
              ProjectStage: '产品开发',
            }
          : undefined,
    },
  });
  // Their IDs are fixed and don't touch the counter.
  return [fileOf(541, '拾光创业团队', CustomerType.Team), fileOf(542, '柳依依', CustomerType.Personal)];
}

export function customers(): CustomerFile[] {
  // Without this reset a second call would go on counting, and files attached by ID to an earlier
  // list would no longer fit. The first record gets 690_001.
  nextID = 690_000;
  return [...tenants().map(enterprise), ...others()];
}

/** The picture that stands for a record in its list. */
const mainPicture = (...sample: Parameters<typeof samplePicture>): StoredFile => ({
  ...samplePicture(...sample),
  FileUsage: '1',
});

/**
 * Most papers hang on the ID of their record, but those of products hang on the customer and tell
 * the products apart by place: the first has -1 for its picture and 1 for its manual, the second
 * -2 and 2. Reordering the products therefore swaps their files. Of the equities only the first
 * has a paper.
 */
export const customerFiles = (list: CustomerFile[]): StoredFile[] =>
  list.flatMap(({ ID, CustomerName, equities, products, clients, certificates, trademarks }) => [
    sampleDocument(`${CustomerName}入驻资料`, ['TQCustomer', ID, 0]),
    ...equities.slice(0, 1).map(each => sampleDocument('出资证明', ['TQCompanyEquity', each.ID!, 1])),
    ...certificates.map(each =>
      sampleDocument(String(each.CertificateType), ['TQCustomerCertificate', each.ID!, 1]),
    ),
    ...products.flatMap((each, place) => [
      samplePicture(String(each.ProductName), ['TQCompanyProduct', ID, -(place + 1)]),
      sampleDocument(`${each.ProductName}说明书`, ['TQCompanyProduct', ID, place + 1]),
    ]),
    ...clients.map(each =>
      mainPicture(String(each.MajorCustomerName), ['TQCustomerMajorCustomers', each.ID!, -1]),
    ),
    ...trademarks.map(each => mainPicture(String(each.TrademarkName), ['TQCompanyTrademark', each.ID!, 1])),
  ]);

/** Whether it is the user's task to look after a customer. */
export const isServedBy = ({ Settleds }: CustomerFile, name: string): boolean =>
  !Settleds.length || Settleds.some(({ Servicer }) => !Servicer || Servicer === name);

/**
 * Someone without a settlement counts as being in the park, since there is no day of moving out.
 */
export const parkStatusOf = ({ Settleds: [first] }: CustomerFile): ParkStatus =>
  first?.MoveOutDate ? ParkStatus.OutPark : ParkStatus.InPark;

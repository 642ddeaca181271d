/*
 * Turns compact lists of names into tag records with IDs, parents and layers. `tags` resets the
 * shared counter, parses the classes in the order they are written and then adjusts the values of
 * two of them. IDs therefore come out the same on each call, but a name added in the middle shifts
 * those after it.
 */
import type { TagItem } from '../../../src/api/shared/records.ts';
import { RepairCategoryKind } from '../../../src/api/workorder/records.ts';

/** The names of each class; what stands in brackets hangs below the name before it. */
const classes: Record<string, string> = {
  // In the order of their numbers, which customers keep.
  'CUSTOMER/kehlx': '企业 团队 个人',
  'CUSTOMER/chanylx':
    '软件信息 智能制造 医疗健康 文化传媒 商贸物流 专业服务 节能环保 建筑设计 餐饮服务 零售 教育培训',
  'CUSTOMER/zhiw': '总经理 行政经理 财务负责人 前台',
  'Customer/zhengjlx': '身份证 护照 港澳通行证',
  'CUSTOMER/kehlxrbq': '决策人 联系人 财务',
  'MERCHANTS/ruzfs': '办公租赁 商铺租赁 工位租赁',
  'MERCHANTS/zhongyx': '高 中 低',
  'MERCHANTS/xiangmly': '自主来访 中介推荐 老客户介绍 网络咨询',
  'MERCHANTS/yixdj': '90%以上 60%至90% 30%至60% 30%以下',
  'MERCHANTS/xuybz': '带看 报价审批 合同条款 装修方案',
  'MERCHANTS/genzfs': '电话 微信 上门拜访 来访接待',
  'V3INIT/lianxrbq': '重要 普通',
  'WAREHOUSE/wuplb':
    '维修材料(水暖 电气 五金) 保洁用品(清洁剂 工具) 办公用品(纸张 文具 设备耗材) 安防消防 劳保用品',
  'WAREHOUSE/wulfl': '消耗品 工具 备件',
  'WAREHOUSE/wupdw': '个 箱 卷 瓶 套 米 支',
  'WAREHOUSE/zhiflb': '月结 现结',
  'TICKET/baoxlb': '公区报修 租户报修',
  'TICKET/baoxlx': '空调不制冷 卫生间漏水 灯具不亮 插座没电 门锁故障 网络不通 电梯异响 其他',
  // What can be said at each number of stars.
  'TICKET/sheslx': '空调 照明 插座与开关 给排水 门窗与门禁 电梯 网络与电话 消防设施 墙面与吊顶 其他',
  'TICKET/pingjbq':
    '5(响应及时 技术专业 态度友好 现场整洁) 4(响应及时 技术专业 态度友好) 3(响应较慢 现场一般) 2(响应较慢 未修好 态度欠佳) 1(无人响应 未修好 态度恶劣)',
  'TICKET/zhengcyc': '正常 异常',
  'TICKET/shijlx': '地库积水 设施损坏 治安纠纷 环境卫生 车辆剐蹭',
  'RESOURCE/dingdpj':
    '5(环境整洁 设备齐全 服务周到) 4(环境整洁 服务周到) 3(设备老旧) 2(设备老旧 环境较差) 1(环境较差 无人接待)',
  'EQUIPMENT/yiclx': '异响 漏水 过热 停机',
  'PROPERTYMANAGESCHEDULE/bukyy': '忘记打卡 外出办事 设备故障',
  'OA/qingjlx': '年假 调休 事假 病假',
  'OA/yinzlx': '公章 合同章 财务章 法人章',
  'SURVEY/manyd': '满意 基本满意 不满意',
  'SURVEY/gaijx': '大堂 电梯 卫生间 地库',
  'PERSONNELMANAGE/fangkxq': '停车券 会议室 引导接待',
};

/** Tags whose IDs the client knows. */
const knownIDs: Record<string, number> = { 公区报修: RepairCategoryKind.gq, 租户报修: RepairCategoryKind.zh };

/**
 * Shared by the recursive calls of `tagsOf`, so that parents and children draw from one sequence.
 */
let nextID = 0;

function tagsOf(names: string, ParentID = 0): TagItem[] {
  // A bracket belongs to a name only if it follows without a space. It ends at the first closing
  // one, so there is a single level below.
  return [...names.matchAll(/([^\s()]+)(?:\(([^)]*)\))?/g)].flatMap(([, TagName, below]) => {
    const Layer = ParentID ? 1 : 0;
    // A known ID doesn't use up a number, since `??` then skips the increment.
    const tag = { ID: knownIDs[TagName] ?? ++nextID, ParentID, Layer, TagName, TagValue: TagName };
    // The list stays flat, with a parent right before its children: 维修材料 is followed by 水暖, 电气 and
    // 五金, which carry its ID.
    return below ? [tag, ...tagsOf(below, tag.ID)] : [tag];
  });
}

export function tags(): Record<string, TagItem[]> {
  // The first tag gets 7001, as the counter is raised before it is used.
  nextID = 7000;
  const byClass = Object.fromEntries(Object.entries(classes).map(([code, names]) => [code, tagsOf(names)]));
  // Goods keep the number of their unit.
  for (const tag of byClass['WAREHOUSE/wupdw']) tag.TagValue = String(tag.ID);
  // These values are places instead of names: 企业 is "1", 团队 "2" and 个人 "3". Reordering the names
  // changes what stored numbers mean.
  byClass['CUSTOMER/kehlx'].forEach((tag, place) => {
    tag.TagValue = String(place + 1);
  });
  return byClass;
}

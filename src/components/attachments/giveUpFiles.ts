import { confirmDialog } from '../asking';
import { countKept, giveUpKept } from './keptFiles';

/**
 * For a sign-out by hand, which ends the files that are still on their way to saved records: asks first, if there are
 * any. Answers whether to go on.
 */
export async function giveUpFiles(): Promise<boolean> {
  const count = countKept();
  if (!count) return true;
  const text = `还有 ${count} 个文件没有上传完，退出登录后不再上传。确定退出吗？`;
  if (!(await confirmDialog({ text }))) return false;
  await giveUpKept().catch(() => {});
  return true;
}

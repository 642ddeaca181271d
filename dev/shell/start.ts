import { connectShell, type ShellKind } from './connectShell';
import { Shell } from './Shell';

const shell = new Shell();
window.askShell = shell.ask;
connectShell(new URLSearchParams(location.search).get('shell') as ShellKind);

// For the browser's console: `shell.calls`, `shellCalls('openJpush', '…')`.
Object.assign(window, { shell });

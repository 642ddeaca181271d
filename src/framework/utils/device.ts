/**
 * Reads the user agent once, at load; the flags keep that answer and may overlap.
 */
const agent = navigator.userAgent;

export const device = {
  versions: {
    ios: /\(i[^;]+;( U;)? CPU.+Mac OS X/.test(agent),
    android: /Android|Linux/.test(agent),
    iPhone: /iPhone|Mac/.test(agent),
    iPad: agent.includes('iPad'),
    weChat: agent.includes('MicroMessenger'),
  },
};

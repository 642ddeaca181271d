// The Android shell loads this script into the start page, to answer the client's calls and to make its own.
// `client.androidBridge` names the bridge object and the event that tells of it.
(() => {
  const { name = 'nativeBridge', readyEvent = 'nativeBridgeReady' } = window.client?.androidBridge ?? {};

  const call = (hook, ...data) => {
    if (typeof window[hook] === 'function') window[hook](...data);
  };

  /** Only requests that still wait have a function of such a name: a payload can call nothing else. */
  const answer = (callback, value) => {
    if (/^Global_Bridge_\d+$/.test(callback)) call(callback, value);
  };

  const handlers = {
    bridgeSuccessCallback(payload) {
      const { resolve, callbackData } = JSON.parse(payload);
      answer(resolve, callbackData?.includes('{') ? JSON.parse(callbackData) : callbackData);
    },
    bridgeFailCallback(payload) {
      const { reject, callbackData } = JSON.parse(payload);
      let failure = callbackData;
      try {
        failure = JSON.parse(callbackData);
      } catch {
        // A refusal in plain words is still a refusal.
      }
      answer(reject, failure);
    },
    closeModal: data => call('closeModal', data),
    closeTips: () => call('closeTips'),
    openJpush: data => call('openJpush', data),
    isGusture: data => call('isGusture', data),
    refresh: () => call('refresh'),
    resetWindow: () => call('resetWindow'),
  };

  const connect = () => {
    const bridge = window[name];
    bridge.init(() => {});
    for (const [action, handler] of Object.entries(handlers)) bridge.registerHandler(action, handler);
  };

  if (window[name]) connect();
  else document.addEventListener(readyEvent, connect, { once: true });
})();

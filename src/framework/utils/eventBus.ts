type Handler<D> = (event: CustomEvent<D>) => void;

const split = (names: string) => names.split(/\s+/).filter(Boolean);

/** Events of the application as a whole. They pass over the window, so that code around the client can listen too. */
export const eventBus = {
  /** Answers false when a listener cancelled the event. */
  emit(name: string, detail?: unknown, target: EventTarget = window): boolean {
    return target.dispatchEvent(new CustomEvent(name, { detail, cancelable: true }));
  },

  /** Listens to one or more names, separated by blanks; the answer ends that. */
  on<D = any>(names: string, handler: Handler<D>, target: EventTarget = window): () => void {
    for (const name of split(names)) target.addEventListener(name, handler as EventListener);
    return () => void eventBus.off(names, handler, target);
  },

  off<D = any>(names: string, handler: Handler<D>, target: EventTarget = window) {
    for (const name of split(names)) target.removeEventListener(name, handler as EventListener);
    return eventBus;
  },

  once<D = any>(names: string, handler: Handler<D>, target: EventTarget = window) {
    for (const name of split(names)) target.addEventListener(name, handler as EventListener, { once: true });
    return eventBus;
  },
};

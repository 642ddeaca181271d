/** What the message over the page says, if there is one. */
export const toastText = () => document.querySelector('[role=status]')?.textContent;

import type { Word } from './words';

/**
 * Simulates the bank, which asks the card's owner to confirm a payment. The shadow DOM keeps out the styles of the
 * page.
 */
export function askOwner(say: (word: Word) => string): Promise<boolean> {
  const host = document.createElement('div');
  const inside = host.attachShadow({ mode: 'open' });
  inside.innerHTML = `
    <style>
      dialog { box-sizing: border-box; width: min(22rem, 100vw - 2rem); padding: 1.5rem; border: 0; border-radius: 0.5rem;
        font: 1rem/1.5 sans-serif; color: #1c1b1f; background: white; }
      dialog::backdrop { background: rgb(0 0 0 / 50%); }
      h2 { margin: 0; font-size: 1.25rem; }
      p { margin: 0.5rem 0 1.5rem; }
      form { display: flex; flex-wrap: wrap; justify-content: end; gap: 0.5rem; }
      button { min-height: 2.5rem; padding: 0 1.25rem; border: 1px solid #37474f; border-radius: 0.25rem; font: inherit;
        color: #37474f; background: white; cursor: pointer; }
      button[value='yes'] { color: white; background: #37474f; }
    </style>
    <dialog aria-labelledby="bank" aria-describedby="question">
      <h2 id="bank">${say('bank')}</h2>
      <p id="question">${say('question')}</p>
      <form method="dialog">
        <button value="no">${say('refuse')}</button>
        <button value="yes">${say('confirm')}</button>
      </form>
    </dialog>`;
  const dialog = inside.querySelector('dialog')!;
  document.body.append(host);
  dialog.showModal();
  return new Promise((resolve) => {
    // Closing the dialog with Escape leaves `returnValue` empty, which counts as a refusal.
    dialog.onclose = () => {
      host.remove();
      resolve(dialog.returnValue === 'yes');
    };
  });
}

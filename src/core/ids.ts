/** Gives ids that no two script contexts share: time, a counter of this context and a bit of chance. */
export function createIds(): () => string {
  let count = 0;
  return () => {
    count++;
    const chance = Math.floor(Math.random() * 36 ** 2);
    return [Date.now(), count, chance].map((part) => part.toString(36)).join("-");
  };
}

const CHANCE_CHARS = 8;

/** For what people write and send: the server takes one that it has already for a repeat. `kind` begins it. */
export function newClientId(kind = "c"): string {
  const chance = Array.from({ length: CHANCE_CHARS }, () => Math.floor(Math.random() * 36).toString(36));
  return `${kind}${Date.now().toString(36)}${chance.join("")}`;
}

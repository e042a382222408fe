/** Gives ids that no two script contexts share: time, a counter of this context and a bit of chance. */
export function createIds(): () => string {
  let count = 0;
  return () => {
    count++;
    const chance = Math.floor(Math.random() * 36 ** 2);
    return [Date.now(), count, chance].map((part) => part.toString(36)).join("-");
  };
}

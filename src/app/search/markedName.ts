/** What was searched for within a name: the text before it, the match in the name's own letters, the rest. */
export function markedName(name: string, query: string): [before: string, match: string, after: string] {
  const wanted = query.trim();
  const at = wanted ? name.toLowerCase().indexOf(wanted.toLowerCase()) : -1;
  if (at < 0) return [name, "", ""];
  let end = at + wanted.length;
  // Vowels and tones that stand above or below a letter belong to it.
  while (/\p{M}/u.test(name[end] ?? "")) end++;
  return [name.slice(0, at), name.slice(at, end), name.slice(end)];
}

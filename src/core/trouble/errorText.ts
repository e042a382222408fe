/** What a thrown value says: its message, or the value itself as text; empty when it says nothing. */
export function errorText(error: unknown): string {
  try {
    const message = (error as { message?: unknown } | null | undefined)?.message ?? error;
    return message === null || message === undefined ? "" : String(message);
  } catch {
    return "";
  }
}

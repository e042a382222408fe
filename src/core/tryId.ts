/** For what people write and send by a press: the reply may be lost, and they press again. */
export interface TryId {
  /**
   * The id to send this content with. Unchanged content keeps it, so the server knows a repeat; changed content gets
   * another one, or the server would take it for what it has already.
   */
  of(content: string): string;
  /** It got through: what comes next is something new, also with the same content. */
  done(): void;
}

export function createTryId(newId: () => string): TryId {
  let last: { content: string; id: string } | null = null;
  return {
    of(content) {
      if (last?.content !== content) last = { content, id: newId() };
      return last.id;
    },
    done() {
      last = null;
    },
  };
}

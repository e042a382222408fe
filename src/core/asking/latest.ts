/** For questions of which only the newest counts: the answer to an earlier one comes too late. */
export interface Latest {
  /** Begins the next one. Gives whether it still counts. */
  begin(): () => boolean;
  /** Nothing that was begun counts any more. */
  end(): void;
}

export function createLatest(): Latest {
  let newest = 0;
  return {
    begin() {
      newest++;
      const its = newest;
      return () => its === newest;
    },
    end() {
      newest++;
    },
  };
}

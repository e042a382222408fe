/** What can be pulled down past its top. */
export interface RefreshProps {
  /** Without it there is nothing to pull. */
  onRefresh?: () => void;
  /** The spinner shows while it is true. */
  refreshing: boolean;
  spinnerColor: string;
  spinnerBackground: string;
}

/** The platform's switch. It shows `value` and keeps no position of its own. */
export interface ToggleProps {
  /** What a screen reader calls it. */
  label: string;
  value: boolean;
  onChange(value: boolean): void;
  offColor: string;
  onColor: string;
  testID?: string;
}

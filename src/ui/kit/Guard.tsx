import { Component, type ReactNode } from "react";
import { reportCrash } from "../../core/trouble/crashReporter";
import { t } from "../../i18n/engine";
import { ScreenState } from "./ScreenState";

/** Where its content cannot be drawn, it says so. Otherwise one broken part would end the app, and a trip with it. */
export class Guard extends Component<{ children?: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  override componentDidCatch(error: unknown): void {
    reportCrash(error);
  }

  override render(): ReactNode {
    if (!this.state.hasFailed) return this.props.children;
    const retry = () => this.setState({ hasFailed: false });
    return <ScreenState icon="alert" text={t("sf_err_other")} onRetry={retry} />;
  }
}

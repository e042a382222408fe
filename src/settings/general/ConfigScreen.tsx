// The settings of the app itself. Each card keeps what is chosen on it and tells the app where that shows.
import { mark } from "../../core/featureMarks";
import { switches } from "../../core/kept/switches";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { clearSugHidden, setSugOff } from "../../social/suggestions";
import { Btn, Card, Heading, MenuItem, Seg, ToggleRow } from "../../ui/kit";
import { setTheme, type ThemeChoice, themeChoice } from "../../ui/theme/look";
import { appearanceTitle } from "../appearance/texts";
import { themeName } from "../appearance/themeName";
import { AutostartCard } from "./AutostartCard";
import { BuildFooter } from "./BuildFooter";
import { LanguageCard } from "./LanguageCard";
import { LocationCard } from "./LocationCard";
import { UpdateCheck, type Updates } from "./UpdateCheck";
import { VehicleCard } from "./VehicleCard";

interface ConfigScreenProps {
  /** The key of the app's colours. */
  palette: string;
  /** The app is dark now. */
  dark: boolean;
  /** Language, vehicle or theme is another one. */
  onChanged: () => void;
  onShowIntro: () => void;
  /** Missing where a store keeps the app up to date. */
  updates?: Updates;
}

export function ConfigScreen({ palette, dark, onChanged, onShowIntro, updates }: ConfigScreenProps) {
  return (
    <>
      <LanguageCard onChanged={onChanged} />
      <VehicleCard dark={dark} onChanged={onChanged} />
      <ThemeCard palette={palette} onChanged={onChanged} />
      <StartCard onShowIntro={onShowIntro} />
      <LocationCard />
      <AutostartCard />
      <BuildFooter />
      {updates && <UpdateCheck updates={updates} />}
    </>
  );
}

function ThemeCard({ palette, onChanged }: { palette: string; onChanged: () => void }) {
  const { open } = useNav();
  const theme = useSource(themeChoice);
  const choose = (choice: ThemeChoice) => {
    mark("theme");
    void setTheme(choice).then(onChanged);
  };
  return (
    <Card>
      <Heading title={t("drw_app_theme")} />
      <Seg
        items={[
          { key: "dark", label: t("theme_dark") },
          { key: "light", label: t("theme_light") },
          { key: "auto", label: t("theme_auto") },
        ]}
        value={theme}
        onChange={choose}
        testID="theme"
      />
      <MenuItem
        icon="palette"
        title={appearanceTitle()}
        note={themeName(palette)}
        onPress={() => open("appearance")}
        last
        testID="open-appearance"
      />
    </Card>
  );
}

/** What comes before the map when the app starts, and who is suggested in the feed. */
function StartCard({ onShowIntro }: { onShowIntro: () => void }) {
  const hasSplash = useSource(switches.splash.source);
  const hasStories = useSource(switches.stories.source);
  const suggests = !useSource(switches.sugOff.source);
  /** What the user chose here outlasts the next start, which would switch it off. */
  const keep = (name: "splash" | "stories") => (on: boolean) => {
    void switches[name].write(on);
    void switches[`${name}Pinned`].write(true);
  };
  const suggest = (on: boolean) => {
    void setSugOff(!on);
    if (on) void clearSugHidden();
  };
  return (
    <Card>
      <ToggleRow
        title={t("cfg_splash")}
        note={t("cfg_splash_hint")}
        value={hasSplash}
        onChange={keep("splash")}
        testID="splash"
      />
      <ToggleRow
        title={t("cfg_stories")}
        note={t("cfg_stories_hint")}
        value={hasStories}
        onChange={keep("stories")}
        testID="stories"
      />
      <Btn block variant="ghost" title={t("cfg_stories_view")} onPress={onShowIntro} testID="view-stories" />
      <ToggleRow
        title={t("cfg_suggest")}
        note={t("cfg_suggest_hint")}
        value={suggests}
        onChange={suggest}
        testID="suggest"
      />
    </Card>
  );
}

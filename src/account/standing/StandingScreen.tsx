// "What opens up": the step that somebody has reached, and what their points unlock for some hours.
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, ScreenState, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { type Capability, type Standing, spend } from "../api";
import { groupsOf, lockText, pointsWritten, standingNow, stateOf } from "./standing";

/**
 * Shows one loaded standing: the step and points on top, then the capabilities in their groups. A
 * purchase changes nothing here by itself; the screen follows what `standingNow` loads afterwards.
 */
export function StandingScreen() {
  const { value, error } = useLoaded(standingNow);
  const { isBusy, run } = usePress();
  // Looked at before the value, so that a failure gets its retry button and not an endless busy
  // state.
  if (error) return <ScreenState text={t("standing_err_load")} onRetry={standingNow.load} />;
  if (!value) return <ScreenState busy />;

  const { points = 0, next, stepName = "" } = value;
  // Undefined without a next step, and "" when `lockText` finds nothing missing. The line about
  // the next step is left out in both cases.
  const left = next && lockText(next.left);
  // `run` holds `isBusy` until the reload is through too. All the buy buttons get that flag, so a
  // second purchase cannot start from prices and points that are about to change.
  const unlock = async (key: string): Promise<null> => {
    // Its reply is deliberately not looked at, and the order counts: loading before the spending
    // is answered could show the old standing.
    await spend(key);
    // Only the server knows whether it opened: the answer may have been lost on its way.
    await standingNow.load();
    // No message is needed, as the reloaded cards show the outcome.
    return null;
  };
  return (
    <>
      <Txt dim testID="standing-step">
        {t("standing_step", { name: stepName })}
        {points > 0 ? ` · ${t("standing_points", { pts: pointsWritten(points) })}` : ""}
      </Txt>
      {left ? <Txt>{t("standing_next", { name: next?.name ?? "", left })}</Txt> : null}
      {groupsOf(value.caps ?? []).map(({ name, caps }) => (
        <View key={name} style={styles.group}>
          <Txt dim size={FS.sm} weight="700" role="heading">
            {name}
          </Txt>
          {caps.map((cap) => (
            <Cap
              key={cap.key}
              cap={cap}
              standing={value}
              isBusy={isBusy}
              onBuy={() => void run(() => unlock(cap.key))}
            />
          ))}
        </View>
      ))}
      <Txt size={FS.sm} dim>
        {t("standing_hint")}
      </Txt>
    </>
  );
}

interface CapProps {
  cap: Capability;
  standing: Standing;
  isBusy: boolean;
  onBuy: () => void;
}

/**
 * One capability as a card. `stateOf` settles what it shows; at most one of "soon", "open" and
 * "buy" is drawn, and with a null `control` only the name and the text remain.
 */
function Cap({ cap, standing, isBusy, onBuy }: CapProps) {
  const c = usePalette();
  const { control, canBuy, text } = stateOf(cap, standing);
  // The fading follows `cap.open`, not `control`: one that can be bought is faded as well, until
  // it is open.
  return (
    <Card style={!cap.open && styles.closed} testID={`cap-${cap.key}`}>
      <Txt weight="700">{cap.name || cap.key}</Txt>
      {text !== "" && (
        <Txt size={FS.sm} dim>
          {text}
        </Txt>
      )}
      {control === "soon" && (
        <Txt size={FS.sm} dim weight="700">
          {t("standing_soon")}
        </Txt>
      )}
      {control === "open" && (
        <View style={styles.open}>
          <Icon name="check" color={c.good} size={18} />
          <Txt size={FS.sm} weight="700" color={c.good}>
            {t("standing_open")}
          </Txt>
        </View>
      )}
      {control === "buy" && (
        <Btn
          title={t("standing_buy", { pts: pointsWritten(cap.price?.points) })}
          disabled={!canBuy || isBusy}
          onPress={onBuy}
          testID={`buy-${cap.key}`}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  group: { gap: SP.s3 },
  closed: { opacity: 0.72 },
  open: { flexDirection: "row", alignItems: "center", gap: SP.s1 },
});

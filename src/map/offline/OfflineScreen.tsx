// Areas of the map to keep on the phone: what is there, how far it has come, and what else can be had.
import { type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import * as netState from "../../core/asking/netState";
import { lang } from "../../core/language";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Btn, Card, Heading, showDialog, Txt, useIsSheetOpen } from "../../ui/kit";
import { FS, SP, TAP, usePalette } from "../../ui/theme";
import { areas, type OfflineArea } from "./catalogue";
import {
  download,
  isComplete,
  isLoading,
  isOf,
  mayStartSilently,
  mb,
  type OfflinePack,
  onChange,
  packs,
  remove,
  sizeOf,
} from "./offlinePacks";

const LOOK_EVERY_MS = 2000;
const netKind = { read: netState.readKind, onChange: netState.onKindChange };

/** Number and unit stay together wherever the text around them breaks. */
const sizeText = (bytes: number): string => mb(bytes).replace(" ", "\u00a0");

/** Read again at each opening, when the network changes, and while something downloads. */
function usePacks(isOpen: boolean, kind: string): readonly OfflinePack[] {
  const [all, setAll] = useState<readonly OfflinePack[]>([]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another network stops packs, or brings them on.
  useEffect(() => {
    const look = () => void packs().then(setAll);
    if (isOpen) look();
    // The subscription stays while the sheet is closed; only the first look waits for it to open.
    // What onChange returns ends the subscription, so it serves as the cleanup of the effect.
    return onChange(look);
  }, [isOpen, kind]);
  useEffect(() => {
    // Steps of a download do not reach onChange, so an active pack has to be looked at by time.
    // Each reading gives a new array, which runs this effect again and sets the next timer. The
    // chain ends with the first reading that shows nothing active.
    if (!all.some(({ state }) => state === "active")) return;
    const timer = setTimeout(() => void packs().then(setAll), LOOK_EVERY_MS);
    return () => clearTimeout(timer);
  }, [all]);
  return all;
}

/** Null when the server could not be asked, undefined while it is. */
function useCatalogue(isOpen: boolean, kind: string): readonly OfflineArea[] | null | undefined {
  const [all, setAll] = useState<readonly OfflineArea[] | null>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: with another network it may come.
  useEffect(() => {
    if (!isOpen) return;
    // Null becomes undefined, so an earlier failure gives way to "loading" during the new attempt.
    // A list that is already there stays on the screen meanwhile.
    setAll((now) => now ?? undefined);
    void areas(lang()).then(setAll);
  }, [isOpen, kind]);
  return all;
}

/**
 * Packs and catalogue are read independently, so what is on the phone can be seen and removed even
 * when the server cannot be asked. Both meet in AreasCard, which needs the packs to tell which
 * areas are still to be had.
 */
export function OfflineScreen() {
  const isOpen = useIsSheetOpen();
  const kind = useSource(netKind);
  const isOffline = useSource(netState) === "offline";
  const kept = usePacks(isOpen, kind);
  const catalogue = useCatalogue(isOpen, kind);
  return (
    <>
      <Card>
        <Txt size={FS.lg} weight="800" testID="offline-used">
          {t("off_used", { size: sizeOf(kept) })}
        </Txt>
        <Txt size={FS.sm} dim>
          {t("off_hint")}
        </Txt>
        {kind !== "wifi" && !isOffline && (
          <Txt size={FS.sm} dim>
            {t("off_mobile_hint")}
          </Txt>
        )}
      </Card>
      {kept.length > 0 && (
        <Card>
          <Heading title={t("off_on_phone")} />
          {kept.map((pack) => (
            <PackRow key={pack.id} pack={pack} />
          ))}
        </Card>
      )}
      <AreasCard isOpen={isOpen} catalogue={catalogue} kept={kept} />
    </>
  );
}

interface LineProps {
  title: string;
  note: string;
  isTrouble?: boolean;
  children: ReactNode;
  testID: string;
}

const Line = ({ title, note, isTrouble = false, children, testID }: LineProps) => {
  const c = usePalette();
  return (
    <View style={styles.line} testID={testID}>
      <View style={styles.texts}>
        <Txt weight="600" numberOfLines={3}>
          {title}
        </Txt>
        {note !== "" && (
          <Txt size={FS.sm} dim={!isTrouble} color={isTrouble ? c.danger : undefined}>
            {note}
          </Txt>
        )}
      </View>
      {children}
    </View>
  );
};

/**
 * The pack of a route bears the same stored name in every language, so its title comes from the
 * translations. An area without a name goes by its code.
 */
const nameOf = ({ kind, name, area }: OfflinePack): string =>
  kind === "route" ? t("off_route") : name || area;

/**
 * The order matters: a pack can be active and failed at once, and then the failure is told.
 * Whatever is neither complete, failed nor loading reads as stopped, also a pack whose state is
 * unknown.
 */
function stateOf(pack: OfflinePack): string {
  const size = sizeText(pack.gotBytes);
  if (isComplete(pack)) return size;
  if (pack.hasFailed) return t("off_failed");
  return t(isLoading(pack) ? "off_downloading" : "off_stopped", { percent: pack.percent, size });
}

function PackRow({ pack }: { pack: OfflinePack }) {
  // Nothing is updated here after the removal: remove() tells the listeners, usePacks reads again,
  // and the row goes. The title falls back to the general one because a pack with unreadable
  // metadata has neither name nor area.
  const drop = () =>
    showDialog(nameOf(pack) || t("off_title"), t("off_drop_q", { size: sizeText(pack.gotBytes) }), [
      { text: t("cancel"), style: "cancel" },
      { text: t("off_drop"), style: "destructive", onPress: () => void remove(pack.id) },
    ]);
  return (
    <Line title={nameOf(pack)} note={stateOf(pack)} isTrouble={pack.hasFailed} testID={`pack-${pack.area}`}>
      <Btn variant="danger" title={t("off_drop")} onPress={drop} testID={`drop-${pack.area}`} />
    </Line>
  );
}

interface AreasCardProps {
  isOpen: boolean;
  catalogue: readonly OfflineArea[] | null | undefined;
  kept: readonly OfflinePack[];
}

function AreasCard({ isOpen, catalogue, kept }: AreasCardProps) {
  // Code of the area whose download is being set up; until that is done every download button is
  // disabled. It ends when the pack exists, not when it is loaded: from then on the row follows
  // the packs.
  const [starting, setStarting] = useState<string | null>(null);
  const start = async (area: OfflineArea) => {
    setStarting(area.code);
    const id = await download(area);
    setStarting(null);
    if (!id) showDialog(t("off_title"), t("off_failed"));
  };
  // A pack that stopped for its size is asked about with its new estimate, not with the
  // catalogue's number. Said to take 20 MB, it stops at 42 MB; if that is 70 percent, the question
  // names 60 MB. Any other area with a known size of up to 50 MB starts at once on Wi-Fi, and the
  // rest are asked about first.
  const press = (area: OfflineArea) => {
    const { name = "" } = area;
    const begun = kept.find((pack) => pack.isTooLarge && isOf(area, pack));
    const bytes = begun?.wholeBytes ?? area.bytes ?? 0;
    // A size that nobody knows may be any.
    if (!begun && bytes > 0 && mayStartSilently(bytes)) return void start(area);
    showDialog(name, bytes > 0 ? t("off_confirm", { size: sizeText(bytes) }) : "", [
      { text: t("cancel"), style: "cancel" },
      { text: t("off_download"), onPress: () => void start(area) },
    ]);
  };
  // What stopped because it takes far more than was said is asked about at once, and again at each opening.
  const grown = kept.find(({ isTooLarge }) => isTooLarge);
  // The pack alone is not enough, since download() takes an area of the catalogue. Until the
  // catalogue has come, nothing is asked.
  const grownArea = grown && catalogue?.find((area) => isOf(area, grown));
  const ask = useEffectEvent(() => grownArea && press(grownArea));
  // The effect hangs on the catalogue's object, which stays the same while packs are read again.
  // The pack itself is a new object at each reading and would bring the dialog back each time. The
  // effect event lets press() see the latest packs without making them a dependency.
  useEffect(() => {
    if (isOpen && grownArea) ask();
  }, [isOpen, grownArea]);
  // A stopped or failed pack does not count, so its area keeps the download button, and pressing
  // that goes on with the same pack.
  const isHere = (area: OfflineArea) =>
    kept.some((pack) => isOf(area, pack) && (isComplete(pack) || isLoading(pack)));
  return (
    <Card>
      <Heading title={t("off_areas")} />
      {!catalogue?.length && (
        <Txt dim aria-live="polite">
          {t(catalogue ? "off_none" : catalogue === null ? "net_err" : "loading")}
        </Txt>
      )}
      {catalogue?.map((area) => {
        const { code, name, bytes = 0 } = area;
        return (
          <Line
            key={code}
            title={name || code}
            note={bytes > 0 ? sizeText(bytes) : ""}
            testID={`area-${code}`}
          >
            {isHere(area) ? (
              <Txt size={FS.sm} dim style={styles.have}>
                {t("off_have")}
              </Txt>
            ) : (
              <Btn
                title={t(starting === code ? "off_starting" : "off_download")}
                disabled={starting !== null}
                onPress={() => press(area)}
                testID={`download-${code}`}
              />
            )}
          </Line>
        );
      })}
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { minHeight: TAP, flexDirection: "row", alignItems: "center", gap: SP.s3 },
  texts: { flex: 1 },
  have: { flexShrink: 1, maxWidth: "45%", textAlign: "right" },
});

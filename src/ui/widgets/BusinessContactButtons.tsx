import { StyleSheet, View } from "react-native";
import type { Channel } from "../../core/contactChannels";
import { applyUtm, dialLink, mailLink, webLink } from "../../core/contactLinks";
import { type TextKey, t } from "../../i18n/engine";
import { links } from "../../platform/links";
import { Icon, type IconName } from "../icons/Icon";
import { Tap } from "../kit/Tap";
import { Txt } from "../kit/Txt";
import { FS, fitted, mix, type Palette, R, SP, TAP, usePalette, withAlpha } from "../theme";

/** How to reach a person or a business, each as they typed it. */
export type ContactSet = Readonly<Partial<Record<Channel, string | null>>>;

interface Look {
  channel: Channel;
  /** A name that is the same in every language, or the key of a text. */
  name?: string;
  textKey?: TextKey;
  icon: IconName;
  /** Without one, the accent. */
  color?: string;
  /** Null when the text names nobody. */
  link: (text: string) => string | null;
}

/** An id never holds a slash, so what does is a link, with or without its beginning. */
const idOrLink =
  (beforeId: string) =>
  (text: string): string =>
    applyUtm(text.includes("/") ? webLink(text) : beforeId + encodeURIComponent(text));

const withoutAt = (text: string): string => text.replace(/^@/, "");

const LOOKS: readonly Look[] = [
  { channel: "phone", textKey: "place_f_phone", icon: "user", color: "#34C759", link: dialLink },
  {
    channel: "whatsapp",
    name: "WhatsApp",
    icon: "message",
    color: "#25D366",
    link: (text) => applyUtm(`https://wa.me/${text.replace(/\D/g, "")}`),
  },
  {
    channel: "telegram",
    name: "Telegram",
    icon: "message",
    color: "#2AABEE",
    link: (text) =>
      idOrLink("https://telegram.me/")(withoutAt(text)).replace(
        /^https?:\/\/t\.me\//i,
        "https://telegram.me/",
      ),
  },
  // An official account's id begins with "@".
  {
    channel: "line",
    name: "LINE",
    icon: "message",
    color: "#00C300",
    link: idOrLink("https://line.me/ti/p/~"),
  },
  {
    channel: "wechat",
    name: "WeChat",
    icon: "message",
    color: "#07C160",
    link: (text) =>
      /^(?:weixin|wechat):\/\//i.test(text) ? text : idOrLink("weixin://dl/chat?username=")(text),
  },
  { channel: "email", name: "Email", icon: "file", color: "#EA4335", link: mailLink },
  {
    channel: "instagram",
    name: "Instagram",
    icon: "camera",
    color: "#E4405F",
    link: (text) => idOrLink("https://www.instagram.com/")(withoutAt(text)),
  },
  { channel: "website", textKey: "contact_site", icon: "share", link: (text) => applyUtm(webLink(text)) },
];

function waysOf(contacts: ContactSet | null | undefined) {
  return LOOKS.flatMap(({ channel, link, ...look }) => {
    const text = contacts?.[channel]?.trim();
    const address = text && link(text);
    return address ? [{ ...look, channel, address }] : [];
  });
}
/** What somebody typed may lead nowhere, such as a phone number in words. */
export const canBeReached = (contacts: ContactSet | null | undefined): boolean => waysOf(contacts).length > 0;

interface BusinessContactButtonsProps {
  contacts?: ContactSet | null;
  title?: string;
  c?: Palette;
}

/** A button for each way to reach a person or a business; nothing where there is none. */
export function BusinessContactButtons({ contacts, title, c: own }: BusinessContactButtonsProps) {
  const c = usePalette(own);
  const given = waysOf(contacts);
  if (given.length === 0) return null;
  return (
    <View style={styles.group}>
      <Txt c={c} size={FS.sm} weight="800">
        {title ?? t("contact_title")}
      </Txt>
      <View style={styles.buttons}>
        {given.map(({ channel, name, textKey, icon, color = c.accent, address }) => {
          const ground = mix(color, c.card, 0.13);
          // Bright greens cannot be read on a light ground.
          const ink = fitted(color, c.ink, [ground], LEAST_CONTRAST);
          return (
            <Tap
              key={channel}
              role="link"
              // Where no app takes it, the phone has said so itself.
              onPress={() => void links.open(address).catch(() => {})}
              testID={`contact-${channel}`}
              style={[styles.button, { backgroundColor: ground, borderColor: withAlpha(color, 0.4) }]}
            >
              <Icon name={icon} color={ink} size={16} />
              <Txt c={c} size={FS.sm} weight="700" color={ink}>
                {name ?? (textKey && t(textKey))}
              </Txt>
            </Tap>
          );
        })}
      </View>
    </View>
  );
}

const LEAST_CONTRAST = 4.5;

const styles = StyleSheet.create({
  group: { gap: SP.s2 },
  buttons: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  button: {
    minHeight: TAP,
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    paddingHorizontal: SP.s3,
    borderWidth: 1,
    borderRadius: R.md,
  },
});

// The ways to reach a person or a business, as every record names them.
import { text } from "./checked";

export const CHANNELS = [
  "phone",
  "whatsapp",
  "telegram",
  "line",
  "wechat",
  "email",
  "website",
  "instagram",
] as const;
export type Channel = (typeof CHANNELS)[number];

/** For the schema of a record that holds them. */
export const channelTexts = Object.fromEntries(CHANNELS.map((channel) => [channel, text])) as Record<
  Channel,
  typeof text
>;

/*
 * Shows a sign-in prompt to somebody who is signed out, and otherwise the form for a post. The
 * form keeps no words of its own: its parts read fields of one shared composition and write back
 * through its edit, so a draft outlives the screen. The settings button, the publish button and
 * the reason for a failure are handed up to the parent through onFooter. When the composition
 * tells that the post is out, the form closes itself.
 */
import { type ReactNode, useEffect, useLayoutEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { signedInBy } from "../../account/me";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { composeHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, ChoiceRow, Field, InSight, StatusLine, Tap, Txt, useBegin } from "../../ui/kit";
import { FS, SP, TAP, usePalette } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import { VISIBILITIES } from "../feed/api";
import { SignInFirst } from "../feed/SignInFirst";
import { Attached } from "./Attached";
import { AuthorRow, useAuthor } from "./AuthorRow";
import { ownBusiness } from "./authors";
import { BODY_MAX } from "./body";
import { type Composition, compositionOf, hasContent } from "./composition";
import { lastVisibility } from "./lastVisibility";
import { problemText } from "./problemText";
import { Tools } from "./Tools";

interface SocialPostProps {
  onFooter: (footer: ReactNode) => void;
}

/** Where the user writes a post for the feed. */
export function SocialPost({ onFooter }: SocialPostProps) {
  // If the sign-in ends in the middle of writing, the prompt takes the place of the form. The
  // draft is still there afterwards, because it lives in the composition and not in Composer.
  return useSource(signedInBy) === null ? <SignInFirst /> : <Composer onFooter={onFooter} />;
}

function Composer({ onFooter }: SocialPostProps) {
  const { close } = useNav();
  // Whoever opens the screen can hand over in whose name to begin; without that it is the user's
  // own.
  const begins = useHandoff(composeHandoff) ?? "user";
  // Chosen once for the life of the screen, so a later change of begins cannot swap the draft
  // under the words being typed.
  const [composition] = useState(() => compositionOf(begins));
  const [isChoosing, setChoosing] = useState(false);
  // Kept as one function, so that it never makes the layout effect below run again. It toggles
  // from the state it is given and so needs no fresh isChoosing.
  const [choose] = useState(() => () => setChoosing((isOpen) => !isOpen));
  const begun = useBegin(composition);
  // onPublished gives the function that ends the listening, which serves as the cleanup. By the
  // time it tells, the draft has already been emptied.
  useEffect(() => composition.onPublished(close), [composition, close]);
  // The parent gets the footer before the screen is painted. Foot reads the draft itself, so
  // typing does not hand up a new one. The parent has to pass the same onFooter between renders,
  // since a new function runs the cleanup and this effect again.
  useLayoutEffect(() => {
    onFooter(<Foot composition={composition} isChoosing={isChoosing} onChoose={choose} />);
    // Takes the footer away with the form, for instance when the sign-in prompt replaces it.
    return () => onFooter(null);
  }, [composition, isChoosing, choose, onFooter]);
  return (
    <>
      <Card>
        <AuthorRow composition={composition} isChoosing={isChoosing} onChoose={choose} />
        <Words composition={composition} />
        <Attached composition={composition} />
        <Tools composition={composition} />
        <Thread composition={composition} />
        <StatusLine {...begun} testID="post-begun" />
      </Card>
      {isChoosing && (
        <InSight when>
          <VisibilityCard composition={composition} onDone={() => setChoosing(false)} />
        </InSight>
      )}
    </>
  );
}

interface PartProps {
  composition: Composition;
}

function Words({ composition }: PartProps) {
  const text = useSource(composition, (draft) => draft.text);
  // The field is locked while the post is being sent: on success publish replaces the whole draft
  // by an empty one, and words typed meanwhile would go with it.
  const isSending = useSource(composition, (draft) => draft.isSending);
  return (
    <Field
      multiline
      value={text}
      onChange={(next) => composition.edit({ text: next })}
      editable={!isSending}
      placeholder={t("sf_compose_ph")}
      maxLength={BODY_MAX}
      testID="post-text"
    />
  );
}

/** Only a sign that the post joins those before it. */
function Thread({ composition }: PartProps) {
  const c = usePalette();
  const { name, picture } = useAuthor(useSource(composition, (draft) => draft.author));
  return (
    <View style={styles.thread}>
      <View style={styles.joint}>
        <View style={[styles.line, { backgroundColor: c.line }]} />
        <Avatar url={picture} name={name} size={22} />
      </View>
      <Txt size={FS.sm} dim>
        {t("sf_add_thread")}
      </Txt>
    </View>
  );
}

function VisibilityCard({ composition, onDone }: PartProps & { onDone: () => void }) {
  const last = useSource(lastVisibility);
  // Null means that the draft has not been touched yet, so the choice of the last post is shown as
  // the current one.
  const chosen = useSource(composition, (draft) => draft.vis) ?? last;
  return (
    <Card>
      <Txt weight="800">{t("sf_vis_title")}</Txt>
      <View role="radiogroup">
        {VISIBILITIES.map((vis) => (
          <ChoiceRow
            key={vis}
            mark="dot"
            title={t(`sf_vis_${vis}`)}
            note={t(`sf_vis_${vis}_note`)}
            on={vis === chosen}
            last={vis === VISIBILITIES.at(-1)}
            onPress={() => {
              composition.edit({ vis });
              onDone();
            }}
            testID={`post-vis-${vis}`}
          />
        ))}
      </View>
    </Card>
  );
}

interface FootProps extends PartProps {
  isChoosing: boolean;
  onChoose: () => void;
}

/** Stays in sight above the keyboard. */
function Foot({ composition, isChoosing, onChoose }: FootProps) {
  const c = usePalette();
  const { open } = useNav();
  // The whole draft is needed here, since hasContent looks at text, place and attachment together.
  const draft = useSource(composition);
  const slug = useSource(ownBusiness).value?.slug;
  const { isSending, problem, attachment } = draft;
  // A photo on its way turns the button off, a clip does not. With words and a clip that is still
  // going up, the button can be pressed, and publish answers with clip_on_its_way, which the line
  // above the buttons then explains.
  const isPhotoOnItsWay = attachment?.kind === "photo" && attachment.phase === "up";
  return (
    <>
      <StatusLine tone="danger" text={problem && problemText(problem)} testID="post-problem" />
      {problem?.error === "profile_required" && (
        <Btn icon="user" title={t("sf_profile_btn")} onPress={() => open("profilebox")} />
      )}
      <View style={styles.foot}>
        <Tap
          aria-expanded={isChoosing}
          disabled={isSending}
          onPress={onChoose}
          style={styles.settings}
          testID="post-settings"
        >
          <Icon name="sliders" color={isChoosing ? c.accent : c.muted} size={20} />
          <Txt size={FS.sm} weight="600" dim style={styles.settingsText}>
            {t("sf_pub_params")}
          </Txt>
        </Tap>
        <Btn
          variant="primary"
          title={t(isSending ? "sf_publishing" : "sf_publish")}
          disabled={isSending || isPhotoOnItsWay || !hasContent(draft)}
          onPress={() => void composition.publish(slug)}
          testID="post-publish"
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  foot: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: SP.s3 },
  settings: { minHeight: TAP, flexShrink: 1, flexDirection: "row", alignItems: "center", gap: SP.s2 },
  settingsText: { flexShrink: 1 },
  thread: { flexDirection: "row", alignItems: "flex-end", gap: SP.s3 },
  joint: { width: 42, alignItems: "center", gap: SP.s1 },
  line: { width: 2, height: SP.s3, borderRadius: 1 },
});

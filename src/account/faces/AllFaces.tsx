/*
 * Lists the person's own entry and then the other faces, and changes to the one that is touched.
 * Each touch goes through one `press`, so while a change runs the whole list is disabled.
 * `switchTo` does the change, and its result leads either to `onChanged` or to a dialog. The name
 * and the dialog are shared with the screen that makes and deletes faces.
 */
import type { ReactNode } from "react";
import { UNNAMED } from "../../core/asking/transport";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import { usePress } from "../../ui/kit";
import { showDialog } from "../../ui/kit/showDialog";
import type { FaceList, SubAccount } from "../api";
import { Face } from "./Face";
import { fullNameOf, switchTo } from "./faces";

/**
 * With neither name `fullNameOf` gives an empty string, not null, so `||` is needed for the label
 * to step in.
 */
export const nameOf = (face: SubAccount): string => fullNameOf(face) || (face.label ?? "");

/** Anything else that the server says stands there in its own words. */
const errText = errorTexts(
  { net: () => "", [UNNAMED]: () => "", full: "phone_full", login_required: "sf_err_login" },
  ({ error }) => error,
);

export const sayFailed = (error: string): void => showDialog(t("sub_err"), errText({ error }));

interface AllFacesProps {
  list: FaceList | null;
  /** Between oneself and the others. */
  children?: ReactNode;
  disabled?: boolean;
  onChanged?: (() => void) | undefined;
  /**
   * Without it no face shows a delete button. With it the face in use still has none, nor has
   * oneself.
   */
  onDelete?: (face: SubAccount) => void;
}

/** Oneself and the other faces, each to be taken with a touch. */
export function AllFaces({ list, children, disabled = false, onChanged, onDelete }: AllFacesProps) {
  const press = usePress();
  const isBusy = disabled || press.isBusy;
  const take = (target: string | null) =>
    press.run(async () => {
      // The main id counts when `target` is null: `switchTo` reads the kind of ticket from it and
      // marks it as current in the list it carries over.
      const result = await switchTo(target, list?.master_uid);
      if (result.ok) onChanged?.();
      else sayFailed(result.error);
      return null;
    });
  return (
    <>
      <Face
        title={(list?.master && fullNameOf(list.master)) || t("sub_master")}
        sub={t("sub_master")}
        avatar={list?.master?.avatar_url}
        active={list?.current_uid === list?.master_uid}
        disabled={isBusy}
        onSwitch={() => void take(null)}
        tid="face-master"
      />
      {children}
      {list?.subs?.map((face) => (
        <Face
          key={face.sub_uid}
          title={nameOf(face)}
          sub={face.handle ? `@${face.handle}` : face.label}
          avatar={face.avatar_url}
          active={face.sub_uid === list.current_uid}
          disabled={isBusy}
          onSwitch={() => void take(face.sub_uid)}
          onDelete={onDelete && (() => onDelete(face))}
          tid={`face-${face.sub_uid}`}
        />
      ))}
    </>
  );
}

import type { ReactNode } from "react";
import { UNNAMED } from "../../core/asking/transport";
import { entryOf } from "../../core/checked";
import { t } from "../../i18n/engine";
import { usePress } from "../../ui/kit";
import { showDialog } from "../../ui/kit/showDialog";
import type { FaceList, SubAccount } from "../api";
import { Face } from "./Face";
import { fullNameOf, switchTo } from "./faces";

export const nameOf = (face: SubAccount): string => fullNameOf(face) || (face.label ?? "");

/** Anything else that the server says stands there in its own words. */
const REASONS: Readonly<Record<string, () => string>> = {
  net: () => "",
  [UNNAMED]: () => "",
  full: () => t("phone_full"),
  login_required: () => t("sf_err_login"),
};

export const sayFailed = (error: string): void =>
  showDialog(t("sub_err"), entryOf(REASONS, error)?.() ?? error);

interface AllFacesProps {
  list: FaceList | null;
  /** Between oneself and the others. */
  children?: ReactNode;
  disabled?: boolean;
  onChanged?: (() => void) | undefined;
  onDelete?: (face: SubAccount) => void;
}

/** Oneself and the other faces, each to be taken with a touch. */
export function AllFaces({ list, children, disabled = false, onChanged, onDelete }: AllFacesProps) {
  const press = usePress();
  const isBusy = disabled || press.isBusy;
  const take = (target: string | null) =>
    press.run(async () => {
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

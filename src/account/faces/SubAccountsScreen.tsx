// "My faces": whoever takes one writes and is seen as that person until they come back to themselves.
import { useState } from "react";
import { isBlank } from "../../core/isBlank";
import { t } from "../../i18n/engine";
import { Btn, Card, Field, Heading, ScreenState, Txt, useLoaded, usePress } from "../../ui/kit";
import { showDialog } from "../../ui/kit/showDialog";
import { subaccountDelete } from "../api";
import { AllFaces, nameOf, sayFailed } from "./AllFaces";
import { createFace, faceList, settle } from "./faces";

export function SubAccountsScreen() {
  const { value, isLoading, isFresh } = useLoaded(faceList);
  const { isBusy, run } = usePress();
  const [label, setLabel] = useState("");
  // Only a load with nothing to show takes the whole screen. The one that `settle` starts after
  // each change leaves the list and the input field in place.
  if (isLoading && !value) return <ScreenState busy />;

  const remove = async (id: string) => {
    // When the reply was lost, a fresh list without this id counts as deleted. A plain refusal
    // from the server is reported without looking at the list.
    const error = await settle(
      await subaccountDelete(id),
      (faces) => !faces.some((face) => face.sub_uid === id),
    );
    if (error) sayFailed(error);
    return null;
  };
  const create = async () => {
    const error = await createFace(label.trim());
    // After a failure the field keeps its text. That matters when the reply was lost: pressing
    // again with the same label lets `createFace` find the face that was made after all, instead
    // of making a second one.
    if (error) sayFailed(error);
    else {
      setLabel("");
      showDialog(t("sub_new_title"), t("sub_created"));
    }
    return null;
  };
  return (
    <>
      <AllFaces
        list={value}
        disabled={isBusy}
        onDelete={(face) =>
          showDialog(t("sub_del_title"), t("sub_del_q", { name: nameOf(face) }), [
            { text: t("sub_cancel"), style: "cancel" },
            {
              text: t("sub_del"),
              style: "destructive",
              // Deleting and creating share one `run`, so `isBusy` holds back the list and the
              // create button during either.
              onPress: () => void run(() => remove(face.sub_uid)),
            },
          ])
        }
      >
        <Heading title={t("sub_title")} />
      </AllFaces>
      {!value?.subs?.length && <Txt dim>{t(isFresh ? "sub_empty" : "net_err")}</Txt>}
      <Card>
        <Txt weight="700">{t("sub_new_title")}</Txt>
        <Field
          value={label}
          onChange={setLabel}
          placeholder={t("sub_new_ph")}
          maxLength={60}
          testID="face-new"
        />
        <Btn
          block
          variant="primary"
          title={t("sub_create")}
          disabled={isBusy || isBlank(label)}
          onPress={() => void run(create)}
          testID="face-create"
        />
      </Card>
    </>
  );
}

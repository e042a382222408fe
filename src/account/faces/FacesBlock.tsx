/*
 * Offers the change of face within another screen, with a button to the screen that manages them.
 * The outer component watches `hasFaces` and mounts the inner one, which uses the loader, only
 * while that holds.
 */
import { ActivityIndicator } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Btn, Heading, useLoaded } from "../../ui/kit";
import { usePalette } from "../../ui/theme";
import { AllFaces } from "./AllFaces";
import { faceList, hasFaces } from "./faces";

interface FacesBlockProps {
  onChanged?: (() => void) | undefined;
}

/** The faces of who signed in, for those who may have some. */
export const FacesBlock = (props: FacesBlockProps) => useSource(hasFaces) && <Faces {...props} />;

function Faces({ onChanged }: FacesBlockProps) {
  const c = usePalette();
  const { open } = useNav();
  const { value, isLoading } = useLoaded(faceList);
  // Until there is a main account or a face, not even the heading with its spinner appears.
  if (!value?.master && !value?.subs?.length) return null;
  return (
    <>
      <Heading title={t("sub_title")}>{isLoading && <ActivityIndicator color={c.accent} />}</Heading>
      <AllFaces list={value} onChanged={onChanged} />
      <Btn block variant="ghost" icon="user" title={t("drw_faces")} onPress={() => open("subaccounts")} />
    </>
  );
}

/*
 * Follows the state of a paged list and draws a button that asks for its next page, with the last
 * failure written above it.
 */
import { StyleSheet, View } from "react-native";
import type { PagedList } from "../../core/screens/pages";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import { SP } from "../theme";
import { Btn } from "./Btn";
import { StatusLine } from "./StatusLine";

const textOf = errorTexts({});

interface ListMoreProps {
  /**
   * `read` and `onChange` are there for `useSource`, `more` for the button; with `unknown` rows,
   * the type of an item does not matter here.
   */
  list: Pick<PagedList<unknown>, "read" | "onChange" | "more">;
  testID?: string;
}

/** The `footer` of a `List` whose rows come in pages: the way to the next one, also after it failed to come. */
export function ListMore({ list, testID }: ListMoreProps) {
  const { hasMore, isLoadingMore, moreError } = useSource(list);
  // Once no page is left the whole footer goes, including an error that may still be set.
  if (!hasMore) return null;
  return (
    <View style={styles.more}>
      <StatusLine text={moreError && !isLoadingMore ? textOf(moreError) : null} tone="danger" center />
      <Btn
        block
        variant="ghost"
        title={t(isLoadingMore ? "loading" : "sf_more")}
        disabled={isLoadingMore}
        onPress={() => void list.more()}
        testID={testID}
      />
    </View>
  );
}

const styles = StyleSheet.create({ more: { alignSelf: "stretch", gap: SP.s2 } });

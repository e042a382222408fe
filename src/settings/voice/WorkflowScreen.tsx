// What an announcement of a new area tells, and in which order.
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { getWorkflow, sanitizeWorkflow, type WorkflowItem, workflow } from "../../guide/workflow";
import { t } from "../../i18n/engine";
import { Btn, Card, IconBtn, ScreenState, ToggleRow, Txt } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { useRead } from "../useRead";

/**
 * Replaces only the step that matches and keeps the order. Working from the steps that change
 * passes in, not from those on the screen, keeps earlier changes.
 */
const setOn = (k: WorkflowItem["k"], on: boolean) =>
  workflow.change((steps) => steps.map((step) => (step.k === k ? { k, on } : step)));

/** `by`: -1 for up, 1 for down. */
const move = (k: WorkflowItem["k"], by: number) =>
  workflow.change((steps) => {
    // Gives -1 for a step that is not in the list; there is then no step at that place, and the
    // list is returned as it is.
    const place = steps.findIndex((step) => step.k === k);
    const [step, other] = [steps[place], steps[place + by]];
    // Past either end there is no neighbour, so moving the first step up or the last one down
    // changes nothing.
    if (!step || !other) return steps;
    // Swaps the two in a new array. With steps A, B, C, moving B by -1 finds place 1 and neighbour
    // A, and gives B, A, C.
    return steps.map((each) => (each === step ? other : each === other ? step : each));
  });

export function WorkflowScreen() {
  // Until the stored order is read only the busy state is drawn, so nobody can switch or move
  // steps before that.
  const isRead = useRead(getWorkflow);
  const steps = useSource(workflow.source);
  if (!isRead) return <ScreenState busy text="" />;
  return (
    <>
      <Txt size={FS.sm}>{t("workflow_hint")}</Txt>
      {steps.map(({ k, on }, index) => {
        // Also goes into the arrows' labels, so that a screen reader can tell one step's arrows
        // from another's.
        const title = t(`wf_${k}`);
        return (
          <Card key={k} testID={`step-${k}`}>
            <ToggleRow title={title} value={on} onChange={(next) => void setOn(k, next)} testID={`on-${k}`} />
            <View style={styles.arrows}>
              <IconBtn
                icon="arrow-up"
                look="bordered"
                label={`${title}: ${t("wf_up")}`}
                disabled={index === 0}
                onPress={() => void move(k, -1)}
                testID={`up-${k}`}
              />
              <IconBtn
                icon="arrow-down"
                look="bordered"
                label={`${title}: ${t("wf_down")}`}
                disabled={index === steps.length - 1}
                onPress={() => void move(k, 1)}
                testID={`down-${k}`}
              />
            </View>
          </Card>
        );
      })}
      <Btn
        block
        variant="ghost"
        title={t("workflow_reset")}
        onPress={() => void workflow.write(sanitizeWorkflow(null))}
        testID="workflow-reset"
      />
    </>
  );
}

const styles = StyleSheet.create({ arrows: { flexDirection: "row", gap: SP.s2 } });

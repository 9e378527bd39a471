/*
 * Holds back an action until the player agrees to lose a draft.
 */
#include "ui/widgets/DraftQuestion.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "engine/ui/InputField.h"

namespace ui {

REGISTER_CLASS(DraftQuestion, "Zarn.Vorn.Ui.DraftQuestion");

void DraftQuestion::AskBefore(const engine::InputField& draft, engine::Callback<> leave) {
  // A draft of spaces alone counts as empty, so nothing is asked.
  if (engine::Trim(draft.Text()).empty()) return leave();
  m_Leave = std::move(leave);
  GetObject().SetActive(true);
}

void DraftQuestion::ThrowAway() {
  // Hides the question before the stored action runs.
  GoOnWriting();
  m_Leave.Take()();
}

void DraftQuestion::GoOnWriting() {
  GetObject().SetActive(false);
}

}  // namespace ui

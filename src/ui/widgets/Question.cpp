/*
 * Shows a question by activating its object. Agreeing closes it before OnAgree runs, so a handler
 * can ask again.
 */
#include "ui/widgets/Question.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(Question, "Zarn.Vorn.Ui.Question");

void Question::Ask() {
  GetObject().SetActive(true);
}

void Question::Agree() {
  Close();
  OnAgree();
}

void Question::Close() {
  GetObject().SetActive(false);
}

}  // namespace ui

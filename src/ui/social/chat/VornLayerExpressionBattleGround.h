#pragma once

#include "ui/social/chat/VornLayerExpression.h"

namespace ui {

// The list of expressions in a match. It is open while the screen is shown; a choice or a tap
// beside it hides the screen.
class VornLayerExpressionBattleGround : public VornLayerExpression {
 public:
  void ForGameplay() { CreateExpression(true); }
  // A character that is knocked down or busy cannot act.
  void OnSelectEmote(int32_t id) override;

  FIELDS(BASE(VornLayerExpression))
  OPERATIONS(&VornLayerExpressionBattleGround::CloseExpressionList)

 protected:
  void CloseExpressionList() override { DialogHide(); }
};

}  // namespace ui

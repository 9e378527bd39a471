#pragma once

#include "ui/social/chat/VornLayerExpression.h"

namespace ui {

// The list of expressions in a match. Choosing one, or tapping outside of the list, hides the
// screen.
class VornLayerExpressionBattleGround : public VornLayerExpression {
 public:
  void ForGameplay() { CreateExpression(true); }
  // Ignored while the character is knocked down or busy.
  void OnSelectEmote(int32_t id) override;

  FIELDS(BASE(VornLayerExpression))
  OPERATIONS(&VornLayerExpressionBattleGround::CloseExpressionList)

 protected:
  void CloseExpressionList() override { DialogHide(); }
};

}  // namespace ui

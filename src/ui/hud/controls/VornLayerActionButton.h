#pragma once

#include <utility>

#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/map/PingRecords.h"

namespace engine {
class Image;
class Label;
class Object;
}  // namespace engine

namespace net {
struct Position;
}  // namespace net

namespace ui {

class CompactPing;
class InteractiveAlphaButton;
class InteractivePureButton;

// The buttons for the backpack, the list of expressions and the ping wheel.
class VornLayerActionButton : public framework::ZarnBaseDialog {
 public:
  engine::Ref<InteractivePureButton> BackpackButton;
  engine::Ref<InteractivePureButton> ExpressionButton;
  engine::Ref<InteractiveAlphaButton> PingButton;
  // The position is always none, which means that of the local character.
  engine::Event<net::ZarnPingType, engine::Shared<net::Position>> OnPointerClickOnMap;
  engine::Callback<> OnPingTap;  // instead of holding the button

  void RegisterCallback();
  // Sets the screen of expressions, which opens its list when it is shown. Without it, the button
  // is hidden.
  void SetLayer(engine::Ref<framework::ZarnBaseDialog> chat);
  void SetOnBackpackClick(engine::Callback<> callback) { m_OnBackpackClick = std::move(callback); }

  void UpdateBackpackItemCount(int count, int capacity);
  // Applies to the backpack button.
  void SetActiveUI(bool isEnable, bool isActive);

  void OpenCompactPing();
  void CloseCompactPing();
  void OnPingClick();
  void ExpressionClick() { SetExpressionOpen(!m_IsExpressionClicked); }
  void ClearExpression() { SetExpressionOpen(false); }

  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), BackpackButton, ExpressionButton, PingButton, AlertImage,
         BackpackButtonText, m_BackpackButtonTextcolor, m_FullBackpackButtonTextcolor,
         m_CompactPing, m_ExpressionSelect)

 private:
  void SetExpressionOpen(bool isOpen);
  void OnExpressionHidden();

  engine::Ref<engine::Image> AlertImage;
  engine::Ref<engine::Label> BackpackButtonText;
  engine::Color m_BackpackButtonTextcolor = engine::Color::White;
  engine::Color m_FullBackpackButtonTextcolor = engine::Color::Red;
  engine::Ref<CompactPing> m_CompactPing;
  engine::Ref<engine::Object> m_ExpressionSelect;

  engine::Callback<> m_OnBackpackClick;
  engine::Ref<framework::ZarnBaseDialog> m_LayerChat;
  bool m_IsExpressionClicked = false;
};

}  // namespace ui

/*
 * Connects the backpack, expression and ping buttons to their callbacks and keeps the expression
 * list and the ping wheel from being open together. Opening the wheel or pressing the ping button
 * first closes the list. Whether the list is open is kept in m_IsExpressionClicked, which follows
 * the chat layer's own hide callback.
 */
#include "ui/hud/controls/VornLayerActionButton.h"

#include "engine/core/Object.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/position/Position.h"
#include "ui/hud/map/CompactPing.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractiveAlphaButton.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

using engine::Format;
using engine::Ref;
using engine::Vector2;

REGISTER_CLASS(VornLayerActionButton, "Zarn.Vorn.Layer.BattleGround.VornLayerActionButton");

void VornLayerActionButton::RegisterCallback() {
  PingButton->SetOnPointerDown({this, &VornLayerActionButton::OnPingClick});
  BackpackButton->SetOnPointerUp([this] { m_OnBackpackClick(); });
  ExpressionButton->SetOnPointerUp({this, &VornLayerActionButton::ExpressionClick});
  m_CompactPing->OnTap = [this] { OnPingTap(); };
  m_CompactPing->OnPingSelect = [this](net::ZarnPingType type, Vector2) {
    // A selection of None sends no ping.
    if (type != net::ZarnPingType::None) OnPointerClickOnMap(type, nullptr);
  };
}

void VornLayerActionButton::SetLayer(Ref<framework::ZarnBaseDialog> chat) {
  m_LayerChat = chat;
  SetShown(ExpressionButton, bool(chat));
  // The layer can also be hidden from elsewhere, and the button must then lose its selected look
  // too.
  if (chat) chat->OnHide = {this, &VornLayerActionButton::OnExpressionHidden};
}

void VornLayerActionButton::UpdateBackpackItemCount(int count, int capacity) {
  // A count above the capacity, such as 21 of 20, is full as well.
  const bool isFull = count >= capacity;
  BackpackButtonText->Text = Format("{0}/{1}", count, capacity);
  BackpackButtonText->Color = isFull ? m_FullBackpackButtonTextcolor : m_BackpackButtonTextcolor;
  SetShown(AlertImage, isFull);
}

void VornLayerActionButton::SetActiveUI(bool isEnable, bool isActive) {
  BackpackButton->SetInteractable(isEnable);
  SetShown(BackpackButton, isActive);
}

void VornLayerActionButton::OpenCompactPing() {
  ClearExpression();
  m_CompactPing->OpenCompactPing();
}

void VornLayerActionButton::CloseCompactPing() {
  m_CompactPing->CloseCompactPing();
}

void VornLayerActionButton::OnPingClick() {
  if (!m_CompactPing->IsActivePingPanel()) ClearExpression();
}

// The list is a separate dialog, so it is closed along with this one.
void VornLayerActionButton::DialogHide() {
  ClearExpression();
  ZarnBaseDialog::DialogHide();
}

// Does nothing without a layer, so ClearExpression may be called before SetLayer. Closing only
// hides the layer and leaves the flag and the selection mark to OnExpressionHidden.
void VornLayerActionButton::SetExpressionOpen(bool isOpen) {
  if (!m_LayerChat) return;
  if (!isOpen) return m_LayerChat->DialogHide();
  m_LayerChat->DialogShow();
  m_IsExpressionClicked = true;
  SetShown(m_ExpressionSelect, true);
}

void VornLayerActionButton::OnExpressionHidden() {
  m_IsExpressionClicked = false;
  SetShown(m_ExpressionSelect, false);
}

}  // namespace ui

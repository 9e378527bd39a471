/*
 * Fills one line of news with its pictures and text and starts its countdown, whose end is passed
 * on through DestroyCallback.
 */
#include "ui/common/PopupObject.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/InteractiveCountDownButton.h"

namespace ui {

REGISTER_CLASS(PopupObject, "Zarn.Vorn.Layer.PopupObject");

void PopupObject::SetContent(const engine::Shared<engine::Sprite>& playerIcon,
                             const engine::Shared<engine::Sprite>& targetIcon,
                             const std::string& objective) {
  m_PlayerIcon->Sprite = playerIcon;
  m_TargetIcon->Sprite = targetIcon;
  // Both cases must be set, because a pooled object still has the state of its previous use.
  player->SetActive(bool(playerIcon));
  target->SetActive(bool(targetIcon));
  m_Objective->Text = objective.empty() ? "" : data::LocalizeSystem::Get(objective);
  // The callback is set before the countdown starts, so its end cannot be missed.
  m_Countdown->CountdownsCallback = {this, &PopupObject::CountDownCallback};
  m_Countdown->Count();
}

void PopupObject::SetColor(const engine::Color& color) {
  m_Objective->Color = color;
}

}  // namespace ui

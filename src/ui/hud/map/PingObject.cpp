/*
 * Turns clicks on a row of buttons into calls with the button's index and drives one cooldown for
 * all of them. The receiver of the choice has to start the cooldown by calling Cooldown; from then
 * on OnUpdate advances the items until none is still running.
 */
#include "ui/hud/map/PingObject.h"

#include <algorithm>
#include <utility>

#include "data/config/GameConfigModel.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/widgets/buttons/InteractiveCooldownButton.h"

namespace ui {

REGISTER_CLASS(PingObject, "Zarn.Vorn.Widget.PingObject");

void PingObject::OnStart() {
  for (const auto& icon : m_Icons) icon->AlphaThreshold = m_AlphaHit;
  for (const auto& item : m_CooldownItems) item->SetDefault(0, false);
  for (int index = 0; const auto& button : m_ItemButtons) {
    button->OnClick.Add(this, [this, index] {
      if (!m_UseDragPointer && !IsCooldown) ChoosePingCallback(index);
      // Sent for each click, even one that the cooldown or the drag mode kept from the callback.
      OnPingClicked();
    });
    ++index;
  }
}

void PingObject::OnUpdate() {
  if (!IsCooldown) return;
  const double now = engine::Time::Now();
  // The clock difference covers the whole time since the last update, so a gap without updates is
  // made up in one step.
  UpdateCooldown(data::GameConfigModel::I().Cooldown *
                 float(now - std::exchange(m_UpdatedAt, now)));
  IsCooldown =
      std::ranges::any_of(m_CooldownItems, [](const auto& item) { return !item->IsUpdateDone; });
}

void PingObject::Cooldown() {
  IsCooldown = true;
  m_UpdatedAt = engine::Time::Now();
  for (const auto& item : m_CooldownItems) {
    item->IsUpdateDone = false;
    item->SetDefault(0, true);
  }
}

void PingObject::UpdateCooldown(float step) {
  for (const auto& item : m_CooldownItems) item->UpdateCooldown(step, false);
}

}  // namespace ui

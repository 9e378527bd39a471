/*
 * Looks through the current touches on each update and answers those that have just begun. The
 * settings decide separately about the ripple, which borrows a hidden object from a fixed set, and
 * the vibration, which also needs a usable control under the finger.
 */
#include "ui/common/TouchFeedback.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Selectable.h"
#include "framework/cache/VornSettingLocalCache.h"

namespace ui {
namespace {

bool IsOnControl(engine::Vector2 point) {
  const auto hit = engine::Pointers::Current().FindHit(point);
  // The touch may hit a picture or label inside a button, so the parents are searched too.
  const auto control = hit ? hit->GetComponentInParent<engine::Selectable>() : nullptr;
  return control && control->CanInteract();
}

}  // namespace

REGISTER_CLASS(TouchFeedback, "Zarn.Vorn.Ui.TouchFeedback");

void TouchFeedback::OnUpdate() {
  for (const engine::Touch& touch : engine::Input::Current().Touches()) {
    const auto* settings =
        touch.Phase == engine::TouchPhase::Began ? framework::Settings() : nullptr;
    if (settings == nullptr) continue;
    if (settings->Data.TurnOnTouchEffect) StartRoutine(Ripple(touch.Position));
    if (settings->Data.TurnOnHepticFeedback && IsOnControl(touch.Position)) {
      engine::Device::Vibrate(m_VibrationMilliseconds);
    }
  }
}

engine::Routine TouchFeedback::Ripple(engine::Vector2 point) {
  const auto free =
      std::ranges::find_if(m_Ripples, [](const auto& each) { return !each->IsActive(); });
  // If all ripples are in use, this touch gets none.
  if (free == m_Ripples.end()) co_return;
  const engine::Ref<engine::Object> ripple = *free;
  ripple->SetPosition({point.x, point.y, 0});
  // Being active also marks the ripple as taken until the wait is over.
  ripple->SetActive(true);
  co_await engine::Seconds(m_RippleSeconds);
  ripple->SetActive(false);
}

}  // namespace ui

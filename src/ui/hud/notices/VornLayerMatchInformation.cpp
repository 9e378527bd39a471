/*
 * Fills the match bar from values pushed by its owner, and refreshes the clock, battery and
 * latency by itself once a second. The clock is not a counter: only its start time is stored, and
 * OnUpdate derives the elapsed seconds from it. Init has to run before the buttons react.
 */
#include "ui/hud/notices/VornLayerMatchInformation.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>
#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "ui/hud/notices/DeviceStatusUI.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/bars/TextUI.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

using engine::Format;
using engine::Time;
using engine::ToText;

REGISTER_CLASS(VornLayerMatchInformation, "Zarn.Vorn.Layer.BattleGround.VornLayerMatchInformation");

void VornLayerMatchInformation::Init() {
  SetMatchTimeStart(false);
  m_KillCountUI->SetActiveUI(!battle::IsObserving());  // their panel counts for each player
  // The lambda looks the callback up at the moment of the click, so it may be set or replaced
  // after Init.
  m_MenuButton->SetOnPointerUp([this] { OnClickMenu(); });
  m_SkillInfoButton->SetOnPointerUp([this] { OnClickSkillInfo(); });
}

void VornLayerMatchInformation::SetActiveGameSessionInformation(bool isActive) {
  SetShown(m_Session, isActive);
}

void VornLayerMatchInformation::SetLatencyFunction(std::function<float()> function) {
  m_ConnectionUI->PingFunction = std::move(function);
}

void VornLayerMatchInformation::SetSurvivorCount(int count) {
  m_SurvivorText->Text = ToText(count);
}

void VornLayerMatchInformation::SetMaxSurvivorCount(int count) {
  m_MaxSurvivorText->Text = Format("/{0}", count);
}

void VornLayerMatchInformation::SetKillCount(int count) {
  m_KillCountUI->SetText(count);
}

void VornLayerMatchInformation::ResetScore() {
  SetSurvivorCount(0);
  SetKillCount(0);
}

bool VornLayerMatchInformation::IsActiveMatchTimeUI() const {
  return m_MatchTimeUI->ActiveUI();
}

void VornLayerMatchInformation::SetActiveMatchTimeUI(bool isActive) {
  m_MatchTimeUI->SetActiveUI(isActive);
}

void VornLayerMatchInformation::SetMatchTimeStart(bool isStarted) {
  // Starting a running clock again changes nothing, so the first start time is kept.
  if (isStarted != IsMatchTimeStart())
    m_StartTime = isStarted ? std::optional(Time::Now()) : std::nullopt;
}

void VornLayerMatchInformation::SetMatchTime(float seconds) {
  // A message can be late, but never early.
  m_StartTime = std::min(m_StartTime.value_or(INFINITY), Time::Now() - seconds);
}

void VornLayerMatchInformation::OnUpdate() {
  const int second = int(Time::Now() - m_StartTime.value_or(0));
  // Stores the new second and compares the old one in a single step, so the rest runs only when
  // the second changes.
  if (std::exchange(m_ShownSecond, second) == second) return;
  SetShown(m_SkillInfoButton, bool(OnClickSkillInfo));
  m_BatteryUI->UpdateBattery();
  m_ConnectionUI->UpdateLatency();
  // 125 seconds become "02:05". While the clock is stopped, the text stays as it was.
  if (m_StartTime) m_MatchTimeUI->SetText(Format("{0:00}:{1:00}", second / 60, second % 60));
}

}  // namespace ui

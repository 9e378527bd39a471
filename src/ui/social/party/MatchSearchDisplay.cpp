/*
 * Shows either the time since m_Moment or the time left until it. Enter sets phase and moment
 * together, and OnUpdate derives the text from them.
 */
#include "ui/social/party/MatchSearchDisplay.h"

#include <algorithm>
#include <cmath>

#include "data/localize/LocalizeSystem.h"
#include "engine/animation/Tween.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"

namespace ui {

REGISTER_CLASS(MatchSearchDisplay, "Zarn.Vorn.Layer.MatchSearchDisplay");

void MatchSearchDisplay::OnUpdate() {
  if (m_Phase == Phase::Idle) return;
  const double since = engine::Time::Now() - m_Moment;
  // With 4.2 seconds left, since is -4.2 and the countdown shows 5. It stops at 1.
  const int seconds = m_Phase == Phase::Finding ? int(since) : std::max(1, int(std::ceil(-since)));
  // The text is written, and the countdown number animated, only when the second changes.
  if (std::exchange(m_ShownSeconds, seconds) == seconds) return;
  if (m_Phase == Phase::Finding) {
    const std::string format =
        data::LocalizeSystem::Get("ELAPSED_TIME", "Elapsed time {0:00} : {1:00}");
    // 125 seconds give 2 and 5.
    m_TimeText->Text = engine::Format(format, seconds / 60, seconds % 60);
  } else {
    m_TimeCountText->Text = std::to_string(seconds);
    m_TimeCountText->GetObject().SetLocalScale(engine::Vector3::One * 1.5F);
    engine::Tween::Scale(&m_TimeCountText->GetObject(), engine::Vector3::One, 0.3F);
  }
}

void MatchSearchDisplay::Enter(Phase phase, float secondsAhead) {
  m_Phase = phase;
  m_Moment = engine::Time::Now() + secondsAhead;
  // No shown value is -1, so the call of OnUpdate below writes the text at once.
  m_ShownSeconds = -1;
  m_FindingMatchRoot->SetActive(phase == Phase::Finding);
  m_StartingMatchRoot->SetActive(phase == Phase::Found);
  OnUpdate();
}

}  // namespace ui

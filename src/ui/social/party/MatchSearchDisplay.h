#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Label;
}

namespace ui {

// Shows how long the search for a match has lasted, and then the countdown to the match. Both use
// the clock, so they are right even if the panel was hidden.
class MatchSearchDisplay : public engine::Component {
 public:
  enum class Phase { Idle, Finding, Found };

  Phase GetPhase() const { return m_Phase; }
  void ShowNothing() { Enter(Phase::Idle, 0); }
  void ShowSearch() { Enter(Phase::Finding, 0); }
  void ShowCountdown(float seconds) { Enter(Phase::Found, seconds); }

  void OnUpdate() override;

  FIELDS(m_FindingMatchRoot, m_StartingMatchRoot, m_TimeText, m_TimeCountText)

 private:
  void Enter(Phase phase, float secondsAhead);

  engine::Ref<engine::Object> m_FindingMatchRoot;
  engine::Ref<engine::Object> m_StartingMatchRoot;
  engine::Ref<engine::Label> m_TimeText;
  engine::Ref<engine::Label> m_TimeCountText;
  Phase m_Phase = Phase::Idle;
  double m_Moment = 0;  // start of the search, or end of the countdown
  int m_ShownSeconds = -1;
};

}  // namespace ui

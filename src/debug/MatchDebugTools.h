#pragma once

#include "debug/DebugingToolGui.h"
#include "debug/VornFPSAndPingTracker.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"

namespace battleground {
class VornControllerBattleGround;
}  // namespace battleground

namespace engine {
class InputField;
}  // namespace engine

namespace debug {

// Joins the testers' tools to a match: the console, which the back quote key opens, a line in the
// log on how smoothly the match ran, and the button that lets a bot play the own character.
// Production has only the button, which follows its own setting.
class MatchDebugTools : public engine::Component {
 public:
  void OnUpdate() override;
  void OnDestroy() override;
  void SubmitLine();

  FIELDS(m_Controller, m_Console, m_Speed, m_Line)
  OPERATIONS(&MatchDebugTools::SubmitLine)

 private:
  void ShowConsole(bool isShown);
  void OfferAutoPlay();
  void ReportSpeed() const;

  engine::Ref<battleground::VornControllerBattleGround> m_Controller;
  engine::Ref<DebugingToolGui> m_Console;
  engine::Ref<VornFPSAndPingTracker> m_Speed;
  engine::Ref<engine::InputField> m_Line;
  bool m_HasBegun = false;
};

}  // namespace debug

#pragma once

#include "debug/DebugingToolGui.h"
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

class DebugingToolGui;

// Joins the testers' tools to a match: the console, which the back quote key opens, and the button
// that lets a bot play the own character. Production has no console, and the button follows its own
// setting.
class MatchDebugTools : public engine::Component {
 public:
  void OnUpdate() override;
  void OnDestroy() override;
  void SubmitLine();

  FIELDS(m_Controller, m_Console, m_Line)
  OPERATIONS(&MatchDebugTools::SubmitLine)

 private:
  void ShowConsole(bool isShown);
  void OfferAutoPlay();

  engine::Ref<battleground::VornControllerBattleGround> m_Controller;
  engine::Ref<DebugingToolGui> m_Console;
  engine::Ref<engine::InputField> m_Line;
  bool m_HasOfferedAutoPlay = false;
};

}  // namespace debug

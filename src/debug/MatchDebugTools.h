#pragma once

#include "debug/DebugingToolGui.h"
#include "debug/VornFPSAndPingTracker.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace battleground {
class VornControllerBattleGround;
}  // namespace battleground

namespace engine {
class InputField;
}  // namespace engine

namespace net {
struct DebugingToolResponse;
}  // namespace net

namespace debug {

// Adds the testers' tools to a match: the console, which the Tab key opens if the server accepts
// cheats, a log line about the frame rate, and the button that lets a bot play the local character.
// In production, there is only the button, which has a setting of its own.
class MatchDebugTools : public engine::Component {
 public:
  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;
  void SubmitLine();

  FIELDS(m_Controller, m_Console, m_Speed, m_Line)
  OPERATIONS(&MatchDebugTools::SubmitLine)

 private:
  void OnDebugingToolResponse(const engine::Shared<net::DebugingToolResponse>& greeting);
  void ShowConsole(bool isShown);
  void OfferAutoPlay();
  void ReportSpeed() const;

  engine::Ref<battleground::VornControllerBattleGround> m_Controller;
  engine::Ref<DebugingToolGui> m_Console;
  engine::Ref<VornFPSAndPingTracker> m_Speed;
  engine::Ref<engine::InputField> m_Line;
  bool m_HasBegun = false;
  bool m_MayCheat = false;
};

}  // namespace debug

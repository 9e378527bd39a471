#pragma once

#include <functional>
#include <string>

#include "data/cache/VornUserCache.h"
#include "debug/DebugCommand.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/FeatureManagers.h"

namespace debug {

// The testers' command line to the battle server. Does nothing in production.
class DebugingToolGui : public engine::Component {
 public:
  std::string InputString;
  bool OpenDebugTool = false;
  engine::Ref<net::DebugingTool::Manager> DebugingToolManager;
  DebugCommandWorld World;  // The match fills this before each command.
  FIELDS(InputString, OpenDebugTool)
  OPERATIONS(&DebugingToolGui::SendCommand)

  // Whether actors write down every hit.
  static bool& DebugToolLog();
  // Sends what was typed, if it is a command, and empties the line.
  void SendCommand();
};

// Lets the local player's character play by itself, with a button to switch that. The bots' side
// stands in the callbacks, which the match fills.
class DebugingAutoPlay : public framework::ZarnSingleton<DebugingAutoPlay> {
 public:
  using AutoUseSkill = std::function<void(uint8_t skillSlot, data::ActorRef target)>;
  std::function<void(data::ActorRef character, AutoUseSkill onAutoUseSkill)> RegisterBot;
  std::function<void(bool isClient)> StartBot;
  std::function<void()> StopBot;

  bool IsAutoPlay() const { return m_IsAutoPlay; }
  const char* GetTextButton() const { return m_IsAutoPlay ? "AUTO PLAY" : "OFF AUTO"; }
  void RegisAutoPlay(AutoUseSkill onAutoUseSkill);
  void SwitchAuto(bool isAuto);

  void OnGui() override;

 private:
  bool m_IsAutoPlay = false;
  bool m_IsRegister = false;
};

}  // namespace debug

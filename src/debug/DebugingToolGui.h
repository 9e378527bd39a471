#pragma once

#include <functional>
#include <string>

#include "data/cache/VornUserCache.h"
#include "debug/DebugCommand.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/FeatureManagers.h"

namespace debug {

// The console from which testers send commands to the battle server. It does nothing in production.
class DebugingToolGui : public engine::Component {
 public:
  std::string InputString;
  bool OpenDebugTool = false;
  engine::Ref<net::DebugingTool::Manager> DebugingToolManager;
  DebugCommandWorld World;  // The match fills this before each command.
  FIELDS(InputString, OpenDebugTool)
  OPERATIONS(&DebugingToolGui::SendCommand)

  // Whether actors log every hit.
  static bool& DebugToolLog();
  // Sends the line if it is a valid command, and clears it.
  void SendCommand();
};

// Lets the local player's character play by itself, and shows a button to turn that on and off. The
// match sets the callbacks that control the bot.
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

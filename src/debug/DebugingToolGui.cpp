/*
 * Sends console lines as requests, and switches a bot for the local character on and off. Both
 * classes rely on members set from outside: World and DebugingToolManager before SendCommand, and
 * RegisterBot before RegisAutoPlay.
 */
#include "debug/DebugingToolGui.h"

#include "battle/actors/combat/CombatSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Gui.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/protocol/MessageIds.h"
#include "net/transport/Channels.h"

namespace debug {

REGISTER_CLASS(DebugingToolGui, "Zarn.Vorn.Debug.DebugingToolGui");
REGISTER_CLASS(DebugingAutoPlay, "Zarn.Vorn.Debug.DebugingAutoPlay");

bool& DebugingToolGui::DebugToolLog() {
  return battle::CombatSystem::I().IsLoggingHits;
}

void DebugingToolGui::SendCommand() {
  // Emptied before any check, so a refused line disappears too.
  const std::string line = std::exchange(InputString, "");
  if (framework::IsProduction()) return;
  if (const engine::Shared<net::DebugingToolRequest> request = ParseDebugCommand(line, World)) {
    DebugingToolManager->SendData(net::DebugingTool::MessageId::DebugingToolRequest, *request,
                                  net::BattleChannel);
  }
}

void DebugingAutoPlay::RegisAutoPlay(AutoUseSkill onAutoUseSkill) {
  if (RegisterBot) RegisterBot(data::UserCache()->CurrentCharacter, std::move(onAutoUseSkill));
  // From now on OnGui draws the button.
  m_IsRegister = true;
}

void DebugingAutoPlay::SwitchAuto(bool isAuto) {
  if (isAuto && StartBot) StartBot(true);
  if (!isAuto && StopBot) StopBot();
}

void DebugingAutoPlay::OnGui() {
  // Until registration, the first condition keeps the button from being drawn at all.
  if (!m_IsRegister || !engine::Gui::Current().Button({50, 500, 300, 100}, GetTextButton())) return;
  m_IsAutoPlay = !m_IsAutoPlay;
  SwitchAuto(m_IsAutoPlay);
}

}  // namespace debug

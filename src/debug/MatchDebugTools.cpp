/*
 * Connects the testers' tools to a running match. OnStart subscribes to the server's offer, which
 * unlocks the console, and OnUpdate waits for the login, handles the console and sets up the rest
 * once. A submitted line goes to DebugingToolGui together with a fresh description of the selected
 * actor. OnDestroy logs the measured speed and removes the bot.
 */
#include "debug/MatchDebugTools.h"

#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/BattleLink.h"
#include "battle/client/aiming/SkillAiming.h"
#include "battle/server/bots/VornBotManager.h"
#include "battle/world/movement/NavigationSystem.h"
#include "battleground/MatchSession.h"
#include "battleground/MatchView.h"
#include "battleground/VornControllerBattleGround.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "debug/DebugCommand.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"
#include "engine/reflect/Shared.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/InputField.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/gameplay/DebuggingToolRecords.h"
#include "net/transport/Channels.h"
#include "presentation/map/VornPlayzoneSystemClient.h"

namespace debug {

using battle::CombatSystem;
using battle::server::VornBotManager;
using framework::ZarnFramework;

REGISTER_CLASS(MatchDebugTools, "Zarn.Vorn.Debug.MatchDebugTools");

namespace {

// Compares the id as decimal text, so "12" finds row 12 but "012" does not. The result is the name
// in either case, because the request carries a name.
std::optional<std::string> FindMonster(std::string_view idOrName) {
  for (const auto& [id, row] : data::Tables().GetMasterDataDict<data::CharacterMonster>()) {
    if (std::to_string(id) == idOrName || engine::ToLower(row->Name) == engine::ToLower(idOrName))
      return row->Name;
  }
  return std::nullopt;
}

bool IsWeapon(int32_t itemId) {
  const auto rows = data::Tables().GetMasterDataDict<data::Equipment>();
  // Contains comes first, so that only an existing row is looked up.
  return rows.Contains(itemId) && rows[itemId]->SubType == net::EquipmentSubType::Weapon;
}

battle::client::SkillAiming& Aiming() {
  return *ZarnFramework::GetSystem<battle::client::SkillAiming>();
}

// Built anew for each submitted line, since the selection can change between two commands. Without
// a selected actor the type stays empty, and "killtarget" is refused.
DebugCommandWorld DescribeMatch() {
  DebugCommandWorld world{.FindMonster = FindMonster, .IsWeapon = IsWeapon};
  if (const battle::VornActorBase* selected = Aiming().Targets().SelectedActor()) {
    world.SelectedUid = selected->UID();
    world.SelectedType = selected->ActorType();
  }
  return world;
}

void SetAutoPlay(bool isOn) {
  ZarnFramework::GetSystem<battle::NavigationSystem>()->IsAutoPlay = isOn;
}

}  // namespace

void MatchDebugTools::OnStart() {
  const auto server = battle::client::ClientModule()->GetManager<net::DebugingTool::Manager>();
  if (!server) return;  // in production
  server->SetCallBack(net::DebugingTool::MessageId::DebugingToolResponse, this,
                      &MatchDebugTools::OnDebugingToolResponse);
}

void MatchDebugTools::OnDebugingToolResponse(const engine::Shared<net::DebugingToolResponse>&) {
  m_MayCheat = true;
}

void MatchDebugTools::OnUpdate() {
  const battleground::MatchSession* session = m_Controller->Session();
  // Until the login is complete, nothing below runs and m_HasBegun stays false, so the setup is
  // simply tried again at the next update.
  if (session == nullptr || !session->State.m_IsLoggedIn) return;
  if (m_MayCheat && engine::Input::Current().WentDown(engine::Key::Tab))
    ShowConsole(!m_Console->OpenDebugTool);
  // Escape ends the typing, and so does a tap beside the line.
  if (m_Console->OpenDebugTool && !m_Line->IsEditing()) ShowConsole(false);
  // The exchange returns the old value: false the first time, which lets the setup run, and true
  // at every later update.
  if (std::exchange(m_HasBegun, true)) return;
  OfferAutoPlay();
  if (!framework::IsProduction())
    m_Speed->StartTracking(1, battle::client::ClientModule(), net::BattleChannel);
}

void MatchDebugTools::ReportSpeed() const {
  // There is nothing to report if tracking never took a sample, as in production, where it is not
  // started.
  if (!m_Speed || m_Speed->SampleCount == 0) return;
  // The third value is printed first: 30, 60 and 55 read as "55 (30 to 60)".
  const auto [leastFps, mostFps, fps] = m_Speed->Fps;
  const auto [leastPing, mostPing, ping] = m_Speed->Ping;
  engine::LogMessage(engine::Format(
      "The match ran with {0:0} ({1:0} to {2:0}) frames a second and a ping of {3:0} ({4:0} to "
      "{5:0}) ms",
      fps, leastFps, mostFps, ping, leastPing, mostPing));
}

void MatchDebugTools::ShowConsole(bool isShown) {
  m_Console->OpenDebugTool = isShown;
  m_Line->GetObject().SetActive(isShown);
  m_Line->Clear();
  // An open console whose line is not being edited is closed by OnUpdate, so editing has to begin
  // right here.
  if (isShown) m_Line->BeginEdit();
}

void MatchDebugTools::SubmitLine() {
  // The text must be copied before ShowConsole clears the line at the end.
  m_Console->InputString = m_Line->Text();
  m_Console->World = DescribeMatch();
  m_Console->DebugingToolManager =
      battle::client::ClientModule()->GetManager<net::DebugingTool::Manager>();
  // SendCommand uses the text, the world and the manager, so all three are set before it.
  m_Console->SendCommand();
  ShowConsole(false);
}

void MatchDebugTools::OfferAutoPlay() {
  if (!data::GameConfigModel::I().IsEnableDebugAutoPlay) return;
  // The bot manager has to hear when the zone starts to shrink.
  m_Controller->Session()->View.PlayZone().OnStartShirnk.Add(&VornBotManager::I(),
                                                             &VornBotManager::SetConditionSafeZone);

  DebugingAutoPlay& button = DebugingAutoPlay::I();
  button.RegisterBot = [](data::ActorRef character, DebugingAutoPlay::AutoUseSkill useSkill) {
    VornBotManager::I().RegisterBot(*character.As<battle::VornActorCharacter>());
    VornBotManager::I().OnAutoUseSkill = [useSkill](uint8_t index, battle::ActorRef target) {
      useSkill(index, target);
    };
  };
  button.StartBot = [](bool isClient) {
    // The navigation flag is set before the bot starts, and StopBot undoes the two steps in
    // reverse order.
    SetAutoPlay(true);
    VornBotManager::I().StartBot(isClient);
  };
  button.StopBot = [] {
    VornBotManager::I().StopBot();
    SetAutoPlay(false);
  };
  // RegisAutoPlay calls RegisterBot at once, so the callbacks above must already be set. The
  // function passed here plays a skill for the bot in three steps: start, aim, use. The aim must
  // be on the target before the use.
  button.RegisAutoPlay([](uint8_t index, data::ActorRef target) {
    CombatSystem::I().OnSkillStart(index, 1, false, {});
    Aiming().AimAt(target.As<battle::VornActorBase>());
    CombatSystem::I().OnSkillUse(index, 1, nullptr);
  });
}

void MatchDebugTools::OnDestroy() {
  ReportSpeed();
  // Without a button, OfferAutoPlay did not set anything up, and there is nothing to undo.
  const auto button = DebugingAutoPlay::Existing();
  if (!button) return;
  // The navigation system and the bot manager may already be gone when the match is torn down, so
  // each is checked first.
  if (const auto navigation = ZarnFramework::GetSystem<battle::NavigationSystem>())
    navigation->IsAutoPlay = false;
  if (const auto bots = VornBotManager::Existing()) bots->GetObject().Destroy();
  button->GetObject().Destroy();
}

}  // namespace debug

#include "tutorial/offline/OfflineSession.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battleground/MatchView.h"
#include "battleground/VornControllerBattleGround.h"
#include "data/cache/VornUserCache.h"
#include "data/tables/MapTables.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "framework/sound/SoundManager.h"
#include "presentation/spawns/SpawnViews.h"
#include "ui/hud/notices/VornLayerMatchInformation.h"
#include "ui/hud/party/VornLayerPartyInfo.h"

namespace tutorial {

using namespace battleground;
using battle::CombatSystem;
using battle::client::VornSpawnManager;
using engine::Routine;
using net::MatchTimeState;

std::unique_ptr<OfflineSession> OfflineSession::Begin(MatchView& view) {
  framework::ZarnFrameWorkStatic::Current().IsStandalone = true;
  data::VornUserCache& cache = *data::UserCache();
  // Before the first visit to the hall, only the login has told who plays.
  const auto& account = cache.CurrentCharacterFullData();
  const bool isKnown = account && account->Data->UserId == cache.UserId();
  const auto user = isKnown ? account->Data : cache.UserDataDict.At(cache.UserId());
  cache.ClearInGameInfo();
  cache.SetFullDetail(nullptr);
  cache.TimeState = MatchTimeState::MatchStart;
  battle::InventoryHelper::PlayerLevelUp(1);
  presentation::SpawnViews::Attach(VornSpawnManager::I());
  VornSpawnManager::I().StopWork(false);
  CombatSystem::I().IsZeroCooldown = false;
  CombatSystem::I().IsOnBattle = true;
  view.Prepare();
  return std::unique_ptr<OfflineSession>(new OfflineSession(view, user));
}

OfflineSession::OfflineSession(MatchView& view, engine::Shared<net::UserData> user)
    : View(view),
      Controls(Visibility, view.CameraFollower()),
      Map(Visibility, view),
      Notices(Visibility, view),
      Party(Visibility),
      Clock(Visibility, view.PlayZone()),
      Characters(view, Controls, Map, Notices, Party),
      Commands(view, Inventory, Controls, Characters),
      m_User(std::move(user)) {
  battle::PlayerCommands::Current() = &Commands;
  Characters.OnFollowed.Add(&Menu, &MenuHud::Follow);
  Characters.OnFollowed.Add(&Items, &ItemsHud::Follow);
  Characters.OnLoaded.Add(this, [](battle::VornActorCharacter& actor) { actor.IsLanded = true; });
  Items.OnToast.Add(&Notices, &NoticesHud::Toast);
  Items.OnChatLog.Add(&Notices, &NoticesHud::OnChatLog);
  Controls.OnBackpackClick.Add(&Items, &ItemsHud::OpenBackpack);
  m_Wearing.OnWornChanged.Add(&Map, &MapHud::SetActiveRelicIndicator);
  Inventory.OnChanged.Add(this, [this] {
    Controls.UpdateBackpackItemCount(Inventory.BackpackItemList.Count(), Inventory.Capacity());
  });

  Notices.AddTints(Screens);
  Controls.AddScreens(Screens);
  Party.AddScreens(Screens);
  Clock.AddScreens(Screens);
  Map.AddScreens(Screens);
  Notices.AddScreens(Screens);
  Menu.AddScreens(Screens);
  Items.AddScreens(Screens);
}

Routine OfflineSession::Load(std::string mapAsset, int32_t size, std::vector<int32_t> weaponIds) {
  co_await Screens.UntilReady();
  const auto row = engine::New<data::WorldMap>();
  row->AssetPath = std::move(mapAsset);
  row->SizeX = row->SizeZ = size;
  row->SafeZones = {engine::New<data::SafeZone>()};
  row->SafeZones[0]->Diameter = size;
  View.LoadWorldMap(row);
  Actors.WeaponIds = data::UserCache()->WeaponList = weaponIds;
  co_await battle::VornSkillManager::ReserveSkill(weaponIds, nullptr, nullptr);
  framework::SoundManager::StopAudio(framework::SoundType::Background);
}

Routine OfflineSession::Enter(LocalActors::Entrance entrance) {
  Clock.SetTime(MatchTimeState::MatchStart, 0);
  Party.PartyInfo().SetTimeState(MatchTimeState::MatchStart);
  Actors.SpawnCharacter(*m_User, entrance);
  Characters.SetParty(Actors.Party());
  co_await engine::Until(
      [this] { return battle::LocalCharacter() && View.LoadingProgress() >= 1; });
  Inventory.OnChanged();
  Visibility.Set(Loading, false);
}

void OfflineSession::Update() {
  Clock.Update();
  Inventory.Update();
}

Routine OfflineSession::Shutdown(std::unique_ptr<OfflineSession> session) {
  MatchView& view = session->View;
  const int32_t userId = session->m_User->UserId;
  data::UserCache()->TimeState = MatchTimeState::MatchEnd;
  view.StopAllRoutines();
  session->Visibility.Set(Ended, true);
  session->Map.ReturnRelicIndicator();
  session->Screens.DeleteAll();
  session.reset();
  CombatSystem::I().IsOnBattle = false;
  VornSpawnManager::I().StopWork(true);
  co_await engine::NextFrame();
  VornControllerBattleGround::RemoveActors();
  view.UnLoadScenes();
  co_await engine::NextFrame();
  VornControllerBattleGround::RemoveManagers();
  framework::VornObjectPoolingManager::RemoveAll();
  view.RemoveMap();
  data::UserCache()->SetUserId(userId);
  framework::ZarnFrameWorkStatic::Current().IsStandalone = false;
}

}  // namespace tutorial

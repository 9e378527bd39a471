/*
 * Runs a whole match on this device, from the switch to offline play until everything is removed
 * again. Begin changes the program-wide state and builds the session, whose constructor joins the
 * HUD, the characters and the local commands by events. Load then waits for the screens before it
 * loads the map and the assets, and Enter puts the player on that map. Shutdown takes things down
 * in a fixed order: first the session, then the actors, then the managers and the map. The user
 * cache and the combat and spawn singletons are shared with the rest of the program, so Begin and
 * Shutdown set them as a pair.
 */
#include "tutorial/offline/OfflineSession.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/world/MapAssetPreloader.h"
#include "battleground/MatchView.h"
#include "battleground/VornControllerBattleGround.h"
#include "data/cache/VornUserCache.h"
#include "data/tables/MapTables.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "framework/sound/SoundManager.h"
#include "online/presence/LobbyPresence.h"
#include "presentation/spawns/SpawnViews.h"
#include "ui/hud/map/VornLayerMinimap.h"
#include "ui/hud/notices/VornLayerMatchInformation.h"
#include "ui/hud/party/VornLayerPartyInfo.h"

namespace tutorial {

using namespace battleground;
using battle::CombatSystem;
using battle::client::VornSpawnManager;
using engine::Routine;
using net::MatchTimeState;

namespace {

// Before the first visit to the hall, only the login's data is known. A purely local game has no
// login either and gets empty data.
engine::Shared<net::UserData> WhoPlays(data::VornUserCache& cache) {
  // The full record counts only if it belongs to the user who is logged in now. Otherwise the
  // entry in the dictionary is used, and as a last resort an empty record that has nothing but the
  // id.
  const auto& account = cache.CurrentCharacterFullData();
  if (account && account->Data->UserId == cache.UserId()) return account->Data;
  if (const auto* known = cache.UserDataDict.Find(cache.UserId())) return *known;
  const auto nobody = engine::New<net::UserData>();
  nobody->UserId = cache.UserId();
  return nobody;
}

}  // namespace

std::unique_ptr<OfflineSession> OfflineSession::Begin(MatchView& view, uint32_t hudStates) {
  framework::ZarnFrameWorkStatic::Current().IsStandalone = true;
  online::LobbyPresence::I().StepOut();
  data::VornUserCache& cache = *data::UserCache();
  // WhoPlays reads the cache, so it must run before the lines below empty it.
  const auto user = WhoPlays(cache);
  // The hall's record goes, but the cards that are worn there count here too.
  const engine::Shared<net::UserFullDetail> inHall = cache.FullDetail();
  cache.ClearInGameInfo();
  cache.SetFullDetail(nullptr);
  cache.TimeState = MatchTimeState::MatchStart;
  presentation::SpawnViews::Attach(VornSpawnManager::I());
  VornSpawnManager::I().StopWork(false);
  CombatSystem::I().IsZeroCooldown = false;
  CombatSystem::I().IsOnBattle = true;
  view.Prepare();
  // The constructor is private, so std::make_unique could not call it.
  std::unique_ptr<OfflineSession> session(new OfflineSession(view, user, hudStates));
  // The shared pointer keeps the hall's record alive although the cache has let go of it. Cards of
  // a different user are not taken over.
  if (inHall && inHall->Inventory && inHall->Data->UserId == user->UserId)
    session->Actors.Cards = inHall->Inventory->EquipmentCardDict;
  return session;
}

// The members are built in the order of their declaration in the class, whatever the order here.
// Visibility must therefore stay declared before the HUD parts that take it, and Commands after
// Inventory, Controls and Characters.
OfflineSession::OfflineSession(MatchView& view, engine::Shared<net::UserData> user,
                               uint32_t hudStates)
    : View(view),
      Controls(Visibility, view.CameraFollower()),
      Map(Visibility, view),
      Notices(Visibility, view),
      Party(Visibility),
      Clock(Visibility, view.PlayZone()),
      Characters(view, Controls, Map, Notices, Party),
      Commands(view, Inventory, Controls, Characters),
      m_User(std::move(user)) {
  Visibility.Set(hudStates, true);
  // From here on, whatever calls the current PlayerCommands reaches this session's own rules.
  battle::PlayerCommands::Current() = &Commands;
  Screens.OnProgress.Add(this,
                         [this] { m_Progress.Set(LoadingProgress::Screens, Screens.Progress()); });
  Characters.OnFollowed.Add(&Menu, &MenuHud::Follow);
  Characters.OnLoaded.Add(this, [](battle::VornActorCharacter& actor) { actor.IsLanded = true; });
  Items.Connect(Controls, Notices, Characters);
  Controls.OnPing.Add(this, &OfflineSession::ShowPing);
  Controls.OnToast.Add(&Notices, &NoticesHud::Toast);
  Map.OnPing.Add(this, &OfflineSession::ShowPing);

  // Screens that are added earlier lie behind later ones, so the order of these calls matters. The
  // tints are at the very back.
  Notices.AddTints(Screens);
  Map.AddScreens(Screens);  // behind the controls, which work while it is open
  Controls.AddScreens(Screens);
  Party.AddScreens(Screens);
  Clock.AddScreens(Screens);
  Notices.AddScreens(Screens);
  Menu.AddScreens(Screens);
  Items.AddScreens(Screens);
}

// The content is passed by value because the routine continues after the caller's statement has
// ended, when a reference could dangle. If the map cannot be loaded, it ends early without an
// error, and IsLoaded tells the caller.
Routine OfflineSession::Load(Content content) {
  co_await Screens.UntilReady();
  const auto row = engine::New<data::WorldMap>();
  row->AssetPath = content.MapAsset;
  row->SizeX = row->SizeZ = content.MapSize;
  if (!View.LoadWorldMap(row)) co_return;
  m_Progress.Set(LoadingProgress::Sections, 1);
  // Both targets get copies. This has to happen before the next line, which moves the content
  // away.
  Actors.WeaponIds = data::UserCache()->WeaponList = content.WeaponIds;
  co_await Preload(std::move(content));
}

Routine OfflineSession::Preload(Content content) {
  using battle::MapAssetPreloader;
  // Makes the callback that reports one quarter of the loading bar. It holds a Ref and checks it,
  // so a report that arrives after the session is gone does nothing.
  const auto fill = [progress = engine::Ref(&m_Progress)](LoadingProgress::Quarter quarter) {
    return [progress, quarter](float share) {
      if (progress) progress->Set(quarter, share);
    };
  };
  co_await battle::VornSkillManager::ReserveSkill(content.WeaponIds, nullptr,
                                                  fill(LoadingProgress::Skills));
  battle::CoreSkill::ReserveEffects(1);
  co_await engine::Until([this] { return View.ArePoolsFilled(); });

  std::vector<int32_t>& monsterIds = content.MonsterIds;
  // std::unique removes only equal neighbours, so the ids must be sorted first: 7, 3, 7 becomes 3,
  // 7, 7 and then 3, 7.
  std::ranges::sort(monsterIds);
  monsterIds.erase(std::unique(monsterIds.begin(), monsterIds.end()), monsterIds.end());
  // This step and the next two report no progress, so the bar rests until the equipment is loaded.
  co_await MapAssetPreloader::PreloadMonster(monsterIds);
  co_await MapAssetPreloader::PreloadMonsterFromMonsterSkill(monsterIds);
  co_await MapAssetPreloader::PreloadMonsterFromEquipmentSkill(content.EquipmentIds);
  co_await MapAssetPreloader::PreloadEquipment(content.EquipmentIds, nullptr,
                                               fill(LoadingProgress::Preload));
}

// The default weapon serves as a probe: if it cannot be found, the equipment table is not there.
bool OfflineSession::IsLoaded() const {
  return View.MapObject() &&
         battle::InventoryHelper::GetEquipment(battle::InventoryHelper::DEFAULT_WEAPON_ID);
}

Routine OfflineSession::Enter(LocalActors::Entrance entrance) {
  Clock.SetTime(MatchTimeState::MatchStart, 0);
  Party.PartyInfo().SetTimeState(MatchTimeState::MatchStart);
  Actors.SpawnCharacter(*m_User, entrance);
  Characters.SetParty(Actors.Party());
  co_await engine::Until(
      [this] { return battle::LocalCharacter() && View.LoadingProgress() >= 1; });
  // The first weapon takes the same way as any item that is picked up, so the inventory and the
  // HUD get the usual answers. This waits until the local character exists.
  Commands.PickupItem(entrance.WeaponId, net::ItemGroupType::Weapon, 1);
  Visibility.Set(Loading, false);
}

// Nothing is sent. The ping is packed like a broadcast under the player's own id and handed
// straight to the minimap. Without a position it reads the local character, which must exist then.
void OfflineSession::ShowPing(net::ZarnPingType type, engine::Shared<net::Position> position) {
  if (type == net::ZarnPingType::None) return;
  net::PingBroadcast ping;
  ping.UserId = m_User->UserId;
  ping.PingType = type;
  ping.Position =
      position ? position : engine::New<net::Position>(battle::LocalCharacter()->Position());
  Map.Minimap().SpawnPingNotification(ping);
}

void OfflineSession::Update() {
  Clock.Update();
  Items.Update();
}

Routine OfflineSession::Shutdown(std::unique_ptr<OfflineSession> session) {
  // The view and the id are taken out now, because the session is destroyed halfway through.
  MatchView& view = session->View;
  const int32_t userId = session->m_User->UserId;
  data::UserCache()->TimeState = MatchTimeState::MatchEnd;
  // The view is also the host of the commands' timed work, such as a rescue. That work must stop
  // before the session it refers to is gone.
  view.StopAllRoutines();
  framework::SoundManager::StopAudio(framework::SoundType::Background);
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
  // This comes last, so that the whole removal still runs in offline mode.
  framework::ZarnFrameWorkStatic::Current().IsStandalone = false;
}

}  // namespace tutorial

/*
 * Builds a practice fight with a choice of weapons and leads the player back to the hall.
 * Initialize goes from session to weapon list, screens and company, then loads, spawns the
 * character and the monsters, and last listens for matches. The quit button, the company and the
 * match events all leave through MoveToCommunityHallLayer, where m_IsLeaving lets only the first
 * one pass. Shutdown takes the company down before the session it was built on.
 */
#include "tutorial/offline/VornControllerPracticeRoom.h"

#include <algorithm>

#include "battle/client/BattleLink.h"
#include "battleground/MatchView.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Time.h"
#include "engine/math/Random.h"
#include "engine/navigation/Navigation.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "hall/VornControllerCommunityHall.h"
#include "online/analytics/VornGameAnalytics.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"
#include "tutorial/offline/OfflineSession.h"
#include "ui/common/OpenLayer.h"
#include "ui/hud/controls/VornLayerWeaponPreview.h"
#include "ui/hud/notices/VornLayerMatchInformation.h"

namespace tutorial {

using engine::Routine;
using engine::Vector3;
using social::PartySetupManager;

REGISTER_CLASS(VornControllerPracticeRoom,
               "Zarn.Vorn.Controller.OfflineBattle.VornControllerPracticeRoom");

namespace {

// Those of the lowest rarity come first.
std::vector<engine::Shared<data::VornActorItemObject>> AllWeapons() {
  std::vector<engine::Shared<data::Equipment>> rows;
  data::Tables().ForEachRow<data::Equipment>([&](const auto& row) {
    if (row->SubType == net::EquipmentSubType::Weapon) rows.push_back(row);
  });
  // The sort is stable, so weapons of equal rarity keep their table order: A, B, C with rarities
  // 2, 1, 2 become B, A, C.
  std::ranges::stable_sort(rows, {}, [](const auto& row) { return row->Rarity; });
  std::vector<engine::Shared<data::VornActorItemObject>> weapons;
  for (const auto& row : rows) {
    weapons.push_back(
        data::CatalogAssetManager::Get<data::Equipment, data::VornActorItemObject>(row->Id));
  }
  return weapons;
}

}  // namespace

Routine VornControllerPracticeRoom::Initialize() {
  Begin();
  online::VornGameAnalytics::PracticeRoom();
  m_Session->Notices.OnQuit.Add(this, &VornControllerPracticeRoom::MoveToCommunityHall);
  if (m_WeaponObjectList.empty()) m_WeaponObjectList = AllWeapons();
  // Both a list from the scene and one from the table can hold empty entries. They have to go
  // before the ids are read below, and before any index is used: the preview list, weaponIds and
  // m_CurrentWeapon all count positions in the cleaned list.
  std::erase_if(m_WeaponObjectList, [](const auto& weapon) { return !weapon; });
  m_Session->Screens.Add("BattleGround/VornLayerWeaponPreview", framework::Hidden, *this,
                         &VornControllerPracticeRoom::BindWeaponList);
  m_Company.emplace(*m_Session);
  m_Company->OnSwitchToCommunityHall.Add(this, &VornControllerPracticeRoom::MoveToCommunityHall);

  std::vector<int32_t> weaponIds;
  for (const auto& weapon : m_WeaponObjectList) weaponIds.push_back(weapon->WeaponId);
  co_await Load(weaponIds);
  if (!m_Session->IsLoaded()) co_return;
  // The fight itself is offline, so the latency shown is the ping of the lobby channel.
  m_Session->Notices.MatchBar().SetLatencyFunction(
      [] { return float(battle::client::ClientModule()->GetPing(net::LobbyChannel)); });
  co_await SpawnCharacter(weaponIds.at(std::size_t(m_CurrentWeapon)), true);
  m_Company->Connect();
  SpawnMonsters();
  FollowSearch();
}

void VornControllerPracticeRoom::BindWeaponList(ui::VornLayerWeaponPreview& list) {
  using namespace battleground;
  list.Initialise(m_WeaponObjectList);
  list.SetChangeCallback({this, &VornControllerPracticeRoom::OnChangeClassCallback});
  m_Session->Visibility.ShowUnless(list, OutOfMatch | HudHidden);
}

void VornControllerPracticeRoom::SpawnMonsters() {
  for (const OfflineMonsterSpawnData& entry : m_MonsterOfflineSpawnDataList) {
    // The height does not count. A spawn point of (0, 3, 0) means a random place, while (0, 0, 12)
    // is used as it stands.
    const bool hasPlace = entry.SpawnPoint.x != 0 || entry.SpawnPoint.z != 0;
    SpawnMonster(entry, hasPlace ? entry.SpawnPoint : RandomPosition());
  }
}

Vector3 VornControllerPracticeRoom::RandomPosition() const {
  engine::Random& random = engine::Local<engine::Random>();
  const auto size = float(m_MapSize);
  // On a map of size 200 this may give (140, 0, 35). The point can lie inside an obstacle, so the
  // nearest walkable one is taken, or the character's spawn point if there is none within reach.
  const Vector3 anywhere{random.NextFloat(0, size), 0, random.NextFloat(0, size)};
  return engine::Navigation::NearestPoint(anywhere, size).value_or(m_CharacterSpawnPoint);
}

void VornControllerPracticeRoom::FollowSearch() {
  PartySetupManager& party = PartySetupManager::I();
  party.OnMatchFound.Add(this, &VornControllerPracticeRoom::MoveToLobby);
  social::CustomModeManager& customRoom = social::CustomModeManager::I();
  customRoom.OnCustomRoomFound.Add(this, [this](int32_t) { MoveToCommunityHall(); });
  // For one who has missed the announcement. The hall leads on to the match.
  party.OnMatchStarted.Add(this, [this](const auto&...) { MoveToCommunityHall(); });
  customRoom.OnCustomRoomStarted.Add(this, [this](const auto&...) { MoveToCommunityHall(); });
  // A match may have been found while the room was loading.
  if (social::HasNextMatch()) MoveToCommunityHall();
}

void VornControllerPracticeRoom::MoveToCommunityHallLayer(bool isLobby, int32_t delayTime) {
  // Several events can ask to leave, even for the same match. Only the first starts the change of
  // layer.
  if (std::exchange(m_IsLeaving, true)) return;
  // The start is kept as a point in time, because loading the hall uses up part of the delay. With
  // a delay of 10 and 3.4 seconds of loading, 6.6 remain and the hall gets 7. A delay of -1 lies
  // in the past and gives 0.
  const double start = engine::Time::UnscaledNow() + delayTime;
  framework::ZarnFramework::GetSystem<framework::VornControllerSystem>()->Change(
      ui::HallLayer, false, false, [isLobby, start](const auto& layer) {
        const auto hall = layer.template As<hall::VornControllerCommunityHall>();
        if (!hall) return ui::ReportUnloadableLayer();
        // While the hall was loading, the match may have started or been cancelled.
        const auto state = PartySetupManager::I().GetFindMatchState();
        // The lobby is opened only if the match is still in the found state. Otherwise the player
        // simply arrives in the hall.
        hall->Init(isLobby && state == social::FindMatchState::MatchFound,
                   int32_t(std::ceil(std::max(start - engine::Time::UnscaledNow(), 0.0))));
      });
}

Routine VornControllerPracticeRoom::Shutdown() {
  // The company was built on the session, so it ends while the session still exists. It is empty
  // if Initialize never got that far.
  if (m_Company) m_Company->Shutdown();
  m_Company.reset();
  co_await VornControllerOfflineBattle::Shutdown();
}

}  // namespace tutorial

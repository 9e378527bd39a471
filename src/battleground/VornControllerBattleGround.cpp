/*
 * Builds and removes a match in two routines that spread their work over several frames.
 * Initialize resets shared state, prepares the view, creates the session, lets the derived class
 * add its side, and waits for screens and pools. Shutdown takes away the side and the session
 * first, then actors, scenes, managers, pools and the map, which the earlier parts may still use.
 * Outside this span m_Session is null, so the methods called from elsewhere test it.
 */
#include "battleground/VornControllerBattleGround.h"

#include <utility>
#include <vector>

#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/spawns/VornMonsterManager.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/client/world/ShownActors.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/status/StatusVisuals.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battleground/MatchExit.h"
#include "battleground/MatchSession.h"
#include "battleground/MatchView.h"
#include "battleground/hud/HudVisibility.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Guard.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/player/UserData.h"
#include "presentation/spawns/SpawnViews.h"
#include "social/party/PartySetupManager.h"
#include "tutorial/flow/VornOnboardingSystem.h"
#include "ui/hud/controls/VornLayerMainSystemButton.h"
#include "ui/hud/notices/VoiceAnnouncementManager.h"

namespace battleground {

using battle::client::VornSpawnManager;
using framework::ZarnFramework;
using tutorial::OnboardingScene;

// The registered names are spelled out and do not follow the C++ namespace, so renaming a class in
// the code leaves them unchanged.
REGISTER_CLASS(BattleLayer, "Zarn.Vorn.Controller.BattleGround.Client.BattleLayer");
REGISTER_CLASS(VornControllerBattleGround,
               "Zarn.Vorn.Controller.BattleGround.Client.VornControllerBattleGround");

// Defined here because the header only declares MatchSession, and unique_ptr needs the complete
// type to delete it.
VornControllerBattleGround::VornControllerBattleGround() = default;
VornControllerBattleGround::~VornControllerBattleGround() = default;

// m_View must be set before this runs, as it is used without a test.
engine::Routine VornControllerBattleGround::Initialize() {
  InitializeSystem();
  m_Progress.Log("Initilizing Framework ends:");
  co_await engine::NextFrame();

  m_Progress.Log("Initilizing Manager starts:");
  presentation::SpawnViews::Attach(VornSpawnManager::I());
  VornSpawnManager::I().StopWork(false);
  battle::CombatSystem::I().IsZeroCooldown = false;
  battle::CombatSystem::I().IsOnBattle = true;
  m_Progress.Log("Initilizing Manager ends:");
  m_Progress.Log("Initializing cache starts:");
  // Comes before the session is created, which would otherwise start with the details and time
  // state of the last match.
  ForgetEarlierMatch();
  m_Progress.Log("Initializing cache ends:");
  m_View->Prepare();
  m_Progress.Log("Setup camera completed:");
  m_Progress.Log("Initilizing Network starts:");
  m_Session = std::make_unique<MatchSession>(*m_View, m_Progress);
  // Both handlers are added before any layer is loaded, so an early event is not missed.
  m_Session->Entry.OnLoadingScreenHidden.Add(this,
                                             [] { CheckOnboarding(OnboardingScene::BattleLobby); });
  m_Session->Result.OnOwnResult.Add(this, [] { CheckOnboarding(OnboardingScene::MatchResult); });
  m_Progress.Log("Initilizing Network ends:");

  m_Progress.Log("Initilizing Layer starts:");
  m_Session->LoadLayer();
  InitializeExtends(*m_Session);
  m_Progress.Log("Initilizing Layer ends:");
  // Waits only after InitializeExtends, so that the screens the derived side requests there can be
  // included.
  co_await m_Session->Screens.UntilReady();
  m_Progress.Log("All layer completed:");
  // Captures the view and not the controller. If the view disappears during loading, the wait ends
  // instead of going on forever.
  co_await engine::Until([view = m_View] { return !view || view->ArePoolsFilled(); });
  m_Progress.Log("Setup completed:");
}

void VornControllerBattleGround::InitializeSystem() {
  social::PartySetupManager::I().Init();
}

void VornControllerBattleGround::CheckOnboarding(OnboardingScene scene) {
  if (framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>()->IsTouring()) {
    tutorial::VornOnboardingSystem::I().ContinueOnboarding(scene);
  }
}

// RemoveManagers also clears the in-game info, but does not itself set the full detail or the time
// state, so both are reset here.
void VornControllerBattleGround::ForgetEarlierMatch() {
  data::VornUserCache& cache = *data::UserCache();
  cache.ClearInGameInfo();
  cache.SetFullDetail(nullptr);
  cache.TimeState = net::MatchTimeState::Waiting;
}

// Has an effect only once Initialize has created the session; before that, the data is dropped.
void VornControllerBattleGround::Init(engine::Shared<net::UserData> userData) {
  if (m_Session) m_Session->Entry.Init(std::move(userData));
}

void VornControllerBattleGround::OnUpdate() {
  if (m_Session) m_Session->Update();
}

// Returns true even if the menu stays closed, which is the case without a session or while an
// OutOfMatch reason applies.
bool VornControllerBattleGround::EscapeLayer() {
  if (m_Session && !m_Session->Visibility.IsAny(OutOfMatch)) m_Session->Notices.Menu().DialogShow();
  return true;
}

// Needs m_View until the map is removed, long after the session is gone.
engine::Routine VornControllerBattleGround::Shutdown() {
  m_Progress.Log("Shuting down battleground:");
  MatchExit::EndMatch();
  m_Progress.Log("Remove assets starts:");
  // Existing can return null, and then there is no tour to stop.
  if (const auto tour = tutorial::VornOnboardingSystem::Existing()) tour->Rest();
  if (m_Session) engine::Guard([this] { m_Session->Close(); });
  // The derived side goes before the session, because it can hold a reference to it.
  ShutdownExtends();
  m_Session.reset();
  social::PartySetupManager::I().Shutdown();
  m_Progress.Log("Remove assets ends:");
  co_await engine::NextFrame();

  m_Progress.Log("Remove actor starts:");
  RemoveActors();
  m_Progress.Log("Remove actor ends:");
  co_await engine::NextFrame();

  m_Progress.Log("Remove scene starts:");
  m_View->UnLoadScenes();
  m_Progress.Log("Remove scene ends:");
  co_await engine::NextFrame();

  m_Progress.Log("Remove manager starts:");
  RemoveManagers();
  m_Progress.Log("Remove pool starts:");
  framework::VornObjectPoolingManager::RemoveAll();
  co_await engine::NextFrame();

  m_Progress.Log("Remove map starts:");
  m_View->RemoveMap();
  m_Progress.Log("Remove map ends:");
  co_await engine::NextFrame();

  m_Progress.Log("Remove resource starts:");
  ZarnFramework::GetSystem<framework::VornControllerSystem>()->ClearMemory();
  m_Progress.Log("Remove manager ends:");
  m_Progress.Log("Suppress:");
}

// The ids are copied first, since removing an actor may change ActorDict, which must not happen
// while the loop runs over it. Each removal has its own guard, which keeps trouble with one actor
// apart from the others.
void VornControllerBattleGround::RemoveActors() {
  std::vector<int32_t> userIds;
  for (const auto& [userId, actor] : data::UserCache()->ActorDict) userIds.push_back(userId);
  battle::client::ShownActors& shown = *ZarnFramework::GetSystem<battle::client::ShownActors>();
  for (const int32_t userId : userIds) engine::Guard([&] { shown.ForceRemoveActor(userId); });
}

// Runs after RemoveActors, which still needs ActorDict from the cache that is cleared here.
void VornControllerBattleGround::RemoveManagers() {
  battle::CombatSystem::I().Reset();
  battle::client::VornMonsterManager::I().Clear();
  VornSpawnManager::I().Clear();
  ZarnFramework::GetSystem<battle::VornMapSystem>()->Reset();
  ui::VoiceAnnouncementManager::I().Clear();
  battle::VornSkillManager::RemoveAll();
  battle::StatusVisuals::Current().Clear();

  data::VornUserCache& cache = *data::UserCache();
  cache.ClearInGameInfo();
  // Back to the player's mode, so that a match watched as an observer does not affect the next
  // one.
  cache.PlayerState = net::EnterMode::Player;
  cache.SetUserId(cache.OwnUserId());  // An observer has used the record of another user.
}

}  // namespace battleground

/*
 * Runs a visit to the hall from the connection to the clean-up. Initialize() joins the lobby,
 * creates the screens and checks for an ongoing match; without one, LoadCommunityHall() loads the
 * room and the players and enters. TellFeatures() passes each of these stages on to the features.
 * Joining again later reloads the players, but during a hand-off to a match this waits until the
 * hall is released. The per-frame methods use the Hall object only while m_IsInit is set.
 */
#include "hall/VornControllerCommunityHall.h"

#include <filesystem>

#include "battle/actors/VornActorSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Guard.h"
#include "engine/core/Scene.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "engine/ui/Pointers.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "framework/resources/VornObjectPoolingPreloader.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "framework/sound/SoundManager.h"
#include "hall/HallFeature.h"
#include "hall/features/OnboardingFeature.h"
#include "hall/features/PartyFeature.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "online/presence/LobbyPresence.h"
#include "online/requests/Requests.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "presentation/overhead/WorldSpaceUISystem.h"
#include "ui/common/OpenLayer.h"
#include "ui/widgets/PlayerSlotData.h"

namespace hall {
namespace {

using engine::Routine;
using framework::SoundManager;
using framework::SoundType;
using framework::ZarnFramework;

constexpr float ScreensShare = 0.7F;  // The screens' part of the loading bar.
constexpr float SecondsToSettle = 3;
constexpr float SecondsBetweenVisibilityChecks = 0.2f;

const std::string& RoomPath() {
  return data::GameConfigModel::I().CommunityHallSceneAssetsPath;
}

// "Rooms/Hall.scene" gives "Hall". Without a slash, rfind() returns npos and adding 1 wraps to 0,
// so the whole text is the file name. Without a dot, nothing is cut off.
std::string RoomName() {
  const std::string file = RoomPath().substr(RoomPath().rfind('/') + 1);
  return file.substr(0, file.rfind('.'));
}

// Loads the room from its bundle if a patch has brought one, otherwise from the program's own
// content.
Routine LoadRoom() {
  engine::Scenes& scenes = engine::Scenes::Current();
  const auto resources = ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  const std::string bundle = engine::ToLower(RoomPath());
  if (!scenes.IsLoaded(RoomName()) &&
      std::filesystem::exists(resources->GetLocalAssetPath(bundle))) {
    co_await resources->Loader()->LoadSceneBundleAsync(bundle, RoomName(), true, nullptr);
  }
  // Checked again, because the room may have been loaded before or have just come from the bundle.
  // Only if neither is the case does the program's own content supply it.
  if (!scenes.IsLoaded(RoomName())) co_await scenes.Load(RoomPath());
}

bool AreDialogsIdle() {
  return ZarnFramework::GetSystem<framework::ZarnDialogSystem>()->IsFinishedAllLoading();
}

battle::VornActorSystem& ActorSystem() {
  return *ZarnFramework::GetSystem<battle::VornActorSystem>();
}

void ApplySettings() {
  // An inch has 25.4 millimetres and 160 of these units, so one unit is 0.15875 millimetres. A
  // threshold of 20 would become 3.175 millimetres.
  constexpr float MillimetresPerUnit = 25.4F / 160;  // of density-independent lengths
  framework::Settings()->SetFPS(framework::FrameRateType::Default);
  framework::Settings()->SetQuality(framework::QualityLevelType::Default);
  ActorSystem().UpdateQualityLevel();
  engine::Pointers::Current().DragMillimetres =
      float(data::GameConfigModel::I().DragThreshold) * MillimetresPerUnit;
}

}  // namespace

REGISTER_RECORD(HallScene);
REGISTER_CLASS(VornControllerCommunityHall, "Zarn.Vorn.Controller.VornControllerCommunityHall");

VornControllerCommunityHall::VornControllerCommunityHall() = default;
VornControllerCommunityHall::~VornControllerCommunityHall() = default;

// Args is deduced from the hook alone. Without type_identity_t, the arguments would be deduced
// too, and a hook that takes a reference or another numeric type would conflict with them. The
// arguments are not forwarded, because every feature receives the same ones.
template <class... Args>
void VornControllerCommunityHall::TellFeatures(void (HallFeature::*hook)(Args...),
                                               std::type_identity_t<Args>... args) {
  for (const auto& feature : m_Hall->Features) engine::Guard([&] { (*feature.*hook)(args...); });
}

Routine VornControllerCommunityHall::Shutdown() {
  m_Report = {};
  m_Report.Log("Shuting down Communityhall ");
  // Cleared first, because the routine waits several times below. Otherwise OnUpdate() and
  // OnLateUpdate() could use m_Hall after it has been destroyed.
  m_IsInit = m_IsEntered = false;
  // Takes back the drag distance that ApplySettings() has set for the hall.
  engine::Pointers::Current().DragMillimetres = engine::Pointers::UsualDragMillimetres;
  // If Initialize() has not created the hall, there is nothing more to take down.
  if (!m_Hall) co_return;
  m_Report.Log("Shutdown manager starts ");
  // The features and the lobby stop while the other parts of the hall still exist. Those are
  // cleared next, and the hall itself is destroyed last.
  TellFeatures(&HallFeature::Stop);
  m_Hall->Lobby.Stop();
  m_Report.Log("Shutdown manager ends ");
  m_Report.Log("Remove scene assets starts ");
  m_Hall->Stage.UnSetPartyLobby();
  m_Hall->Crowd.RemoveAllActor();
  m_Hall->Messages.CloseErrors();
  m_Hall->Screens.DeleteAll();
  m_Report.Log("Unset network callbacks starts ");
  m_Hall.reset();
  m_Report.Log("Unset network callbacks ends ");
  // The room is unloaded only when no dialog is still loading.
  co_await engine::Until(&AreDialogsIdle);
  // A scene from a bundle is listed by its name, and one from the program's content by its path.
  for (const std::string& room : {RoomName(), RoomPath()}) {
    if (engine::Scenes::Current().IsLoaded(room)) engine::Scenes::Current().Unload(room);
  }
  m_Report.Log("Remove scene assets ends ");
  m_Report.Log("Remove pool starts ");
  framework::VornObjectPoolingManager::RemoveAll();
  m_Report.Log("Remove pool ends ");
  co_await engine::NextFrame();
  m_Report.Log("Shutdown Communityhall ends ");
  ActorSystem().ResetActorLoadRoutine();
  SoundManager::StopAudio(SoundType::Background);
}

void VornControllerCommunityHall::Init(bool isLobby, int32_t delayTime) {
  // m_IsInit also guarantees that m_Hall exists. A call before the start-up is complete has no
  // effect.
  if (isLobby && m_IsInit) m_Hall->Get<PartyFeature>().ShowMatchFound(float(delayTime));
}

void VornControllerCommunityHall::OnUpdate() {
  if (!m_IsInit) return;
  m_Hall->Selection.Update();
  TellFeatures(&HallFeature::OnUpdate);
}

void VornControllerCommunityHall::OnLateUpdate() {
  if (!m_IsInit) return;
  m_Hall->Hud.FollowScreens();
  m_Hall->Stage.PlaceWidgets();
}

void VornControllerCommunityHall::OnQuit() {
  const auto presence = online::LobbyPresence::Existing();
  if (m_Hall && presence) presence->Leave();
}

Routine VornControllerCommunityHall::Initialize() {
  m_Report.Log("Initilize network starts:");
  SoundManager::SoundSystem()->AddUniversalSoundObject(m_Scene.UniversalSoundObject);
  SoundManager::PlayAudio(SoundType::Background, m_Scene.TitleSound, true);
  m_Scene.Camera->SetEnabled(false);
  m_Hall = std::make_unique<Hall>(*this, m_Scene);
  // Both handlers are added before the join request below, so that the first response also reaches
  // the crowd through OnJoined().
  m_Hall->Lobby.OnJoined.Add(this, &VornControllerCommunityHall::OnJoined);
  m_Hall->HandOff.OnReleased.Add(this, &VornControllerCommunityHall::OnReleased);
  TellFeatures(&HallFeature::Start);

  const auto isGivenUp = [] {
    return online::ClientModule()->GetState(net::LobbyChannel) ==
           net::ZarnNetworkConnectionState::DISCONNECT;
  };
  // The second condition ends the wait when the connection fails, which would otherwise go on
  // forever. The routine then returns with m_IsInit still false, so the frame updates leave the
  // hall alone.
  co_await engine::Until([&] { return m_Hall->Lobby.IsConnected() || isGivenUp(); });
  // The error that says so leads to the title. It lies behind the loading screen.
  if (!m_Hall->Lobby.IsConnected()) co_return ui::HideLoadingScreen();
  m_Hall->Lobby.JoinLobbyRequest(JoinReason::StartUp);
  co_await engine::Until([this] { return bool(m_Hall->Lobby.Response()); });
  m_Report.Log("Initilize network ends:");

  ApplySettings();
  online::VornAuthenticationManager::I().FacebookDeactivate();
  m_Report.Log("Initilize pool starts:");
  co_await engine::Until([this] { return m_Scene.ObjectPoolPreloader->IsDone; });
  m_Report.Log("Initilize pool ends:");
  co_await CreateScreens();
  m_Report.Log("All layer completed:");
  m_Scene.WorldSpaceUISystem->SetMainCamera(m_Scene.Camera);
  TellFeatures(&HallFeature::Connect);
  // Set before the check, which may call back at once and start loading the hall. From here on the
  // frame updates run, even while the room is still loading.
  m_IsInit = true;
  m_Resume.CheckResumeSession(m_Scene.ResumeSessionScreen,
                              {this, &VornControllerCommunityHall::InitLoadCommunityHall});
}

Routine VornControllerCommunityHall::CreateScreens() {
  framework::ScreenSet& screens = m_Hall->Screens;
  // The screens fill the bar up to 0.7, so half of their progress shows as 0.35.
  // LoadCommunityHall() sets the rest in two steps, 0.85 after the room and 1 after the players.
  screens.OnProgress.Add(this,
                         [&screens] { LoadingReport::SetFill(ScreensShare * screens.Progress()); });
  m_Report.Log("Initilize layer starts:");
  TellFeatures(&HallFeature::AddScreens, screens);
  m_Hall->Messages.AddScreens(screens);
  m_Hall->Lobby.AddScreens(screens);
  m_Hall->Busy.AddScreens(screens);
  co_await screens.UntilReady();
  m_Report.Log("Initilize layer ends:");
  co_await engine::Until(&AreDialogsIdle);
}

Routine VornControllerCommunityHall::LoadCommunityHall() {
  m_Report.Log("Load communityhall scene starts:");
  co_await LoadRoom();
  // From now on a new join reloads the players. An earlier one does not need to, because
  // LoadPlayers() follows below anyway.
  m_HasRoom = true;
  m_Report.Log("Load communityhall scene ends:");
  LoadingReport::SetFill(0.85F);
  m_Report.Log("Load actor:");
  co_await LoadPlayers(false);
  LoadingReport::SetFill(1);
  m_Report.Log("Init completed start checking onboarding:");
  co_await engine::Seconds(SecondsToSettle);
  OnboardingFeature& tour = m_Hall->Get<OnboardingFeature>();
  // Added before Begin(), so that the login flow also starts if the tour is over at once.
  tour.OnOver.Add(this, &VornControllerCommunityHall::StartLoginFlow);
  // Awaited before Enter(), so that the loading screen still covers the hall in the meantime.
  co_await tour.AskForIndex();
  Enter();
  tour.Begin();
}

Routine VornControllerCommunityHall::LoadPlayers(bool isReconnect) {
  m_Hall->Crowd.LoadAllActors();
  // The party does not wait for the crowd: PartyStage repeats the layout as avatars finish
  // loading. The steps after the wait need the loaded avatars.
  m_Hall->Stage.SetupPartyLobby();
  co_await engine::Until([this] { return !m_Hall->Crowd.IsLoading(); });
  m_Hall->Portrait.Renew();
  m_Hall->Money.Announce();
  TellFeatures(&HallFeature::OnLoaded, isReconnect);
}

void VornControllerCommunityHall::Enter() {
  ui::HideLoadingScreen();
  m_IsEntered = true;
  // The party may have begun to search, or have found a match, while the hall was loading.
  if (!m_Hall->Stage.IsOpen()) m_Hall->Hud.SwitchUiToCommunityHall();
  if (!m_Hall->HandOff.IsLocked()) m_Hall->Hud.SetInteractButton(true);
  // Visibility is updated about five times a second instead of in every frame.
  CallEvery(0, SecondsBetweenVisibilityChecks, [this] { m_Hall->Crowd.UpdateVisibleActor(); });
  TellFeatures(&HallFeature::OnEnter);
}

void VornControllerCommunityHall::StartLoginFlow(bool hasSkippedTour) {
  TellFeatures(&HallFeature::OnFree, hasSkippedTour);
}

// There are three cases. Before the room exists, the response is only noted for the load to come.
// During a hand-off the reload is put off, since it is needless if the battle starts. Otherwise
// the players are loaded at once.
void VornControllerCommunityHall::OnJoined(JoinReason reason) {
  m_Hall->Crowd.Expect(*m_Hall->Lobby.Response());
  if (!m_HasRoom) return;
  m_IsOutdated = m_Hall->HandOff.IsLocked();
  if (!m_IsOutdated) StartRoutine(LoadPlayers(reason == JoinReason::Reconnect));
}

void VornControllerCommunityHall::OnReleased() {
  // The exchange clears the mark, so one postponed join leads to one reload. A release without
  // such a join loads nothing. The argument is true because the room and its features were loaded
  // before.
  if (std::exchange(m_IsOutdated, false)) StartRoutine(LoadPlayers(true));
}

}  // namespace hall

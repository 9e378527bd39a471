#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "hall/features/ChatFeature.h"
#include "hall/features/GameModeFeature.h"
#include "hall/features/PartyFeature.h"
#include "hall/features/ProfileFeature.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/social/chat/VornLayerChatLobby.h"
#include "ui/social/modes/CustomRoomForm.h"
#include "ui/social/rooms/ObserverDrawer.h"
#include "ui/social/rooms/VornLayerCustomMode.h"
#include "ui/social/rooms/VornLayerPopupCustomGameMode.h"

namespace hall {
namespace {

using Manager = social::CustomModeManager;
using RoomScreen = ui::VornLayerCustomMode;
using Popup = ui::VornLayerPopupCustomGameMode;

constexpr float CountdownSeconds = 5;

// Connects the custom-room manager with three places: the room's screen, the game-mode screen that
// leads there, and the hand-off to the match.
class CustomRoomFeature : public HallFeature {
 public:
  void Start() override { Manager::I().EnterHall(); }

  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("CommunityHall/VornLayerCustomMode", framework::Hidden | framework::Covering,
                m_LayerCustomMode);
    screens.Add("CommunityHall/VornLayerPopupCustomGameMode",
                framework::Hidden | framework::Covering, m_LayerPopUpCustomGame);
  }

  void Connect() override {
    // The chat slides in over the room and belongs to the same group of screens, so the room goes
    // below it.
    m_LayerCustomMode->GetObject().SetAsFirstSibling();
    ConnectWayIn();
    ConnectButtons();
    FollowMatch();
    if (Manager::I().IsWaitingForStart()) OnFound(0);
  }

  // Screens and toasts would be hidden behind the loading screen, so the manager keeps its news
  // until now.
  void OnEnter() override {
    GetHall().Watch(Manager::I());
    FollowRoom();
    Manager::I().OnReJoinCustomRoom();
  }

  void Stop() override { Manager::I().LeaveHall(); }

 private:
  PartyFeature& Party() const { return GetHall().Get<PartyFeature>(); }
  GameModeFeature& Modes() const { return GetHall().Get<GameModeFeature>(); }

  void ConnectWayIn() {
    Manager* manager = &Manager::I();
    ui::VornLayerGameMode& modes = Modes().Screen();
    modes.Rooms().OnJoinCustomRoomRequested = {manager, &Manager::JoinCustomRoom};
    modes.OnShowPopUpCustomGame = {m_LayerPopUpCustomGame.Get(), &Popup::SetUp};
    m_LayerPopUpCustomGame->OnCreateCustomRoomRequested = {manager, &Manager::CreateCustomRoom};
    Party().Panel().OnOpenCustomRoom = {m_LayerCustomMode.Get(), &RoomScreen::DialogShow};
  }

  void ConnectButtons() {
    Manager* manager = &Manager::I();
    RoomScreen& screen = *m_LayerCustomMode;
    GetHall().Screens.Follow(screen, {this, &CustomRoomFeature::OnRoomScreen});
    screen.OnKickCustomRoomRequested = {manager, &Manager::KickCustomRoomParty};
    screen.OnExitCustomRoomRequested = {manager, &Manager::ExitCustomRoom};
    screen.OnDestroyCustomRoomRequested = {manager, &Manager::DestroyCustomRoom};
    screen.OnStartCustomRoomRequested = {manager, &Manager::FindCustomRoom};
    screen.OnReadyCustomRoomRequested = {manager, &Manager::ReadyCustomRoom};
    screen.OnUnreadyCustomRoomRequested = {manager, &Manager::UnreadyCustomRoom};
    screen.OnLeavePartyRequested = {&social::PartySetupManager::I(),
                                    &social::PartySetupManager::LeaveParty};
    screen.Observers().OnViewProfile = {&GetHall().Get<ProfileFeature>(), &ProfileFeature::Open};
  }

  void FollowRoom() {
    Manager& manager = Manager::I();
    RoomScreen* screen = m_LayerCustomMode.Get();
    manager.OnCustomRoomCreated.Add(this, &CustomRoomFeature::OnEntered);
    manager.OnCustomRoomJoined.Add(this, &CustomRoomFeature::OnEntered);
    manager.OnCustomRoomExited.Add(this, &CustomRoomFeature::OnLeft);
    manager.OnCustomRoomDestroyed.Add(this, &CustomRoomFeature::OnLeft);
    manager.OnCustomRoomPartyJoined.Add(screen, &RoomScreen::OnPartyJoined);
    manager.OnCustomRoomPartyExited.Add(screen, &RoomScreen::OnPartyLeft);
    manager.OnCustomRoomPartyKicked.Add(screen, &RoomScreen::OnPartyKicked);
    manager.OnCustomRoomReadied.Add(screen, &RoomScreen::OnPartyReadied);
    manager.OnCustomRoomUnreadied.Add(screen, &RoomScreen::OnPartyUnreadied);
    manager.OnCustomRoomUpdated.Add(screen, &RoomScreen::OnPartyDataUpdated);
  }

  void FollowMatch() {
    Manager& manager = Manager::I();
    manager.OnCustomRoomFound.Add(this, &CustomRoomFeature::OnFound);
    manager.OnCustomRoomStarted.Add(this, &CustomRoomFeature::OnStarted);
    manager.OnCustomRoomFailed.Add(this, &CustomRoomFeature::OnFailed);
    GetHall().HandOff.OnGivenUp.Add(this, &CustomRoomFeature::ReturnToRoom);
  }

  // The lobby also sends the room when the connection or the channel has changed. A screen that the
  // player has closed then stays closed.
  void OnEntered(int32_t roomId, int32_t hostId, bool isObserver,
                 const engine::Shared<net::GameMode>& mode, const social::RoomParties& parties) {
    const bool wasInside = Party().Panel().IsInCustomRoom;
    Party().Panel().SetInCustomRoom(true);
    Modes().SetModeOfRoom(mode);
    if (GetHall().HandOff.IsLocked()) return;
    m_LayerCustomMode->SetValue(roomId, hostId, isObserver, mode, parties);
    if (!wasInside) m_LayerCustomMode->DialogShow();
  }

  // Opens the screen again after a match that fell through.
  void ReturnToRoom() {
    Manager::I().StopWaiting();
    Party().Panel().SetInCustomRoom(false);
    Manager::I().OnReJoinCustomRoom();
  }

  void OnLeft() {
    Party().Panel().SetInCustomRoom(false);
    Modes().SetModeOfRoom(nullptr);
    m_LayerCustomMode->OnRoomDestroyed();
  }

  void OnFound(int32_t) {
    m_LayerCustomMode->Close();
    Party().ShowMatchFound(CountdownSeconds);
  }

  void OnStarted(const std::string& ip, uint16_t port, uint16_t voicePort) {
    // The announcement of the match may have arrived while the hall was loading.
    if (!GetHall().HandOff.IsLocked()) OnFound(0);
    Party().SetMatchStarted(ip, port, voicePort);
  }

  void OnFailed() {
    if (!GetHall().HandOff.IsLocked()) return;
    Party().EndSearch();
    Party().Panel().SwitchUiToCommunityHall();
    ReturnToRoom();
  }

  // The party's leader may enter a room with the whole party while a member has another screen
  // open.
  void OnRoomScreen(bool isOpen) {
    if (isOpen) GetHall().Screens.HideCovering(m_LayerCustomMode.Get());
    GetHall().Get<ChatFeature>().ShowOverRoom(isOpen);
    GetHall().Hud.SetShown(HudElement::RoomVoice, isOpen);
  }

  engine::Ref<RoomScreen> m_LayerCustomMode;
  engine::Ref<Popup> m_LayerPopUpCustomGame;
};

REGISTER_CLASS(CustomRoomFeature, "Zarn.Vorn.Hall.CustomRoomFeature");

}  // namespace
}  // namespace hall

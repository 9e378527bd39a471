#pragma once

#include <array>
#include <functional>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Tracked.h"

namespace framework {
class ScreenSet;
class ZarnBaseDialog;
}  // namespace framework
namespace ui {
class VornLayerNavigationControl;
}

namespace hall {

class PartyStage;

// The small screens over the room. The table in HallHud.cpp says when each one is visible.
enum class HudElement {
  PlayButton,
  ProfileButton,
  Chat,
  SideMenu,
  CurrencyBar,
  OtherProfile,
  PartyPanel,
  GameModeButton,
  Zoom,
  HowToPlay,
  HideOverlay,
  ChannelButton,
  HallVoice,
  PartyVoice,
  RoomVoice,  // over the screen of a custom room
  PartyShortcuts,
  Count
};

// The head-up display in the hall view and in the party-lobby view. It is hidden while any full
// screen is open, and when a match was found.
class HallHud : public engine::Tracked {
 public:
  engine::Event<> OnShown;
  engine::Event<> OnHidden;
  engine::Event<bool> OnViewChanged;   // true for the party-lobby view
  engine::Event<bool> OnInteractable;  // whether the main buttons can be used
  engine::Event<> OnCloseBoards;       // small windows over the display must close
  engine::Event<bool> OnMoneyOverScreen;

  HallHud(framework::ScreenSet& screens, PartyStage& stage) : m_Screens(screens), m_Stage(stage) {}

  // An element can have several screens. Elements without a screen are skipped.
  void Attach(HudElement element, framework::ZarnBaseDialog& screen);
  void AttachJoystick(ui::VornLayerNavigationControl& joystick);
  // A locked element stays hidden.
  void SetLocked(HudElement element, bool isLocked);
  void SetShown(HudElement element, bool isShown);

  // Call it once per frame. When the first full screen opens, it locks the buttons, closes the
  // boards and hides the display. When the last one closes, it undoes that. Then it informs the
  // followers of the screens.
  void FollowScreens();
  // While this full screen is in front, the currency bar is shown over it, moved to the left.
  void ShowMoneyWith(framework::ZarnBaseDialog& screen) { m_MoneyScreens.emplace_back(&screen); }
  // The leader of the party may start a search while a member has some screen open.
  void CloseScreens();
  void ShowBackgroundLayer();
  void SetInteractButton(bool isActive);
  // Hides everything except the overlay that shows it again. The joystick still works, but is
  // invisible.
  void HideBackgroundLayerFromHideButton();
  // Shows only the countdown, and later not even that. The display returns if the match is
  // cancelled.
  void HideForFoundMatch();
  void HideForStartedMatch();
  void ShowAfterMatch();

  void SwitchUiToLobby();
  void SwitchUiToCommunityHall();
  // True in the party-lobby view, and while a blocking screen is open.
  bool IsBlockingByLayer() const;

  // Shows the joystick, unless a screen covers the hall or something else prevents it.
  void ShowNavigationController();
  void HideNavigationController();
  void KeepJoystickAwayWhile(std::function<bool()> condition);

 private:
  struct Element {
    std::vector<engine::Ref<framework::ZarnBaseDialog>> Screens;
    bool IsWanted = false;
    bool IsLocked = false;
  };
  enum Moment { Covered, HideButton, ShowHall, ShowParty, EnterHall, EnterParty, MatchFound };
  enum class Match { None, Found, Started };

  void Cover();
  void Uncover();
  void HideBackgroundLayer();
  void Apply(Moment moment);

  framework::ScreenSet& m_Screens;
  PartyStage& m_Stage;
  std::array<Element, std::size_t(HudElement::Count)> m_Elements;
  engine::Ref<ui::VornLayerNavigationControl> m_LayerNavigationController;
  std::vector<std::function<bool()>> m_JoystickObstacles;
  std::vector<engine::Ref<framework::ZarnBaseDialog>> m_MoneyScreens;
  Match m_Match = Match::None;
  bool m_IsMoneyOverScreen = false;
  bool m_IsCovered = false;
  bool m_IsHidden = false;
};

}  // namespace hall

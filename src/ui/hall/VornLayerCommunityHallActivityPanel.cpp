/*
 * Maps the template's buttons to MenuButton values in OnCreate, then runs presses, locks and
 * badges through that map. A lock is simply the active state of a button's object, and the
 * sub-menu's height and the "more" mark are worked out again from such states after a change.
 * OnCreate must run first, because ButtonOf throws for a button that is not in the map.
 */
#include "ui/hall/VornLayerCommunityHallActivityPanel.h"

#include <algorithm>

#include "data/config/GameConfigModel.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "ui/common/VornLayerNotification.h"

namespace ui {
namespace {

// A feature can own several buttons, as Chat does, so lookups go through the whole table. Friends
// and Setting have no entry, so no feature change hides them.
constexpr std::pair<FeatureType, MenuButton> LockedButtons[] = {
    {FeatureType::Quest, MenuButton::Assignment},
    {FeatureType::Chat, MenuButton::Emote},
    {FeatureType::Chat, MenuButton::Gesture},
    {FeatureType::Chat, MenuButton::QuickMessage},
    {FeatureType::Shop, MenuButton::Shop},
    {FeatureType::Classroom, MenuButton::ClassRoom},
    {FeatureType::Character, MenuButton::FittingRoom},
    {FeatureType::Inventory, MenuButton::HallInventory},
    {FeatureType::Arcana, MenuButton::Arcana},
    {FeatureType::Forge, MenuButton::Forge},
    {FeatureType::MailBox, MenuButton::Mailbox},
    {FeatureType::SchoolPass, MenuButton::SchoolPass},
    {FeatureType::Event, MenuButton::Attenedent},
    {FeatureType::Ranking, MenuButton::Ranking},
    {FeatureType::Training, MenuButton::PracticeRoom},
    {FeatureType::StudentBook, MenuButton::StudentBook},
    {FeatureType::MarketPlace, MenuButton::MarketPlace},
    {FeatureType::Gacha, MenuButton::Gacha}};
// Chat is in both tables: a change to it switches its three buttons and is also reported through
// OnLockOtherLayer.
constexpr FeatureType OtherLayers[] = {FeatureType::Party, FeatureType::Play, FeatureType::Chat,
                                       FeatureType::GameMode};
constexpr MenuButton ButtonsWithNews[] = {MenuButton::Mailbox, MenuButton::Friends,
                                          MenuButton::Assignment, MenuButton::StudentBook};

// This is separate from the account's locks: such a button can be visible, but its action is
// replaced and its badge stays off.
bool IsSwitchedOff(MenuButton button) {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  return (button == MenuButton::Assignment && !config.IsQuestEnabled) ||
         (button == MenuButton::StudentBook && !config.IsAchievementEnabled);
}

}  // namespace

REGISTER_CLASS(VornLayerCommunityHallActivityPanel,
               "Zarn.Vorn.Layer.ActivityPanel.VornLayerCommunityHallActivityPanel");

void VornLayerCommunityHallActivityPanel::OnCreate() {
  ZarnBaseDialog::OnCreate();
  constexpr std::string_view Ending = "Button";
  for (const auto& each : GetObject().GetComponentsInChildren<engine::Button>(true)) {
    const std::string& name = each->GetObject().Name();
    // Cuts the name at the last "Button": "QuickMessageButton" is cut at 12 and gives
    // "QuickMessage". A name without the ending is parsed whole, and names that match no member
    // are skipped.
    const auto button = engine::ParseEnum<MenuButton>(name.substr(0, name.rfind(Ending)));
    if (button) m_Buttons[*button] = each;
  }
}

void VornLayerCommunityHallActivityPanel::Press(MenuButton button) {
  // Cleared before the action runs, so an action that sets the badge again has the last word.
  if (button == MenuButton::Mailbox) SetActiveMailBadge(false);
  // The callback is copied, so an action may claim its own button again while it runs.
  const engine::Callback<> action = IsSwitchedOff(button) ? OnSwitchedOffButton : m_Actions[button];
  action();
}

void VornLayerCommunityHallActivityPanel::ToggleRightPanel() {
  m_SubMenuPanel->SetActive(!m_SubMenuPanel->IsActive());
}

void VornLayerCommunityHallActivityPanel::ToggleLeftPanel() {
  // The flag holds the state before the press, so the first press sends "SlideIn".
  m_LeftPanelAnimator->SetTrigger(m_IsLeftSlideIn ? "SlideOut" : "SlideIn");
  m_IsLeftSlideIn = !m_IsLeftSlideIn;
}

void VornLayerCommunityHallActivityPanel::SetActiveExpressionButton(bool isActive) {
  m_ExpressionButtons->SetActive(isActive);
}

void VornLayerCommunityHallActivityPanel::SetInteractableButton(bool isInteractable) {
  for (const auto& [id, button] : m_Buttons) button->IsInteractable = isInteractable;
  m_SubMenuButton->IsInteractable = isInteractable;
}

void VornLayerCommunityHallActivityPanel::OnLoadSetLocked() {
  m_LockObject->SetActive(false);
  m_Buttons.at(MenuButton::HallInventory)->IsInteractable = true;
}

void VornLayerCommunityHallActivityPanel::SetActiveMailBadge(bool isActive) {
  SetBadge(MenuButton::Mailbox, isActive);
  const auto notice = VornLayerNotification::Existing();
  if (notice) notice->EnableNotification(isActive);
}

bool VornLayerCommunityHallActivityPanel::IsUnlocked(MenuButton button) const {
  return ButtonOf(button).IsActive();
}

void VornLayerCommunityHallActivityPanel::UnlockFeature(
    const engine::List<int32_t>& unlockedFeatureList) {
  // Covers the numbers 1 to 21, so Gacha must stay the last feature. Without a list, each of them
  // is locked.
  for (int32_t id = 1; id <= int32_t(FeatureType::Gacha); ++id) {
    SetLockFeature(FeatureType(id), unlockedFeatureList && unlockedFeatureList.Contains(id));
  }
}

void VornLayerCommunityHallActivityPanel::OpenFeatureUI(const engine::List<int32_t>& featureList) {
  // A number outside the enum matches no table entry and so switches nothing.
  for (const int32_t id : featureList) SetLockFeature(FeatureType(id), true);
}

void VornLayerCommunityHallActivityPanel::SetLockFeature(FeatureType feature, bool isUnlocked) {
  for (const auto& [lock, button] : LockedButtons) {
    if (lock == feature) ButtonOf(button).SetActive(isUnlocked);
  }
  // The height and the mark read the active states, so they must follow the loop above.
  SetSubPanelHeight();
  UpdateMoreBadge();
  if (std::ranges::count(OtherLayers, feature) > 0) OnLockOtherLayer(feature, isUnlocked);
}

void VornLayerCommunityHallActivityPanel::DialogHide() {
  // After the menu is hidden, the next toggle slides the left panel in again.
  m_IsLeftSlideIn = false;
  m_SubMenuPanel->SetActive(false);
  ZarnBaseDialog::DialogHide();
}

engine::Object& VornLayerCommunityHallActivityPanel::ButtonOf(MenuButton button) const {
  return m_Buttons.at(button)->GetObject();
}

void VornLayerCommunityHallActivityPanel::SetBadge(MenuButton button, bool isActive) {
  ButtonOf(button).Find("Badge")->SetActive(isActive && !IsSwitchedOff(button));
  UpdateMoreBadge();
}

void VornLayerCommunityHallActivityPanel::UpdateMoreBadge() {
  // The badge of a locked button does not count, as the player could not find its source.
  m_MoreBadge->SetActive(std::ranges::any_of(ButtonsWithNews, [this](MenuButton each) {
    return IsUnlocked(each) && ButtonOf(each).Find("Badge")->IsActive();
  }));
}

void VornLayerCommunityHallActivityPanel::SetSubPanelHeight() {
  constexpr int Columns = 3;
  // The first row takes 210 and each further row of three adds 120: 3 active children give 210, 4
  // give 330 and 7 give 450. An empty menu keeps 210.
  const auto count = std::ranges::count_if(m_SubMenuContent->Children(), &engine::Object::IsActive);
  m_SubMenuRect->SetHeight(float(210 + 120 * (std::max<int>(0, count - 1) / Columns)));
}

}  // namespace ui

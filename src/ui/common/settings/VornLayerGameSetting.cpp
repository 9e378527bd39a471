/*
 * Connects the gameplay controls directly to the fields of the local settings cache. OnCreate
 * binds each control once, DialogShow copies the stored values back into the controls, and hiding,
 * deleting or pausing writes the cache out. DialogShow ends by raising OnShown, on which
 * VornSettingGraphic refreshes its own controls. The account part reads the cached user data
 * whenever it is needed and copes with having none.
 */
#include "ui/common/settings/VornLayerGameSetting.h"

#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/OpenAddress.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "framework/core/ZarnFramework.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "online/patches/ZarnPatcherSystem.h"
#include "online/servers/ForceUpdateSystem.h"
#include "ui/widgets/Elements.h"

namespace ui {

using data::LocalizeSystem;
using framework::Settings;
using framework::ZarnFramework;

REGISTER_CLASS(VornLayerGameSetting, "Zarn.Vorn.Layer.VornLayerGameSetting");

namespace {

void Show(const engine::Ref<engine::Toggle>& toggle, bool value) {
  toggle->SetSilently(value);
}
template <class Value>
void Show(const Choices& toggles, Value value) {
  ShowChoice(toggles, int(value));
}

// The handler keeps a reference to the setting and not a copy, so the settings data must stay at
// the same place in memory for as long as the handler can run.
void Bind(engine::Tracked* owner, const engine::Ref<engine::Toggle>& toggle, bool& setting) {
  toggle->OnChange.Add(owner, [&setting](bool isOn) { setting = isOn; });
}
template <class Value>
void Bind(engine::Tracked* owner, const Choices& toggles, Value& setting) {
  OnChoice(toggles, owner, [&setting](int value) { setting = Value(value); });
}

// Returns null while no character is cached, so callers have to check the result.
engine::Shared<net::UserData> OwnData() {
  const auto& character = data::UserCache()->CurrentCharacterFullData();
  return character ? character->Data : nullptr;
}

}  // namespace

// The single list that pairs controls with settings. OnCreate uses it to bind and DialogShow to
// display, so a pair added here gets both. The overloads of Bind and Show decide whether a control
// is one toggle or a row of choices.
template <class Visit>
void VornLayerGameSetting::ForEachControl(Visit visit) {
  auto& settings = Settings()->Data;
  visit(m_TouchEffectToggle, settings.TurnOnTouchEffect);
  visit(m_RelocatableMovementStickToggle, settings.LockDpadPosition);
  visit(m_EffectToggle, settings.HideEffect);
  visit(m_VibrateToggle, settings.IsVibrate);
  visit(m_PvpPveToggle, settings.ShowPvpPveButtons);
  visit(m_TurnOnHepticFeedbackToggle, settings.TurnOnHepticFeedback);
  visit(m_ShowDirectionToSafezoneToggle, settings.ShowDirectionToSafezone);
  visit(m_AutoTargetPriorityToggles, settings.AutoTargetPriority);
  visit(m_TargetConditionPriorityToggles, settings.TargerConditionPriority);
  visit(m_ManageWeaponPickUpToggles, settings.WeaponPickupType);
  visit(m_ManageEquipmentPickUpToggles, settings.EquipmentPickupType);
  visit(m_ManageConsumablePickUpToggles, settings.ConsumablePickupType);
}

void VornLayerGameSetting::OnCreate() {
  ZarnBaseDialog::OnCreate();
  // Without settings nothing below is bound, because the bindings refer to fields inside them.
  if (!Settings()) return;
  OnChoice(m_CategoryToggles, this, [this](int index) { ShowCategory(index); });
  ShowCategory(0);
  ForEachControl([this](const auto& control, auto& setting) { Bind(this, control, setting); });
  // Comes on top of the handler from Bind, which stores the value; this one passes the change on
  // to the owner.
  m_PvpPveToggle->OnChange.Add(this, [this](bool isOn) { OnShowPvpPveButtons(isOn); });
  m_PlayerLabelText->Text = LocalizeSystem::Get("NAME") + ":";
  m_DeveloperLabelText->Text =
      LocalizeSystem::Get("DEVELOPER") + ": " + LocalizeSystem::Get("VANTOR STUDIO");
  ShowVersion();
}

void VornLayerGameSetting::ShowVersion() {
  const auto servers = ZarnFramework::GetSystem<online::ForceUpdateSystem>();
  const auto patches = ZarnFramework::GetSystem<online::ZarnPatcherSystem>();
  // Either system may be absent. The server title is then empty and the patch version 0.
  m_GameVersionText->SetPlainText(engine::Format(
      "{0}: {1} {2}({3})", LocalizeSystem::Get("VERSION"),
      engine::Application::Current().Options().Version, servers ? servers->CurrentServer.Title : "",
      patches ? patches->Version() : 0));
}

void VornLayerGameSetting::ShowCategory(int index) {
  for (int i = 0; i < std::ssize(m_Pages); ++i) SetShown(m_Pages[i], i == index);
  // Each category toggle needs a page at the same index, since at() throws for an index without
  // one. The scroll area takes over the new page, and its movement is stopped so that scrolling
  // from the previous page does not carry on.
  m_MenuScrollRect->Content = m_Pages.at(index);
  m_MenuScrollRect->StopMovement();
  m_MenuScrollRect->Content->SetAnchoredPosition({0, 0});
}

void VornLayerGameSetting::DialogShow() {
  ZarnBaseDialog::DialogShow();
  // The values are set silently, so showing them does not run the handlers that write settings or
  // raise OnShowPvpPveButtons.
  ForEachControl([](const auto& control, auto setting) { Show(control, setting); });
  m_AccountMenu->SetActive(!IsBattleGround);
  // Undoes the "copied" text that CopyUid leaves on the button.
  m_CopyUIDText->Text = LocalizeSystem::Get("SETTING_COPY_ID");
  // Stays last so that listeners find the gameplay controls and the account menu already up to
  // date.
  OnShown();
}

void VornLayerGameSetting::DialogHide() {
  ZarnBaseDialog::DialogHide();
  Settings()->Save();
}

void VornLayerGameSetting::DialogDelete() {
  Settings()->Save();
  ZarnBaseDialog::DialogDelete();
}

// The system may end a game that is in the background.
void VornLayerGameSetting::OnPause(bool isPaused) {
  if (isPaused && Settings()) Settings()->Save();
}

void VornLayerGameSetting::PrepareCloseButton() {
  // Uses SetOn and not SetSilently, because the change handler is what calls ShowCategory(0) and
  // swaps the page.
  m_CategoryToggles.front()->SetOn(true);
  DialogHide();
}

void VornLayerGameSetting::CloseGameSetting() {
  m_CategoryToggles.front()->SetOn(true);
  DialogDelete();
}

void VornLayerGameSetting::PreparePlayerInfo(int gender) {
  const auto user = OwnData();
  m_PlayerNameText->SetPlainText(user ? user->UserName : "n/a");
  m_UIDText->SetPlainText(user ? user->Uid : "n/a");
  SetShown(m_PlayerFrameImage, bool(user));
  if (!user) engine::LogWarning("The settings show no account, because none is cached.");
  // Genders count from 1 and sprites from 0, so gender 1 takes sprite 0 and gender 2 takes sprite
  // 1. If that gives no sprite, a warning is logged and sprite 0 is used. Without a user the
  // avatar gets no sprite at all, whatever the gender.
  const auto avatar = ElementAt(m_ProfileSpriteArray, gender - 1);
  if (!avatar) engine::LogWarning("!!VornLayerPlayerProfile : out of length set image profile.");
  ShowSprite(m_PlayerAvatarImage, !user    ? nullptr
                                  : avatar ? avatar
                                           : ElementAt(m_ProfileSpriteArray, 0));
}

void VornLayerGameSetting::SetShowPlayer(framework::ShowPlayerType showPlayer) {
  Settings()->Data.ShowPlayer = showPlayer;
  const data::GameConfigModel& config = data::GameConfigModel::I();
  using enum framework::ShowPlayerType;
  // The stored choice is only a level; the configuration supplies the number for it. A value that
  // matches none of the three levels leaves the previous amount in place.
  if (showPlayer == MinPlayerShow) ShowPlayerAmount = config.MinAcademyHallPlayer;
  if (showPlayer == MidPlayerShow) ShowPlayerAmount = config.MidAcademyHallPlayer;
  if (showPlayer == MaxPlayerShow) ShowPlayerAmount = config.MaxAcademyHallPlayer;
}

void VornLayerGameSetting::CopyUid() {
  const auto user = OwnData();
  if (!user) return;
  engine::Device::SetClipboard(user->Uid);
  m_CopyUIDText->Text = LocalizeSystem::Get("SETTING_COPIED");
}

void VornLayerGameSetting::Logout() {
  // Hiding the screen first also saves the settings before the session ends.
  DialogHide();
  online::VornAuthenticationManager::I().Logout(true);
}

void VornLayerGameSetting::OpenPage(SettingLink link) {
  engine::OpenAddress(AddressOf(link));
}

std::string VornLayerGameSetting::AddressOf(SettingLink link) {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  // The order must match SettingLink, whose value is used as the index: News is 1 and picks the
  // second entry. A new link needs an entry at the same place.
  const std::string addresses[] = {config.BugReportUrl, config.NewsUrl, config.SupportUrl,
                                   config.TermOfServicesUrl, config.DeveloperUrl};
  std::string address(engine::Trim(addresses[int(link)]));
  // Only the bug report names the player. A Uid of 42 appends "/?uid=42", and without a cached
  // user the part after the equals sign stays empty.
  if (link == SettingLink::BugReport) address += "/?uid=" + (OwnData() ? OwnData()->Uid : "");
  return address;
}

}  // namespace ui

/*
 * Handles options that have wider effects than a stored value. Frame rate and player count apply
 * at once, whereas quality and language pass through Ask, which keeps the change as a callback
 * until Answer runs or drops it. OnCreate registers ShowStored for the OnShown event of
 * VornLayerGameSetting, so the controls are refreshed each time that screen is shown. Changes the
 * owner must know about are passed on through the events of the same screen.
 */
#include "ui/common/settings/VornSettingGraphic.h"

#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Scene.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/core/ZarnFramework.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "online/analytics/VornGameAnalytics.h"
#include "ui/common/settings/VornLayerGameSetting.h"
#include "ui/widgets/Elements.h"

namespace ui {

using data::LocalizeSystem;
using framework::Culture;
using framework::Settings;

REGISTER_CLASS(VornSettingGraphic, "Zarn.Vorn.Layer.VornSettingGraphic");

namespace {

// The dropdown options are added in this order, so an index in the dropdown is also an index here.
constexpr struct {
  const char* Name;
  Culture Language;
} CultureDictionary[] = {{"English", Culture::EN}, {"ไทย", Culture::TH}};

}  // namespace

void VornSettingGraphic::OnCreate() {
  if (!Settings()) return;
  m_LayerGameSettings = GetObject().GetComponent<VornLayerGameSetting>();
  m_LayerGameSettings->OnShown.Add(this, &VornSettingGraphic::ShowStored);
  OnChoice(m_QualityToggles, this, [this](int index) {
    const auto quality = framework::QualityLevelType(index);
    // Choosing the value that is already stored asks nothing.
    if (quality != Settings()->Data.QualityLevel)
      Ask("CHANGING_THE_QUALITY_POPUP", [=, this] { SetQuality(quality); });
  });
  // No question is asked here; the new rate is applied directly.
  OnChoice(m_FPSToggles, this, [](int index) {
    const auto rate = framework::FrameRateType(index);
    if (rate != Settings()->Data.FramRate) Settings()->SetFPS(rate);
  });
  OnChoice(m_ShowPlayerToggles, this, [this](int index) {
    m_LayerGameSettings->SetShowPlayer(framework::ShowPlayerType(index));
    m_LayerGameSettings->OnChangeShowPlayer();
  });
  for (const auto& entry : CultureDictionary) m_LanguageDropdown->AddOptions({entry.Name});
  m_LanguageDropdown->OnChange.Add(this, [this](int index) {
    const Culture language = CultureDictionary[index].Language;
    if (language != Settings()->Data.Language)
      Ask("CHANGING_THE_LANGUAGE_POPUP", [=, this] { SetLanguage(language); });
  });
  ShowLanguage();
}

void VornSettingGraphic::OnDisable() {
  // The hall may close the screen while the question is open, for example when a search for a match
  // begins.
  if (m_ConfirmPanel) Answer(false);
}

void VornSettingGraphic::ShowLanguage() {
  const std::string language = LocalizeSystem::LanguageFull();
  // The language name in capitals serves as the text key, so "English" is looked up as "ENGLISH".
  m_LanguageText->Text = engine::Format(LocalizeSystem::Get("SETTING_DROPDOWN_LANGUAGE"),
                                        LocalizeSystem::Get(engine::ToUpper(language), language));
}

void VornSettingGraphic::ShowStored() {
  const auto& settings = Settings()->Data;
  const bool isLocked = m_LayerGameSettings->IsBattleGround;
  ShowChoice(m_QualityToggles, int(settings.QualityLevel));
  for (int i = 0; i < std::ssize(m_QualityToggles); ++i) {
    m_QualityToggles[i]->IsInteractable = !isLocked;
    // The toggle state is the sprite index: off gives 0 and on gives 1. ShowChoice must therefore
    // have run before this loop. Every quality toggle needs a lock image at its index, or at()
    // throws.
    m_QualityLockImages.at(i)->Sprite = ElementAt(m_ToggleLockSprites, m_QualityToggles[i]->IsOn());
    SetShown(m_QualityLockImages[i], isLocked);
  }
  ShowChoice(m_FPSToggles, int(settings.FramRate));
  ShowChoice(m_ShowPlayerToggles, int(settings.ShowPlayer));
  for (int i = 0; i < std::ssize(CultureDictionary); ++i) {
    if (CultureDictionary[i].Language == settings.Language) m_LanguageDropdown->SetSilently(i);
  }
}

void VornSettingGraphic::Ask(const char* messageKey, engine::Callback<> onConfirm) {
  m_OnConfirm = std::move(onConfirm);
  // The player's click has already moved the control, so it is put back to the stored value while
  // the question is open. This happens silently and does not ask again.
  ShowStored();
  m_ConfirmMessage->Text = LocalizeSystem::Get(messageKey);
  m_ConfirmPanel->SetActive(true);
}

void VornSettingGraphic::Answer(bool isConfirmed) {
  m_ConfirmPanel->SetActive(false);
  // The change is taken out for both answers, so a refused one does not linger in the member.
  // Taking it before the call also leaves the member free if the change itself asks something.
  const engine::Callback<> change = m_OnConfirm.Take();
  if (isConfirmed) change();
}

void VornSettingGraphic::SetQuality(framework::QualityLevelType quality) {
  Settings()->SetQuality(quality);
  // Reports the frame rate along with the new quality, although only the quality has changed.
  online::VornGameAnalytics::Setting(engine::EnumText(quality),
                                     engine::EnumText(Settings()->Data.FramRate));
  m_LayerGameSettings->OnChangeQuality();
}

void VornSettingGraphic::SetLanguage(Culture language) {
  // The choice is stored and saved before anything is torn down. The lobby connection, the in-game
  // data and the party setup are then dropped, and only after that do the texts switch. The event
  // comes last, so its listeners already find the new language in place.
  Settings()->Data.Language = language;
  Settings()->Save();
  engine::FindFirst<net::ZarnUdpRakNetClientModule>()->Disconnect(net::LobbyChannel);
  data::UserCache()->ClearInGameInfo();
  framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>()->Reset();
  framework::ZarnFramework::GetSystem<LocalizeSystem>()->SwitchLanguage(language);
  m_LayerGameSettings->OnChangeLanguage();
}

}  // namespace ui

/*
 * Takes the player from the loaded tables to the first playable layer as a chain of callbacks and
 * routines. Init must run before Begin, because it sets the progress bar, patch system and login
 * cache that the later steps use unchecked. A login ends in OnLoggedIn, which leads, if need be
 * through the graphics screen, to AnalyzePatch; its routine compares the patches, loads the
 * manifest and brings the title back. GoToNextLayer then chooses the layer from the login flags
 * and the patch state. The battle server enters the chain at AnalyzePatch and never sees the
 * title.
 */
#include "boot/start/HandOver.h"

#include <algorithm>

#include "boot/login/VornLayerAgreement.h"
#include "boot/login/VornLayerAuthenticationScreen.h"
#include "boot/overlays/VornLayerFirstTimeGraphicSetting.h"
#include "boot/start/ConnectionErrors.h"
#include "boot/start/StartProgress.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/OpenAddress.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Toggle.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/resources/ZarnAssetBundleContentOperation.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "framework/sound/SoundManager.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "online/authentication/ZarnAuthenticationLocalCache.h"
#include "online/patches/ZarnPatcherPlatform.h"
#include "online/patches/ZarnPatcherSystem.h"
#include "ui/common/OpenLayer.h"
#include "ui/common/VornLayerBuildVersion.h"
#include "ui/common/VornLayerConfirmPopup.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace boot {

using engine::Ref;
using engine::Routine;
using framework::IsServer;
using framework::ZarnFramework;

REGISTER_CLASS(HandOver, "Zarn.Vorn.Controller.HandOver");

namespace {

constexpr const char* CharacterLayer =
    "Scene/Controller/CreateCharacter/VornControllerCreateCharacter";

// How often the battle server tries to reach the patch host, and the pause in between.
constexpr int PatchAttempts = 10;
// In seconds. No pause follows the last attempt, so ten failures include nine pauses, or 27
// seconds on top of the checks themselves.
constexpr float PatchPause = 3;

constexpr float MostNameWidth = 320;  // Includes the room around the name.

}  // namespace

void HandOver::Init(Ref<StartProgress> progress) {
  m_Progress = progress;
  m_PatcherSystem = ZarnFramework::GetSystem<online::ZarnPatcherSystem>();
  m_LocalCache = framework::ZarnCacheSystem::GetCacheLocal<online::ZarnAuthenticationLocalCache>();
  ShowTouchToStart();
}

void HandOver::Begin() {
  if (IsServer()) return AnalyzePatch();
  if (m_LocalCache->Data.IsAlreadyLogin) {
    m_Progress->SetShown(false);
    // There is no title behind the screen to which its X could lead.
    return CreateAuthenticationLayer(&VornLayerAuthenticationScreen::HideCloseText);
  }
  m_AgreementContainer->SetActive(true);
  m_AgreementPolicyText->Text = data::LocalizeSystem::Get("AGREEMENT_INFO");
  // The label is made exactly as wide as its text, so that the area which OnPointerClick tests
  // does not reach beyond the words.
  engine::RectOf(m_AgreementPolicyText->GetObject())
      .SetWidth(m_AgreementPolicyText->MeasureWidth(m_AgreementPolicyText->Text));
  ShowTapToStartScreen(false);
}

void HandOver::Shutdown() {
  m_Screens.DeleteAll();
}

void HandOver::PlayTap() {
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::LogInInterface);
}

void HandOver::ReportGraphics() {
  if (const auto* settings = framework::Settings()) {
    online::VornGameAnalytics::Setting(engine::EnumText(settings->Data.QualityLevel),
                                       engine::EnumText(settings->Data.FramRate));
  }
}

// A filled slot is used at once, otherwise the screen set receives the slot and the callback. As
// `use` runs on every call and not only on creation, it must set again whatever differs between
// calls, such as texts and captured callbacks.
template <class Screen>
void HandOver::WithScreen(Ref<Screen>& slot, std::string_view path, unsigned options,
                          std::function<void(Screen&)> use) {
  slot ? use(*slot) : m_Screens.Add(path, options, slot, use);
}

void HandOver::CreateAuthenticationLayer(
    std::function<void(VornLayerAuthenticationScreen&)> onCreated) {
  // This is read before the call because the slot may be filled by the time the lambda runs. It
  // limits the login callback to the creation of the screen, while onCreated runs each time.
  const bool isNew = !m_AuthenticationScreen;
  WithScreen<VornLayerAuthenticationScreen>(
      m_AuthenticationScreen, "Authentication/VornLayerAuthenticationScreen", framework::Shown,
      [this, isNew, onCreated](VornLayerAuthenticationScreen& screen) {
        if (isNew) screen.SetAuthenticationCompletedCallback({this, &HandOver::OnLoggedIn});
        if (onCreated) onCreated(screen);
      });
}

void HandOver::OnLoggedIn(bool isFirstSetup) {
  m_HasLoggedIn = true;
  m_IsFirstSetup = isFirstSetup;
  m_TapToStartContainer->SetActive(false);  // visible again after the patch check
  const auto* settings = framework::Settings();
  // The flag is true once a quality has been chosen, because OnSetGraphicQuality sets it, so the
  // graphics screen opens only while it is false. Without settings the choice is skipped, since
  // OnSetGraphicQuality dereferences them unchecked.
  if (settings == nullptr || settings->Data.IsFirstGraphicSetup) {
    AnalyzePatch();
  } else {
    CreateGraphicLayer();
  }
  ConnectionErrors::Watch();
}

void HandOver::SetSwitchAuthenticationLayer() {
  if (!m_AuthenticationScreen) return;
  // With the bar up or the title hidden, closing the login screen would leave the player nothing
  // to tap. The screen therefore stays, loses its way out and changes panels.
  if (m_Progress->IsShown() || !m_TapToStartContainer->IsActive()) {
    m_AuthenticationScreen->HideCloseText();
    m_AuthenticationScreen->StartRoutine(m_AuthenticationScreen->SwitchLoginDialog());
  } else {
    m_AuthenticationScreen->DialogHide();
  }
}

void HandOver::CreateGraphicLayer() {
  WithScreen<VornLayerFirstTimeGraphicSetting>(
      m_LayerFirstTimeGraphicSetting, "FirstTimeGraphicSetting/VornLayerFirstTimeGraphicSetting",
      framework::Shown, [this](VornLayerFirstTimeGraphicSetting& screen) {
        screen.CallbackSelectGraphic = {this, &HandOver::OnSetGraphicQuality};
      });
}

void HandOver::OnSetGraphicQuality(int32_t quality) {
  framework::VornSettingLocalCache& settings = *framework::Settings();
  settings.Data.IsFirstGraphicSetup = true;
  settings.SetQuality(framework::QualityLevelType(quality));
  // This has to follow SetQuality, because the report reads the level back from the settings.
  ReportGraphics();
  AnalyzePatch();
}

void HandOver::AnalyzePatch() {
  // The check would wait until a download from an earlier visit has ended.
  m_PatcherSystem->StopPatchDownload();
  // Hiding the title keeps a tap from reaching GoToNextLayer while NeedUpdate is still being
  // worked out.
  m_TapToStartContainer->SetActive(false);
  m_Progress->SetShown(true);
  StartRoutine(DoAnalyzePatch());
}

Routine HandOver::DoAnalyzePatch() {
  // Only the battle server goes round this loop. A client leaves it after the first failure, and
  // the retry button of its error panel starts a new run through AnalyzePatch.
  for (int attempt = 1;; ++attempt) {
    m_Progress->UpdateProgress(data::LocalizeSystem::Get("ANALYZE_PATCH_FILE"));
    // Each attempt gets a fresh record, so the error and errorCount of a failed one cannot spoil
    // the next.
    m_DownloadInfo = engine::New<online::ZarnPatcherDownload>();
    co_await m_PatcherSystem->AnalyzePatch(m_DownloadInfo);
    if (!m_DownloadInfo->error) co_await DoDownloadManifest();
    // Both marks must be clear: a failed manifest download is recognised by errorCount, on which
    // DoDownloadManifest returns early.
    if (!m_DownloadInfo->error && m_DownloadInfo->errorCount == 0) break;

    engine::LogError("Error occured when analyzing patch: " + m_DownloadInfo->errorMsg);
    if (!IsServer()) {
      ShowPatchErrorDialog();
      co_return;
    }
    // Giving up is checked before the pause, so the tenth failure is reported without further
    // delay.
    if (attempt == PatchAttempts) {
      OnGiveUp("the patches cannot be compared with the patch host's");
      co_return;
    }
    co_await engine::UnscaledSeconds(PatchPause);
  }
  co_await OnFinishDownloading();
}

Routine HandOver::DoDownloadManifest() {
  // The manifest is named after the platform, and the same name serves for downloading the file
  // and for initialising the resource system from it.
  const std::string name = online::ZarnPatcherPlatform::GetPlatformOS(
      framework::ZarnFrameWorkStatic::Current().PlatformRuntime);
  co_await m_PatcherSystem->DownloadFile(name, m_DownloadInfo);
  // Returning here keeps a failed download from being initialised as the manifest; the caller
  // finds the count in the shared record.
  if (m_DownloadInfo->errorCount > 0) co_return;
  const auto loading =
      ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->InitManifest(name);
  if (loading) co_await loading;
}

Routine HandOver::OnFinishDownloading() {
  // The server and local runs have no use for a tap on the title and go straight to the patcher
  // layer.
  if (IsServer() || framework::IsLocal()) {
    ui::OpenLayer(ui::PatcherLayer);
  } else {
    if (!m_PatcherSystem->NeedUpdate) {
      m_Progress->SetMessage(data::LocalizeSystem::Get("DATA_IS_UP_TO_DATE"));
      // The pause gives the player time to read the message, because ShowTapToStartScreen hides
      // the bar right afterwards.
      co_await engine::Seconds(1.5);
    }
    ShowTapToStartScreen(true);
  }
  m_BuildVersion->UpdateBuildVersion();
}

void HandOver::ShowTouchToStart() {
  m_AgreementContainer->SetActive(false);
  HideAll();
  // The handlers are added without clearing the button first, so Init may run only once for each
  // component; a second run would make one tap act twice.
  m_Touch2StartButton->OnClick.Add(this, &HandOver::PlayTap);
  m_Touch2StartButton->OnClick.Add(this, &HandOver::GoToNextLayer);
}

void HandOver::ShowTapToStartScreen(bool isLoggedIn) {
  m_Progress->SetShown(false);
  m_TapToStartContainer->SetActive(true);
  m_LogoutButton->GetObject().SetActive(isLoggedIn);
  if (!isLoggedIn) return;
  m_LogoutText->Text = data::LocalizeSystem::Get("LOGOUT");
  // The title returns after each successful patch check, so the old handler is removed first.
  // Otherwise one tap could start several logouts.
  m_LogoutButton->OnClick.Clear();
  m_LogoutButton->OnClick.Add(this, &HandOver::Logout);
  // Accounts of the two outside services show the saved name, while password accounts show the id
  // that was used to log in.
  switch (m_LocalCache->Data.LoginType) {
    case online::ZarnAuthenticationType::Facebook:
    case online::ZarnAuthenticationType::Google:
      SetUserName(m_LocalCache->Data.SavedName);
      break;
    case online::ZarnAuthenticationType::Password:
      SetUserName(m_LocalCache->Data.SavedId);
      break;
    default:
      SetUserName("");
  }
  // A player who has just logged in by hand need not tap the title again.
  if (m_AuthenticationScreen && !m_AuthenticationScreen->IsRelogin()) GoToNextLayer();
}

void HandOver::SetUserName(const std::string& name) {
  m_UserNameLogoutText->GetObject().SetActive(!name.empty());
  m_UserNameLogoutBackground->GetObject().SetActive(!name.empty());
  if (name.empty()) return;
  m_UserNameLogoutText->SetPlainText(name);
  const float width = m_UserNameLogoutText->MeasureWidth(m_UserNameLogoutText->Text);
  // The background follows the name up to a limit: a name 200 wide gets 280, but one 300 wide gets
  // 320 instead of 380. From a width of 240 on, the background no longer grows.
  m_UserNameLogoutBackground->GetRectTransform().SetWidth(
      std::min(width + BACKGROUND_SIZE_OFFSET, MostNameWidth));
}

void HandOver::GoToNextLayer() {
  // A remembered account alone is not enough: the lobby must have let the player in.
  if (!m_HasLoggedIn || !m_LocalCache->Data.IsAlreadyLogin) {
    // The agreement is checked at the tap, before any login screen is created, so an unticked box
    // leaves the title as it was.
    if (!m_AgreementPolicyToggle->IsOn()) return ShowAgreementErrorDialog();
    m_AgreementContainer->SetActive(false);
    return CreateAuthenticationLayer([](VornLayerAuthenticationScreen& screen) {
      if (!screen.IsVisible()) screen.DialogShow();
    });
  }
  const auto onboarding = framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>();
  // A missing character comes first, whatever the onboarding index says. With a character, an
  // index of 0 leads to the tutorial and an index of 1 or more to the hall.
  const std::string layer = m_IsFirstSetup                    ? CharacterLayer
                            : onboarding->OnboardingIndex < 1 ? ui::TutorialLayer
                                                              : ui::HallLayer;
  // The other layers can be played while the patch downloads.
  const bool needsPatch = layer == ui::HallLayer;
  if (!m_PatcherSystem->NeedUpdate) {
    if (needsPatch)
      ZarnFramework::GetSystem<framework::VornControllerSystem>()->SetIsAllowAdsLoadingScreen(
          false);
    return ui::OpenLayer(layer);
  }
  // For the hall, either answer leads to the patcher layer, and the dialog is shown as forced. For
  // the tutorial or character creation, the chosen layer opens either way, and the answer only
  // decides whether the download starts alongside it.
  ShowNewPatchDialog(
      [this, layer, needsPatch](bool isConfirmed) {
        if (isConfirmed) {
          // The popup has already read its amount from the record of the patch check, so the
          // download can have a new one. The start time is stored before the download begins.
          m_DownloadInfo = engine::New<online::ZarnPatcherDownload>();
          online::VornGameAnalytics::PatchStartTime() = float(engine::Time::Now());
          m_PatcherSystem->PatchDownload(m_DownloadInfo);
        }
        ui::OpenLayer(needsPatch ? ui::PatcherLayer : layer);
      },
      needsPatch);
}

void HandOver::ShowNewPatchDialog(std::function<void(bool)> callback, bool isForced) {
  WithScreen<ui::VornLayerConfirmPopup>(
      m_ConfirmPopup, "Common/VornLayerConfirmPopup", framework::Hidden,
      [this, callback, isForced](ui::VornLayerConfirmPopup& popup) {
        // The popup is created hidden and used again later, so amount, callbacks and texts are all
        // renewed before it is shown. The amount comes from the last patch check, which must have
        // run by now.
        popup.SetDownloadAmount(float(m_DownloadInfo->DownloadedAmount));
        popup.OnConfirm = [callback] { callback(true); };
        popup.OnCancel = [callback] { callback(false); };
        popup.SetConfirmText(data::LocalizeSystem::Get("DOWNLOAD"));
        popup.SetForceConfirm(isForced);
        popup.SetPrimaryText(data::LocalizeSystem::Get(isForced ? "DOWNLOADING_PATCH_REQUIRED"
                                                                : "DOWNLOADING_PATCH"));
        popup.DialogShow();
      });
}

void HandOver::ShowAgreementErrorDialog() {
  ui::VornLayerErrorPanel::Tell(data::LocalizeSystem::Get("WARNING"),
                                data::LocalizeSystem::Get("ERROR_AGREEMENT_REQUIRED"), nullptr,
                                data::LocalizeSystem::Get("BACK"));
}

void HandOver::ShowPatchErrorDialog() {
  ui::VornLayerErrorPanel::Tell(
      data::LocalizeSystem::Get("ERROR"), data::LocalizeSystem::Get("ERROR_LOADING_PATCH"),
      {this, &HandOver::AnalyzePatch}, data::LocalizeSystem::Get("RETRY"));
}

void HandOver::ShowAgreementLayer(const std::string& header, const std::string& detail) {
  WithScreen<VornLayerAgreement>(m_AgreementLayer, "CommunityHall/VornLayerAgreement",
                                 framework::Shown, [=](VornLayerAgreement& screen) {
                                   screen.SetAgreementHeader(header);
                                   screen.SetAgreementDetail(detail);
                                   // A newly created screen is shown already, while one that was
                                   // closed earlier has to be opened again.
                                   if (!screen.IsVisible()) screen.DialogShow();
                                 });
}

void HandOver::Logout() {
  online::VornAuthenticationManager& manager = online::VornAuthenticationManager::I();
  // The handler is added before Logout so that it is in place when the manager calls it. If this
  // component has gone by then, onDone runs at once, because nobody could confirm the dialog any
  // more.
  manager.OnLogoutOrDisconnected.Add([self = Ref(this)](std::function<void()> onDone) {
    self ? self->ShowConfirmLogoutButton(onDone) : onDone();
  });
  manager.Logout(true);
}

void HandOver::ShowConfirmLogoutButton(std::function<void()> onDone) {
  // Clearing drops the onDone of an earlier logout, so that a tap completes only the current one.
  m_ConfirmLogoutButton->OnClick.Clear();
  m_ConfirmLogoutButton->OnClick.Add(this, [this, onDone] {
    HideAll();
    onDone();
  });
  m_LogoutDialog->SetActive(true);
}

void HandOver::HideAll() {
  m_LogoutButton->GetObject().SetActive(false);
  m_LogoutDialog->SetActive(false);
}

bool HandOver::Escape() {
  if (!m_LogoutDialog->IsActive()) return false;
  // The back key presses the button itself, so it takes the same path as a tap, including onDone.
  m_ConfirmLogoutButton->Click();
  return true;
}

void HandOver::OnPointerClick(engine::PointerEvent& event) {
  if (!event.IsOver(m_AgreementPolicyText->GetObject())) return;
  const std::string link = m_AgreementPolicyText->LinkAt(event.Position);
  // A tap beside the links flips the tick. The ids "0" and "1" come from the localized agreement
  // text, so every translation has to keep them for the terms of service and the privacy policy.
  if (link.empty()) m_AgreementPolicyToggle->SetOn(!m_AgreementPolicyToggle->IsOn());
  if (link == "0") engine::OpenAddress(data::GameConfigModel::I().TermOfServicesUrl);
  if (link == "1") engine::OpenAddress(data::GameConfigModel::I().PrivacyPolicyUrl);
}

}  // namespace boot

#pragma once

#include <functional>
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ScreenSet.h"
#include "online/patches/ZarnPatcherDownload.h"

namespace engine {
class Button;
class Image;
class Label;
class Toggle;
}  // namespace engine

namespace online {
class ZarnAuthenticationLocalCache;
class ZarnPatcherSystem;
}  // namespace online

namespace ui {
class VornLayerBuildVersion;
class VornLayerConfirmPopup;
}  // namespace ui

namespace boot {

class StartProgress;
class VornLayerAgreement;
class VornLayerAuthenticationScreen;
class VornLayerFirstTimeGraphicSetting;

// Leads from the loaded data to the next layer: agreement, login, first choice of graphics, patch
// check and the tap on the title. The battle server only checks its patches.
class HandOver : public engine::Component {
 public:
  // Called when the battle server cannot go on, with the reason.
  engine::Callback<const std::string&> OnGiveUp;

  void Init(engine::Ref<StartProgress> progress);
  // Hides the title's button while data is loading.
  void Wait() { m_TapToStartContainer->SetActive(false); }
  // Starts once all tables are loaded.
  void Begin();
  void Shutdown();
  // Handles the back key; returns whether it was used.
  bool Escape();

  // Leaves the login screen for the title. If the title is not shown, it switches to the other
  // login panel instead.
  void SetSwitchAuthenticationLayer();
  // Shows the login screen, which the first call creates.
  void CreateAuthenticationLayer(
      std::function<void(VornLayerAuthenticationScreen&)> onCreated = nullptr);
  // Called when the lobby has let the player in; true means that the account has no character yet.
  void OnLoggedIn(bool isFirstSetup);
  void ShowAgreementLayer(const std::string& header, const std::string& detail);
  // Handles a tap on the title.
  void GoToNextLayer();
  void Logout();

  // Handles a tap on the agreement: one of its two links, or the words beside the tick.
  void OnPointerClick(engine::PointerEvent& event) override;

  static void ReportGraphics();
  static void PlayTap();

  FIELDS(m_LogoutDialog, m_LogoutButton, m_LogoutText, m_ConfirmLogoutButton, m_UserNameLogoutText,
         m_UserNameLogoutBackground, m_TapToStartContainer, m_Touch2StartButton,
         m_AgreementContainer, m_AgreementPolicyToggle, m_AgreementPolicyText, m_BuildVersion)

 private:
  static constexpr float BACKGROUND_SIZE_OFFSET = 80;  // The room around the player's name.

  void CreateGraphicLayer();
  void OnSetGraphicQuality(int32_t quality);
  void ShowConfirmLogoutButton(std::function<void()> onDone);
  // Hides the logout button and its dialog.
  void HideAll();

  void AnalyzePatch();
  engine::Routine DoAnalyzePatch();
  engine::Routine DoDownloadManifest();
  engine::Routine OnFinishDownloading();

  void ShowTouchToStart();
  void ShowTapToStartScreen(bool isLoggedIn);
  void SetUserName(const std::string& name);

  // Calls `use` with a screen, which is created first if the slot is empty.
  template <class Screen>
  void WithScreen(engine::Ref<Screen>& slot, std::string_view path, unsigned options,
                  std::function<void(Screen&)> use);
  void ShowNewPatchDialog(std::function<void(bool isConfirmed)> callback, bool isForced);
  void ShowAgreementErrorDialog();
  void ShowPatchErrorDialog();

  engine::Ref<engine::Object> m_LogoutDialog;
  engine::Ref<engine::Button> m_LogoutButton;
  engine::Ref<engine::Label> m_LogoutText;
  engine::Ref<engine::Button> m_ConfirmLogoutButton;
  engine::Ref<engine::Label> m_UserNameLogoutText;
  engine::Ref<engine::Image> m_UserNameLogoutBackground;
  engine::Ref<engine::Object> m_TapToStartContainer;
  engine::Ref<engine::Button> m_Touch2StartButton;
  engine::Ref<engine::Object> m_AgreementContainer;
  engine::Ref<engine::Toggle> m_AgreementPolicyToggle;
  engine::Ref<engine::Label> m_AgreementPolicyText;
  engine::Ref<ui::VornLayerBuildVersion> m_BuildVersion;

  engine::Ref<StartProgress> m_Progress;
  engine::Ref<online::ZarnPatcherSystem> m_PatcherSystem;
  online::ZarnAuthenticationLocalCache* m_LocalCache = nullptr;

  framework::ScreenSet m_Screens;
  engine::Ref<VornLayerAuthenticationScreen> m_AuthenticationScreen;
  engine::Ref<VornLayerAgreement> m_AgreementLayer;
  engine::Ref<VornLayerFirstTimeGraphicSetting> m_LayerFirstTimeGraphicSetting;
  engine::Ref<ui::VornLayerConfirmPopup> m_ConfirmPopup;

  engine::Shared<online::ZarnPatcherDownload> m_DownloadInfo;
  bool m_HasLoggedIn = false;
  bool m_IsFirstSetup = false;
};

}  // namespace boot

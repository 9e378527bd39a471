#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseLayer.h"
#include "framework/sound/VornSoundObject.h"
#include "online/patches/ZarnPatcherDownload.h"

namespace engine {
class Button;
class Dropdown;
class Image;
class Label;
class Toggle;
}  // namespace engine

namespace framework {
class VornControllerSystem;
class ZarnDialogSystem;
}  // namespace framework

namespace data {
class DatabaseSystem;
}

namespace online {
class ForceUpdateSystem;
struct ForceUpdateServerConfig;
class ZarnAuthenticationLocalCache;
class ZarnPatcherSystem;
}  // namespace online

namespace ui {
class VornLayerBuildVersion;
class VornLayerConfirmPopup;
}  // namespace ui

namespace boot {

class VornLayerAgreement;
class VornLayerAuthenticationScreen;
class VornLayerFirstTimeGraphicSetting;

// A text that players may read before the table of texts has been loaded.
struct EarlyText {
  std::string Key;
  std::string Eng;
  std::string Thai;
  FIELDS(Key, Eng, Thai)
};

// The first layer of both roles. The client finds its servers, loads the game's data, lets the
// player log in and leads on to the hall; the battle server follows its command line, loads the
// same data and leads on to the patches.
class VornControllerLayerMetadataManager : public framework::ZarnBaseLayer {
 public:
  engine::Routine Initialize() override;
  engine::Routine Shutdown() override;
  bool EscapeLayer() override;

  // For the login screen's way out: back to what lies behind it, or to the other way to log in
  // while the start has not got so far.
  void SetSwitchAuthenticationLayer();
  // Shows the login screen, which is made for the first call.
  void CreateAuthenticationLayer(
      std::function<void(VornLayerAuthenticationScreen&)> onCreated = nullptr);
  // The lobby has let the player in; true: the account has no character yet.
  void OnLoggedIn(bool isFirstSetup);
  void ShowAgreementLayer(const std::string& header, const std::string& detail);
  // What a tap on the title leads to.
  void GoToNextLayer();
  void Logout();

  // A tap on the agreement: one of its two links, or the words beside the tick.
  void OnPointerClick(engine::PointerEvent& event) override;

  FIELDS(BASE(ZarnBaseLayer), m_ClientId, m_DownloadBar, m_LoadingBar, m_Pointer, m_DownloadText,
         m_Message, m_LogoutDialog, m_LogoutButton, m_LogoutText, m_ConfirmLogoutButton,
         m_UserNameLogoutText, m_UserNameLogoutBackground, m_TapToStartContainer,
         m_Touch2StartButton, m_AgreementContainer, m_AgreementPolicyToggle, m_AgreementPolicyText,
         m_ServerDropdown, m_ServerConfirmButton, m_TitleSound, m_UniversalSoundObject,
         m_BuildVersion, m_EarlyTexts)

 private:
  static constexpr float BACKGROUND_SIZE_OFFSET = 80;  // that the player's name has around it
  static constexpr uint16_t m_DefaultServerPort = 5000;

  // Which servers.
  engine::Routine UpdateClientEnvironment();
  void FindServers();
  void SetupServerDropdown();
  void OnServerSelected();
  void UpdateNetwork(const online::ForceUpdateServerConfig& server);

  // The game's data.
  void StartLoadAll();
  engine::Routine LoadAll();
  engine::Routine LoadMetadataVersion();
  engine::Routine LoadLocalization();
  engine::Routine LoadMetadata();
  void OnDataMissing(const std::string& what);

  // The player.
  void CreateGraphicLayer();
  void OnSetGraphicQuality(int32_t quality);
  void ShowConfirmLogoutButton(std::function<void()> onDone);
  void HideAll();  // of the logout

  // The patches.
  void AnalyzePatch();
  engine::Routine DoAnalyzePatch();
  engine::Routine DoDownloadManifest();
  engine::Routine OnFinishDownloading();

  // The way on.
  void ShowTouchToStart();
  void ShowTapToStartScreen(bool isLoggedIn);
  void SetUserName(const std::string& name);
  void GiveUp(const std::string& reason);  // of the battle server, which ends

  // The progress bar, for work of unknown length and for tables.
  void ShowWaiting(const std::string& message);
  void UpdateProgress(const std::string& message);
  void ShowFill(float ratio);

  // Screens are made when they are first used.
  template <class Screen>
  void WithScreen(engine::Ref<Screen>& slot, const std::string& path, bool isShown,
                  std::function<void(Screen&)> use);
  void ShowNewPatchDialog(std::function<void(bool isConfirmed)> callback, bool isForced);
  void ShowAgreementErrorDialog();
  void ShowPatchErrorDialog();
  void ShowForceUpdateDialog();
  void OpenUpdatePage();

  // Works before the texts are loaded, too.
  std::string Text(std::string_view key) const;
  static void ReportGraphics();
  void PlayTap();

  std::string m_ClientId;  // of the web client that phones' own accounts sign in to
  engine::Ref<engine::Object> m_DownloadBar;
  engine::Ref<engine::Image> m_LoadingBar;
  engine::Ref<engine::Object> m_Pointer;
  engine::Ref<engine::Label> m_DownloadText;
  engine::Ref<engine::Label> m_Message;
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
  engine::Ref<engine::Dropdown> m_ServerDropdown;
  engine::Ref<engine::Button> m_ServerConfirmButton;
  engine::Shared<engine::AudioClip> m_TitleSound;
  engine::Shared<framework::VornSoundObject> m_UniversalSoundObject;
  engine::Ref<ui::VornLayerBuildVersion> m_BuildVersion;
  std::vector<EarlyText> m_EarlyTexts;

  engine::Ref<data::DatabaseSystem> m_DatabaseSystem;
  engine::Ref<framework::VornControllerSystem> m_ControllerSystem;
  engine::Ref<framework::ZarnDialogSystem> m_DialogSystem;
  engine::Ref<online::ZarnPatcherSystem> m_PatcherSystem;
  engine::Ref<online::ForceUpdateSystem> m_UpdateSystem;
  online::ZarnAuthenticationLocalCache* m_LocalCache = nullptr;

  engine::Ref<VornLayerAuthenticationScreen> m_AuthenticationScreen;
  engine::Ref<VornLayerAgreement> m_AgreementLayer;
  engine::Ref<VornLayerFirstTimeGraphicSetting> m_LayerFirstTimeGraphicSetting;
  engine::Ref<ui::VornLayerConfirmPopup> m_ConfirmPopup;

  int32_t ItemLoad = 0;                // tables to download
  int32_t currentContentDownload = 0;  // those that have come
  std::string m_MissingTables;
  engine::Shared<online::ZarnPatcherDownload> m_DownloadInfo;
  bool m_HasLoggedIn = false;
  bool m_IsFirstSetup = false;
};

}  // namespace boot

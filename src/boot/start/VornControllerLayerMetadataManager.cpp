#include "boot/start/VornControllerLayerMetadataManager.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>
#include <stdexcept>

#include "boot/start/BundledPatch.h"
#include "boot/start/MetadataTables.h"
#include "boot/start/ServerCommandLine.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/MapTables.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Toggle.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "framework/sound/SoundManager.h"
#include "net/transport/Channels.h"
#include "net/transport/Port.h"
#include "net/transport/ZarnUdpRakNetConstant.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "online/authentication/ZarnAuthenticationLocalCache.h"
#include "online/patches/ZarnPatcherSymbol.h"
#include "online/patches/ZarnPatcherSystem.h"
#include "online/servers/ForceUpdateSystem.h"
#include "ui/common/LoadingScreenController.h"
#include "ui/common/VornLayerBuildVersion.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace boot {

using engine::Routine;
using framework::IsServer;
using framework::ZarnFramework;

REGISTER_RECORD(EarlyText);
REGISTER_CLASS(VornControllerLayerMetadataManager,
               "Zarn.Vorn.Controller.VornControllerLayerMetadataManager");

Routine VornControllerLayerMetadataManager::Initialize() {
  m_DatabaseSystem = ZarnFramework::GetSystem<data::DatabaseSystem>();
  m_ControllerSystem = ZarnFramework::GetSystem<framework::VornControllerSystem>();
  m_DialogSystem = ZarnFramework::GetSystem<framework::ZarnDialogSystem>();
  m_PatcherSystem = ZarnFramework::GetSystem<online::ZarnPatcherSystem>();
  m_UpdateSystem = ZarnFramework::GetSystem<online::ForceUpdateSystem>();
  m_LocalCache = framework::ZarnCacheSystem::GetCacheLocal<online::ZarnAuthenticationLocalCache>();
  online::VornAuthenticationManager::I().GoogleInitialize(m_ClientId);
  online::VornAuthenticationManager::I().FacebookInitialize();
  online::VornGameAnalytics::Initialize();

  ShowTouchToStart();
  if (const auto sound = framework::SoundManager::SoundSystem()) {
    sound->AddUniversalSoundObject(m_UniversalSoundObject);
    sound->PlayAudio(framework::SoundType::Background, m_TitleSound, true);
  }
  if (IsServer()) {
    try {
      FollowServerCommandLine(engine::Application::Current().Options().Arguments);
    } catch (const std::invalid_argument& error) {
      GiveUp(error.what());
      co_return;
    }
    StartLoadAll();
    m_BuildVersion->UpdateBuildVersion();
  } else {
    // Beside the start, so that the loading screen does not hide what the player waits for.
    FindServers();
  }
  co_await engine::EndOfFrame();
}

void VornControllerLayerMetadataManager::GiveUp(const std::string& reason) {
  engine::LogError("The battle server cannot start: " + reason);
  engine::Application::Current().Quit(1);
}

Routine VornControllerLayerMetadataManager::UpdateClientEnvironment() {
  ShowWaiting(Text("FIND_SERVERS"));
  co_await m_UpdateSystem->ConfigServer();
  const std::vector<online::ForceUpdateServerConfig>& servers = m_UpdateSystem->ServerList();
  if (!m_UpdateSystem->HasData()) {
    ui::VornLayerErrorPanel::Tell(Text("ERROR"), Text("ERROR_SERVER_LIST"),
                                  {this, &VornControllerLayerMetadataManager::FindServers},
                                  Text("RETRY"));
  } else if (servers.empty()) {
    ShowForceUpdateDialog();
  } else if (servers.size() == 1) {
    m_UpdateSystem->CurrentServer = servers.front();
    UpdateNetwork(servers.front());
    StartLoadAll();
  } else {
    SetupServerDropdown();
  }
  m_BuildVersion->UpdateBuildVersion();
}

void VornControllerLayerMetadataManager::FindServers() {
  StartRoutine(UpdateClientEnvironment());
}

void VornControllerLayerMetadataManager::SetupServerDropdown() {
  m_DownloadBar->SetActive(false);
  m_ServerConfirmButton->GetObject().SetActive(true);
  m_ServerDropdown->GetObject().SetActive(true);
  if (m_ServerDropdown->Options().empty()) {
    std::vector<std::string> titles;
    for (const online::ForceUpdateServerConfig& server : m_UpdateSystem->ServerList()) {
      titles.push_back(server.Title);
    }
    m_ServerDropdown->AddOptions(titles);
    if (titles.size() == 1) m_ServerDropdown->IsInteractable = false;
  }
  m_ServerDropdown->SetValue(0);
  m_ServerConfirmButton->OnClick.Clear();
  m_ServerConfirmButton->OnClick.Add(this, &VornControllerLayerMetadataManager::PlayTap);
  m_ServerConfirmButton->OnClick.Add(this, &VornControllerLayerMetadataManager::OnServerSelected);
}

void VornControllerLayerMetadataManager::OnServerSelected() {
  const auto& server = m_UpdateSystem->ServerList().at(std::size_t(m_ServerDropdown->Value()));
  m_UpdateSystem->CurrentServer = server;
  online::VornGameAnalytics::Environment(server.Title);
  UpdateNetwork(server);
  StartLoadAll();
  m_BuildVersion->UpdateBuildVersion();
}

void VornControllerLayerMetadataManager::UpdateNetwork(
    const online::ForceUpdateServerConfig& server) {
  framework::ZarnFrameWorkStatic::Current().ModeBuild = server.Mode;
  m_DatabaseSystem->UpdateConfigData(server.MetadataUrl);
  m_PatcherSystem->UpdatePatchServerPath(server.PatchUrl);
  const auto address = engine::Split(server.LoginServerUrl, ":");
  net::ZarnNetworkInformation& login =
      net::ZarnUdpRakNetConstant::NetworkAddress()[net::LoginChannel];
  login.Ip = address[0];
  login.Port = m_DefaultServerPort;
  if (address.size() < 2) return;
  if (const auto port = net::TryParsePort(address[1])) {
    login.Port = *port;
  } else {
    engine::LogWarning("the login server's address has no valid port: " + server.LoginServerUrl);
  }
}

void VornControllerLayerMetadataManager::StartLoadAll() {
  m_ServerDropdown->GetObject().SetActive(false);
  m_ServerConfirmButton->GetObject().SetActive(false);
  m_TapToStartContainer->SetActive(false);
  m_DownloadBar->SetActive(true);
  StartRoutine(LoadAll());
}

Routine VornControllerLayerMetadataManager::LoadAll() {
  ReportGraphics();
  const std::string manifest =
      m_PatcherSystem->GetPatchPath() + "/" + online::ZarnPatcherSymbol::FILE_PATCHER_CLIENT;
  online::VornGameAnalytics::IsPatchFirstTime() = !std::filesystem::exists(manifest);

  ShowWaiting(Text("EXTRACT_PRE_PATCH"));
  co_await UnpackBundledPatch(manifest);
  co_await LoadMetadataVersion();
  if (!m_DatabaseSystem->ServerVersionDict) {
    co_return OnDataMissing("the list of the game's tables cannot be loaded");
  }
  co_await LoadLocalization();
  co_await LoadMetadata();
  if (!m_MissingTables.empty()) co_return OnDataMissing("there is no table " + m_MissingTables);

  m_BuildVersion->UpdateBuildVersion();
  if (IsServer()) {
    AnalyzePatch();
    co_return;
  }
  m_ControllerSystem->LoadingScreen()->SetActiveLog(data::GameConfigModel::I().IsEnableLoadingLog);
  if (m_LocalCache->Data.IsAlreadyLogin) {
    m_DownloadBar->SetActive(false);
    CreateAuthenticationLayer();
    co_return;
  }
  m_AgreementContainer->SetActive(true);
  m_AgreementPolicyText->Text = data::LocalizeSystem::Get("AGREEMENT_INFO");
  engine::RectOf(m_AgreementPolicyText->GetObject())
      .SetWidth(m_AgreementPolicyText->MeasureWidth(m_AgreementPolicyText->Text));
  ShowTapToStartScreen(false);
}

void VornControllerLayerMetadataManager::OnDataMissing(const std::string& what) {
  if (IsServer()) return GiveUp(what);
  ui::VornLayerErrorPanel::Tell(Text("ERROR"), Text("ERROR_LOADING_DATA"),
                                {this, &VornControllerLayerMetadataManager::StartLoadAll},
                                Text("RETRY"));
}

Routine VornControllerLayerMetadataManager::LoadMetadataVersion() {
  m_Message->Text = "Loading metadata version";
  co_await m_DatabaseSystem->LoadLocalVersionFile();
  co_await m_DatabaseSystem->LoadServerVersionFile();
}

Routine VornControllerLayerMetadataManager::LoadLocalization() {
  m_DownloadText->Text = "";
  co_await m_DatabaseSystem->ReadMasterData<data::Localization>(data::LocalizeSystem::Language());
  ZarnFramework::GetSystem<data::LocalizeSystem>()->Initialize();
}

Routine VornControllerLayerMetadataManager::LoadMetadata() {
  const std::vector<MetadataTable> tables = ListMetadataTables(*m_DatabaseSystem);
  const std::set<std::string> outdated = m_DatabaseSystem->GetOutdatedMetadata();
  const auto isDownloaded = [&](const MetadataTable& table) {
    return m_DatabaseSystem->IsForceLoadData() || outdated.contains(table.Name);
  };
  ItemLoad = int32_t(std::ranges::count_if(tables, isDownloaded));
  currentContentDownload = 0;
  m_MissingTables = m_DatabaseSystem->IsDataReady<data::Localization>() ? "" : "Localization";
  // All at once: one after the other, each would cost a few frames, however small it is.
  std::map<std::string, engine::RoutineHandle> reads;
  for (const MetadataTable& table : tables) {
    if (reads.contains(table.Name)) continue;
    reads[table.Name] = StartRoutine(table.Read(data::LocalizeSystem::Language()));
  }
  for (const MetadataTable& table : tables) {
    co_await reads[table.Name];
    if (!table.IsReady()) m_MissingTables += (m_MissingTables.empty() ? "" : ", ") + table.Name;
    if (!isDownloaded(table)) continue;
    ++currentContentDownload;
    UpdateProgress(table.Name);
  }
  UpdateProgress(data::LocalizeSystem::Get("LOAD_META_COMPLETED"));
}

void VornControllerLayerMetadataManager::ShowWaiting(const std::string& message) {
  m_DownloadBar->SetActive(true);
  m_Message->Text = message;
  ShowFill(0);
  m_DownloadText->Text = "";
}

void VornControllerLayerMetadataManager::UpdateProgress(const std::string& message) {
  if (ItemLoad < 1) {
    m_Message->Text = message;
    ShowFill(1);
    return;
  }
  m_Message->Text = engine::Format("{0}/{1} {2}", currentContentDownload, ItemLoad, message);
  ShowFill(float(currentContentDownload) / float(ItemLoad));
}

void VornControllerLayerMetadataManager::ShowFill(float ratio) {
  m_LoadingBar->SetFillAmount(ratio);
  m_DownloadText->Text = engine::Format("{0:N0}%", ratio * 100);
  const float width = m_LoadingBar->GetRectTransform().Width();
  engine::RectTransform& pointer = engine::RectOf(*m_Pointer);
  pointer.SetAnchoredPosition({ratio * width, pointer.AnchoredPosition().y});
}

std::string VornControllerLayerMetadataManager::Text(std::string_view key) const {
  const auto early = std::ranges::find(m_EarlyTexts, key, &EarlyText::Key);
  if (early == m_EarlyTexts.end()) return data::LocalizeSystem::Get(key);
  return data::LocalizeSystem::Get(
      key, data::LocalizeSystem::Language() == "th" ? early->Thai : early->Eng);
}

void VornControllerLayerMetadataManager::PlayTap() {
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::LogInInterface);
}

void VornControllerLayerMetadataManager::ReportGraphics() {
  if (const auto* settings = framework::Settings()) {
    online::VornGameAnalytics::Setting(engine::EnumText(settings->Data.QualityLevel),
                                       engine::EnumText(settings->Data.FramRate));
  }
}

}  // namespace boot

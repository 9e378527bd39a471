/*
 * Takes the game from its first layer to the point where HandOver continues. Both roles meet in
 * StartLoadAll: the battle server goes there straight from its command line, the client once a
 * server is settled, either the only one listed or the one picked in the dropdown. LoadAll then
 * works in a fixed order, from the bundled patch through the version list and the texts to the
 * tables, and ends with HandOver's Begin. On the client, UpdateNetwork has to come before
 * StartLoadAll, because it hands over the chosen server's addresses. If data is missing, the
 * client may search again, while the battle server quits.
 */
#include "boot/start/VornControllerLayerMetadataManager.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>
#include <stdexcept>

#include "boot/start/BundledPatch.h"
#include "boot/start/HandOver.h"
#include "boot/start/MetadataTables.h"
#include "boot/start/ServerCommandLine.h"
#include "boot/start/StartProgress.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/MapTables.h"
#include "engine/core/Log.h"
#include "engine/device/OpenAddress.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/sound/SoundManager.h"
#include "net/protocol/Managers.h"
#include "net/transport/Channels.h"
#include "net/transport/Port.h"
#include "net/transport/ZarnUdpRakNetConstant.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "online/patches/ZarnPatcherSymbol.h"
#include "online/patches/ZarnPatcherSystem.h"
#include "online/presence/LobbyPresence.h"
#include "online/servers/ForceUpdateSystem.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/common/OpenLayer.h"
#include "ui/common/VornLayerBuildVersion.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace boot {

using engine::Routine;
using framework::IsServer;
using framework::ZarnFramework;

// The layer's own fields include a list of these records, so the record is registered as well as
// the class.
REGISTER_RECORD(EarlyText);
REGISTER_CLASS(VornControllerLayerMetadataManager,
               "Zarn.Vorn.Controller.VornControllerLayerMetadataManager");

Routine VornControllerLayerMetadataManager::Initialize() {
  m_DatabaseSystem = ZarnFramework::GetSystem<data::DatabaseSystem>();
  m_ControllerSystem = ZarnFramework::GetSystem<framework::VornControllerSystem>();
  m_PatcherSystem = ZarnFramework::GetSystem<online::ZarnPatcherSystem>();
  m_UpdateSystem = ZarnFramework::GetSystem<online::ForceUpdateSystem>();
  online::VornAuthenticationManager& accounts = online::VornAuthenticationManager::I();
  accounts.GoogleInitialize(m_ClientId);
  accounts.FacebookInitialize();
  accounts.OnLoggedOut = &ui::ReturnAfterLogout;
  online::VornGameAnalytics::Initialize();

  m_Progress = GetObject().GetComponent<StartProgress>();
  m_HandOver = GetObject().GetComponent<HandOver>();
  // The callback is set before Init, so HandOver has it from its first step on.
  m_HandOver->OnGiveUp = {this, &VornControllerLayerMetadataManager::GiveUp};
  m_HandOver->Init(m_Progress);
  if (const auto sound = framework::SoundManager::SoundSystem()) {
    sound->AddUniversalSoundObject(m_UniversalSoundObject);
    sound->PlayAudio(framework::SoundType::Background, m_TitleSound, true);
  }
  if (IsServer()) {
    // Only std::invalid_argument is turned into an orderly end here. Other exceptions leave the
    // routine.
    try {
      FollowServerCommandLine(engine::Application::Current().Options().Arguments);
    } catch (const std::invalid_argument& error) {
      GiveUp(error.what());
      // Leaves before StartLoadAll, so no loading starts with a command line that was refused.
      co_return;
    }
    StartLoadAll();
    m_BuildVersion->UpdateBuildVersion();
  } else {
    // After an error the player can be here without a logout. The party, its voice chat, the custom
    // room and the way into a match must end all the same.
    framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>()->Reset();
    // There may be no manager or presence yet, for example at the first start, and then there is
    // nothing to end.
    if (const auto rooms = social::CustomModeManager::Existing()) rooms->EndSession();
    if (const auto presence = online::LobbyPresence::Existing()) presence->Leave();
    net::ClientModule()->Disconnect(net::BattleChannel);
    // Not awaited, so that the loading screen closes and the title's progress bar is visible.
    FindServers();
  }
  co_await engine::EndOfFrame();
}

Routine VornControllerLayerMetadataManager::Shutdown() {
  m_HandOver->Shutdown();
  co_await engine::NextFrame();
}

// HandOver decides in every phase, even while the servers are still being sought.
bool VornControllerLayerMetadataManager::EscapeLayer() {
  return m_HandOver->Escape();
}

// Chooses the texts in two steps. If the player's language has no entry at all, the English entry
// is used. A single part that the chosen entry lacks comes from Text instead: an entry with a
// title but no button keeps its title and gets the button text of the key UPDATE. Without either
// entry, all three parts come from Text.
void VornControllerLayerMetadataManager::ShowForceUpdateDialog() {
  const auto& messages = m_UpdateSystem->data().Message;
  const auto* texts = messages.Find(data::LocalizeSystem::Language());
  if (texts == nullptr) texts = messages.Find("en");
  const auto text = [&](const std::string& part, std::string_view key) {
    const std::string* found = texts ? texts->Find(part) : nullptr;
    return found ? *found : Text(key);
  };
  ui::VornLayerErrorPanel::Tell(
      text("title", "UPDATE_REQUIRED_TITLE"), text("description", "UPDATE_REQUIRED"),
      {this, &VornControllerLayerMetadataManager::OpenUpdatePage}, text("button", "UPDATE"));
}

void VornControllerLayerMetadataManager::OpenUpdatePage() {
  engine::OpenAddress(m_UpdateSystem->data().UpdateUrl);
  // The dialog is shown again, because the player may return without having updated.
  ShowForceUpdateDialog();
}

// The callers here return right after this call, so that no further start-up step follows the
// request to quit.
void VornControllerLayerMetadataManager::GiveUp(const std::string& reason) {
  engine::LogError("The battle server cannot start: " + reason);
  engine::Application::Current().Quit(1);
}

// Has four outcomes: no data leads to a retry, an empty list to the update dialog, a single server
// straight to loading, and several servers to the dropdown. In the first two cases loading does
// not start.
Routine VornControllerLayerMetadataManager::UpdateClientEnvironment() {
  m_Progress->ShowWaiting(Text("FIND_SERVERS"));
  co_await m_UpdateSystem->ConfigServer();
  const std::vector<online::ForceUpdateServerConfig>& servers = m_UpdateSystem->ServerList();
  // Tested before the empty list, because a list that did not arrive must lead to a retry and not
  // tell the player to update the game.
  if (!m_UpdateSystem->HasData()) {
    ui::VornLayerErrorPanel::Tell(Text("ERROR"), Text("ERROR_SERVER_LIST"),
                                  {this, &VornControllerLayerMetadataManager::FindServers},
                                  Text("RETRY"));
  } else if (servers.empty()) {
    ShowForceUpdateDialog();
  } else if (servers.size() == 1) {
    m_UpdateSystem->CurrentServer = servers.front();
    // The addresses must be set before StartLoadAll, whose routine reads the version list and the
    // tables from them.
    UpdateNetwork(servers.front());
    StartLoadAll();
  } else {
    SetupServerDropdown();
  }
  m_BuildVersion->UpdateBuildVersion();
}

// A plain method around the routine, so that a dialog button can call it. The retry after missing
// data comes here too and repeats the whole search, which lets the player pick another server.
void VornControllerLayerMetadataManager::FindServers() {
  StartRoutine(UpdateClientEnvironment());
}

void VornControllerLayerMetadataManager::SetupServerDropdown() {
  m_Progress->SetShown(false);
  m_ServerConfirmButton->GetObject().SetActive(true);
  m_ServerDropdown->GetObject().SetActive(true);
  std::vector<std::string> titles;
  // The titles keep the order of ServerList, because OnServerSelected uses the dropdown's value as
  // an index into that list.
  for (const online::ForceUpdateServerConfig& server : m_UpdateSystem->ServerList()) {
    titles.push_back(server.Title);
  }
  // A retry can bring the player here again. Without clearing, the servers would be listed twice.
  m_ServerDropdown->ClearOptions();
  m_ServerDropdown->AddOptions(titles);
  // Handlers of an earlier visit are removed for the same reason: with two of them, one tap would
  // start loading twice.
  m_ServerConfirmButton->OnClick.Clear();
  m_ServerConfirmButton->OnClick.Add(this, &HandOver::PlayTap);
  m_ServerConfirmButton->OnClick.Add(this, &VornControllerLayerMetadataManager::OnServerSelected);
}

void VornControllerLayerMetadataManager::OnServerSelected() {
  // Position 0 in the dropdown is the first server of the list. An index outside the list throws
  // instead of reading a wrong entry.
  const auto& server = m_UpdateSystem->ServerList().at(std::size_t(m_ServerDropdown->Value()));
  m_UpdateSystem->CurrentServer = server;
  online::VornGameAnalytics::Environment(server.Title);
  UpdateNetwork(server);
  StartLoadAll();
  m_BuildVersion->UpdateBuildVersion();
}

// Applies one server's settings: the build mode, the address of the tables, the address of the
// patches and the login address. The last has the form host or host:port, so "host:6100" gives
// port 6100, while "host" gives the default 5000.
void VornControllerLayerMetadataManager::UpdateNetwork(
    const online::ForceUpdateServerConfig& server) {
  framework::ZarnFrameWorkStatic::Current().ModeBuild = server.Mode;
  m_DatabaseSystem->UpdateConfigData(server.MetadataUrl);
  m_PatcherSystem->UpdatePatchServerPath(server.PatchUrl);
  const auto address = engine::Split(server.LoginServerUrl, ":");
  // A reference to the shared entry of the login channel, so the assignments below change it for
  // all who use it.
  net::ZarnNetworkInformation& login =
      net::ZarnUdpRakNetConstant::NetworkAddress()[net::LoginChannel];
  login.Ip = address[0];
  // Set first, so that the default stays in place both when the port is absent and when it cannot
  // be parsed. "host:abc" therefore gives 5000 and a warning.
  login.Port = m_DefaultServerPort;
  if (address.size() < 2) return;
  if (const auto port = net::TryParsePort(address[1])) {
    login.Port = *port;
  } else {
    engine::LogWarning("the login server's address has no valid port: " + server.LoginServerUrl);
  }
}

// The common entry to loading for both roles. The selection is hidden even if it was not shown, as
// with a single server, and the progress bar, which SetupServerDropdown hides, comes back. The
// routine is not awaited, so callers continue while it runs.
void VornControllerLayerMetadataManager::StartLoadAll() {
  m_ServerDropdown->GetObject().SetActive(false);
  m_ServerConfirmButton->GetObject().SetActive(false);
  m_HandOver->Wait();
  m_Progress->SetShown(true);
  StartRoutine(LoadAll());
}

// Each step waits for the one before it. The two checks end the routine early, so Begin is reached
// only with a version list and with every table ready.
Routine VornControllerLayerMetadataManager::LoadAll() {
  HandOver::ReportGraphics();
  const std::string manifest =
      m_PatcherSystem->GetPatchPath() + "/" + online::ZarnPatcherSymbol::FILE_PATCHER_CLIENT;
  // Looked up before the bundled patch is unpacked, which works with the same path. Asked
  // afterwards, the answer could no longer tell a first start from a later one.
  online::VornGameAnalytics::IsPatchFirstTime() = !std::filesystem::exists(manifest);

  m_Progress->ShowWaiting(Text("EXTRACT_PRE_PATCH"));
  co_await UnpackBundledPatch(manifest);
  co_await LoadMetadataVersion();
  // LoadMetadataVersion empties this before it asks the server, so none here means that the
  // present attempt failed.
  if (!m_DatabaseSystem->ServerVersionDict) {
    co_return OnDataMissing("the list of the game's tables cannot be loaded");
  }
  co_await LoadLocalization();
  co_await LoadMetadata();
  // Also covers the texts: LoadMetadata puts Localization at the head of the missing names if
  // LoadLocalization did not get them.
  if (!m_MissingTables.empty()) co_return OnDataMissing("there is no table " + m_MissingTables);

  m_BuildVersion->UpdateBuildVersion();
  // Has to follow LoadMetadata, because the switch comes from the settings, which are read anew
  // from the loaded table. The battle server skips it.
  if (!IsServer())
    m_ControllerSystem->LoadingScreen()->SetActiveLog(
        data::GameConfigModel::I().IsEnableLoadingLog);
  m_HandOver->Begin();
}

// The reason goes only to the battle server's log. Players see a general text and can retry.
void VornControllerLayerMetadataManager::OnDataMissing(const std::string& what) {
  if (IsServer()) return GiveUp(what);
  ui::VornLayerErrorPanel::Tell(Text("ERROR"), Text("ERROR_LOADING_DATA"),
                                {this, &VornControllerLayerMetadataManager::FindServers},
                                Text("RETRY"));
}

Routine VornControllerLayerMetadataManager::LoadMetadataVersion() {
  m_Progress->SetMessage("Loading metadata version");
  co_await m_DatabaseSystem->LoadLocalVersionFile();
  // Who returns to the title must not log in with the tables of an earlier login.
  m_DatabaseSystem->ServerVersionDict = nullptr;
  co_await m_DatabaseSystem->LoadServerVersionFile();
}

// The texts are read for the current language only, and Initialize must wait until that read has
// ended.
Routine VornControllerLayerMetadataManager::LoadLocalization() {
  co_await m_DatabaseSystem->ReadMasterData<data::Localization>(data::LocalizeSystem::Language());
  ZarnFramework::GetSystem<data::LocalizeSystem>()->Initialize();
}

// Starts one read for each table name and then waits for them in the order of the list. The names
// that are not ready are gathered in m_MissingTables, for example "Localization, Skill", and an
// empty string means success.
Routine VornControllerLayerMetadataManager::LoadMetadata() {
  const std::vector<MetadataTable> tables = ListMetadataTables(*m_DatabaseSystem);
  // Taken before the reads start, so that the count and the later progress steps judge the tables
  // by the same set.
  const std::set<std::string> outdated = m_DatabaseSystem->GetOutdatedMetadata();
  const auto isDownloaded = [&](const MetadataTable& table) {
    return m_DatabaseSystem->IsForceLoadData() || outdated.contains(table.Name);
  };
  // Counts list entries, not names, as the second loop does. If the list is A, B, A and only A is
  // outdated, two reads start, the total is 2 and the counter ends at 2.
  m_Progress->ItemLoad = int32_t(std::ranges::count_if(tables, isDownloaded));
  m_Progress->currentContentDownload = 0;
  m_MissingTables = m_DatabaseSystem->IsDataReady<data::Localization>() ? "" : "Localization";
  // The tables load in parallel, because each load takes a few frames however small it is.
  std::map<std::string, engine::RoutineHandle> reads;
  for (const MetadataTable& table : tables) {
    // A name that occurs twice is read once, and both entries wait for the same read.
    if (reads.contains(table.Name)) continue;
    reads[table.Name] = StartRoutine(table.Read(data::LocalizeSystem::Language()));
  }
  for (const MetadataTable& table : tables) {
    co_await reads[table.Name];
    if (!table.IsReady()) m_MissingTables += (m_MissingTables.empty() ? "" : ", ") + table.Name;
    // Tables that are up to date are awaited and checked as well, but do not move the progress
    // bar.
    if (!isDownloaded(table)) continue;
    ++m_Progress->currentContentDownload;
    m_Progress->UpdateProgress(table.Name);
  }
  // Its next use reads the settings from the new table.
  if (const auto earlier = data::GameConfigModel::Existing()) earlier->GetObject().DestroyNow();
  m_Progress->UpdateProgress(data::LocalizeSystem::Get("LOAD_META_COMPLETED"));
}

// Keys among the early texts pass their built-in text along with the key. Thai is used for "th"
// and English for every other language, so "fr" gets the English one. Other keys are looked up
// without such a text.
std::string VornControllerLayerMetadataManager::Text(std::string_view key) const {
  const auto early = std::ranges::find(m_EarlyTexts, key, &EarlyText::Key);
  if (early == m_EarlyTexts.end()) return data::LocalizeSystem::Get(key);
  return data::LocalizeSystem::Get(
      key, data::LocalizeSystem::Language() == "th" ? early->Thai : early->Eng);
}

}  // namespace boot

/*
 * Runs the patcher layer in a whole program against a local web host and checks where it leads,
 * what it asks and which files it leaves on the device. The fixture writes the scenes, the
 * manifest and the patch files; a Session then starts the services, opens the patcher and steps
 * the program until a question, an error or another layer comes. Host, content and device folders
 * lie in one test folder, so what one Session downloads is there for the next.
 */
#include "boot/patcher/VornControllerPatcher.h"

#include <gtest/gtest.h>

#include <map>

#include "../../../peers/web/WebPeer.h"
#include "../../engine/content/ContentTest.h"
#include "../../framework/Services.h"
#include "../../framework/layers/PartOf.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/config/GameConfigModel.h"
#include "engine/device/Files.h"
#include "engine/text/Format.h"
#include "engine/text/Hash.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "ui/common/LoadingScreenController.h"

namespace boot {
namespace {

using engine::Ref;
using framework::ZarnFramework;

constexpr const char* Start = "VornControllerLayerMetadataManager";
constexpr const char* PatcherLayer = "Scene/Controller/Patcher/VornControllerPatcher";

framework::ZarnFrameConfig Role(framework::ZarnServerMode server, framework::TestMode test) {
  framework::ZarnFrameConfig settings;
  settings.m_ServerMode = server;
  settings.m_TestMode = test;
  return settings;
}
const auto Phone = Role(framework::ZarnServerMode::Client, framework::TestMode::Normal);
const auto LocalPhone = Role(framework::ZarnServerMode::Client, framework::TestMode::Local);
const auto Server = Role(framework::ZarnServerMode::Server, framework::TestMode::Normal);

// One run of the program. Its downloads are kept for the next one.
class Session {
 public:
  // Starts the services in the given role and returns once the start layer is the current one, so
  // that a test can open the patcher right away.
  Session(const std::string& folder, const framework::ZarnFrameConfig& role,
          const std::string& gameContent = "content")
      : Game{{.ContentFolders = {folder + "/content", gameContent},
              .PersistentFolder = folder + "/device"}} {
    engine::Local<engine::Log>().PrintsToConsole = false;
    engine::Local<engine::Log>().Written.Add(
        this, [this](const engine::LogEntry& entry) { Logged += entry.Text + "\n"; });
    framework::StartServices(
        {"Zarn.Core.Patcher.ZarnPatcherSystem", "Zarn.Vorn.Resource.VornResourceSystem",
         "Zarn.Vorn.Sound.VornSoundSystem", "Zarn.Vorn.Controller.VornControllerSystem",
         "Zarn.Core.Dialog.ZarnDialogSystem"},
        role);
    Patcher = ZarnFramework::GetSystem<online::ZarnPatcherSystem>();
    m_Layers = ZarnFramework::GetSystem<framework::VornControllerSystem>();
    Wait([&] { return Layer() == Start; });
  }

  // Steps the program until the condition holds, for at most 3000 steps or 60 seconds of game
  // time. The pause in each step gives the web host real time to reply. Running out of steps is
  // recorded as a failure with the log, but the caller goes on. The condition is evaluated again
  // after the loop, so it must bear repeated calls without a step between them.
  template <class Condition>
  bool Wait(Condition isTrue) {
    for (int i = 0; i < 3000 && !isTrue(); ++i) {
      Game.Step(0.02);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(isTrue()) << Logged;
    return isTrue();
  }
  // Runs the comparison with the patch host to its end. The result is the same object that the
  // service was given, so a test can change it to imitate a patch that has begun.
  online::ZarnPatcherSystem::Progress Analyze() {
    auto info = engine::New<online::ZarnPatcherDownload>();
    const auto analysis = Patcher->StartRoutine(Patcher->AnalyzePatch(info));
    Wait([&] { return !analysis.IsRunning(); });
    return info;
  }
  void OpenPatcher() { m_Layers->Change(PatcherLayer, false, false); }

  // Returns the scene of the current layer.
  std::string Layer() const {
    // Without a slash, rfind() gives npos and adding 1 wraps to 0, which keeps the whole name.
    // "Scene/Controller/Patcher/VornControllerPatcher" becomes "VornControllerPatcher".
    const Ref<framework::ZarnBaseLayer> layer = m_Layers->GetLastLayer();
    return layer ? layer->LayerType().substr(layer->LayerType().rfind('/') + 1) : "";
  }
  // Returns the question for the player, or the layer to which the program continues by itself.
  std::string WhatComes() {
    // Steps until a popup is visible, the program has left the patcher or it quits; quitting alone
    // gives an empty string. The popup is kept for Caption() and Answer(), which must not be
    // called before one was found.
    const auto dialogs = ZarnFramework::GetSystem<framework::ZarnDialogSystem>();
    std::string found;
    Wait([&] {
      for (const char* name : {"VornLayerConfirmPopup", "VornLayerErrorPanel"}) {
        const auto dialog = dialogs->FindTypeFirst("Prefab/Layer/Common/" + std::string(name));
        if (!dialog || !dialog->IsVisible()) continue;
        m_Dialog = dialog;
        found = name;
      }
      // The start layer still counts as waiting, because the change to the patcher may not have
      // happened yet. An empty name, when there is no layer, also keeps the loop going.
      if (Layer() != "VornControllerPatcher" && Layer() != Start) found = Layer();
      return !found.empty() || Game.IsQuitting();
    });
    return found;
  }
  std::string Caption() const {
    return framework::PartOf<engine::Label>(*m_Dialog, "Caption")->Text;
  }
  void Answer() {
    for (const auto& button : m_Dialog->GetObject().GetComponentsInChildren<engine::Button>()) {
      const std::string& name = button->GetObject().Name();
      if (name == "ConfirmButton" || name == "AcceptButton") return button->Click();
    }
    ADD_FAILURE() << "there is nothing to press";
  }

  // Members are destroyed in reverse order. The log text must outlive the application, whose log
  // writes into it, and the Scope needs a finished Game.
  std::string Logged;
  engine::Application Game;
  engine::Application::Scope Scope{Game};
  Ref<online::ZarnPatcherSystem> Patcher;

 private:
  Ref<framework::VornControllerSystem> m_Layers;
  Ref<framework::ZarnBaseDialog> m_Dialog;
};

class VornControllerPatcherTest : public engine::ContentTest {
 protected:
  VornControllerPatcherTest() {
    SetPatchHost(m_Web.Address());
    for (const char* scene :
         {"Controller/MetadataManager/VornControllerLayerMetadataManager",
          "Controller/CommunityHall/VornControllerCommunityHall",
          "Controller/BattleGround/Server/VornControllerBattleGroundServer",
          "Controller/BattleGround/Client/VornControllerBattleGroundPlayerClient",
          "Controller/OfflineBattle/VornControllerMiniGame"}) {
      // A layer without content is enough, since the tests look only at its name.
      Write("content/Scene/" + std::string(scene) + ".xml",
            "<scene><object><ZarnBaseLayer/></object></scene>");
    }
    // The list of bundles is damaged, but it must still be possible to play.
    Offer({{"StandaloneLinux64", "the whole school"}, {"ui/shop", "goods"}});
  }

  void SetPatchHost(const std::string& address) {
    Write("content/Config/Zarn.Core.Patcher.ZarnPatcherConfig.xml",
          engine::Format("<ZarnPatcherConfig isUse='true' PatcherServerUrl='{0}'/>", address));
  }
  // Publishes the files as one version: each goes into the version's folder, and the manifest
  // lists its size and checksum. The manifest lies outside that folder, so a later call replaces
  // it while the files of an older version stay.
  void Offer(const std::map<std::string, std::string>& files, int version = 1) {
    std::string list;
    for (const auto& [name, bytes] : files) {
      // For "ui/shop" slash is 3, which gives Path "ui" and Name "shop". Without a slash it is 0,
      // which gives an empty Path and the whole Name.
      const std::size_t slash = name.rfind('/') + 1;
      list += engine::Format(
          "<File Path='{0}' Name='{1}' Version='{2}' Byte='{3}' Crc='{4}' State='Basic'/>",
          name.substr(0, slash > 0 ? slash - 1 : 0), name.substr(slash), version, bytes.size(),
          engine::Crc32(bytes));
      Write(engine::Format("host/StandaloneLinux64/{0}/{1}", version, name), bytes);
    }
    Write("host/StandaloneLinux64/PatcherServer.xml",
          engine::Format("<Patch Project='School' Action='0' Version='{0}'>{1}</Patch>", version,
                         list));
  }
  // Returns all patched files with their contents.
  std::map<std::string, std::string> Device() const {
    const std::filesystem::path folder = m_Folder + "/device/Download/StandaloneLinux64";
    std::map<std::string, std::string> files;
    // Before the first download there is no folder, which counts as no files.
    if (!std::filesystem::exists(folder)) return files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      const std::string name = std::filesystem::relative(entry.path(), folder);
      if (entry.is_regular_file() && !name.starts_with("Patcher")) {
        files[name] = *engine::ReadWholeFile(entry.path());
      }
    }
    return files;
  }

  peer::WebPeer m_Web{m_Folder + "/host"};
};

// Opens the patcher on different states of the service and checks both the next stop and the
// number of files then on the device. A question comes before any download, hence 0 files. A patch
// that has begun, or a server, goes on without asking and ends with both files.
TEST_F(VornControllerPatcherTest, GoesOnFromWhereTheServiceStands) {
  const auto nothing = [](Session&) {};
  const auto hasToUpdate = [](Session& run) { run.Patcher->NeedUpdate = true; };
  const auto analyzed = [](Session& run) { run.Analyze(); };
  // Nothing has been downloaded here; the changed percentage alone makes the patch count as begun.
  const auto half = [](Session& run) { run.Analyze()->DownloadedPercent = 0.5f; };
  const auto loading = [](Session& run) { run.Patcher->PatchDownload(run.Analyze()); };
  struct {
    const char* Name;
    const framework::ZarnFrameConfig& Role;
    std::function<void(Session&)> Before;
    const char* Comes;
    std::size_t Files;
  } cases[] = {
      {"up to date", Phone, nothing, "VornControllerCommunityHall", 0},
      {"never analysed", Phone, hasToUpdate, "VornLayerConfirmPopup", 0},
      {"not begun", Phone, analyzed, "VornLayerConfirmPopup", 0},
      {"half done", Phone, half, "VornControllerCommunityHall", 2},
      {"on its way", Phone, loading, "VornControllerCommunityHall", 2},
      {"local", LocalPhone, half, "VornControllerBattleGroundPlayerClient", 2},
      {"server", Server, analyzed, "VornControllerBattleGroundServer", 2},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Name);
    // Files from the case before would change the analysis and the count.
    std::filesystem::remove_all(m_Folder + "/device");
    Session run(m_Folder, test.Role);
    test.Before(run);
    run.OpenPatcher();
    EXPECT_EQ(run.WhatComes(), test.Comes);
    EXPECT_EQ(Device().size(), test.Files);
  }
}

TEST_F(VornControllerPatcherTest, ShowsWhatTheServiceIsDoing) {
  Session run(m_Folder, Phone);
  run.Analyze();
  run.OpenPatcher();
  ASSERT_EQ(run.WhatComes(), "VornLayerConfirmPopup");
  const auto screen = ZarnFramework::GetSystem<framework::ZarnDialogSystem>()->FindTypeFirst(
      "Prefab/Layer/Patcher/VornLayerPatcherDownload");
  const auto message = framework::PartOf<engine::Label>(*screen, "Message");
  // The question is still unanswered, so no download overwrites the text that is set here.
  run.Patcher->DownloadInfo()->DownloadMesssage = "1/2 shop";
  EXPECT_TRUE(run.Wait([&] { return message->Text == "1/2 shop"; }));
}

TEST_F(VornControllerPatcherTest, AnInterruptedDownloadContinuesUntilItIsComplete) {
  // The larger file has 16 bytes. With a cut at 2 it needs eight replies, and attempts that began
  // anew would get the same two bytes each time and run into the limit of 50.
  for (const int64_t cut : {2, 5, 15}) {
    SCOPED_TRACE(cut);
    std::filesystem::remove_all(m_Folder + "/device");
    // Only the files of version 1 are cut; the manifest lies outside this folder and arrives
    // whole.
    m_Web.Make({.Path = "/StandaloneLinux64/1/", .CutAt = cut});
    Session run(m_Folder, Phone);
    run.Analyze();
    run.OpenPatcher();
    // Each attempt downloads some more bytes. None may start from the beginning.
    for (int attempts = 0; run.WhatComes() != "VornControllerCommunityHall"; ++attempts) {
      ASSERT_LT(attempts, 50);
      run.Answer();
    }
    EXPECT_EQ(Device()["StandaloneLinux64"] + Device()["ui/shop"], "the whole schoolgoods");
  }
}

// Installs version 1, then spoils version 2 in different ways. Each time the error must come and
// the device must keep exactly the files of version 1, even where other files of the patch were
// good.
TEST_F(VornControllerPatcherTest, RejectsDamagedFilesAndTriesAgain) {
  {
    Session run(m_Folder, Phone);
    run.Analyze()->DownloadedPercent = 0.5f;
    run.OpenPatcher();
    EXPECT_EQ(run.WhatComes(), "VornControllerCommunityHall");
  }
  const auto before = Device();
  const std::pair<const char*, std::function<void()>> faults[] = {
      {"another checksum",
       [&] { Write("host/StandaloneLinux64/2/StandaloneLinux64", "the whole abyss."); }},
      {"a way out of the folder",
       [&] {
         Offer({{"StandaloneLinux64", "new"}, {"../../outside", "x"}}, 2);
       }},
      {"no manifest",
       [&] { Write("host/StandaloneLinux64/PatcherServer.xml", "<html>Busy</html>"); }},
  };
  for (const auto& [name, spoil] : faults) {
    SCOPED_TRACE(name);
    // Offered anew in each round, which undoes the damage of the one before.
    Offer({{"StandaloneLinux64", "a larger school."}, {"ui/shop", "goods"}}, 2);
    spoil();
    Session run(m_Folder, Phone);
    run.Patcher->NeedUpdate = true;
    run.OpenPatcher();
    // A wrong checksum can show only after the download was agreed to, an unreadable manifest even
    // before there is a question, so the popup is optional.
    if (run.WhatComes() == "VornLayerConfirmPopup") run.Answer();
    EXPECT_EQ(run.WhatComes(), "VornLayerErrorPanel");
    EXPECT_EQ(Device(), before);
  }
  // The manifest is still the unreadable one from the last fault, so this session begins with the
  // error. Accepting it must read the manifest again.
  Session run(m_Folder, Phone);
  run.Patcher->NeedUpdate = true;
  run.OpenPatcher();
  EXPECT_EQ(run.WhatComes(), "VornLayerErrorPanel");
  Offer({{"StandaloneLinux64", "a larger school."}, {"ui/shop", "goods"}}, 2);
  run.Answer();
  EXPECT_EQ(run.WhatComes(), "VornLayerConfirmPopup");
  run.Answer();
  EXPECT_EQ(run.WhatComes(), "VornControllerCommunityHall");
  EXPECT_EQ(Device()["StandaloneLinux64"], "a larger school.");
}

// A server asks nobody: it logs the file and tries again by itself. The test never calls Answer(),
// so putting the file back must be enough.
TEST_F(VornControllerPatcherTest, ABattleServerNamesTheFileThatIsMissingAndWaitsForIt) {
  std::filesystem::remove(m_Folder + "/host/StandaloneLinux64/1/ui/shop");
  Session run(m_Folder, Server);
  run.Analyze();
  run.OpenPatcher();
  run.Wait([&] { return run.Logged.find("ui/shop: HTTP status 404") != std::string::npos; });
  Write("host/StandaloneLinux64/1/ui/shop", "goods");
  EXPECT_EQ(run.WhatComes(), "VornControllerBattleGroundServer");
}

TEST_F(VornControllerPatcherTest, BringsTheBundlesThatDevelopersHave) {
  const peer::WebPeer web("peers/web/content");
  // Replaces the address that the fixture wrote, and must come before the Session starts the
  // services.
  SetPatchHost(web.Address() + "/patches");
  Session run(m_Folder, Server);
  const auto resources = ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  const auto hasHat = [&] {
    return bool(resources->Loader()->LoadAssetBundleAsset<data::VornActorItemObject>(
        "ScriptableObject/Fashion/PartyHat", false));
  };
  // The hat must not be in the game's own content, or finding it afterwards would prove nothing.
  EXPECT_FALSE(hasHat());
  run.Analyze();
  run.OpenPatcher();
  EXPECT_EQ(run.WhatComes(), "VornControllerBattleGroundServer");
  EXPECT_TRUE(hasHat());
}

TEST_F(VornControllerPatcherTest, DownloadsWhileThePlayerPlaysTheMiniGame) {
  // Slow replies keep the download running long enough to enter the mini game.
  m_Web.Make({.Path = "/StandaloneLinux64/1/", .DelayMilliseconds = 300});
  Session run(m_Folder, Phone);
  run.Patcher->PatchDownload(run.Analyze());
  run.OpenPatcher();
  const auto dialogs = ZarnFramework::GetSystem<framework::ZarnDialogSystem>();
  const auto button = [&] {
    return dialogs->FindTypeFirst("Prefab/Layer/MiniGame/VornLayerMinigameButton");
  };
  const auto loading = ZarnFramework::GetSystem<framework::VornControllerSystem>()->LoadingScreen();
  run.Wait([&] { return button() && !loading->IsActiveLoadingScreen(); });
  button()->GetObject().GetComponentInChildren<engine::Button>()->Click();
  EXPECT_EQ(run.WhatComes(), "VornControllerMiniGame");
  run.Wait([&] { return !button(); });
  EXPECT_TRUE(run.Patcher->DownloadInfo()->Downloading);

  run.OpenPatcher();
  // WhatComes() could return at once with the mini game, which is neither the patcher nor the
  // start layer.
  run.Wait([&] { return run.Layer() == "VornControllerCommunityHall"; });
  EXPECT_EQ(Device().size(), 2u);
}

TEST_F(VornControllerPatcherTest, RestartsAfterAPatchWhereTheGameWantsIt) {
  Session run(m_Folder, Phone);
  data::GameConfigModel::I().RestartAfterPatch = true;
  run.Analyze()->DownloadedPercent = 0.5f;
  run.OpenPatcher();
  EXPECT_EQ(run.WhatComes(), "VornLayerErrorPanel");
  std::string countdown;
  // Collects the last character of the caption whenever it changes: first a quotation mark, then
  // the digits 3, 2 and 1. Many steps show the same caption, so repeats are skipped.
  run.Wait([&] {
    const char last = run.Caption().back();
    if (!countdown.ends_with(last)) countdown += last;
    return run.Game.IsQuitting();
  });
  EXPECT_EQ(countdown, "\"321");
  EXPECT_EQ(run.Game.Run(), 0);
}

TEST_F(VornControllerPatcherTest, AlsoRestartsIfThePatchIsCompleteBeforeItOpens) {
  Session run(m_Folder, Phone);
  data::GameConfigModel::I().RestartAfterPatch = true;
  const auto info = run.Analyze();
  run.Patcher->PatchDownload(info);
  run.Wait([&] { return !info->Downloading; });
  run.OpenPatcher();
  EXPECT_EQ(run.WhatComes(), "VornLayerErrorPanel");
}

TEST_F(VornControllerPatcherTest, ShowsAnErrorIfTheNextLayerIsMissing) {
  namespace fs = std::filesystem;
  // The fixture's bare scenes would otherwise stand in for the ones removed below.
  fs::remove_all(m_Folder + "/content/Scene/Controller");
  // The game's content without the scenes that follow the patcher.
  const fs::path lacking = m_Folder + "/lacking";
  fs::copy("content", lacking, fs::copy_options::recursive);
  for (const char* next : {"CommunityHall", "BattleGround"}) {
    fs::remove_all(lacking / "Scene/Controller" / next);
  }
  {
    // A phone shows the error and returns to the start when it is accepted. The block ends this
    // session before the next one uses the same device folder.
    Session run(m_Folder, Phone, lacking);
    run.OpenPatcher();
    EXPECT_EQ(run.WhatComes(), "VornLayerErrorPanel");
    run.Answer();
    EXPECT_TRUE(run.Wait([&] { return run.Layer() == Start; }));
  }
  Session run(m_Folder, Server, lacking);
  run.OpenPatcher();
  run.WhatComes();
  EXPECT_TRUE(run.Logged.find("no scene Scene/Controller/BattleGround/Server/") !=
              std::string::npos);
  EXPECT_EQ(run.Game.Run(), 1);
}

}  // namespace
}  // namespace boot

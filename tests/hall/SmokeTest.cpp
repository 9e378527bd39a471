/*
 * Plays a whole match, from the title to the result and back, against a lobby that runs as its own
 * process, once plain and once encrypted. The fixture's constructor saves a profile, writes the
 * tables of a short match and launches the lobby on the same folder; PlayAMatch then taps through
 * the game while Step keeps it in real time. Each test starts its Wiretap before the match and
 * searches it afterwards. The plain run is the control for the encrypted one.
 */
#include <nlohmann/json.hpp>

#include "../FreePort.h"
#include "../Wiretap.h"
#include "HallTest.h"
#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "net/tunnel/KeyFiles.h"

namespace hall {
namespace {

using Clock = std::chrono::steady_clock;

// The lobby and the battle server are real processes with real connections and a real clock. Only
// the game runs in this process, so that the test can operate it.
class SmokeTest : public HallTest {
 protected:
  static constexpr const char* Password = "open sesame";  // replaces "development"

  explicit SmokeTest(bool isEncrypted = false) {
    peer::Profile& profile = Lobby().ProfileOf(1);
    profile.HasCharacter = true;
    profile.OnboardingIndex = 1;
    // Saved before the servers in this process go away, because the launched lobby gets the
    // profile only through the folder.
    Lobby().GetBooks().Save();
    m_Current.reset();
    m_Servers.reset();
    WriteShortMatch();

    const uint16_t loginPort = tests::FreePort();
    const uint16_t lobbyPort = tests::FreePort();
    NameLoginServer(loginPort);
    const auto programs = std::filesystem::canonical("/proc/self/exe").parent_path();
    std::vector<std::string> arguments = {"-loginport", std::to_string(loginPort),
                                          "-port",      std::to_string(lobbyPort),
                                          "-folder",    m_Folder,
                                          "-web",       m_ShortTables.Address(),
                                          "-countdown", "2",
                                          "-notour"};
    if (isEncrypted) {
      EncryptEverything();
      arguments.insert(arguments.end(), {"-package", m_Folder + "/server"});
    }
    m_Lobby = peer::LaunchProcesses(programs / "peer_lobby", {})(std::move(arguments));
  }

  void Step() override {
    // Sleeps only for what is left of the 20 ms, so not at all after a slow step. The measured
    // time is capped: a stall of 0.4 s moves the game by 0.25 s.
    std::this_thread::sleep_until(m_LastFrame + std::chrono::milliseconds(20));
    const auto now = Clock::now();
    m_Frame = std::min(0.25, std::chrono::duration<double>(now - m_LastFrame).count());
    m_LastFrame = now;
    HallTest::Step();
  }

  void PlayAMatch() {
    Phone& ann = Enter();
    ann.Reach("VornLayerDailyLogin/CloseButton");
    while (ann.Shows("VornLayerDailyLogin")) ann.Tap("VornLayerDailyLogin/CloseButton");
    ann.Tap("OpenBtn");
    ann.Tap("StartBtn");
    ann.Reach("VornLayerResult/StepButton", 240);
    ann.TapUntil("VornLayerResult/StepButton", "VornLayerResult/NextButton");
    ann.Tap("VornLayerResult/NextButton");
    ann.Tap("VornLayerResult/DoneButton");
    ann.AwaitHall();
    EXPECT_GT(data::UserCache()->CurrentCharacterFullData()->Data->Exp, 0);
    // Opens the books anew from the folder, since the lobby's own state is in another process. The
    // coins must have been written to be seen here.
    EXPECT_GT(peer::Books(m_Folder).All<peer::Profile>().at(1).Coins, 0);
  }

 private:
  // Sets up encryption as an operator does, with a key pair and a configuration that refers to it
  // and has a new connection password.
  void EncryptEverything() {
    const auto keys = net::tunnel::KeyPair::Generate();
    // The private key goes only to the server's folder. The loop at the end gives both folders the
    // public key and the same configuration.
    Write("server/Keys/Private.txt", net::tunnel::WritePrivateKey(keys));
    const std::string file = "/Config/Zarn.Core.Network.ZarnNetworkConfig.xml";
    std::string config = *engine::ReadWholeFile("content" + file);
    config = engine::Replace(config, "development", Password);
    const std::string entry = "<item ";
    // Inserts the attributes right behind each tag's name. The search then goes on after the entry
    // just found, or it would find the same one forever.
    for (std::size_t at = 0; (at = config.find(entry, at)) != std::string::npos; at += entry.size())
      config.insert(at + entry.size(),
                    R"(Crypto="true" PublicKey="Keys/Public" PrivateKey="Keys/Private" )");
    for (const std::string folder : {"server", "content"}) {
      Write(folder + "/Keys/Public.txt", net::tunnel::WritePublicKey(keys.Public));
      Write(folder + file, config);
    }
  }
  // Changes the battle server's tables: a short drop, a few bots, and a zone that ends the match
  // immediately.
  void WriteShortMatch() {
    std::filesystem::create_directories(m_Folder + "/short");
    std::filesystem::copy("content/MasterData", m_Folder + "/short/MasterData",
                          std::filesystem::copy_options::recursive);
    const auto edit = [this](const std::string& table, const auto& change) {
      const std::string path = "short/MasterData/" + table + ".json";
      auto rows = nlohmann::json::parse(*engine::ReadWholeFile(m_Folder + "/" + path));
      for (auto& row : rows) change(row);
      Write(path, rows.dump());
    };
    edit("GameConfig", [](nlohmann::json& row) {
      for (const char* key : {"PARACHUTE_DELAY_TIME", "SAFE_ZONE_START_COUNTDOWN"}) {
        if (row["config_key"] == key) row["config_value"] = "2";
      }
    });
    edit("WorldMap", [](nlohmann::json& map) {
      for (auto& zone : map["safe_zones"]) {
        if (!zone.is_object()) continue;  // the id of a zone that belongs to another map
        // Replaces these four values and keeps whatever else the zone has.
        zone.update({{"diameter", 1},
                     {"countdown_duration", 1},
                     {"shrinking_duration", 2},
                     {"damage", 100000}});
      }
    });
  }

  // Declared before m_Lobby and so destroyed after it, because the lobby is given this address for
  // its tables.
  peer::WebPeer m_ShortTables{m_Folder + "/web", 0, m_Folder + "/short"};
  std::unique_ptr<peer::BattleProcess> m_Lobby;
  Clock::time_point m_LastFrame = Clock::now();
};

TEST_F(SmokeTest, APlayerGoesFromTheTitleThroughAMatchAndBackOverRealConnections) {
  const tests::Wiretap wire;
  PlayAMatch();
  EXPECT_TRUE(wire.HasHeard("development")) << "the next test could not fail";
}

// A fixture of its own, because the lobby is launched in the constructor and encryption has to be
// set up before that.
class EncryptedSmokeTest : public SmokeTest {
 protected:
  EncryptedSmokeTest() : SmokeTest(true) {}
};

TEST_F(EncryptedSmokeTest, AListenerLearnsNeitherPasswordNorTokenNorName) {
  const tests::Wiretap wire;
  PlayAMatch();
  const auto& cache = *data::UserCache();
  for (const std::string& secret : {std::string(Password), cache.AccessToken,
                                    cache.CurrentCharacterFullData()->Data->UserName}) {
    // A very short or empty text would make the search below meaningless, so this also checks that
    // the cache was filled.
    EXPECT_GT(secret.size(), 3);
    EXPECT_FALSE(wire.HasHeard(secret)) << secret;
  }
}

}  // namespace
}  // namespace hall

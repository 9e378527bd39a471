#pragma once

#include <cstdlib>
#include <list>

#include "../../peers/GameServers.h"
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Matches.h"
#include "../../peers/lobby/Presence.h"
#include "../../peers/web/WebPeer.h"
#include "Phone.h"
#include "data/config/GameConfigModel.h"
#include "engine/device/Files.h"
#include "engine/text/Format.h"

namespace hall {

// Any number of phones together with all servers, in one process and with a simulated clock. If
// UI_PICTURES names a folder, the first phone has a display, and Picture saves what it shows.
//   Phone& ann = Enter();  // user 1, standing in the hall
//   ann.Tap("MailboxButton");
class School {
 public:
  School() {
    Write("content/Config/Zarn.Core.ForceUpdate.ForceUpdateConfig.xml",
          engine::Format(R"(<ForceUpdateConfig Url="{0}/servers.json"/>)", m_Web.Address()));
    StartServers();
  }
  virtual ~School() {
    m_Phones.clear();
    m_Servers.reset();
    std::filesystem::remove_all(m_Folder);
  }

  // Adds a device and starts the game on it. The players get the user ids 1, 2 and so on in the
  // order in which they sign in.
  Phone& AddPhone(bool hasDisplay = false) {
    const std::string number = std::to_string(m_Phones.size() + 2);
    Phone& phone = m_Phones.emplace_back(
        Phone::Surroundings{.Folder = m_Folder + "/device" + number,
                            .SharedContent = m_Folder + "/content",
                            .Ip = "127.0.0." + number,
                            .Network = m_Servers ? &m_Network : nullptr,
                            .HasDisplay = hasDisplay || (m_Phones.empty() && Pictures() != nullptr),
                            .WindowSize = m_WindowSize,
                            .StepAll = [this] { Step(); },
                            .Current = &m_Current});
    phone.Start();
    return phone;
  }
  // Adds a phone with a new player and waits until the player is in the hall.
  Phone& Enter() {
    Phone& phone = AddPhone();
    phone.SignIn();
    phone.AwaitHall();
    return phone;
  }
  // Adds a player without a phone to the hall.
  peer::Player& AddExtra(int32_t userId) {
    peer::Player& extra = Lobby().Admit(userId);
    Lobby().Get<peer::Presence>().Enter(extra);
    extra.IsListening = true;
    return extra;
  }

  // Returns the lobby and makes the servers' application the current one.
  peer::LobbyPeer& Lobby() {
    m_Current.emplace(m_Servers->Application());
    return m_Servers->Lobby();
  }
  // Starts the servers again on the same ports. They only have the data that they saved.
  void StartServers() {
    m_Current.reset();
    m_Servers.reset();
    m_Servers.emplace(peer::GameServersOptions{
        .Folder = m_Folder, .LoginPort = 7300, .LobbyPort = 7100, .Network = &m_Network});
    NameLoginServer(7300);
    Lobby();
    SetClockToNoon();
    Lobby().Get<peer::Matches>().UseLauncher(BattleServers());
    engine::Local<peer::Takings>().OnTake.Add(this, [this](int32_t userId) { OnTake(userId); });
  }
  // Runs real battle servers in memory. The call runs for each of them after it has loaded its
  // tables.
  peer::BattleLauncher BattleServers(std::function<void(data::GameConfigModel&)> setUp = nullptr) {
    const auto launch = peer::LaunchInMemory(
        {.Network = &m_Network,
         .Arguments = {"-metadataurl", m_Web.Address() + "/masterdata", "-apiurl", m_Web.Address()},
         .OnCreated =
             [this](engine::Application& server) {
               m_BattleServer = &server;
               engine::Local<engine::Log>().PrintsToConsole = false;
               engine::Local<engine::Log>().Written.Add(
                   this,
                   [this](const engine::LogEntry& entry) { m_BattleLog += entry.Text + "\n"; });
             },
         .OnLoaded =
             [setUp](engine::Application&) {
               if (setUp) setUp(data::GameConfigModel::I());
             }});
    return [this, launch](std::vector<std::string> arguments) {
      return std::make_unique<MortalServer>(launch(std::move(arguments)), m_Crashes);
    };
  }
  // Ends all running battle servers without a message to anybody.
  void CrashBattleServers() { ++m_Crashes; }

  void Picture(const std::string& name) {
    if (Pictures() != nullptr) m_Phones.front().SavePicture(Pictures() + ("/" + name + ".png"));
  }
  // Writes a file that overrides the game's content if its path begins with "content/", or a file
  // of the web server if it begins with "web/".
  void Write(const std::string& path, const std::string& text) {
    const std::filesystem::path file = m_Folder + "/" + path;
    std::filesystem::create_directories(file.parent_path());
    engine::ReplaceFile(file.string(), text);
  }

 protected:
  class MortalServer : public peer::BattleProcess {
   public:
    MortalServer(std::unique_ptr<peer::BattleProcess> process, const int& crashes)
        : m_Process(std::move(process)), m_Crashes(crashes), m_CrashesBefore(crashes) {}
    std::optional<int> Update(double seconds) override {
      if (m_Crashes == m_CrashesBefore) return m_Process->Update(seconds);
      m_Process = nullptr;
      return 1;
    }

   private:
    std::unique_ptr<peer::BattleProcess> m_Process;
    const int& m_Crashes;
    const int m_CrashesBefore;
  };

  virtual void Step() {
    if (!m_Web.IsSlow()) {  // otherwise, the test wants the time to pass meanwhile
      for (Phone& phone : m_Phones) phone.AwaitThreads();
    }
    m_Time += m_Frame;
    if (m_Servers) m_Servers->Step(m_Frame);
    for (Phone& phone : m_Phones) phone.Step(m_Frame);
  }
  void NameLoginServer(uint16_t port) {
    Write("web/servers.json",
          engine::Format(R"({{"server": [{{"title": "Test", "metadata_url": "{0}/masterdata", )"
                         R"("patch_url": "{0}", "login_server": "127.0.0.1:{1}"}}]}})",
                         m_Web.Address(), port));
  }
  // Called when the lobby takes something from an account.
  virtual void OnTake(int32_t /*userId*/) {}
  static const char* Pictures() { return std::getenv("UI_PICTURES"); }

  std::string m_Folder = [] {
    std::string name = std::filesystem::temp_directory_path() / "school-XXXXXX";
    return std::string(mkdtemp(name.data()));
  }();
  peer::WebPeer m_Web{m_Folder + "/web"};
  net::MemoryNetwork m_Network;
  std::optional<peer::GameServers> m_Servers;     // none if they run as real processes
  engine::Application* m_BattleServer = nullptr;  // the newest one
  std::string m_BattleLog;
  int m_Crashes = 0;
  std::optional<engine::Application::Scope> m_Current;
  std::list<Phone> m_Phones;
  std::optional<std::pair<int, int>> m_WindowSize;  // for phones that are added later
  double m_Frame = 0.04;
  double m_Time = 0;
};

}  // namespace hall

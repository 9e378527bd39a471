#include <gmock/gmock.h>
#include <netinet/in.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "Machine.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/transport/Peer.h"

namespace net {
namespace {

using testing::HasSubstr;
using Clock = std::chrono::steady_clock;

constexpr int Battle = 0;

uint16_t FreePort() {
  const int handle = socket(AF_INET, SOCK_DGRAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  socklen_t size = sizeof(address);
  bind(handle, reinterpret_cast<sockaddr*>(&address), size);
  getsockname(handle, reinterpret_cast<sockaddr*>(&address), &size);
  close(handle);
  return ntohs(address.sin_port);
}

void StepInRealTime(Machine& machine) {
  const auto start = Clock::now();
  std::this_thread::sleep_for(std::chrono::milliseconds(2));
  machine.Step(std::chrono::duration<double>(Clock::now() - start).count());
}

// A battle server in a process of its own. It answers each error record with the same one to all,
// and shows whoever asks for the game's state the door.
class ServerProcess {
 public:
  explicit ServerProcess(uint16_t port) : m_Id(fork()) {
    if (m_Id != 0) return;
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    Machine server(true, {"-max", "1"});
    server.Config->NetworkListServer.Add(Endpoint("ZarnUdpRakNetServerModule", "", "", port));
    server.Config->NetworkListServer[0].AutoConnectServer = true;
    server.Start();
    const auto gameplay = server.Server->GetManager<Gameplay::ServerManager>();
    const auto map = server.Server->GetManager<Map::ServerManager>();
    gameplay->SetCallBack<Error>(Gameplay::MessageId::SkillCommandRequest,
                                 [&](const Shared<Error>& error, const SystemAddress&) {
                                   map->BroadcastData(Map::MessageId::SpawnObjectBroadcast,
                                                      SystemAddress(), *error);
                                 });
    gameplay->SetCallBack<EmptyRequest>(
        Gameplay::MessageId::UpdateGameStateRequest,
        [&](const Shared<EmptyRequest>&, const SystemAddress& sender) {
          gameplay->SendData(Gameplay::MessageId::UpdateGameStateResponse, sender,
                             EmptyResponse(true, nullptr));
          server.Server->CloseConnection(sender);
        });
    while (true) StepInRealTime(server);
  }
  ~ServerProcess() {
    kill(m_Id, SIGKILL);
    waitpid(m_Id, nullptr, 0);
  }

 private:
  pid_t m_Id;
};

class TwoProcessesTest : public testing::Test {
 protected:
  void StartPhone() {
    m_Phone.Config->NetworkListClient.Add(
        Endpoint("ZarnUdpRakNetClientModule", "battle", "127.0.0.1", m_Port));
    m_Phone.Run([&] { UsePeers([] { return NewRakNetPeer(600); }); });
    m_Phone.Start();
    m_Phone.Client->OnConnectionLost.Add(this, [&](int) { m_Events += "lost "; });
    m_Phone.Client->OnDisconnectNotification.Add(this, [&](int) { m_Events += "closed "; });
    m_Phone.Client->GetManager<Map::Manager>()->SetCallBack<Error>(
        Map::MessageId::SpawnObjectBroadcast, [&](const Shared<Error>& error) {
          m_Events += std::to_string(error->Status) + error->Message + " ";
        });
    m_Phone.Client->GetManager<Gameplay::Manager>()->SetCallBack<EmptyResponse>(
        Gameplay::MessageId::UpdateGameStateResponse,
        [&](const Shared<EmptyResponse>& answer) { m_Events += answer->Success ? "state " : "?"; });
  }

  void Connect(int attempts, int milliseconds) {
    m_Phone.Run([&] {
      m_Phone.Client->Connect(
          Battle, attempts, milliseconds, [&] { m_Events += "yes "; }, [&] { m_Events += "no "; });
    });
  }

  std::string WaitFor(const std::string& last, double seconds = 5) {
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    while (!m_Events.ends_with(last) && Clock::now() < end) StepInRealTime(m_Phone);
    return std::exchange(m_Events, "");
  }

  const uint16_t m_Port = FreePort();
  Machine m_Phone{false};
  std::string m_Events;
};

TEST_F(TwoProcessesTest, TalkLoseEachOtherAndMeetAgain) {
  auto server = std::make_unique<ServerProcess>(m_Port);
  StartPhone();
  Connect(20, 100);
  EXPECT_EQ(WaitFor("yes "), "yes ");
  std::string expected;
  m_Phone.Run([&] {
    const auto gameplay = m_Phone.Client->GetManager<Gameplay::Manager>();
    for (int i = 0; i < 100; ++i) {
      const std::string text(std::size_t(i * i), char('a' + i % 26));  // up to several datagrams
      gameplay->SendData(Gameplay::MessageId::SkillCommandRequest, Error(int16_t(i), text), Battle);
      expected += std::to_string(i) + text + " ";
    }
  });
  EXPECT_EQ(WaitFor(expected), expected);
  EXPECT_GE(m_Phone.Client->GetPing(Battle), 0);

  server = nullptr;
  EXPECT_EQ(WaitFor("lost "), "lost ");
  server = std::make_unique<ServerProcess>(m_Port);
  Connect(20, 100);
  EXPECT_EQ(WaitFor("yes "), "yes ");
  m_Phone.Run([&] {
    m_Phone.Client->GetManager<Gameplay::Manager>()->SendData(
        Gameplay::MessageId::UpdateGameStateRequest, EmptyRequest(), Battle);
  });
  EXPECT_EQ(WaitFor("closed "), "state closed ");
  EXPECT_THAT(m_Phone.Log, HasSubstr("was closed by the server"));
}

TEST_F(TwoProcessesTest, EveryFailureHasItsReasonAndItsTime) {
  const ServerProcess server(m_Port);
  Machine other(false);
  StartPhone();
  Connect(20, 100);
  EXPECT_EQ(WaitFor("yes "), "yes ");

  other.Config->NetworkListClient = m_Phone.Config->NetworkListClient.Clone();
  other.Start();
  const uint16_t silentPort = FreePort();
  struct Case {
    const char* Password;
    const char* Ip;
    uint16_t Port;
    const char* Log;
  } cases[] = {
      {"open sesame", "127.0.0.1", m_Port, "the server is full"},
      {"open sesame", "127.0.0.1", silentPort, "the server does not answer"},
      {"open sesame", "no-such-host.invalid", m_Port, "there is no such host"},
      {"sesame", "127.0.0.1", m_Port, "the connection password is wrong"},
  };
  for (const Case& failure : cases) {
    SCOPED_TRACE(failure.Log);
    if (std::string(failure.Password) == "sesame") {
      m_Phone.Run([&] { m_Phone.Client->Disconnect(Battle); });
      EXPECT_EQ(WaitFor("closed "), "closed ");
    }
    other.Config->ConnectionPassword = failure.Password;
    other.Log.clear();
    bool hasFailed = false;
    const auto start = Clock::now();
    other.Run([&] {
      other.Client->Redirect(Battle, failure.Ip, failure.Port, 2, 150, nullptr,
                             [&] { hasFailed = true; });
    });
    while (!hasFailed && Clock::now() < start + std::chrono::seconds(3)) StepInRealTime(other);
    EXPECT_TRUE(hasFailed);
    EXPECT_THAT(other.Log, HasSubstr(failure.Log));
  }

  Machine second(true, {"-serverport", std::to_string(m_Port)});
  second.Config->NetworkListServer.Add(Endpoint("ZarnUdpRakNetServerModule", "", "", 0));
  second.Start();
  bool hasFailed = false;
  second.Run([&] { second.Server->Connect(0, 0, nullptr, [&] { hasFailed = true; }); });
  EXPECT_TRUE(hasFailed);
  EXPECT_THAT(second.Log, HasSubstr("port " + std::to_string(m_Port) + " is in use"));
}

}  // namespace
}  // namespace net

/*
 * Tests the client against servers that run in processes of their own, over real sockets. Each
 * ServerProcess forks a child that answers requests until it is killed. The fixture's m_Phone has
 * two channels, and its callbacks add a word for each event to m_Events. A test starts its
 * servers, calls StartPhone, connects, and compares the words that WaitFor returns. Servers put
 * their port into answers, which shows that a channel reached the right one.
 */
#include <gmock/gmock.h>
#include <netinet/in.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "../../FreePort.h"
#include "Machine.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/map/MoveRecords.h"
#include "net/protocol/player/UserData.h"
#include "net/transport/Peer.h"

namespace net {
namespace {

using testing::HasSubstr;
using Clock = std::chrono::steady_clock;

// The channel numbers are positions in NetworkListClient, so they must match the order in which
// StartPhone adds the endpoints.
constexpr int Hall = 0;
constexpr int Battle = 1;

using tests::FreePort;

// Passes on the time that really went by, including the pause, so that the machine's clock keeps
// up with that of the other process.
void StepInRealTime(Machine& machine) {
  const auto start = Clock::now();
  std::this_thread::sleep_for(std::chrono::milliseconds(2));
  machine.Step(std::chrono::duration<double>(Clock::now() - start).count());
}

// A server in a separate process. Its answers contain its port.
class ServerProcess {
 public:
  // The child enters Serve and does not return from it, so the rest of the test runs in the parent
  // only.
  explicit ServerProcess(uint16_t port) : m_Id(fork()) {
    if (m_Id == 0) Serve(port);
  }
  ~ServerProcess() {
    // Gives the server no chance to say goodbye, which is how the phone comes to see a lost
    // connection and not a closed one. Waiting for the process makes sure that it has ended before
    // another one uses its port.
    kill(m_Id, SIGKILL);
    waitpid(m_Id, nullptr, 0);
  }

 private:
  [[noreturn]] static void Serve(uint16_t port) {
    // Ends the child if the test dies without running the destructor; otherwise it would live on
    // and hold its port.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    // One player at most, so that a second machine finds the server full.
    Machine server(true, {"-max", "1"});
    server.Config->NetworkListServer.Add(Endpoint("ZarnUdpRakNetServerModule", "", "", port));
    // Lets the server open its port without a call of Connect.
    server.Config->NetworkListServer[0].AutoConnectServer = true;
    server.Start();
    const auto lobby = server.Server->GetManager<Lobby::ServerManager>();
    const auto gameplay = server.Server->GetManager<Gameplay::ServerManager>();
    const auto navigation = server.Server->GetManager<Navigation::ServerManager>();
    lobby->SetCallBack<JoinLobbyRequest>(
        Lobby::MessageId::JoinLobbyRequest,
        [&](const Shared<JoinLobbyRequest>& request, const SystemAddress& sender) {
          JoinLobbyResponse response;
          response.Success = true;
          // The port stands in a field that is otherwise free here, and the phone compares it with
          // that of its hall.
          response.ChangeQuestAmount = port;
          response.FullData = engine::New<UserFullData>();
          response.FullData->Data = engine::New<UserData>();
          response.FullData->Data->UserName = request->Name;
          lobby->SendData(Lobby::MessageId::JoinLobbyResponse, sender, response);
        });
    gameplay->SetCallBack<SkillCommandRequest>(
        Gameplay::MessageId::SkillCommandRequest,
        [&](const Shared<SkillCommandRequest>& request, const SystemAddress&) {
          SkillCommandBroadcast broadcast;
          broadcast.UserId = port;
          broadcast.SkillId = request->SkillId;
          // The empty address excludes nobody, so the player who sent the request hears the
          // broadcast too.
          gameplay->BroadcastData(Gameplay::MessageId::SkillCommandBroadcast, {}, broadcast);
        });
    navigation->SetCallBack<MoveCommandRequest>(
        Navigation::MessageId::MoveCommandRequest,
        [&](const Shared<MoveCommandRequest>& request, const SystemAddress&) {
          MoveCommandBroadcast broadcast;
          broadcast.Direction = request->Direction;
          navigation->BroadcastData(Navigation::MessageId::MoveCommandBroadcast, {}, broadcast,
                                    Reliability::UnreliableSequenced);
        });
    gameplay->SetCallBack<EmptyRequest>(
        Gameplay::MessageId::UserLeaveRequest,
        [&](const Shared<EmptyRequest>&, const SystemAddress& sender) {
          // Closes the connection from the server's side, which the phone reports as "closed " and
          // not as "lost ".
          server.Server->CloseConnection(sender);
        });
    while (true) StepInRealTime(server);
  }

  pid_t m_Id;
};

class TwoProcessesTest : public testing::Test {
 protected:
  // The endpoints are added before Start, which reads the configuration. The callbacks follow it,
  // because they need the client module.
  void StartPhone() {
    m_Phone.Config->NetworkListClient.Add(
        Endpoint("ZarnUdpRakNetClientModule", "lobby", "127.0.0.1", m_HallPort));
    m_Phone.Config->NetworkListClient.Add(
        Endpoint("ZarnUdpRakNetClientModule", "battle", "127.0.0.1", m_Port));
    m_Phone.Run([&] { UsePeers([] { return NewRakNetPeer(600); }); });
    m_Phone.Start();
    m_Phone.Client->OnConnectionLost.Add(
        this, [&](int channel) { m_Events += "lost " + std::to_string(channel) + " "; });
    m_Phone.Client->OnDisconnectNotification.Add(this, [&](int) { m_Events += "closed "; });
    m_Phone.Client->GetManager<Lobby::Manager>()->SetCallBack<JoinLobbyResponse>(
        Lobby::MessageId::JoinLobbyResponse, [&](const Shared<JoinLobbyResponse>& response) {
          EXPECT_EQ(response->ChangeQuestAmount, m_HallPort);
          m_Events += response->FullData->Data->UserName + " ";
        });
    m_Phone.Client->GetManager<Gameplay::Manager>()->SetCallBack<SkillCommandBroadcast>(
        Gameplay::MessageId::SkillCommandBroadcast,
        [&](const Shared<SkillCommandBroadcast>& broadcast) {
          EXPECT_EQ(broadcast->UserId, m_Port);
          m_Events += std::to_string(broadcast->SkillId) + " ";
        });
    m_Phone.Client->GetManager<Navigation::Manager>()->SetCallBack<MoveCommandBroadcast>(
        Navigation::MessageId::MoveCommandBroadcast,
        [&](const Shared<MoveCommandBroadcast>& broadcast) {
          m_Events += broadcast->Direction->ToString() + " ";
        });
  }

  void Connect(int channel) {
    m_Phone.Run([&] {
      // The server may still be starting in its process, so the attempts have to last longer than
      // that takes.
      m_Phone.Client->Connect(
          channel, 20, 100, [&] { m_Events += "yes "; }, [&] { m_Events += "no "; });
    });
  }

  // Steps the phone until the events end with the given text or the time is up. It returns them
  // all and clears them, so the next wait starts afresh. After a timeout the caller sees what did
  // arrive.
  std::string WaitFor(const std::string& last, double seconds = 5) {
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    while (!m_Events.ends_with(last) && Clock::now() < end) StepInRealTime(m_Phone);
    return std::exchange(m_Events, "");
  }

  const uint16_t m_Port = FreePort();
  const uint16_t m_HallPort = FreePort();
  Machine m_Phone{false};
  std::string m_Events;
};

TEST_F(TwoProcessesTest, TalkLoseEachOtherAndMeetAgain) {
  const ServerProcess hall(m_HallPort);
  auto server = std::make_unique<ServerProcess>(m_Port);
  StartPhone();
  Connect(Hall);
  EXPECT_EQ(WaitFor("yes "), "yes ");
  Connect(Battle);
  EXPECT_EQ(WaitFor("yes "), "yes ");

  const auto lobby = m_Phone.Client->GetManager<Lobby::Manager>();
  const auto gameplay = m_Phone.Client->GetManager<Gameplay::Manager>();
  std::string expected;
  for (int i = 0; i < 100; ++i) {
    // The longest ones need several datagrams.
    const std::string name(std::size_t(i * i), char('a' + i % 26));
    lobby->SendData(Lobby::MessageId::JoinLobbyRequest, JoinLobbyRequest(name), Hall);
    expected += name + " ";
  }
  EXPECT_EQ(WaitFor(expected), expected);
  MoveCommandRequest move;
  // Both numbers are exact in binary, so the text made from the received position can be compared
  // with the original.
  move.Direction = engine::New<Position>(-0.5f, 1.25f);
  m_Phone.Client->GetManager<Navigation::Manager>()->SendData(
      Navigation::MessageId::MoveCommandRequest, move, Battle);
  expected = move.Direction->ToString() + " ";
  EXPECT_EQ(WaitFor(expected), expected);
  expected.clear();
  for (int i = 0; i < 100; ++i) {
    SkillCommandRequest request;
    // Values from 60000 to 60099 lie above 32767 and would turn negative if they were read as
    // signed 16-bit numbers.
    request.SkillId = uint16_t(60000 + i);
    gameplay->SendData(Gameplay::MessageId::SkillCommandRequest, request, Battle);
    expected += std::to_string(request.SkillId) + " ";
  }
  EXPECT_EQ(WaitFor(expected), expected);

  // Ends the battle server's process. Only channel 1 may be lost, while the hall stays connected.
  server = nullptr;
  EXPECT_EQ(WaitFor("lost 1 "), "lost 1 ");
  EXPECT_TRUE(m_Phone.Client->IsConnected(Hall));
  server = std::make_unique<ServerProcess>(m_Port);
  Connect(Battle);
  EXPECT_EQ(WaitFor("yes "), "yes ");
  gameplay->SendData(Gameplay::MessageId::UserLeaveRequest, EmptyRequest(), Battle);
  EXPECT_EQ(WaitFor("closed "), "closed ");
  EXPECT_THAT(m_Phone.Log, HasSubstr("was closed by the server"));
}

TEST_F(TwoProcessesTest, AHostThatIsNotFoundWithoutReceptionIsLookedForAgain) {
  const ServerProcess server(m_Port);
  StartPhone();
  m_Phone.Run([&] {
    // Names under .invalid are reserved and never resolve.
    m_Phone.Client->Redirect(
        Battle, "no-such-host.invalid", m_Port, 100, 100, [&] { m_Events += "yes "; },
        [&] { m_Events += "no "; });
  });
  // Neither success nor failure may be told yet, as the attempts have not run out.
  EXPECT_EQ(WaitFor("no ", 0.5), "");
  // The attempt that is still running has to look up the address again, so this change alone makes
  // it succeed.
  m_Phone.Run([] { ZarnUdpRakNetConstant::NetworkAddress()[Battle].Ip = "127.0.0.1"; });
  EXPECT_EQ(WaitFor("yes "), "yes ");
}

TEST_F(TwoProcessesTest, EveryFailureHasItsReasonAndItsTime) {
  const ServerProcess server(m_Port);
  Machine other(false);
  StartPhone();
  // Takes the only place on the server, which the first case needs. It also proves that the port
  // is open, which the end of the test relies on.
  Connect(Battle);
  EXPECT_EQ(WaitFor("yes "), "yes ");

  other.Config->NetworkListClient = m_Phone.Config->NetworkListClient;
  other.Start();
  // Nobody listens here, so attempts go unanswered.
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
      // Frees the place. Otherwise the server could refuse for being full and the password would
      // not be the reason.
      m_Phone.Run([&] { m_Phone.Client->Disconnect(Battle); });
      EXPECT_EQ(WaitFor("closed "), "closed ");
    }
    other.Config->ConnectionPassword = failure.Password;
    // Removes the reasons of earlier cases, so that only this failure can satisfy the check.
    other.Log.clear();
    bool hasFailed = false;
    const auto start = Clock::now();
    other.Run([&] {
      // With few attempts the failure has to be told within the three seconds that the loop
      // allows.
      other.Client->Redirect(Battle, failure.Ip, failure.Port, 2, 150, nullptr,
                             [&] { hasFailed = true; });
    });
    while (!hasFailed && Clock::now() < start + std::chrono::seconds(3)) StepInRealTime(other);
    EXPECT_TRUE(hasFailed);
    EXPECT_THAT(other.Log, HasSubstr(failure.Log));
  }

  // The argument overrides the port 0 of the endpoint, so this server asks for the one that the
  // child process holds.
  Machine second(true, {"-serverport", std::to_string(m_Port)});
  second.Config->NetworkListServer.Add(Endpoint("ZarnUdpRakNetServerModule", "", "", 0));
  second.Start();
  bool hasFailed = false;
  second.Run([&] { second.Server->Connect(0, 0, nullptr, [&] { hasFailed = true; }); });
  // Checked without a step in between: a port in use is reported during the call of Connect.
  EXPECT_TRUE(hasFailed);
  EXPECT_THAT(second.Log, HasSubstr("port " + std::to_string(m_Port) + " is in use"));
}

}  // namespace
}  // namespace net

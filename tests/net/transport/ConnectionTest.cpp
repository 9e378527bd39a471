/*
 * Runs servers and phones on a network in memory and checks which events, callbacks and log lines
 * a connection produces. The fixture joins one server and one phone to the network, and its
 * handlers append a word to m_Events for each event. EventsOf lets simulated time pass and returns
 * these words, so a test compares what happened, in order, with a string. Tests with a third
 * machine step it themselves. The last two tests do without the fixture: one plays notices to a
 * client through a scripted peer, the other starts servers that must refuse to listen.
 */
#include <gmock/gmock.h>

#include "Machine.h"
#include "ScriptedPeer.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/transport/Notice.h"
#include "net/transport/VornNetworkManager.h"

namespace net {
namespace {

using testing::HasSubstr;

// Index of the phone's only endpoint, which is also the channel that all client calls name.
constexpr int Battle = 0;

// A battle server and a phone on an in-memory network. Their events are recorded.
class ConnectionTest : public testing::Test {
 protected:
  ConnectionTest() {
    m_Server.Config->NetworkListServer.Add(
        Endpoint("ZarnUdpRakNetServerModule", "players", "", 7000));
    m_Phone.Config->NetworkListClient.Add(
        Endpoint("ZarnUdpRakNetClientModule", "battle", "10.0.0.1", 7000));
    m_Server.Run([&] { m_Network.Join("10.0.0.1"); });
    m_Phone.Run([&] { m_Network.Join("10.0.0.2"); });
  }

  void StartServer() {
    m_Server.Start();
    m_Server.Run([&] {
      m_Server.Server->OnClientConnect.Add(this,
                                           [&](const SystemAddress&) { m_Events += "come "; });
      m_Server.Server->OnClientDisconnect.Add(this,
                                              [&](const SystemAddress&) { m_Events += "gone "; });
      m_Server.Server->OnClientConnectionLost.Add(
          this, [&](const SystemAddress&) { m_Events += "lost "; });
      m_Server.Server->Connect(1000, 0, nullptr);
    });
  }

  void StartPhone() {
    m_Phone.Start();
    const std::pair<engine::Event<int>*, std::string> events[] = {
        {&m_Phone.Client->OnConnectSuccess, "Success "},
        {&m_Phone.Client->OnConnectFailed, "Failed "},
        {&m_Phone.Client->OnConnectionLost, "Lost "},
        {&m_Phone.Client->OnDisconnectNotification, "Closed "},
    };
    for (const auto& [event, name] : events) {
      // The name is copied into the handler, because the array is gone when the event is raised.
      event->Add(this, [this, name = name](int) { m_Events += name; });
    }
  }

  void Connect(int attempts = 6) {
    m_Phone.Run([&] {
      m_Phone.Client->Connect(
          Battle, attempts, 1000, [&] { m_Events += "yes "; }, [&] { m_Events += "no "; });
    });
  }

  // Returns a reference, so a test can change the port or address that the next attempt will use.
  ZarnNetworkInformation& Entry() {
    engine::Application::Scope scope(m_Phone.Application);
    return ZarnUdpRakNetConstant::NetworkAddress()[Battle];
  }

  // Words recorded before the call are dropped, and only these two machines advance. Events raised
  // during a Run just before are therefore not seen.
  std::string EventsOf(double seconds) {
    m_Events.clear();
    for (double time = 0; time < seconds; time += 0.02) {
      m_Server.Step(0.02);
      m_Phone.Step(0.02);
    }
    return m_Events;
  }

  bool IsConnected() {
    bool isConnected = false;
    m_Phone.Run(
        [&] { isConnected = m_Phone.System->IsConnected<ZarnUdpRakNetClientModule>(Battle); });
    return isConnected;
  }

  // Declared before the machines, so that it is destroyed after them.
  MemoryNetwork m_Network;
  // One place only, so a second phone finds the server full.
  Machine m_Server{true, {"-max", "1"}};
  Machine m_Phone{false};
  std::string m_Events;
};

TEST_F(ConnectionTest, APlayerComesLeavesAndComesBack) {
  StartServer();
  StartPhone();
  EXPECT_FALSE(IsConnected());
  Connect();
  EXPECT_EQ(EventsOf(0.2), "Success yes come ");
  EXPECT_TRUE(IsConnected());

  m_Phone.Run([&] { m_Phone.Client->Disconnect(Battle); });
  EXPECT_FALSE(IsConnected());
  Connect();  // immediately, before the old connection has ended
  // The new attempt takes the place of the ending connection, so "Closed" is not reported. Without
  // a new attempt it is, as the end of this test shows.
  EXPECT_EQ(EventsOf(0.3), "gone Success yes come ");
  EXPECT_TRUE(IsConnected());

  m_Phone.Run([&] { m_Phone.Client->Disconnect(Battle); });
  EXPECT_EQ(EventsOf(0.3), "gone Closed ");
}

TEST_F(ConnectionTest, TheAnswerToAnOldAttemptIsNotTakenForTheNewOnes) {
  StartServer();
  StartPhone();
  Connect();
  EXPECT_EQ(EventsOf(0.06), "");  // the answer has not arrived yet
  m_Phone.Run([&] { m_Phone.Client->Disconnect(Battle); });
  Connect();
  // The server sees both attempts, but the phone reports a single success. The callbacks of the
  // abandoned attempt are not called.
  EXPECT_EQ(EventsOf(0.5), "come gone Success yes come ");
  EXPECT_TRUE(IsConnected());
}

TEST_F(ConnectionTest, EveryFailureIsReportedOnceAndInTime) {
  StartServer();
  StartPhone();
  struct Case {
    const char* What;
    std::function<void()> Spoil;
    double Seconds;
    const char* Log;
  } cases[] = {
      {"password", [&] { m_Phone.Config->ConnectionPassword = "x"; }, 0.2, "password is wrong"},
      {"encryption", [&] { Entry().Crypto = true; }, 0.1, "holds no public key"},
      {"silence", [&] { Entry().Port = 7001; }, 3.2, "does not answer"},
      {"port", [&] { Entry().Port = 0; }, 0.1, "no port is configured"},
  };
  for (const Case& failure : cases) {
    SCOPED_TRACE(failure.What);
    const std::string password = m_Phone.Config->ConnectionPassword;
    // A copy, so that each case starts from working settings and the last connection can succeed.
    const ZarnNetworkInformation entry = Entry();
    failure.Spoil();
    m_Phone.Log.clear();
    Connect(2);
    // Connect ran before EventsOf cleared the words, so even a failure known at once must be
    // reported in a later step and not from inside Connect.
    EXPECT_EQ(EventsOf(failure.Seconds), "Failed no ");
    EXPECT_THAT(m_Phone.Log, HasSubstr(failure.Log));
    EXPECT_FALSE(IsConnected());
    m_Phone.Config->ConnectionPassword = password;
    Entry() = entry;
  }
  Connect();
  EXPECT_EQ(EventsOf(0.2), "Success yes come ");
}

TEST_F(ConnectionTest, AFullServerIsAskedAgainUntilTimeIsUp) {
  Machine other(false);
  other.Config->NetworkListClient = m_Phone.Config->NetworkListClient;
  other.Run([&] { m_Network.Join("10.0.0.3"); });
  StartServer();
  StartPhone();
  other.Start();
  other.Run([&] { other.Client->Connect(Battle); });
  // EventsOf does not step this machine. It takes the only place here and then stands still.
  for (int i = 0; i < 10; ++i) {
    m_Server.Step(0.02);
    other.Step(0.02);
  }
  Connect(3);
  // Three attempts, one second apart, start at about 0, 1 and 2 seconds. Nothing may be reported
  // before the last has been refused.
  EXPECT_EQ(EventsOf(1.9), "");
  EXPECT_EQ(EventsOf(0.5), "Failed no ");
  EXPECT_THAT(m_Phone.Log, HasSubstr("the server is full"));

  Connect(3);
  EXPECT_EQ(EventsOf(0.5), "");
  other.Run([&] { other.Client->Disconnect(Battle); });
  // One step lets the goodbye leave, and the phone's next attempt finds the place free.
  other.Step(0.02);
  EXPECT_EQ(EventsOf(1), "gone Success yes come ");
}

TEST_F(ConnectionTest, BothSidesNoticeALostConnection) {
  StartServer();
  StartPhone();
  Connect();
  EventsOf(0.2);
  m_Network.SetPlugged("10.0.0.2", false);
  // Silence is noticed only after more than nine seconds, and then by both sides.
  EXPECT_EQ(EventsOf(9), "");
  EXPECT_EQ(EventsOf(2), "lost Lost ");

  // Callbacks of the previous attempt also wait for the new one.
  Connect(1);
  // This call brings no callbacks, yet the "yes" of the call before it arrives in the end.
  m_Phone.Run([&] { m_Phone.Client->Connect(Battle); });
  EXPECT_EQ(EventsOf(1), "");
  m_Network.SetPlugged("10.0.0.2", true);
  EXPECT_EQ(EventsOf(2), "Success yes come ");
}

TEST_F(ConnectionTest, APhoneThatChangesItsNetworkWaitsForItsOldConnectionToEnd) {
  StartServer();
  StartPhone();
  Connect();
  EventsOf(0.2);
  m_Network.Move("10.0.0.2", "10.0.0.9");
  m_Phone.Run([&] { m_Phone.Client->Disconnect(Battle); });
  // The goodbye does not reach the server, which keeps its only place for the old connection until
  // that times out. Twenty attempts last longer than this.
  Connect(20);
  EXPECT_EQ(EventsOf(9), "");
  EXPECT_EQ(EventsOf(3), "lost Success yes come ");
}

TEST_F(ConnectionTest, ARedirectedChannelStaysWithTheNewServer) {
  // Of two ports the later one counts, since the phone finds this server at 7500. A "-max" without
  // a value does not keep it from listening.
  Machine next(true, {"-serverport", "99", "-serverport", "7500", "-max"});
  next.Config->NetworkListServer = m_Server.Config->NetworkListServer;
  next.Run([&] { m_Network.Join("10.0.0.5"); });
  next.Start();
  next.Run([&] { next.Server->Connect(1000, 0, nullptr); });
  StartServer();
  StartPhone();
  Connect();
  EventsOf(0.2);
  m_Phone.Run([&] {
    m_Phone.Client->Redirect(
        Battle, "10.0.0.5", 7500, [&] { m_Events += "there "; }, nullptr);
  });
  m_Events.clear();
  for (int i = 0; i < 20; ++i) {
    for (Machine* machine : {&m_Server, &m_Phone, &next}) machine->Step(0.02);
  }
  // The callbacks given to Connect are not called again; only those given to Redirect are.
  EXPECT_EQ(m_Events, "gone Success there ");
  EXPECT_TRUE(IsConnected());
  // The entry itself has changed, so later attempts also go to the new server.
  EXPECT_EQ(Entry().Ip, "10.0.0.5");
}

TEST_F(ConnectionTest, TheWatchdogConnectsAgainAndReportsTheRest) {
  StartServer();
  m_Phone.Start();
  m_Phone.Run([&] {
    VornNetworkManager& watchdog = VornNetworkManager::I();
    watchdog.Initialize();
    // The program does this before it disconnects.
    m_Phone.Client->OnDisconnectNotification.Clear();
    // Clearing the event removed the watchdog's handler as well. A second Initialize must restore
    // it without adding the others twice, or codes would appear more than once below.
    watchdog.Initialize();
    watchdog.OnError.Add(this, [&](int32_t code) { m_Events += std::to_string(code) + " "; });
  });
  Connect();
  EventsOf(0.2);
  m_Network.SetPlugged("10.0.0.2", false);
  // The phone's own events are not recorded in this test. No code appears while the watchdog is
  // still trying.
  EXPECT_EQ(EventsOf(12), "lost ");
  m_Network.SetPlugged("10.0.0.2", true);
  EXPECT_EQ(EventsOf(2), "come ");

  m_Phone.Run([&] { m_Phone.Client->Disconnect(Battle); });
  // Leaving by choice is not an error, so no code follows. When the server closes the connection,
  // one does.
  EXPECT_EQ(EventsOf(0.2), "gone ");
  Connect();
  EventsOf(0.2);
  m_Server.Run([&] { m_Server.Server->Disconnect(0); });
  EXPECT_EQ(EventsOf(0.2), "4040002 ");
  m_Phone.Run([&] { m_Phone.Client->Connect(Battle); });
  EXPECT_EQ(EventsOf(8), "4040001 ");
}

TEST_F(ConnectionTest, WhoeverPlaysIsLeftInPeaceWhateverTheLobbyDoes) {
  StartServer();
  StartPhone();
  m_Phone.Run([&] {
    VornNetworkManager& watchdog = VornNetworkManager::I();
    watchdog.Initialize();
    watchdog.IsAutoReconnectEnabled = false;
    watchdog.OnError.Add(this, [&](int32_t code) { m_Events += std::to_string(code) + " "; });
    // While this is set, failures produce no code and the attempts go on, even with automatic
    // reconnection switched off.
    framework::ZarnFrameWorkStatic::Current().IsStandalone = true;
  });
  Connect();
  EventsOf(0.2);
  // A server restarted with another password refuses the phone, and restoring the first one lets
  // it in again.
  const auto restart = [&](const char* password) {
    m_Server.Config->ConnectionPassword = password;
    m_Server.Run([&] {
      m_Server.Server->Disconnect(0);
      m_Server.Server->Connect(1000, 0, nullptr);
    });
  };
  restart("closed for today");
  EXPECT_EQ(EventsOf(2.5), "Closed Lost Failed Lost Failed ");
  restart("open sesame");
  EXPECT_EQ(EventsOf(1), "Lost Success come ");

  restart("closed for today");
  EventsOf(0.2);
  m_Phone.Run([] { framework::ZarnFrameWorkStatic::Current().IsStandalone = false; });
  // With the flag off, the next failure ends the attempts and is reported.
  EXPECT_EQ(EventsOf(2), "Failed 4040001 ");
}

TEST_F(ConnectionTest, TheWatchdogNoLongerWaitsForWhatTheProgramHasGivenUp) {
  StartServer();
  m_Phone.Start();
  m_Phone.Run([] { VornNetworkManager::I().Initialize(); });
  Connect();
  EventsOf(0.2);
  m_Network.SetPlugged("10.0.0.2", false);
  EventsOf(12);
  m_Phone.Run([&] {
    EXPECT_TRUE(VornNetworkManager::I().IsReconnecting());
    m_Phone.Client->Disconnect(Battle);
  });
  // The watchdog learns of the Disconnect while time passes, so a few steps are needed before it
  // is asked again.
  EventsOf(0.1);
  m_Phone.Run([&] { EXPECT_FALSE(VornNetworkManager::I().IsReconnecting()); });
}

TEST(ClientModuleTest, AnAttemptThatTheServerEndsHalfwayIsMadeAgain) {
  Machine phone(false);
  phone.Config->NetworkListClient.Add(
      Endpoint("ZarnUdpRakNetClientModule", "battle", "10.0.0.1", 7000));
  phone.Start();
  ScriptedPeer::Script script;
  phone.Run([&] {
    // Must come before Connect, so that the client gets the scripted peer.
    UsePeers([&] { return std::make_unique<ScriptedPeer>(script); });
    phone.Client->Connect(Battle);
  });
  phone.Step(0.02);
  EXPECT_EQ(script.Attempts, 1);
  script.Arriving.push_back({{0x0A000001, 7000}, {uint8_t(Notice::DisconnectionNotification)}});
  phone.Step(0.02);
  // A goodbye in the middle of an attempt leads to a new one in the same step. The notice that
  // follows makes the client wait a second first.
  EXPECT_EQ(script.Attempts, 2);
  script.Arriving.push_back({{0x0A000001, 7000}, {uint8_t(Notice::IpRecentlyConnected)}});
  phone.Step(0.02);
  EXPECT_EQ(script.Attempts, 2);
  phone.Step(1);
  EXPECT_EQ(script.Attempts, 3);
}

TEST(ServerModuleTest, RefusesToListenAndSaysWhy) {
  struct Case {
    std::vector<std::string> Arguments;
    const char* Log;
  } cases[] = {
      {{"-serverport", "70000"}, "not \"70000\""},
      {{"-max", "many"}, "not \"many\""},
      {{"-serverport", "8000"}, "port 8000 is in use"},
      {{"-password", std::string(300, 'x')}, "too long"},
  };
  MemoryNetwork network;
  // Occupies port 8000 for the third case. The argument wins over the configured 7000.
  Machine first(true, {"-serverport", "8000"});
  first.Config->NetworkListServer.Add(Endpoint("ZarnUdpRakNetServerModule", "players", "", 7000));
  first.Run([&] { network.Join(); });
  first.Start();
  bool isListening = false;
  first.Run([&] { first.Server->Connect(1000, 0, [&] { isListening = true; }); });
  // Listening is reported before Connect returns, without a step. Refusals below are reported in
  // the same way.
  EXPECT_TRUE(isListening);
  for (const Case& refusal : cases) {
    SCOPED_TRACE(refusal.Log);
    Machine server(true, refusal.Arguments);
    server.Config->NetworkListServer = first.Config->NetworkListServer;
    server.Run([&] { network.Join(); });
    server.Start();
    std::string outcome;
    server.Run([&] {
      server.Server->Connect(
          1000, 0, [&] { outcome += "yes"; }, [&] { outcome += "no"; });
    });
    // Exactly one callback, called once.
    EXPECT_EQ(outcome, "no");
    EXPECT_FALSE(server.Server->IsConnected(0));
    EXPECT_THAT(server.Log, HasSubstr(refusal.Log));
  }
}

}  // namespace
}  // namespace net

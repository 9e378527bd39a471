/*
 * Runs the web and supervisor programs as processes of their own, while four scripted clients play
 * from inside the test. Order() starts a supervisor, AwaitPort() reads the port of the match from
 * its output, and Join() connects and registers a client there. Waiting goes through RunUntil(),
 * because the clients live in this process and need it to step them.
 */
#include <gmock/gmock.h>

#include <array>
#include <chrono>
#include <fstream>
#include <thread>

#include "../FreePort.h"
#include "../Program.h"
#include "../battle/ScriptedClient.h"
#include "engine/text/Strings.h"

namespace peer {
namespace {

using battle::ScriptedClient;
using testing::HasSubstr;

// Starts the programs as an operator does, with free ports.
class SupervisorProgramTest : public testing::Test {
 protected:
  // Gives up after 6000 frames of at least 10 ms, so after a minute or more. The condition is
  // asked once more at the end, so it must bear a repeated call and still hold then.
  bool RunUntil(const std::function<bool()>& condition) {
    for (int frame = 0; frame < 6000 && !condition(); ++frame) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      m_Phones.Step(0.01);
      for (ScriptedClient& client : m_Players) client.Update();
    }
    return condition();
  }
  std::unique_ptr<tests::Program> Order(std::vector<std::string> arguments) const {
    // These land behind the "--" that the callers put in their lists.
    arguments.insert(arguments.end(),
                     {"-metadataurl", m_Address + "/masterdata", "-apiurl", m_Address,
                      "-clientport", std::to_string(tests::FreePort())});
    return std::make_unique<tests::Program>("peer_supervisor", arguments);
  }
  // Waits until the program prints the port of its match, and returns it.
  uint16_t AwaitPort(tests::Program& supervisor) {
    const std::string announcement = "takes players at port ";
    EXPECT_TRUE(RunUntil([&] {
      // An exit counts too, whatever its code, so a program that fails at the start ends the wait
      // at once. Its output then becomes the text of the exception.
      return supervisor.Output().find(announcement) != std::string::npos || supervisor.ExitCode();
    }));
    const std::size_t place = supervisor.Output().find(announcement);
    if (place == std::string::npos) throw std::runtime_error(supervisor.Output());
    return uint16_t(std::stoi(supervisor.Output().substr(place + announcement.size())));
  }
  net::RegisterResponse Join(ScriptedClient& client, uint16_t port) {
    client.Connect(port);
    EXPECT_TRUE(RunUntil([&] { return client.IsConnected(); }));
    client.Register(client.UserId);
    return client.Await<net::RegisterResponse>();
  }

  // The order of the members matters: the address needs the port, the web program needs the port
  // too, and the clients need the application and the runner. They are destroyed in reverse,
  // clients first.
  const uint16_t m_WebPort = tests::FreePort();
  const std::string m_Address = "http://127.0.0.1:" + std::to_string(m_WebPort);
  tests::Program m_Web{"peer_web", {"peers/web/content", std::to_string(m_WebPort)}};
  engine::Application m_Phones;
  const engine::Application::Scope m_Scope{m_Phones};
  const ScriptedClient::Runner m_Run = [this](const auto& condition) {
    return RunUntil(condition);
  };
  std::array<ScriptedClient, 4> m_Players{{{1, "", m_Phones, nullptr, m_Run},
                                           {2, "", m_Phones, nullptr, m_Run},
                                           {3, "", m_Phones, nullptr, m_Run},
                                           {4, "", m_Phones, nullptr, m_Run}}};
};

TEST_F(SupervisorProgramTest, PlayersOfAnOrderedMatchFight) {
  const auto supervisor = Order({"1,2", "3,4", "--"});
  const uint16_t port = AwaitPort(*supervisor);
  for (ScriptedClient& client : m_Players) {
    Join(client, port);
    net::DropoutInformRequest drop;
    drop.DropPosition = engine::New<net::Position>(120.0F, 135.0F);
    client.Send(drop);
    client.ConfirmReady();
  }
  ScriptedClient& ann = m_Players[0];
  ScriptedClient& cho = m_Players[2];
  ann.Await<net::DropoutResponse>();
  EXPECT_TRUE(RunUntil([&] {
    // Attacks in every frame until a hit arrives, so one that comes too early or misses does no
    // harm.
    ann.Attack(cho.UserId);
    return !cho.Received<net::HitBroadcast>().empty();
  }));
}

TEST_F(SupervisorProgramTest, TheServersOwnArgumentsWinAndItsEndIsLogged) {
  const uint16_t port = tests::FreePort();
  const auto supervisor = Order({"1", "--", "-serverport", std::to_string(port), "-pasword", "x"});
  EXPECT_EQ(AwaitPort(*supervisor), port);
  EXPECT_THAT(supervisor->Output(), HasSubstr("There is no argument -pasword"));
  // SIGKILL cannot be caught, so the killed process can no longer write the awaited line itself.
  kill(supervisor->Id, SIGKILL);
  EXPECT_TRUE(RunUntil([&] {
    return supervisor->Output().find("ends on the signal Terminated") != std::string::npos;
  }));
}

TEST_F(SupervisorProgramTest, AnnouncesNoMatchThatCannotBePlayed) {
  // Holds a port until the test ends, so a server that is told to use it cannot start.
  const auto other = net::NewRakNetPeer();
  ASSERT_EQ(other->Start({}), "");
  const std::pair<std::vector<std::string>, const char*> cases[] = {
      {{"1", "2", "--", "-serverport", std::to_string(other->Port())}, "is in use"},
      {{"1,2", "2,3", "--"}, "User 2 can be in only one party"}};
  for (const auto& [arguments, reason] : cases) {
    const auto supervisor = Order(arguments);
    EXPECT_TRUE(RunUntil([&] { return supervisor->ExitCode().has_value(); }));
    EXPECT_EQ(supervisor->ExitCode(), 1);
    EXPECT_THAT(supervisor->Output(), HasSubstr(reason));
    EXPECT_EQ(supervisor->Output().find("takes players"), std::string::npos);
  }
}

// Returns the highest memory use of the only child process, in MB.
double PeakMemoryOfChild(pid_t parent) {
  const std::string id = std::to_string(parent);
  std::string child;
  // The kernel lists the ids of the children here, and the first is taken. VmHWM is the peak of
  // resident memory in kB and does not fall when memory is freed, so two readings give the growth
  // of the peak.
  std::ifstream("/proc/" + id + "/task/" + id + "/children") >> child;
  std::ifstream status("/proc/" + child + "/status");
  for (std::string word; status >> word;) {
    if (double kilobytes = 0; word == "VmHWM:" && status >> kilobytes) return kilobytes / 1024;
  }
  throw std::runtime_error("there is no such process");
}

TEST_F(SupervisorProgramTest, AFloodCostsItsSenderAlone) {
  // The address sanitizer keeps memory that has been freed, which would count as used.
  setenv("ASAN_OPTIONS", "quarantine_size_mb=1", 0);
  const auto supervisor = Order({"1,2", "3,4", "--"});
  const uint16_t port = AwaitPort(*supervisor);
  for (ScriptedClient& client : m_Players) Join(client, port);
  auto& [ann, bob, cho, dan] = m_Players;
  const double before = PeakMemoryOfChild(supervisor->Id);
  for (int i = 0; i < 20'000; ++i) ann.Register(ann.UserId);
  // Alternates between 102 and 103, so each request asks for a change.
  for (int i = 0; i < 15'000; ++i) cho.ChooseClass(102 + i % 2);
  EXPECT_TRUE(RunUntil([&] { return !ann.IsConnected() && !cho.IsConnected(); }));
  for (ScriptedClient* other : {&bob, &dan}) {
    other->Send(net::SortItemRequest());
    other->Await<net::SortItemResponse>();
    EXPECT_TRUE(other->IsConnected());
  }
  EXPECT_LT(PeakMemoryOfChild(supervisor->Id) - before, 10);
  // The log has one line for each of them.
  EXPECT_EQ(engine::Split(supervisor->Output(), "sends far too many requests").size(), 3U);
}

}  // namespace
}  // namespace peer

/*
 * Checks how the server list of the game is fetched, read and filtered by version. The fixture
 * lets a web peer serve the test's folder, and Load writes a list there and runs ConfigServer to
 * its end, so each call replaces what the system knew before. HasData tells whether a usable list
 * arrived, and ServerList holds the entries that fit the running version. The last test checks the
 * version comparison by itself, without a server.
 */
#include "online/servers/ForceUpdateSystem.h"

#include "../../../peers/web/WebPeer.h"
#include "../../engine/content/ContentTest.h"
#include "engine/core/Object.h"
#include "engine/device/Files.h"
#include "framework/core/StartOptions.h"

namespace online {
namespace {

using framework::ZarnBuildMode;

class ForceUpdateSystemTest : public engine::ContentTest {
 protected:
  ForceUpdateSystemTest() {
    auto config = engine::New<ForceUpdateConfig>();
    config->Url = m_Peer.Address() + "/servers.json";
    m_System = engine::Object::Create("Services")->AddComponent<ForceUpdateSystem>();
    m_System->Init(config);
  }
  void Load(const std::string& list) {
    Write("servers.json", list);
    const engine::RoutineHandle routine = m_System->StartRoutine(m_System->ConfigServer());
    // A failed ASSERT leaves only this function, so the calling test goes on and its own
    // expectations have to notice the missing data.
    ASSERT_TRUE(WaitFor([&] { return !routine.IsRunning(); }));
  }

  peer::WebPeer m_Peer{m_Folder};
  engine::Ref<ForceUpdateSystem> m_System;
};

TEST_F(ForceUpdateSystemTest, KeepsTheServersForThisVersionInTheirOrder) {
  // The bounds include the running version: B ends at 1.0 and A starts at 1.0, and both stay,
  // while Old ends at 0.9 and is dropped. "QA" in the wrong case is not recognised and leaves the
  // mode at Production.
  Load(R"({"server": [
      {"title": "B", "build_mode": "Qa", "end_version": "1.0", "login_server": "b:1"},
      {"title": "Old", "build_mode": 2, "start_version": "0.1", "end_version": "0.9"},
      {"title": "A", "build_mode": "QA", "start_version": "1.0", "metadata_url": null}],
    "message": {"en": {"title": "New version"}}, "update_url_android": "http://new"})");
  ASSERT_TRUE(m_System->HasData());
  const auto& servers = m_System->ServerList();
  ASSERT_EQ(servers.size(), 2);
  EXPECT_EQ(servers[0].Title, "B");
  EXPECT_EQ(servers[0].Mode, ZarnBuildMode::Qa);
  EXPECT_EQ(servers[0].LoginServerUrl, "b:1");
  EXPECT_EQ(servers[1].Title, "A");
  EXPECT_EQ(servers[1].Mode, ZarnBuildMode::Production);
  EXPECT_EQ(*m_System->data().Message.Find("en")->Find("title"), "New version");
  EXPECT_EQ(m_System->data().UpdateUrl, "http://new");

  Load(R"({"server": [{"title": "Next", "start_version": "1.1"}]})");
  // A list in which nothing fits still counts as data. This differs from having received no list,
  // where HasData is false.
  EXPECT_TRUE(m_System->HasData());
  EXPECT_TRUE(m_System->ServerList().empty());
}

TEST_F(ForceUpdateSystemTest, TheStandInsAcceptThisVersionOfTheGame) {
  Load(*engine::ReadWholeFile("peers/web/content/servers.json"));
  ASSERT_FALSE(m_System->data().ServerList.empty());
  EXPECT_TRUE(m_System->data().ServerList[0].Fits(framework::GameVersion));
}

TEST_F(ForceUpdateSystemTest, AnotherAnswerThanAListIsNoReasonToUpdate) {
  for (const char* answer : {"<html>Log in to this network</html>", "{}", ""}) {
    Load(answer);
    EXPECT_FALSE(m_System->HasData()) << answer;
  }
  m_Peer.Make({.Status = 503});
  // The body is a valid list, so it is the status alone that must cause the rejection.
  Load(R"({"server": [{"title": "A"}]})");
  EXPECT_FALSE(m_System->HasData());
  m_Peer.Make({});
  Load(R"({"server": [{"title": "A"}]})");
  EXPECT_EQ(m_System->ServerList().size(), 1);
}

TEST(ForceUpdateServerConfigTest, FitsVersionsFromItsFirstToItsLast) {
  struct Case {
    const char* Start;
    const char* End;
    const char* Version;
    bool Fits;
  };
  // Parts are compared as numbers, so 1.10 comes after 1.9.9.9. A missing part comes before a
  // zero: 1.5 lies within an end of 1.5.0 but before a start of 1.5.0. An empty bound is open,
  // while one that cannot be read, such as "1" or "2.x", fits no version, and neither does a
  // version like "1." fit any bounds.
  for (const Case& c : {Case{"1.0", "1.5", "1.5", true}, Case{"1.5", "1.5", "1.5", true},
                        Case{"1.6", "2.0", "1.5", false}, Case{"1.0", "1.5.0", "1.5", true},
                        Case{"1.5.0", "2.0", "1.5", false}, Case{"", "1.10", "1.9.9.9", true},
                        Case{"1.0", "", "7.0", true}, Case{"1", "", "7.0", false},
                        Case{"1.0", "2.x", "1.5", false}, Case{"", "", "1.", false}}) {
    const ForceUpdateServerConfig server{.StartVersion = c.Start, .EndVersion = c.End};
    EXPECT_EQ(server.Fits(c.Version), c.Fits) << c.Start << " to " << c.End << ": " << c.Version;
  }
}

}  // namespace
}  // namespace online

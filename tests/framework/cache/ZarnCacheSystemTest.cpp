/*
 * Runs the cache service through several program starts that share one folder, and checks the
 * serializer by itself. Each run builds a new application, starts the service, initialises it with
 * the class names of the caches and hands the local caches to the test body. What one body changes
 * must reach the next through the folder, since no object survives between runs. The folder is
 * removed after each test.
 */
#include "framework/cache/ZarnCacheSystem.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "../Services.h"
#include "engine/device/Preferences.h"
#include "engine/reflect/Describe.h"

namespace framework {
namespace {

using engine::Preferences;

struct Score {
  int32_t Best = 100;
  std::string Name = "nobody";
  FIELDS(Best, Name)
};
// The same record in a later version of the program.
struct LaterScore {
  std::string Name = "nobody";
  int32_t Rounds = 7;
  FIELDS(Name, Rounds)
};
// The caches and records are found by these names, which appear both in the configuration and at
// the head of serialized data.
REGISTER_CLASS(Score, "Test.Score");
REGISTER_CLASS(LaterScore, "Test.LaterScore");

class ScoreCache : public ZarnBaseLocalCache {
 public:
  void Save() override { SavePref("SCORE", Data); }
  bool Load() override { return LoadPref("SCORE", Data); }
  void UpdateVersion() override { ++Updates; }
  Score Data;
  int Updates = 0;
};
class SecretCache : public ZarnBaseLocalCache {
 public:
  void Save() override { SavePref("SECRET", Data); }
  bool Load() override { return LoadPref("SECRET", Data); }
  Score Data;

 protected:
  bool IsSecret() const override { return true; }
};
class MemoryCache : public ZarnCacheMemory {};
REGISTER_CLASS(ScoreCache, "Test.ScoreCache");
REGISTER_CLASS(SecretCache, "Test.SecretCache");
REGISTER_CLASS(MemoryCache, "Test.MemoryCache");

class ZarnCacheSystemTest : public testing::Test {
 protected:
  // Runs the program again with the same folder.
  template <class Body>
  void Run(bool isSaveDataClear, Body body) {
    // The application ends with this function, and no body calls Save itself, so changed records
    // have to be written by then.
    engine::Application application({.PersistentFolder = m_Folder});
    engine::Application::Scope scope(application);
    StartServices({"Zarn.Core.Cache.ZarnCacheSystem"});
    auto config = engine::Shared<ZarnCacheConfig>::New();
    config->IsSaveDataClear = isSaveDataClear;
    config->SubSystemCacheLocal = {"Test.ScoreCache", "Test.SecretCache"};
    config->SubSystemCacheMemory = {"Test.MemoryCache"};
    ZarnFramework::GetSystem<ZarnCacheSystem>()->Init(config);
    body(ZarnFramework::GetSystem<ZarnCacheSystem>()->CacheLocal());
  }
  void TearDown() override { std::filesystem::remove_all(m_Folder); }

  std::string m_Folder = testing::TempDir() + "caches";
};

TEST_F(ZarnCacheSystemTest, RecordsOutliveTheProgramAndSecretsStayHidden) {
  Run(false, [](ZarnCacheLocal& caches) {
    EXPECT_EQ(caches.GetCache<ScoreCache>()->Data.Best, 100);
    EXPECT_EQ(caches.GetCache<ScoreCache>()->Updates, 1);
    // Only the field is changed here; the next run must find 250 instead of the default 100.
    caches.GetCache<ScoreCache>()->Data.Best = 250;
    caches.GetCache<SecretCache>()->Data.Name = "hidden";
    Preferences::Current().Set("OTHER", "x");
  });
  Run(false, [](ZarnCacheLocal& caches) {
    EXPECT_EQ(caches.GetCache<ScoreCache>()->Data.Best, 250);
    EXPECT_EQ(caches.GetCache<SecretCache>()->Data.Name, "hidden");
    // The secret record was loaded just above, yet its plain key must not show in the preferences.
    EXPECT_FALSE(Preferences::Current().Has("SECRET"));
    EXPECT_TRUE(ZarnCacheSystem::GetCacheMemory<MemoryCache>());
    // The lookup wants the exact class: a base class does not find the cache derived from it.
    EXPECT_FALSE(ZarnCacheSystem::GetCacheMemory<ZarnCacheMemory>());
    Preferences::Current().Set("SCORE", "damaged");
    // Damaged text makes loading answer false and leaves the record in memory as it was, at 250.
    EXPECT_FALSE(caches.GetCache<ScoreCache>()->Load());
    EXPECT_EQ(caches.GetCache<ScoreCache>()->Data.Best, 250);
  });
  // Clearing removes every preference, including OTHER, which belongs to no cache, and the score
  // falls back to its default.
  Run(true, [](ZarnCacheLocal& caches) {
    EXPECT_EQ(caches.GetCache<ScoreCache>()->Data.Best, 100);
    EXPECT_FALSE(Preferences::Current().Has("OTHER"));
  });
}

TEST_F(ZarnCacheSystemTest, AnUnknownClassIsAnsweredWithThoseThatThereAre) {
  std::string log;
  Run(false, [&](ZarnCacheLocal& caches) {
    // The listener writes to a string declared outside the run, so the string outlives the
    // application that calls it.
    engine::Local<engine::Log>().Written.Add(
        &caches, [&](const engine::LogEntry& entry) { log += entry.Text + "\n"; });
    EXPECT_THROW(caches.GenerateLocalToCache({"Test.ScoreCash"}), std::runtime_error);
    EXPECT_NE(log.find("Test.ScoreCache\n"), log.npos);
  });
}

TEST(ZarnSerializerTest, ReadsWhatAnotherVersionHasWritten) {
  std::string bytes = ZarnSerializer::ObjectToByteArraySerialize(Score{5, "Mali"});
  // The text before the first line break names the class. Exchanging it makes the bytes pass for a
  // LaterScore while the fields stay those of a Score.
  bytes.replace(0, bytes.find('\n'), "Test.LaterScore");
  LaterScore later;
  ZarnSerializer::DeserializeBytes(bytes, later);
  EXPECT_EQ(later.Name, "Mali");
  // Fields are matched by name, so Name is found although it now stands first. Rounds is absent
  // from the bytes and becomes 0, not its default 7.
  EXPECT_EQ(later.Rounds, 0);
  Score score;
  EXPECT_THROW(ZarnSerializer::DeserializeBytes(bytes, score), std::runtime_error);
  EXPECT_FALSE(ZarnSerializer::Deserialize("", score));
  EXPECT_THROW(ZarnSerializer::Deserialize("!", score), std::runtime_error);
}

}  // namespace
}  // namespace framework

/*
 * Checks that preferences, protected values and the device's id outlive the program, and what is
 * left of them after damage, a lost key or a failed write. Each Run is one program: it opens an
 * application on the shared folder, uses it and ends it, so a later Run sees what is on disk.
 * Between runs the tests alter the files directly. Log entries gather in m_Log, which shows
 * whether a run had anything to report.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/ProtectedStore.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// Several programs, one after the other, with the same folder.
class StoreTest : public testing::Test {
 protected:
  ~StoreTest() override { fs::remove_all(m_Folder); }

  template <class Use>
  void Run(Use use) {
    Application application({.PersistentFolder = m_Folder});
    Application::Scope scope(application);
    Local<Log>().Written.Add(this, [this](const LogEntry& entry) { m_Log += entry.Text; });
    use();
  }

  // The process id keeps test programs that run side by side out of each other's folders.
  const std::string m_Folder = testing::TempDir() + "royale-store-" + std::to_string(getpid());
  const std::string m_Preferences = m_Folder + "/preferences.json";
  std::string m_Log;
};

TEST_F(StoreTest, PreferencesOutliveTheProgram) {
  Run([] {
    Preferences& preferences = Preferences::Current();
    EXPECT_FALSE(preferences.Has("GAME_SETTING"));
    // Quotes, a line break, letters beyond ASCII and a backslash must all survive being written as
    // JSON.
    preferences.Set("GAME_SETTING", "\"1\"\nสอง\\");
    // An empty value still counts as present, unlike a deleted one.
    preferences.Set("NEWITEMS", "");
    preferences.Set("OLD", "x");
    preferences.Delete("OLD");
  });
  Run([] {
    Preferences& preferences = Preferences::Current();
    EXPECT_EQ(preferences.Get("GAME_SETTING"), "\"1\"\nสอง\\");
    EXPECT_TRUE(preferences.Has("NEWITEMS"));
    EXPECT_FALSE(preferences.Has("OLD"));
    preferences.DeleteAll();
  });
  Run([] { EXPECT_FALSE(Preferences::Current().Has("NEWITEMS")); });
}

TEST_F(StoreTest, PreferencesSurviveACrashWhileTheyAreWritten) {
  Run([] { Preferences::Current().Set("kept", "1"); });
  // Imitates a save that was cut off. The partial file must neither be read nor hinder the next
  // save.
  ReplaceFile(m_Preferences + ".new", "{\"kept\": \"");
  Run([] {
    EXPECT_EQ(Preferences::Current().Get("kept"), "1");
    Preferences::Current().Set("kept", "2");
    EXPECT_TRUE(Preferences::Current().Save());
  });
  EXPECT_EQ(m_Log, "");

  // Now the real file is cut in half. Its values are lost, but the loss is logged and the damaged
  // bytes are kept in a copy.
  fs::resize_file(m_Preferences, fs::file_size(m_Preferences) / 2);
  const std::optional<std::string> damaged = ReadWholeFile(m_Preferences);
  Run([] {
    EXPECT_FALSE(Preferences::Current().Has("kept"));
    Preferences::Current().Set("kept", "3");
  });
  EXPECT_NE(m_Log.find("preferences.json is damaged"), std::string::npos);
  EXPECT_EQ(ReadWholeFile(m_Preferences + ".damaged"), damaged);
  Run([] { EXPECT_EQ(Preferences::Current().Get("kept"), "3"); });
}

TEST_F(StoreTest, SecretsAreReadableByNobodyElse) {
  Run([] {
    ProtectedStore::Current().Set("password", "opensesame");
    ProtectedStore::Current().Set("token", "abcdefgh");
  });
  for (const auto& entry : fs::recursive_directory_iterator(m_Folder)) {
    // Masks out the owner's bits, so whatever remains would give access to the group or to others.
    const fs::perms others = entry.status().permissions() & ~fs::perms::owner_all;
    EXPECT_EQ(others, fs::perms::none) << entry.path();
    if (!entry.is_regular_file()) continue;
    EXPECT_EQ(ReadWholeFile(entry.path())->find("opensesame"), std::string::npos) << entry.path();
  }
  Run([] { EXPECT_EQ(ProtectedStore::Current().Get("password"), "opensesame"); });
  EXPECT_EQ(m_Log, "");
}

TEST_F(StoreTest, SwappedSecretsAndThoseOfALostKeyReadAsNone) {
  Run([] {
    ProtectedStore::Current().Set("a", "first");
    ProtectedStore::Current().Set("b", "second");
  });
  const std::string file = m_Folder + "/protected/accounts.json";
  std::string text = *ReadWholeFile(file);
  // Exchanges the two names in the file, with + 1 skipping the quotation mark. Each secret now
  // stands under the other's name and must not be readable there.
  std::swap(text[text.find("\"a\"") + 1], text[text.find("\"b\"") + 1]);
  ReplaceFile(file, text);
  Run([] {
    EXPECT_FALSE(ProtectedStore::Current().Has("a"));
    EXPECT_EQ(ProtectedStore::Current().Get("b"), "");
    ProtectedStore::Current().Set("a", "third");
  });
  // Without the old key the stored secrets count as missing, but new ones can be saved and read.
  fs::remove(m_Folder + "/protected/key");
  Run([] {
    EXPECT_FALSE(ProtectedStore::Current().Has("a"));
    ProtectedStore::Current().Set("a", "fourth");
    EXPECT_EQ(ProtectedStore::Current().Get("a"), "fourth");
  });
}

TEST_F(StoreTest, TheDeviceKeepsItsIdWhenAccountsAreForgotten) {
  std::string id;
  Run([&] {
    id = Device::Id();
    ProtectedStore::Current().DeleteAll();
  });
  EXPECT_EQ(id.size(), 32u);
  Run([&] { EXPECT_EQ(Device::Id(), id); });
  fs::remove_all(m_Folder);
  Run([&] { EXPECT_NE(Device::Id(), id); });
}

TEST_F(StoreTest, AGuestWhoseDiskWasFullIsKeptAsSoonAsItHasRoom) {
  const std::string place = m_Folder + "/protected";
  std::string id;
  // Stays open until the test ends, so the id must have been saved during the frames and not on
  // closing.
  Application application({.PersistentFolder = m_Folder});
  {
    Application::Scope scope(application);
    // A file stands where the folder belongs, so the id lives only in memory until it is removed.
    ReplaceFile(place, "in the way");  // so that nothing can be written there
    id = Device::Id();
    EXPECT_FALSE(Device::KeepsId());
    EXPECT_EQ(Device::Id(), id);
    fs::remove(place);
    for (int second = 0; second < 6; ++second) application.Step(1);
  }
  // The program has not ended, as after a crash.
  Run([&] { EXPECT_EQ(Device::Id(), id); });
}

}  // namespace
}  // namespace engine

/*
 * Checks the engine's dealings with the system around it: opening web addresses, asking for
 * permissions, loading native libraries and looking up hosts. The first case puts a script in
 * place of the system's opener and reads back what it was given. The permission case shows that
 * answers are delivered by a frame and not by the call that asks.
 */
#include "engine/device/Device.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/core/Application.h"
#include "engine/device/Files.h"
#include "engine/device/HostAddress.h"
#include "engine/device/NativeLibrary.h"
#include "engine/device/OpenAddress.h"
#include "engine/device/Permissions.h"

namespace engine {
namespace {

using namespace std::chrono_literals;

TEST(DeviceTest, OnlyWebAddressesReachTheSystemsOpener) {
  Application application({.IsHeadless = false});
  Application::Scope scope(application);
  const std::string folder = application.PersistentFolder(), seen = folder + "/seen";
  // Writes each argument followed by "|". The result is renamed into place, so the loop below
  // cannot read a half-written file.
  ReplaceFile(folder + "/xdg-open",
              "#!/bin/sh\nprintf '%s|' \"$@\" > \"$SEEN.new\"; mv \"$SEEN.new\" \"$SEEN\"\n");
  std::filesystem::permissions(folder + "/xdg-open", std::filesystem::perms::owner_all);
  setenv("SEEN", seen.c_str(), 1);
  // The folder comes first in PATH, so this xdg-open is found before an installed one.
  setenv("PATH", (folder + ":" + getenv("PATH")).c_str(), 1);

  for (const char* refused : {"file:///etc/passwd", "javascript:1", "--help", "", "http://a b",
                              "https://a\nb", " http://a"}) {
    EXPECT_FALSE(OpenAddress(refused)) << refused;
  }
  // These characters mean something to a shell. They must arrive unchanged and as one argument,
  // hence the single "|" at the end.
  const std::string address = "https://example.org/?a=$(id)&b='";
  EXPECT_TRUE(OpenAddress(address));
  // The script runs in a process of its own, so its file may appear only after OpenAddress has
  // returned.
  for (int i = 0; i < 5000 && !ReadWholeFile(seen); ++i) std::this_thread::sleep_for(1ms);
  EXPECT_EQ(ReadWholeFile(seen), address + "|");
}

TEST(DeviceTest, PermissionsAreAnsweredInALaterFrame) {
  Application application;
  Application::Scope scope(application);
  Permissions& permissions = Permissions::Current();
  permissions.Decide("camera", PermissionAnswer::DeniedForGood);
  std::vector<PermissionAnswer> answers;
  for (const char* permission : {"microphone", "camera"}) {
    permissions.Ask(permission, [&](PermissionAnswer answer) { answers.push_back(answer); });
  }
  EXPECT_TRUE(answers.empty());
  application.Step(0.02);
  EXPECT_EQ(answers, (std::vector{PermissionAnswer::Granted, PermissionAnswer::DeniedForGood}));
  EXPECT_TRUE(permissions.IsGranted("microphone"));
  EXPECT_FALSE(permissions.IsGranted("camera"));
}

TEST(DeviceTest, NativeLibrariesMayBeMissing) {
  EXPECT_FALSE(NativeLibrary::Open("nothing-of-that-name"));
  const auto library = NativeLibrary::Open("SDL2");
  ASSERT_TRUE(library);
  EXPECT_FALSE(library->Find<void()>("no_such_function"));
  EXPECT_EQ(library->Find<int(int)>("SDL_toupper")('a'), 'A');
}

TEST(DeviceTest, HostsHaveAddresses) {
  EXPECT_EQ(FindHostAddress("localhost"), "127.0.0.1");
  EXPECT_EQ(FindHostAddress("no host"), "");
}

}  // namespace
}  // namespace engine

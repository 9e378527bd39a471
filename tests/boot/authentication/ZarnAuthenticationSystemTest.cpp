#include "online/authentication/ZarnAuthenticationSystem.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>

#include "../../framework/Services.h"
#include "SignInStandIns.h"
#include "engine/core/Application.h"
#include "engine/device/Device.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "online/authentication/ZarnFacebookAuthenticationModule.h"
#include "online/authentication/ZarnGuestAuthenticationModule.h"

namespace boot {
namespace {

using framework::ZarnFramework;
using Type = online::ZarnAuthenticationType;

class ZarnAuthenticationSystemTest : public testing::Test {
 protected:
  // Runs the program again on the same device, with the game's own configuration.
  template <class Body>
  void Run(Body body) {
    engine::Application application({.ContentFolders = {"content"}, .PersistentFolder = m_Folder});
    engine::Application::Scope scope(application);
    m_Player = &Install<FacebookStandIn>();
    framework::StartServices(
        {"Zarn.Core.Cache.ZarnCacheSystem", "Zarn.Core.Authentication.ZarnAuthenticationSystem"});
    body(*ZarnFramework::GetSystem<online::ZarnAuthenticationSystem>());
  }
  // The tests share one folder path, so it has to go after each of them. Otherwise the next test
  // would start with the accounts of the previous one.
  void TearDown() override { std::filesystem::remove_all(m_Folder); }

  std::string m_Folder = testing::TempDir() + "accounts";
  FacebookStandIn* m_Player = nullptr;
};

TEST_F(ZarnAuthenticationSystemTest, ADeviceStaysTheSameGuest) {
  std::string id;
  Run([&](online::ZarnAuthenticationSystem& system) {
    const auto guest = system.GetModule<online::ZarnGuestAuthenticationModule>();
    EXPECT_FALSE(system.GetModule<online::ZarnBaseAuthenticationModule>());
    bool isIn = false;
    guest->Login([&] { isIn = true; });
    EXPECT_TRUE(isIn);
    id = guest->GuestCache().PlayerGuestID;
    EXPECT_TRUE(id.starts_with(engine::Device::Id()));
    // Twelve characters is the Base64 length of eight bytes: the first six bytes give eight
    // characters, the last two give three and a "=". The ending checked below, "AAA=", thus stands
    // for two zero bytes.
    EXPECT_EQ(id.size(), engine::Device::Id().size() + 12);
    EXPECT_TRUE(id.ends_with("AAA="));  // the upper bytes of the current time
    // No save is requested here, so the checks in the second run depend on both values reaching
    // the disk without the caller's help.
    system.SetLoginType(Type::Guest, false);
    system.SetAgreement(true);
  });
  Run([&](online::ZarnAuthenticationSystem& system) {
    const auto guest = system.GetModule<online::ZarnGuestAuthenticationModule>();
    guest->Login(nullptr);
    EXPECT_EQ(guest->GuestCache().PlayerGuestID, id);
    EXPECT_EQ(system.UserCache().LoginType, Type::Guest);
    EXPECT_TRUE(system.UserCache().HasAgreement);
  });
}

TEST_F(ZarnAuthenticationSystemTest, SignsInWithTheSocialNetwork) {
  Run([&](online::ZarnAuthenticationSystem& system) {
    const auto facebook = system.GetModule<online::ZarnFacebookAuthenticationModule>();
    int signedIn = 0;
    const auto login = [&] { facebook->Login([&] { ++signedIn; }); };

    m_Player->Next = SignInOutcome::Cancelled;
    login();
    EXPECT_EQ(signedIn, 0);
    EXPECT_EQ(facebook->FacebookCache().PlayerFacebookID, "");

    m_Player->Next = SignInOutcome::Granted;
    // The sign-in itself succeeds but the profile request fails. The player id is already cached
    // by then, yet the callback must not run.
    m_Player->ProfileError = "no answer";
    login();
    EXPECT_EQ(signedIn, 0);
    EXPECT_EQ(facebook->FacebookCache().PlayerFacebookID, "mali");

    m_Player->ProfileError = "";
    login();
    EXPECT_EQ(signedIn, 1);
    // Three logins lead to two questions: the cancelled one and the granted one. The third finds
    // the player signed in and merely repeats the profile request.
    EXPECT_EQ(m_Player->Questions, 2);  // a player who is signed in is not asked again

    // With false, changing the login type leaves the Facebook session alone. With true, it also
    // signs the player out there and clears the cached id.
    system.SetLoginType(Type::Guest, false);
    EXPECT_TRUE(m_Player->IsIn);
    system.SetLoginType(Type::Guest, true);
    EXPECT_FALSE(m_Player->IsIn);
    EXPECT_EQ(facebook->FacebookCache().PlayerFacebookID, "");
  });
}

TEST_F(ZarnAuthenticationSystemTest, KeepsNoReadableSecretsOnTheDisk) {
  // Looks the cache up again on each call, because the second Run works with a newly started cache
  // system.
  const auto account = [] {
    return framework::ZarnCacheSystem::GetCacheLocal<online::ZarnAuthenticationLocalCache>();
  };
  Run([&](online::ZarnAuthenticationSystem& system) {
    account()->Data.SavedPassword = "open-sesame";
    account()->Save();
    system.GetModule<online::ZarnFacebookAuthenticationModule>()->Login(nullptr);
  });
  int files = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(m_Folder)) {
    if (!entry.is_regular_file()) continue;
    ++files;
    std::ifstream file(entry.path(), std::ios::binary);
    const std::string text(std::istreambuf_iterator<char>(file), {});
    EXPECT_EQ(text.find("open-sesame"), std::string::npos) << entry.path();
    EXPECT_EQ(text.find("t0ken-of-mali"), std::string::npos) << entry.path();
  }
  // Without this check, an empty folder would pass the loop above without a single comparison.
  EXPECT_GT(files, 0);
  // Shows that the password was really stored, and not just left out of the files: a new run gets
  // it back in plain form.
  Run([&](online::ZarnAuthenticationSystem&) {
    EXPECT_EQ(account()->Data.SavedPassword, "open-sesame");
  });
}

}  // namespace
}  // namespace boot

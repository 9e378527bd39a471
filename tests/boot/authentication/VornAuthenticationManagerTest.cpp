#include "online/authentication/VornAuthenticationManager.h"

#include "HallTest.h"
#include "data/cache/VornUserCache.h"
#include "net/transport/VornNetworkManager.h"
#include "ui/common/OpenLayer.h"

namespace boot {
namespace {

using Type = online::ZarnAuthenticationType;

class VornAuthenticationManagerTest : public HallTest {
 protected:
  VornAuthenticationManagerTest() {
    net::VornNetworkManager::I().Initialize();
    m_Manager.OnLoggedOut = &ui::ReturnAfterLogout;
  }

  void RememberLogin(Type type) {
    Account().Data.LoginType = type;
    Account().Data.IsAlreadyLogin = true;
    Account().Save();
    // Both services are signed in, whatever the type, so a test can see that a logout leaves the
    // other one alone.
    m_Facebook.IsIn = m_Google.IsIn = true;
  }
  void OrderToLeave(const std::string& reason) {
    m_Lobby.Run([&] {
      net::DisconnectRequest order;
      order.DisconnectMessage = reason;
      m_Lobby.Server->GetManager<net::Lobby::ServerManager>()->BroadcastData(
          net::Lobby::MessageId::DisconnectRequest, {}, order);
    });
    // The order has to travel to the phone and be carried out there before the test looks.
    Step(1);
  }
  static bool IsAtStart() {
    return Service<framework::VornControllerSystem>()->GetLastLayer()->GetObject().Name() ==
           "Start";
  }

  online::VornAuthenticationManager& m_Manager = online::VornAuthenticationManager::I();
};

TEST_F(VornAuthenticationManagerTest, TellsHowASignInHasEnded) {
  std::string told;
  const auto facebook = [&] {
    told.clear();
    m_Manager.FacebookLogin([&](online::LoginResultType result, const std::string& error,
                                const std::string& token, const std::string& id,
                                const std::string& name) {
      // Appends instead of assigning, so a callback that is called twice shows up as doubled text.
      told += engine::EnumText(result) + "|" + error + "|" + token + "|" + id + "|" + name;
    });
  };
  const auto google = [&] {
    told.clear();
    m_Manager.GoogleLogin([&](bool isSignedIn, const std::string& name, const std::string& token) {
      told += (isSignedIn ? "yes|" : "no|") + name + "|" + token;
    });
  };
  // The Facebook texts read result|error|token|id|name. Google reports just yes or no with name
  // and token, so a cancelled and a refused sign-in both give "no||".
  const struct {
    SignInOutcome Outcome;
    const char* Facebook;
    const char* Google;
  } cases[] = {
      {SignInOutcome::Granted, "Success||t0ken-of-mali|mali|Mali", "yes|Mali|id-token-of-mali"},
      {SignInOutcome::Cancelled, "Canceled||||", "no||"},
      {SignInOutcome::Refused, "Error|the network says no|||", "no||"},
  };
  for (const auto& row : cases) {
    m_Facebook.Next = m_Google.Next = row.Outcome;
    facebook();
    EXPECT_EQ(told, row.Facebook);
    google();
    EXPECT_EQ(told, row.Google);

    // Nothing may be told while the service is still busy. The later answer must then read the
    // same as an immediate one.
    m_Facebook.Next = m_Google.Next = SignInOutcome::Slow;
    google();
    EXPECT_EQ(told, "");
    m_Google.Finish(row.Outcome);
    EXPECT_EQ(told, row.Google);
  }

  m_Facebook.Next = SignInOutcome::Granted;
  // The sign-in itself succeeds here, but the profile cannot be read. The whole login then counts
  // as an error, and the token is not passed on.
  m_Facebook.ProfileError = "no answer";
  facebook();
  EXPECT_EQ(told, "Error|no answer|||");
}

TEST_F(VornAuthenticationManagerTest, ALogoutWaitsForWhoeverWantsToConfirmIt) {
  RememberLogin(Type::Facebook);
  std::function<void()> confirm;
  // Keeps the continuation instead of calling it, as a dialog would that waits for the player.
  m_Manager.OnLogoutOrDisconnected.Add([&](auto done) { confirm = done; });
  m_Manager.Logout(true);
  Step(1);
  EXPECT_EQ(Account().Data.LoginType, Type::None);
  EXPECT_FALSE(m_Facebook.IsIn);
  // The stored type was Facebook, so Google stays signed in. The connection is already closed,
  // while the return to the start waits for confirm.
  EXPECT_TRUE(m_Google.IsIn);
  EXPECT_FALSE(Client().IsConnected(0));
  EXPECT_FALSE(IsAtStart());
  confirm();
  Step(1);
  EXPECT_TRUE(IsAtStart());
}

TEST_F(VornAuthenticationManagerTest, TheLobbyCanSendThePlayerAway) {
  RememberLogin(Type::Google);
  data::UserCache()->WeaponList = {1};
  std::string problems;
  net::VornNetworkManager::I().OnError.Add(
      this, [&](int32_t code) { problems += std::to_string(code) + " "; });
  m_Manager.OnLogin();
  // A repeated login must not double the reaction. A second panel would still be there after the
  // one ConfirmError below.
  m_Manager.OnLogin();

  // While a layer loads, its loading screen would cover the panel.
  const auto loading = Service<framework::VornControllerSystem>()->LoadingScreen();
  loading->SetIsActiveLoadingScreen(true);
  OrderToLeave("Somebody else has signed in.");
  EXPECT_FALSE(loading->IsActiveLoadingScreen());
  EXPECT_FALSE(m_Google.IsIn);
  EXPECT_FALSE(Client().IsConnected(0));
  EXPECT_TRUE(data::UserCache()->WeaponList.empty());
  // Changes the value in memory without saving it. If Load brings back false, the logout has
  // really been stored.
  Account().Data.IsAlreadyLogin = true;
  EXPECT_TRUE(Account().Load());
  EXPECT_FALSE(Account().Data.IsAlreadyLogin);
  EXPECT_EQ(ErrorText(), "Somebody else has signed in.");
  EXPECT_FALSE(IsAtStart());
  ConfirmError();
  EXPECT_TRUE(IsAtStart());
  EXPECT_EQ(ErrorText(), "");
  // The phone was told to leave, so the closed connection is not reported as a network problem as
  // well.
  EXPECT_EQ(problems, "");

  // After the next login, the connection must be watched again.
  Client().Connect(0);
  Step(1);
  // This time the lobby vanishes without an order. The error code must arrive exactly once,
  // although OnLogin ran twice before.
  m_Lobby.Run([&] { m_Lobby.Server->Shutdown(); });
  Step(1);
  EXPECT_EQ(problems, std::to_string(net::VornNetworkManager::NetworkCppServerDisconnect) + " ");
}

}  // namespace
}  // namespace boot

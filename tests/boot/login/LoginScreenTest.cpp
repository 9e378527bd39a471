/*
 * Runs the login screen in a simulated network with a login server and a lobby, and operates it by
 * touches and typed text. A login travels from the screen to the login server, whose answer names
 * the lobby's address and a token; the game then presents the token to the lobby, and its
 * admission triggers the completion callback. Tests prepare m_Answer and m_Admission or silence a
 * server beforehand, then compare the trails left in m_Asked, m_Completed and the analytics text.
 * Time passes only inside Wait, which steps both servers and the game together, so long timeouts
 * can be tested quickly.
 */
#include <gmock/gmock.h>

#include "../../framework/Services.h"
#include "../../framework/layers/PartOf.h"
#include "../../net/transport/Machine.h"
#include "../authentication/SignInStandIns.h"
#include "boot/login/VornLayerAuthenticationScreen.h"
#include "data/cache/VornSessionLocalCache.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/input/Input.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/authentication/AuthenticationRecords.h"
#include "online/analytics/AnalyticPlatform.h"

namespace boot {
namespace {

using engine::Ref;
using engine::Shared;
using net::SystemAddress;
using net::Authentication::MessageId;
using testing::HasSubstr;
using testing::Not;
using Server = net::Authentication::ServerManager;

// Records the login events that the game reports to analytics.
class LoginReports : public online::AnalyticPlatform {
 public:
  std::string Text;
  void SendDesign(const std::string& name, std::optional<float>) override {
    // The prefix has 13 characters, so "Authen:Login:Start" is recorded as "Start ". The trailing
    // space separates successive events.
    if (name.starts_with("Authen:Login:")) Text += name.substr(13) + " ";
  }
};

constexpr const char* TimeoutText = "The operation could not be completed due to a timeout.";
constexpr const char* UnknownText = "An unknown error has occurred.";

// The login screen, operated by touch, with a login server and a lobby that the test controls.
class LoginScreenTest : public testing::Test {
 protected:
  // Sets up a complete successful login. The tests spoil single parts of it, so whatever they
  // leave untouched works.
  LoginScreenTest() {
    Start(m_Login, "10.0.0.1");
    Start(m_Lobby, "10.0.0.2");
    m_Answer.Success = true;
    m_Answer.Ip = "10.0.0.2";
    m_Answer.Port = 7000;
    m_Answer.Token = "t0ken";
    m_Admission.Success = true;
    m_Admission.Data = Shared<net::UserData>::New();
    m_Admission.Data->UserId = 77;
    m_Login.Run([&] {
      Listen<net::LoginRequest>(MessageId::GuestLoginRequest, "guest",
                                [](const auto& request) { return request.DeviceId; });
      Listen<net::PasswordLoginRequest>(
          MessageId::LoginRequest, "password",
          [](const auto& request) { return request.Id + "/" + request.Password; });
      Listen<net::FacebookLoginRequest>(MessageId::FacebookLoginRequest, "facebook",
                                        [](const auto& request) { return request.Token; });
      Listen<net::GoogleLoginRequest>(MessageId::GoogleLoginRequest, "google",
                                      [](const auto& request) { return request.Token; });
    });
    m_Lobby.Run([&] {
      m_Lobby.Server->GetManager<Server>()->SetCallBack<net::LoginTokenRequest>(
          MessageId::LoginTokenRequest,
          [this](const Shared<net::LoginTokenRequest>& request, const SystemAddress& player) {
            // Recorded before the silence check, so a test can see that the token arrived even if
            // the lobby does not reply.
            m_Asked += "lobby " + request->AccessToken + " ";
            if (m_IsLobbySilent) return;
            m_Lobby.Server->GetManager<Server>()->SendData(MessageId::LoginTokenResponse, player,
                                                           m_Admission);
          });
    });

    Log().PrintsToConsole = false;
    Log().Written.Add(this, [this](const engine::LogEntry& entry) { m_Log += entry.Text + "\n"; });
    m_Network.Join("10.0.0.9");
    framework::StartServices(
        {"Zarn.Core.Cache.ZarnCacheSystem", "Zarn.Core.Resource.ZarnResourceSystem",
         "Zarn.Core.Network.ZarnNetworkSystem", "Zarn.Core.Dialog.ZarnDialogSystem"});
    // No machine joins the network at 10.0.0.3. The lobby is reached only if the game adopts the
    // address from the login answer, and the failure test can tell whether this configured address
    // is in place again afterwards.
    Channel(0) = net::Endpoint("ZarnUdpRakNetClientModule", "lobby", "10.0.0.3", 7000);
    Channel(3) = net::Endpoint("ZarnUdpRakNetClientModule", "login", "10.0.0.1", 7000);
    Account().SetDefault();
    data::GameConfigModel& config = data::GameConfigModel::I();
    config.IsGuestLoginEnable = config.IsPasswordLoginEnabled = true;
  }

  void Start(net::Machine& machine, const std::string& ip) {
    machine.Config->ConnectionPassword = "development";
    machine.Config->NetworkListServer.Add(
        net::Endpoint("ZarnUdpRakNetServerModule", "players", "", 7000));
    // The machine needs its address in the network before its server starts to accept connections
    // in the last step.
    machine.Run([&] { m_Network.Join(ip); });
    machine.Start();
    machine.Run([&] { machine.Server->Connect(1000, 0, nullptr); });
  }

  // Registers an answer. Its message id is one higher than that of the request.
  template <class Request, class Describe>
  void Listen(net::ZarnUdpRakNetMessageId id, const std::string& kind, Describe describe) {
    // The handler outlives this call, so it holds copies of the id, the kind and the describing
    // function. It remembers the player and the answer's id, which lets Answer and TellQueue reply
    // later, long after the request.
    m_Login.Server->GetManager<Server>()->SetCallBack<Request>(
        id, [=, this](const Shared<Request>& request, const SystemAddress& player) {
          m_Asked += kind + " " + describe(*request) + " ";
          m_AnswerId = net::ZarnUdpRakNetMessageId(id.ToByte() + 1);
          m_Player = player;
          if (!m_IsLoginSilent) Answer();
        });
  }
  // Sends the current m_Answer to whoever asked last. It needs an earlier request, because that
  // sets both the recipient and the message id.
  void Answer() {
    m_Login.Run(
        [&] { m_Login.Server->GetManager<Server>()->SendData(m_AnswerId, m_Player, m_Answer); });
  }
  void TellQueue(int position, int seconds) {
    net::QueueingResponse place;
    place.QueuePosition = position;
    place.EstimateTime = seconds;
    m_Login.Run([&] {
      // A queue notice has the id after the answer's, which is two above the request's.
      m_Login.Server->GetManager<Server>()->SendData(
          net::ZarnUdpRakNetMessageId(m_AnswerId.ToByte() + 1), m_Player, place);
    });
    Wait(0.3);
  }
  // Status 0 produces a refusal without error data, which the screen reports as an unknown error.
  // Other values are sent along in a new Error object, so one that a saved copy of the response
  // shares is not changed.
  static void Refuse(net::EmptyResponse& response, int32_t status) {
    response.Success = false;
    response.ErrorData = status == 0 ? nullptr : Shared<net::Error>::New();
    if (response.ErrorData) response.ErrorData->Status = status;
  }

  void Open() {
    const auto dialogs = framework::ZarnFramework::GetSystem<framework::ZarnDialogSystem>();
    dialogs->CommandCreate(
        "Prefab/Layer/Authentication/VornLayerAuthenticationScreen", false, true,
        [this](Ref<framework::ZarnBaseDialog> dialog) {
          m_Screen = dialog.As<VornLayerAuthenticationScreen>();
          // The callback appends to m_Completed instead of replacing it. A guest who enters twice,
          // first as a newcomer, leaves "new known ", so a surplus or missing completion shows up.
          m_Screen->SetAuthenticationCompletedCallback(
              [this](bool isFirstSetup) { m_Completed += isFirstSetup ? "new " : "known "; });
        });
    Wait(0.3);
  }
  void Close() {
    m_Screen->DialogDelete();
    Wait(0.3);
  }
  // Simulated seconds, in steps of 0.02. Wait(40) makes about 2000 rounds. The servers step before
  // the game, so a request sent in one round can be handled in the next at the earliest.
  void Wait(double seconds) {
    for (double time = 0; time < seconds; time += 0.02) {
      m_Login.Step(0.02);
      m_Lobby.Step(0.02);
      m_Game.Step(0.02);
    }
  }

  Ref<engine::Object> Find(std::string_view name) {
    return &framework::PartOf<engine::RectTransform>(*m_Screen, name)->GetObject();
  }
  bool IsSeen(std::string_view name) { return Find(name)->IsActiveInScene(); }
  std::string TextOf(std::string_view name) {
    return Find(name)->GetComponent<engine::Label>()->Text;
  }
  void Tap(std::string_view name) {
    EXPECT_TRUE(IsSeen(name)) << name;
    // Corners 0 and 2 lie diagonally opposite, so their average is the middle of the element.
    const auto corners = engine::RectOf(*Find(name)).WorldCorners();
    const engine::Vector2 middle{(corners[0].x + corners[2].x) / 2,
                                 (corners[0].y + corners[2].y) / 2};
    for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
      engine::Input::Current().FeedTouch(0, phase, middle);
      Wait(0.02);
    }
    // Gives the servers and the screen time to react. A tap therefore costs a little over one
    // simulated second, which counts towards the timeouts that tests measure afterwards.
    Wait(1);
  }
  void Type(std::string_view field, const std::string& text) {
    Tap(field);
    engine::Input::Current().FeedText(text);
    Wait(0.1);
  }
  // Returns the text of the error panel and closes it with its button.
  std::string Error() {
    // A readable word instead of an empty text, so that a failed comparison shows that no panel
    // was open.
    if (!IsSeen("ErrorDialog")) return "none";
    const std::string text = TextOf("ErrorText");
    Tap("ErrorOKButton");
    return text;
  }

  static engine::Log& Log() { return engine::Local<engine::Log>(); }
  static net::ZarnNetworkInformation& Channel(int channel) {
    return net::ZarnUdpRakNetConstant::NetworkAddress()[channel];
  }
  template <class T = online::ZarnAuthenticationLocalCache>
  static T& Account() {
    return *framework::ZarnCacheSystem::GetCacheLocal<T>();
  }

  // Members are destroyed in reverse order. The log text and the network come first here because
  // the machines and the game declared below use them.
  std::string m_Log;
  net::MemoryNetwork m_Network;
  net::Machine m_Login{true};
  net::Machine m_Lobby{true};
  engine::Application m_Game{{.ContentFolders = {"content"}}};
  // Has to follow m_Game, which it makes the current application, and precede m_Reports, whose
  // initializer already installs a service.
  engine::Application::Scope m_Scope{m_Game};
  LoginReports& m_Reports = Install<LoginReports>();
  Ref<VornLayerAuthenticationScreen> m_Screen;

  bool m_IsLoginSilent = false;
  bool m_IsLobbySilent = false;
  net::LoginResponse m_Answer;
  net::LoginTokenResponse m_Admission;
  // Zero until the first request arrives; Listen then sets it together with m_Player.
  net::ZarnUdpRakNetMessageId m_AnswerId{0};
  SystemAddress m_Player;
  // The requests in order of arrival, each as its kind and its main detail, such as "guest <device
  // id> lobby t0ken ". Tests clear it to look at a later part on its own.
  std::string m_Asked;
  std::string m_Completed;
};

TEST_F(LoginScreenTest, AGuestIsLetInAndComesBackWithoutBeingAsked) {
  const std::string asked = "guest " + engine::Device::Id() + " lobby t0ken ";
  m_Admission.IsFirstSetup = true;
  m_Admission.OnboardingIndex = 3;
  Open();
  EXPECT_FALSE(IsSeen("FacebookLoginDialog"));
  EXPECT_FALSE(IsSeen("GoogleLoginDialog"));
  Tap("GuestLoginDialog");
  EXPECT_EQ(m_Asked, asked);
  EXPECT_EQ(m_Completed, "new ");
  EXPECT_FALSE(m_Screen->IsVisible());
  EXPECT_FALSE(m_Screen->IsRelogin());
  EXPECT_EQ(m_Reports.Text, "Start Success ");
  EXPECT_TRUE(Account().Data.IsAlreadyLogin);
  EXPECT_TRUE(data::UserCache()->IsLoggedIn);
  EXPECT_EQ(data::UserCache()->UserId(), 77);
  Close();

  // The second visit needs no tap: the remembered login starts as soon as the screen opens, and
  // the same two requests go out again.
  m_Admission.IsFirstSetup = false;
  m_Asked.clear();
  Open();
  Wait(1);
  EXPECT_EQ(m_Asked, asked);
  EXPECT_EQ(m_Completed, "new known ");
  EXPECT_TRUE(m_Screen->IsRelogin());
  Close();

  // Withdrawing guest accounts overrides the remembered login. Nothing is sent, the choice appears
  // and the memory of the login is cleared.
  data::GameConfigModel::I().IsGuestLoginEnable = false;
  m_Asked.clear();
  Open();
  EXPECT_EQ(m_Asked, "") << "the game no longer offers such accounts";
  EXPECT_TRUE(IsSeen("PcLoginDialog"));
  EXPECT_FALSE(Account().Data.IsAlreadyLogin);
}

TEST_F(LoginScreenTest, AGuestIsWarnedIfNothingCanBeSaved) {
  // A plain file takes the name "protected" in the persistent folder, which makes saving the
  // account fail.
  engine::ReplaceFile(m_Game.PersistentFolder() + "/protected", "in the way");
  Open();
  Tap("GuestLoginDialog");
  // The login has succeeded by now, but completion is held back until the player has closed the
  // warning.
  EXPECT_EQ(m_Completed, "");
  Tap("ErrorOKButton");
  EXPECT_EQ(m_Completed, "known ");
}

TEST_F(LoginScreenTest, APasswordNeedsBothFieldsAndStaysSecret) {
  Open();
  Tap("MobileSwitchButton");
  Type("PcIdInputField", "mali");
  // With the password still empty, the button must not send a request.
  Tap("PcLoginButton");
  EXPECT_EQ(m_Asked, "");
  Type("PcPasswordInputField", "s3cret");
  Tap("PcLoginButton");
  EXPECT_EQ(m_Asked, "password mali/s3cret lobby t0ken ");
  EXPECT_EQ(m_Completed, "known ");
  EXPECT_THAT(m_Log, HasSubstr("not encrypted"));
  for (const std::string& secret :
       {std::string("s3cret"), std::string("t0ken"), engine::Device::Id()}) {
    // Searches the logs of the game, the login server and the lobby together, since a secret could
    // leak at either end of the connection.
    EXPECT_THAT(m_Log + m_Login.Log + m_Lobby.Log, Not(HasSubstr(secret)));
  }
}

TEST_F(LoginScreenTest, ARememberedPasswordNeedNotBeTypedAgainAfterAFailure) {
  // Puts a remembered password login straight into the cache, so that opening the screen starts it
  // without any typing.
  Account().Data = {.LoginType = online::ZarnAuthenticationType::Password,
                    .IsAlreadyLogin = true,
                    .SavedId = "mali",
                    .SavedPassword = "s3cret"};
  m_IsLoginSilent = true;
  Open();
  Wait(40);
  EXPECT_EQ(Error(), TimeoutText);
  m_IsLoginSilent = false;
  m_Asked.clear();
  // Nothing was typed in this test, so the request can only be filled from the remembered id and
  // password.
  Tap("PcLoginButton");
  EXPECT_EQ(m_Asked, "password mali/s3cret lobby t0ken ");
}

TEST_F(LoginScreenTest, EveryFailureLeadsBackToTheChoice) {
  struct Case {
    const char* What;
    std::function<void()> Spoil;
    // How long to wait after the tap until the failure must show. The tap itself has used up about
    // a second, so 39.5 reaches just past 40 seconds, while 0 means that the error is there when
    // the tap returns.
    double Seconds;
    std::string Text;
    std::string Reported;
  };
  const auto silent = [&] { m_IsLoginSilent = true; };
  // The rows run in order on one open screen. The row that closes the login server must stay last,
  // because the reset at the end of the loop restores answers and flags but does not open the
  // server again.
  const Case cases[] = {
      {"refused", [&] { Refuse(m_Answer, 0); }, 0, UnknownText, "Unsuccess"},
      {"no answer", silent, 39.5, TimeoutText, "Timeout"},
      {"ignored answer", [&] { m_Answer.ErrorData = Shared<net::Error>::New(); }, 39.5, TimeoutText,
       "Timeout"},
      {"no lobby named", [&] { m_Answer.Ip = ""; }, 0, TimeoutText,
       "LobbyServerUnreachable Fail:Timeout"},
      {"lobby unreachable", [&] { m_Answer.Port = 7001; }, 10, TimeoutText,
       "LobbyServerUnreachable Fail:Timeout"},
      {"lobby silent", [&] { m_IsLobbySilent = true; }, 39.5, TimeoutText, "Timeout"},
      {"token refused", [&] { Refuse(m_Admission, 0); }, 0, UnknownText, "IncorrectToken"},
      {"login server closes",
       [&] {
         silent();
         m_Login.Run([&] { m_Login.Server->Disconnect(0); });
       },
       6, TimeoutText, "LoginServerUnreachable Fail:Timeout"},
  };
  // Copies of the responses are enough for the reset, because the rows replace the error object
  // and do not alter an existing one.
  const net::LoginResponse answer = m_Answer;
  const net::LoginTokenResponse admission = m_Admission;
  Open();
  for (const Case& failure : cases) {
    SCOPED_TRACE(failure.What);
    // A marker: a failed login must leave the saved name as it was.
    Account().Data.SavedName = "before";
    m_Reports.Text.clear();
    failure.Spoil();
    Tap("GuestLoginDialog");
    if (failure.Seconds > 0) {
      EXPECT_FALSE(IsSeen("ErrorDialog"));
      EXPECT_TRUE(IsSeen("WaitingDialog"));
    }
    Wait(failure.Seconds);
    EXPECT_FALSE(IsSeen("WaitingDialog"));
    EXPECT_EQ(m_Reports.Text, "Start Fail:" + failure.Reported + " ");
    EXPECT_EQ(Error(), failure.Text);
    EXPECT_TRUE(IsSeen("MobileLoginDialog"));
    EXPECT_EQ(Account().Data.SavedName, "before");
    EXPECT_FALSE(Account().Data.IsAlreadyLogin);
    EXPECT_EQ(Channel(0).Ip, "10.0.0.3");
    EXPECT_THAT(engine::FindFirst<net::ZarnUdpRakNetClientModule>()->ConnectionList(),
                testing::IsEmpty());
    m_Answer = answer;
    m_Admission = admission;
    m_IsLoginSilent = m_IsLobbySilent = false;
  }
  EXPECT_EQ(m_Completed, "");
  // Undoes the disconnect of the last row, so that the following login can succeed.
  m_Login.Run([&] { m_Login.Server->Connect(1000, 0, nullptr); });
  Tap("GuestLoginDialog");
  EXPECT_EQ(m_Completed, "known ") << "and the next attempt starts like the first";
}

TEST_F(LoginScreenTest, AnAnswerAfterTheTimeoutChangesNothing) {
  m_IsLoginSilent = true;
  Open();
  Tap("GuestLoginDialog");
  Wait(40);
  EXPECT_TRUE(IsSeen("ErrorDialog"));
  // The late answer comes twice: first while the error panel is open, then after it was closed.
  // Neither may complete the login or bring the game to contact the lobby, so m_Asked keeps just
  // the guest request.
  Answer();
  Wait(1);
  EXPECT_EQ(Error(), TimeoutText);
  Answer();
  Wait(1);
  EXPECT_EQ(m_Completed, "");
  EXPECT_FALSE(Account().Data.IsAlreadyLogin);
  EXPECT_EQ(m_Asked, "guest " + engine::Device::Id() + " ");
}

TEST_F(LoginScreenTest, AFullServerLetsPlayersWaitAsLongAsTheyLike) {
  m_IsLoginSilent = true;
  Open();
  Tap("GuestLoginDialog");
  struct Case {
    int Seconds;
    const char* Time;
    int Position;
    // Minutes are rounded up: 60 seconds give 1 and 61 give 2. At 599,940 seconds the result is
    // exactly 9,999; one second more would give 10,000, which is shown as "9,999+". Positions
    // above 9,999 are cut off in the same way.
    const char* PositionText;
  } cases[] = {
      {0, "0 min", 1, "1"},
      {60, "1 min", 87, "87"},
      {61, "2 min", 999, "999"},
      {60'000, "1,000 min", 1005, "1,005"},
      {599'940, "9,999 min", 9999, "9,999"},
      {599'941, "9,999+ min", 10'000, "9,999+"},
  };
  for (const Case& place : cases) {
    TellQueue(place.Position, place.Seconds);
    EXPECT_EQ(TextOf("QueueTimeText"), place.Time);
    EXPECT_EQ(TextOf("QueuePositionText"), place.PositionText);
  }
  // Longer than the roughly 40 seconds after which a silent server counts as failed. A place in
  // the queue suspends that limit.
  Wait(60);
  EXPECT_TRUE(IsSeen("QueueDialog"));
  Tap("LeaveButton");
  EXPECT_TRUE(IsSeen("MobileLoginDialog"));

  Tap("GuestLoginDialog");
  // Leaving the queue must not spoil the next attempt, which queues again and is then let in.
  TellQueue(1, 10);
  Answer();
  Wait(1);
  EXPECT_FALSE(IsSeen("QueueDialog"));
  EXPECT_EQ(m_Completed, "known ");
}

TEST_F(LoginScreenTest, WhoeverWaitsInABrokenQueueQueuesAgain) {
  const auto listen = [&] { m_Login.Run([&] { m_Login.Server->Connect(1000, 0, nullptr); }); };
  const auto end = [&] { m_Login.Run([&] { m_Login.Server->Disconnect(0); }); };
  data::GameConfigModel::I().MaxReconnectRetryCount = 120;
  m_IsLoginSilent = true;
  Open();
  Tap("MobileSwitchButton");
  Type("PcIdInputField", "mali");
  Type("PcPasswordInputField", "s3cret");
  Tap("PcLoginButton");
  TellQueue(20, 20);
  end();
  // The game keeps trying to reconnect during this time. 100 seconds stay below what the retry
  // limit of 120 allows.
  Wait(100);
  EXPECT_FALSE(IsSeen("QueueDialog")) << "the place is lost";
  listen();
  m_Asked.clear();
  Wait(2);
  // The request is repeated by itself with the same credentials, as soon as the server can be
  // reached again.
  EXPECT_EQ(m_Asked, "password mali/s3cret ");

  // An overloaded server closes the connection after each answer.
  int requests = 0;
  for (int i = 0; i < 10; ++i) {
    // Counts the passes in which a new request had arrived and empties the record at once. A pass
    // takes 0.3 seconds in TellQueue and 0.2 below, so ten passes make five seconds. The bounds of
    // 3 and 6 demand that the game keeps coming back, but not in every pass.
    if (!std::exchange(m_Asked, "").empty()) ++requests;
    TellQueue(20, 20);
    m_Login.Run([&] { m_Login.Server->CloseConnection(m_Player); });
    Wait(0.2);
  }
  EXPECT_GE(requests, 3);
  EXPECT_LE(requests, 6) << "in five seconds";

  // Lets the game connect and ask once more, so that the following queue notice has a recipient.
  Wait(2);
  TellQueue(20, 20);
  end();
  // The error must come between 115 and 125 seconds after the server ends, which corresponds to
  // about one attempt per second with the limit of 120.
  Wait(115);
  EXPECT_FALSE(IsSeen("ErrorText"));
  Wait(10);
  EXPECT_EQ(Error(), TimeoutText);

  listen();
  Tap("PcLoginButton");
  TellQueue(20, 20);
  m_Login.Run([&] { m_Login.Server->CloseConnection(m_Player); });
  Wait(0.2);
  // Cleared between the broken connection and the cancel, so a retry that survives the cancel
  // would be seen in the next five seconds.
  m_Asked.clear();
  Tap("CancelButton");
  Wait(5);
  EXPECT_EQ(m_Asked, "");
  EXPECT_TRUE(IsSeen("PcLoginDialog"));
}

TEST_F(LoginScreenTest, MaintenanceEndsTheProgram) {
  Refuse(m_Answer, 1040012);
  Open();
  Tap("GuestLoginDialog");
  // The program may end only after the player has closed the message, which is what the call to
  // Error does.
  EXPECT_FALSE(m_Game.IsQuitting());
  Error();
  EXPECT_TRUE(m_Game.IsQuitting());
}

TEST_F(LoginScreenTest, AccountsOfOtherCompaniesSignInThere) {
  data::GameConfigModel::I().IsFacebookLoginEnabled =
      data::GameConfigModel::I().IsGoogleLoginEnabled = true;
  auto& facebook = Install<FacebookStandIn>();
  auto& google = Install<PlatformAccountStandIn>();
  Open();
  // Sets the outcome for both services but taps only the Facebook button. Google is tapped
  // separately where a test step needs it.
  const auto tryBoth = [&](SignInOutcome outcome) {
    facebook.Next = google.Next = outcome;
    Tap("FacebookLoginDialog");
  };
  tryBoth(SignInOutcome::Cancelled);
  EXPECT_TRUE(IsSeen("MobileLoginDialog"));
  Tap("GoogleLoginDialog");
  EXPECT_TRUE(IsSeen("MobileLoginDialog"));

  // If the other service does not answer, the player can cancel. A later answer is then ignored.
  tryBoth(SignInOutcome::Slow);
  // Unlike a silent login server, a silent sign-in service does not run into a timeout; waiting
  // ends when the player cancels.
  Wait(100);
  EXPECT_TRUE(IsSeen("WaitingDialog"));
  Tap("CancelButton");
  Tap("GoogleLoginDialog");
  // This answer belongs to the cancelled attempt. It must not start a login while the Google
  // attempt is waiting.
  facebook.Finish(SignInOutcome::Granted);
  EXPECT_EQ(m_Asked, "");
  google.Finish(SignInOutcome::Granted);
  // Still in time to affect the reply, because the login server does not run until the Wait below.
  Refuse(m_Answer, 0);
  Wait(1);
  EXPECT_EQ(m_Asked, "google id-token-of-mali ");
  // When the login server refuses the account, the game signs out of Google as well, so the next
  // attempt can start afresh.
  EXPECT_FALSE(google.IsIn);
  EXPECT_EQ(Error(), UnknownText);

  m_Asked.clear();
  // Refusing with status 0 left no error data behind, so setting this flag is enough to make the
  // answer valid again.
  m_Answer.Success = true;
  tryBoth(SignInOutcome::Granted);
  EXPECT_EQ(m_Asked, "facebook t0ken-of-mali lobby t0ken ");
  EXPECT_EQ(Account().Data.SavedName, "Mali");
  EXPECT_TRUE(m_Screen->IsExternalLogin());
  Close();

  // If an automatic login is refused, the player gets the choice again as well. The answer can take
  // any time, because the game is paused while another app is in front.
  facebook.Next = SignInOutcome::Slow;
  Open();
  // Stops the game's scaled time for 60 seconds of steps, as during a pause. The pending sign-in
  // must survive it and still accept its result.
  engine::Time::SetScale(0);
  Wait(60);
  engine::Time::SetScale(1);
  facebook.Finish(SignInOutcome::Cancelled);
  Wait(0.5);
  EXPECT_TRUE(IsSeen("MobileLoginDialog"));
  tryBoth(SignInOutcome::Refused);
  EXPECT_EQ(TextOf("ErrorText"), "the network says no");
  Close();

  // If the player returns without an answer, the choice appears again, and the game can be closed.
  google.Next = SignInOutcome::Cancelled;
  Account().Data.LoginType = online::ZarnAuthenticationType::Google;
  Account().Data.IsAlreadyLogin = true;
  Open();
  m_Asked.clear();
  tryBoth(SignInOutcome::Slow);
  // Simulates the return to the game while Facebook has not answered. The screen must then stop
  // waiting, so that its close text can be tapped.
  m_Screen->OnFocus(true);
  Wait(0.1);
  Tap("CloseMobileScreenText");
  // The answer arrives after the screen was closed and must not send a login request.
  facebook.Finish(SignInOutcome::Granted);
  Wait(1);
  EXPECT_EQ(m_Asked, "");
}

TEST_F(LoginScreenTest, RemembersTheWayBackIntoAMatch) {
  auto& session = Account<data::VornSessionLocalCache>();
  session.Data = {"10.0.0.7", 7200};
  session.Save();
  // Resets the values in memory first. Otherwise the checks after Load would also pass if nothing
  // had been read from the disk.
  session.SetDefault();
  EXPECT_EQ(session.Data.SessionIp, "");
  ASSERT_TRUE(session.Load());
  EXPECT_EQ(session.Data.SessionIp, "10.0.0.7");
  EXPECT_EQ(session.Data.SessionPort, 7200);
}

}  // namespace
}  // namespace boot

#include "ui/common/settings/VornLinkAccount.h"

#include "HallTest.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/content/Assets.h"

namespace boot {
namespace {

using net::Authentication::MessageId;

class VornLinkAccountTest : public HallTest {
 protected:
  VornLinkAccountTest() {
    data::GameConfigModel::I().IsFacebookLoginEnabled = true;
    data::GameConfigModel::I().IsGoogleLoginEnabled = true;
    // The handlers have to be set on the lobby's manager, not on the phone's, hence Run. They
    // outlive this constructor and therefore copy the local manager instead of referring to it.
    m_Lobby.Run([&] {
      const auto manager = m_Lobby.Server->GetManager<net::Authentication::ServerManager>();
      manager->SetCallBack<net::BindSocialAccountRequest>(
          MessageId::BindSocialAccountRequest,
          [=, this](const auto& request, const net::SystemAddress& sender) {
            m_Heard += "link " + std::to_string(request->SocialType) + " " + request->Token + ". ";
            Answer<net::BindSocialAccountResponse>(*manager, sender, request->SocialType,
                                                   MessageId::BindSocialAccountResponse);
          });
      manager->SetCallBack<net::UnbindSocialAccountRequest>(
          MessageId::UnbindSocialAccountRequest,
          [=, this](const auto& request, const net::SystemAddress& sender) {
            m_Heard += "unlink " + std::to_string(request->SocialType) + ". ";
            // Facebook is type 1 and Google type 2 in the requests, so 0 leaves both rows
            // unlinked.
            Answer<net::UnbindSocialAccountResponse>(*manager, sender, 0,
                                                     MessageId::UnbindSocialAccountResponse);
          });
    });
  }

  // Answers that only this service is linked, or refuses.
  template <class Response>
  void Answer(net::Authentication::ServerManager& manager, const net::SystemAddress& player,
              int linked, net::ZarnUdpRakNetMessageId id) {
    if (m_IsSilent) return;
    Response response;
    response.Success = m_Refusal == 0;
    if (m_Refusal != 0) response.ErrorData = engine::New<net::Error>(m_Refusal, "");
    // A refusal carries the links too, as if the request had succeeded. The phone must go by
    // Success and not by this list.
    response.SocialLink = LinksTo(linked);
    manager.SendData(id, player, response);
  }
  static net::List<net::Shared<net::UserSocialLink>> LinksTo(int linked, int count = 3) {
    auto links = net::List<net::Shared<net::UserSocialLink>>::New();
    // Lists the types from 0 to count - 1. LinksTo(1, 2) gives type 0 unlinked and type 1 linked,
    // with no entry for type 2.
    for (int type = 0; type < count; ++type) {
      const auto link = engine::New<net::UserSocialLink>();
      link->SocialType = type;
      link->IsLinked = type == linked;
      links.Add(link);
    }
    return links;
  }

  void Open() {
    // The old rows are removed, so that a test can open them again after changing the settings or
    // the cache. m_Links stays the same.
    if (m_Rows) m_Rows->Destroy();
    m_Rows = engine::Object::Copy(engine::Assets::Current().LoadTemplate("Prefab/Ui/LinkAccount"));
    m_Rows->GetComponent<ui::VornLinkAccount>()->Connect(m_Links);
  }
  // Returns the services that are shown as connected.
  std::string Shown() {
    std::string shown;
    for (const char* service : {"Facebook", "Google"}) {
      const auto row = m_Rows->Find(service);
      const std::string text = row->Find("LinkText")->GetComponent<engine::Label>()->Text;
      // Compares with the translated text that the player reads. Two connected rows would give
      // "FacebookGoogle".
      if (text == data::LocalizeSystem::Get("CONNECTED")) shown += service;
    }
    return shown;
  }
  void Press(const std::string& service) {
    m_Rows->Find(service + "/Button")->GetComponent<engine::Button>()->Click();
    // Leaves time for the request and the lobby's answer.
    Step(0.5);
  }

  online::AccountLinks m_Links;
  engine::Ref<engine::Object> m_Rows;
  std::string m_Heard;  // received by the lobby
  int16_t m_Refusal = 0;
  bool m_IsSilent = false;
};

TEST_F(VornLinkAccountTest, LinksAndUnlinks) {
  Open();
  EXPECT_EQ(Shown(), "");
  Press("Facebook");
  EXPECT_EQ(Shown(), "Facebook");
  Press("Google");
  // Facebook is no longer shown, because the answer named Google alone. The rows follow the lobby
  // and not what was pressed before.
  EXPECT_EQ(Shown(), "Google");

  Press("Google");
  EXPECT_EQ(Shown(), "");
  EXPECT_FALSE(m_Google.IsIn);
  // Linking sends the token of the service, unlinking just its type.
  EXPECT_EQ(m_Heard, "link 1 t0ken-of-mali. link 2 id-token-of-mali. unlink 2. ");
  EXPECT_EQ(ErrorText(), "");
}

TEST_F(VornLinkAccountTest, ForgetsALoginThatTheAccountNoLongerKnows) {
  using Type = online::ZarnAuthenticationType;
  const struct {
    Type Login;
    const char* Unlinked;
    Type After;
  } cases[] = {{Type::Google, "Google", Type::None},
               {Type::Facebook, "Facebook", Type::None},
               {Type::Guest, "Google", Type::Guest}};
  Open();
  for (const auto& row : cases) {
    // The first press links the service and the second unlinks it. The stored login is set in
    // between, so that the unlinking finds it.
    Press(row.Unlinked);
    Account().Data.LoginType = row.Login;
    Account().Save();
    Press(row.Unlinked);
    EXPECT_TRUE(Account().Load());
    // The login is forgotten if it used the unlinked service. A guest login has nothing to do with
    // Google and stays.
    EXPECT_EQ(Account().Data.LoginType, row.After);
  }
}

TEST_F(VornLinkAccountTest, ARefusedBindingSignsOutAgain) {
  Open();
  m_Refusal = 77;
  Press("Google");
  EXPECT_EQ(Shown(), "");
  // The sign-in at Google had succeeded before the lobby refused, so it has to be undone.
  EXPECT_FALSE(m_Google.IsIn);
  EXPECT_EQ(ErrorText(), data::ErrorMessageSystem::I().Get(77));
  ConfirmError();
  EXPECT_EQ(ErrorText(), "");

  m_Facebook.Next = SignInOutcome::Refused;
  Press("Facebook");
  EXPECT_EQ(ErrorText(), "the network says no");
  // Facebook itself refused, so the lobby was never asked. The one entry comes from the attempt
  // with Google.
  EXPECT_EQ(m_Heard, "link 2 id-token-of-mali. ");
}

TEST_F(VornLinkAccountTest, ShowsWhatTheLobbyHasTold) {
  // Has to be set before Open, since no request is sent here that could bring the links.
  data::UserCache()->SocialLink = LinksTo(1, 2);
  Open();
  EXPECT_EQ(Shown(), "Facebook");

  // The cache still says that Facebook is linked, but a service that is switched off is not shown
  // as connected. Its button gives a message instead of signing in.
  data::GameConfigModel::I().IsFacebookLoginEnabled = false;
  Open();
  EXPECT_EQ(Shown(), "");
  Press("Facebook");
  EXPECT_EQ(ErrorText(), data::LocalizeSystem::Get("UPDATE_SOON"));
}

TEST_F(VornLinkAccountTest, ASilentLobbyLeavesTheButtonsUsable) {
  Open();
  m_IsSilent = true;
  const auto button = m_Rows->Find("Google/Button")->GetComponent<engine::Button>();
  Press("Google");
  // Half a second has passed, and the button stays locked while the answer is outstanding, so a
  // second request cannot be sent.
  EXPECT_FALSE(button->CanInteract());
  // Together with the press this makes 11.5 seconds, enough for the phone to give up, unlock the
  // button and report the timeout.
  Step(11);
  EXPECT_TRUE(button->CanInteract());
  EXPECT_EQ(ErrorText(), data::LocalizeSystem::Get("TIME_OUT"));
}

}  // namespace
}  // namespace boot

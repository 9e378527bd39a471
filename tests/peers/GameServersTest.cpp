/*
 * Runs the login and lobby servers in one process, connects real protocol clients to them and
 * checks both the answers and the data behind them. Each test has its own fixture, whose Step
 * moves the servers and then the clients on by a hundredth of a second, so nothing happens between
 * two calls unless Step, Wait or Ask runs. A client signs in at the login server, takes the token
 * to the lobby with Enter, and then sends its requests there. Tests also reach into the lobby's
 * profiles and books directly, to prepare a state or to see what a request has left. Those about
 * saving call Restart first, because the servers of a new fixture get no folder.
 */
#include "../../peers/GameServers.h"

#include <gmock/gmock.h>

#include <chrono>
#include <filesystem>
#include <limits>
#include <list>
#include <nlohmann/json.hpp>
#include <thread>

#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Capsules.h"
#include "../../peers/lobby/Catalogue.h"
#include "../../peers/lobby/Grants.h"
#include "../../peers/lobby/Mailbox.h"
#include "../../peers/lobby/Marketplace.h"
#include "../../peers/lobby/Matches.h"
#include "../../peers/lobby/Matchmaking.h"
#include "../../peers/lobby/Onboarding.h"
#include "../../peers/lobby/Presence.h"
#include "../../peers/lobby/Skills.h"
#include "../net/transport/Machine.h"
#include "data/config/GameConfigModel.h"
#include "engine/device/Files.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/authentication/AuthenticationRecords.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "net/protocol/gacha/MarketplaceRecords.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "net/protocol/progression/MailRecords.h"
#include "net/protocol/shop/CraftRecords.h"
#include "net/protocol/user/UserRecords.h"
#include "net/transport/Channels.h"

namespace peer {
namespace {

using net::Shared;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using Ids = net::Authentication::MessageId;

// The game's own network client, connected to the servers.
class Player : public net::Machine {
 public:
  // A null network leaves the client on real sockets. The servers must exist already, because
  // their ports are copied into the client's configuration here, which is also why a client is of
  // no use after the servers are replaced.
  explicit Player(GameServers& servers, net::MemoryNetwork* network) : Machine(false) {
    Run([&] {
      if (network != nullptr) network->Join();
    });
    Config->ConnectionPassword = "development";
    // The position in this list counts: the lobby comes first and the login server fourth. The two
    // zeros hold the places between them.
    for (const uint16_t port :
         {servers.Lobby().Port(), uint16_t(0), uint16_t(0), servers.Login().Port()}) {
      Config->NetworkListClient.Add(
          net::Endpoint("ZarnUdpRakNetClientModule", "", "127.0.0.1", port));
    }
    Start();
    Authentication = Client->GetManager<net::Authentication::Manager>();
    // The client counts the order but does not obey it, so a test can see what happens to a player
    // who stays.
    Client->GetManager<net::Lobby::Manager>()->SetCallBack<net::DisconnectRequest>(
        net::Lobby::MessageId::DisconnectRequest,
        [this](const Shared<net::DisconnectRequest>&) { ++Orders; });
    // Guests and players with a password hear of their place under different message ids. Both go
    // into one list, in the order of arrival.
    for (const auto id : {Ids::LoginQueueBroadcast, Ids::GuestLoginQueueBroadcast}) {
      Authentication->SetCallBack<net::QueueingResponse>(
          id, [this](const Shared<net::QueueingResponse>& place) {
            Places.push_back(place->QueuePosition);
          });
    }
  }

  engine::Ref<net::Authentication::Manager> Authentication;
  int Orders = 0;  // requests to leave the lobby
  // Places in the login queue, oldest first; a player who moves up from 3 to 1 leaves 3, 2, 1.
  std::vector<int> Places;
};

// Holds the servers, the clients and the network between them. Members are destroyed in reverse
// order, so the servers go first, then the clients, and the network that both use goes last.
class GameServersTest : public testing::Test {
 protected:
  // Sends a request and returns its answer, whose id is one higher. None if it takes too long.
  template <class Response, class Manager = net::Authentication::Manager>
  Shared<Response> Ask(Player& player, int channel, net::ZarnUdpRakNetMessageId id,
                       const net::ZarnIUdpRakNetMessage& request, double seconds = 2) {
    // Filled by the callback below, which refers to this local variable. It stays null if no
    // answer comes, so callers that expect silence must test it before they look inside.
    Shared<Response> answer;
    const auto manager = player.Client->GetManager<Manager>();
    // The callback is set before anything is sent, so an answer cannot come too early for it. For
    // a request with id 10 it listens to id 11.
    manager->template SetCallBack<Response>(
        id.ToInt() + 1, [&](const Shared<Response>& response) { answer = response; });
    const auto send = [&] { manager->SendData(id, request, channel); };
    player.Run([&] {
      // The first request on a channel has to connect first and is sent once the connection
      // stands. Later ones use the open connection, so one client can change accounts without
      // connecting again.
      player.Client->IsConnected(channel) ? send() : player.Client->Connect(channel, send);
    });
    // The limit is counted in simulated time: 2 seconds are about 200 steps. The loop ends early
    // when the answer is there, so a test cannot rely on Ask to let a certain time pass.
    for (double time = 0; time < seconds && !answer; time += 0.01) Step();
    // The callback refers to a local variable that is about to disappear, so a late answer must
    // not find it.
    manager->UnsetCallback(id.ToInt() + 1);
    return answer;
  }
  void Step() {
    // Real sockets need real time, so each step of 0.01 seconds also sleeps for 10 milliseconds.
    // In the memory network simulated time passes as fast as the machine can compute it.
    if (m_Network == nullptr) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    m_Servers->Step(0.01);
    for (Player& player : m_Players) player.Step(0.01);
  }
  // Always runs the full time, 100 steps for each second, unlike Ask. Use it for things that the
  // servers do without being asked, and to show that something does not happen.
  void Wait(int seconds) {
    for (int i = 0; i < seconds * 100; ++i) Step();
  }

  // Signs in as a guest, who is known by the device alone. The message id says guest while the
  // record is the plain LoginRequest; the overload with a password pairs the id LoginRequest with
  // another record.
  Shared<net::LoginResponse> SignIn(Player& player, const std::string& device) {
    net::LoginRequest request;
    request.DeviceId = device;
    return Ask<net::LoginResponse>(player, net::LoginChannel, Ids::GuestLoginRequest, request);
  }
  Shared<net::LoginResponse> SignIn(Player& player, const std::string& name,
                                    const std::string& password) {
    net::PasswordLoginRequest request;
    request.Id = name;
    request.Password = password;
    return Ask<net::LoginResponse>(player, net::LoginChannel, Ids::LoginRequest, request);
  }
  // The servers take the part of the token before the dot as the person, so "anna.1" and "anna.2"
  // lead to the same account.
  Shared<net::LoginResponse> SignInGoogle(Player& player, const std::string& token) {
    net::GoogleLoginRequest request;
    request.Token = token;
    return Ask<net::LoginResponse>(player, net::LoginChannel, Ids::GoogleLoginRequest, request);
  }
  // Signs in to the lobby and returns the user id. 0 if the lobby refuses the token.
  int Enter(Player& player, const Shared<net::LoginResponse>& login) {
    net::LoginTokenRequest request;
    // The login must have been answered, as it is read without a check. A refused login may be
    // passed on only if its token is of no interest.
    request.AccessToken = login->Token;
    const auto answer =
        Ask<net::LoginTokenResponse>(player, net::LobbyChannel, Ids::LoginTokenRequest, request);
    // The lobby must answer as well, even if it refuses. User ids start at 1, so 0 cannot be
    // mistaken for a player.
    return answer->Success ? answer->Data->UserId : 0;
  }

  ~GameServersTest() override { std::filesystem::remove_all(m_Folder); }

  // Sends the search and returns at once, so the caller has to Wait before it looks for a match.
  // Unlike Ask it does not connect, so the player must have entered the lobby before.
  void Search(Player& player, int32_t mode) {
    net::FindMatchRequest request;
    request.GameMode = net::New<net::GameMode>();
    request.GameMode->ModeId = mode;
    player.Run([&] {
      player.Client->GetManager<net::Room::Manager>()->SendData(
          net::Room::MessageId::FindMatchRequest, request, net::LobbyChannel);
    });
  }
  // Replaces the battle servers by some that never end. Returns the number of those that run.
  std::shared_ptr<int> CountMatches() {
    // Stands in for a battle server and counts itself while it exists. Update never has a result,
    // so the match goes on until the lobby drops the object.
    struct Server : BattleProcess {
      explicit Server(std::shared_ptr<int> running) : Running(std::move(running)) { ++*Running; }
      ~Server() override { --*Running; }
      std::optional<int> Update(double) override { return std::nullopt; }
      std::shared_ptr<int> Running;  // the lobby ends the last match after the test
    };
    const auto running = std::make_shared<int>(0);
    const engine::Application::Scope scope(m_Servers->Application());
    // The launcher keeps its own share of the counter, so the number stays valid for matches that
    // are started or ended after the test function has returned.
    m_Servers->Lobby().Get<Matches>().UseLauncher(
        [running](const auto&) { return std::make_unique<Server>(running); });
    return running;
  }

  // Starts the servers again. They only have the data that they saved.
  void Restart() {
    // The clients know the ports of the old servers, so they go first. References to a Player are
    // invalid after this, and a test has to add a new one. The old servers are destroyed before
    // the new ones read the folder.
    m_Players.clear();
    m_Servers.reset();
    m_Servers.emplace(GameServersOptions{.Folder = m_Folder, .Network = m_Network});
  }
  // Puts an obstacle in the place where the next version of the file would be written.
  void SetDiskFull(bool isFull) {
    // A directory with something in it cannot be opened as a file, nor replaced by one, so saving
    // fails while books.json itself stays readable. The inner directory matters, since an empty
    // one is easier to remove.
    const std::string file = m_Folder + "/books.json.new";
    isFull ? std::filesystem::create_directories(file + "/x") : std::filesystem::remove_all(file);
  }

  // mkdtemp replaces the six X in the buffer by characters that make the name unique, and creates
  // the directory. It returns a pointer into that buffer, so the name is copied before the buffer
  // goes.
  std::string m_Folder = [] {
    std::string name = std::filesystem::temp_directory_path() / "peers-XXXXXX";
    return std::string(mkdtemp(name.data()));
  }();
  net::MemoryNetwork m_MemoryNetwork;
  // Null means real sockets; Step and Player both look at it.
  net::MemoryNetwork* m_Network = &m_MemoryNetwork;
  // A list, because tests keep references to earlier players while they add more. A vector would
  // move its elements when it grows.
  std::list<Player> m_Players;
  // These servers have no folder. A test that needs saved data calls Restart, which passes one.
  std::optional<GameServers> m_Servers{std::in_place, GameServersOptions{.Network = m_Network}};
};

TEST_F(GameServersTest, LeadFromTheLoginToTheLobbyOverTheRealNetwork) {
  // This must come before the client is made and before the first Step, as both depend on it. The
  // next line then replaces the servers of the fixture by some with default options.
  m_Network = nullptr;
  m_Servers.emplace();
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  const auto login = SignIn(player, "phone");
  ASSERT_TRUE(login && login->Success);
  EXPECT_EQ(login->Port, m_Servers->Lobby().Port());
  EXPECT_EQ(Enter(player, login), 1);
}

TEST_F(GameServersTest, KnowPlayersByWhatTheySignInWith) {
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  EXPECT_EQ(Enter(player, SignIn(player, "phone")), 1);
  EXPECT_EQ(Enter(player, SignIn(player, "tablet")), 2);
  EXPECT_EQ(Enter(player, SignIn(player, "anna", "secret")), 3);
  // The name "anna" of the password account and the Google person "anna" are different accounts: 3
  // and 4. Ids are given in the order of the first sign-in.
  EXPECT_EQ(Enter(player, SignInGoogle(player, "anna.1")), 4);
  EXPECT_EQ(Enter(player, SignIn(player, "phone")), 1);
  EXPECT_EQ(Enter(player, SignIn(player, "anna", "secret")), 3);
  EXPECT_EQ(Enter(player, SignInGoogle(player, "anna.2")), 4);
  // The first sign-in with a name sets its password, so another password for the same name is
  // refused and does not create a further account.
  EXPECT_EQ(SignIn(player, "anna", "guess")->Status(), Refusal::WrongPassword);
  EXPECT_EQ(SignInGoogle(player, "")->Status(), Refusal::NotSignedIn);
}

TEST_F(GameServersTest, LetPlayersWaitTheirTurn) {
  m_Servers->Login().Make({.Queue = 3});
  Player& first = m_Players.emplace_back(*m_Servers, m_Network);
  Player& second = m_Players.emplace_back(*m_Servers, m_Network);
  // No answer within the two seconds of Ask means that the player still stands in the queue.
  EXPECT_FALSE(SignIn(first, "phone"));
  EXPECT_FALSE(SignIn(second, "anna", "secret"));
  // The first player also waits while the second one signs in, because Step moves all clients.
  // That makes four seconds and three places, against two seconds and two places for the second.
  EXPECT_THAT(first.Places, ElementsAre(3, 2, 1));
  EXPECT_THAT(second.Places, ElementsAre(3, 2));
}

TEST_F(GameServersTest, SendThePlayerAwayWhoseAccountSignsInElsewhere) {
  Player& first = m_Players.emplace_back(*m_Servers, m_Network);
  Player& second = m_Players.emplace_back(*m_Servers, m_Network);
  // Kept for a second use below, when the account already belongs to the other client.
  const auto login = SignIn(first, "phone");
  EXPECT_EQ(Enter(first, login), 1);
  EXPECT_EQ(Enter(second, SignIn(second, "phone")), 1);
  Wait(1);
  EXPECT_EQ(first.Orders, 1);
  // The same token that opened the lobby before is refused after the account has signed in
  // elsewhere. Otherwise both clients could push each other out in turns.
  EXPECT_EQ(Enter(first, login), 0);
  // The client has ignored the order to leave, so this gives the connection time to end all the
  // same. The newer client must not get an order of its own.
  Wait(6);
  EXPECT_FALSE(first.Client->IsConnected(net::LobbyChannel));
  EXPECT_EQ(second.Orders, 0);
}

TEST_F(GameServersTest, LinkAnAccountToOnePersonOfASocialNetwork) {
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  // Creates an account for Ben, so that linking his Google identity to another account has
  // something to collide with.
  Enter(player, SignInGoogle(player, "ben"));
  net::BindSocialAccountRequest bind;
  bind.SocialType = Accounts::Google;
  bind.Token = "anna";
  // Reads bind by reference, so a change of its token applies to the next call.
  const auto link = [&] {
    return Ask<net::BindSocialAccountResponse>(player, net::LobbyChannel,
                                               Ids::BindSocialAccountRequest, bind);
  };
  // The same connection now belongs to the guest account, and the link is made for this one.
  const int userId = Enter(player, SignIn(player, "phone"));
  auto links = link()->SocialLink;
  EXPECT_TRUE(net::UserSocialLink::IsLinkedTo(links, Accounts::Google));
  EXPECT_FALSE(net::UserSocialLink::IsLinkedTo(links, Accounts::Facebook));
  // Once linked, the Google identity opens the guest's account instead of creating a new one.
  EXPECT_EQ(Enter(player, SignInGoogle(player, "anna")), userId);
  bind.Token = "ben";
  EXPECT_EQ(link()->Status(), Refusal::LinkedToAnother);

  net::UnbindSocialAccountRequest unbind;
  unbind.SocialType = Accounts::Google;
  links = Ask<net::UnbindSocialAccountResponse>(player, net::LobbyChannel,
                                                Ids::UnbindSocialAccountRequest, unbind)
              ->SocialLink;
  EXPECT_FALSE(net::UserSocialLink::IsLinkedTo(links, Accounts::Google));
  // After the link is removed, the identity belongs to nobody, so signing in with it creates an
  // account.
  const int newcomer = Enter(player, SignInGoogle(player, "anna"));
  EXPECT_NE(newcomer, userId);
  // This account was created through Google and has no other way in. Removing the link would lock
  // its owner out, so it is refused, and the next line shows that the link still works.
  EXPECT_EQ(Ask<net::UnbindSocialAccountResponse>(player, net::LobbyChannel,
                                                  Ids::UnbindSocialAccountRequest, unbind)
                ->Status(),
            Refusal::LastSignIn);
  EXPECT_EQ(Enter(player, SignInGoogle(player, "anna")), newcomer);
}

TEST_F(GameServersTest, SimulateErrors) {
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  LoginPeer& login = m_Servers->Login();
  // Each Make describes the whole behaviour and replaces the one before, so an empty one brings
  // back a normal login server.
  login.Make({.Status = Refusal::Maintenance});
  EXPECT_EQ(SignIn(player, "phone")->Status(), Refusal::Maintenance);
  login.Make({.HandsOutWrongTokens = true});
  // The login itself succeeds here; it is the lobby that refuses the token, hence 0.
  EXPECT_EQ(Enter(player, SignIn(player, "phone")), 0);
  login.Make({.IsSilent = true});
  EXPECT_FALSE(SignIn(player, "phone"));
  // Half a second longer than Ask waits, so the test has given up when the answer comes.
  login.Make({.Delay = 2.5});
  EXPECT_FALSE(SignIn(player, "phone"));
  login.Make({});
  EXPECT_TRUE(SignIn(player, "phone"));  // answered late

  login.Make({.IsGone = true});
  EXPECT_FALSE(SignIn(player, "phone"));
  // The client needs some time without a sign of life before it gives up the connection. Only then
  // does the next Ask connect again, which shows that a client recovers when the server returns.
  Wait(15);
  EXPECT_FALSE(player.Client->IsConnected(net::LoginChannel));
  login.Make({});
  EXPECT_TRUE(SignIn(player, "phone"));
}

TEST_F(GameServersTest, RememberAccountsButNoSecrets) {
  // Switches to servers that have a folder, as the first ones would save nothing here.
  Restart();
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  const int userId = Enter(player, SignIn(player, "anna", "secret"));
  SignIn(player, "phone");
  Restart();
  Player& later = m_Players.emplace_back(*m_Servers, m_Network);
  // The password is still recognised, although the file does not contain it in plain text.
  EXPECT_EQ(Enter(later, SignIn(later, "anna", "secret")), userId);
  EXPECT_EQ(SignIn(later, "anna", "guess")->Status(), Refusal::WrongPassword);
  const std::string text = *engine::ReadWholeFile(m_Folder + "/books.json");
  // The name of a device counts as a secret too, because it is all that a guest needs to sign in.
  for (const char* secret : {"secret", "phone"}) EXPECT_THAT(text, Not(HasSubstr(secret)));
}

TEST_F(GameServersTest, RunFewMatchesHoweverOftenSomebodySearches) {
  const auto running = CountMatches();
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  // Anybody can have any number of accounts.
  for (int account = 1; account <= 30; ++account) {
    Enter(player, SignIn(player, "phone " + std::to_string(account)));
    Search(player, 1);
    Wait(1);
    // The matches never end, so the number grows with each account up to a limit: 5 accounts have
    // 5 matches, but 17 and 30 accounts have 16. One player thus cannot start servers without end
    // by changing accounts.
    EXPECT_EQ(*running, std::min(account, 16)) << "each continues until its player has a result";
  }
}

TEST_F(GameServersTest, KeepAPlayerInTheNextMatchWhoReportsThatTheLastOneIsOver) {
  CountMatches();
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  const int userId = Enter(player, SignIn(player, "phone"));
  Search(player, 1);
  Wait(1);
  // The report names no match, and it arrives when the player is already in a new one. It must not
  // free the player from that, or one account could search again and again.
  player.Run([&] {
    player.Client->GetManager<net::Gameplay::Manager>()->SendData(
        net::Gameplay::MessageId::UpdateMatchCompletedRequest, net::EmptyRequest(),
        net::LobbyChannel);
  });
  Wait(1);
  const engine::Application::Scope scope(m_Servers->Application());
  EXPECT_TRUE(m_Servers->Lobby().Get<Matches>().IsPlaying(userId));
}

TEST_F(GameServersTest, GatherSimilarRatingsAndOthersTheLongerPlayersWait) {
  constexpr int32_t Ranked = 2;
  const auto running = CountMatches();
  // Ids are given in this order, so players 1, 2 and 4 are near 1000 and players 3 and 5 have
  // 2500.
  for (const int32_t rating : {1000, 1100, 2500, 1000, 2500}) {
    Player& player = m_Players.emplace_back(*m_Servers, m_Network);
    // The number of players so far serves as the device name, which gives each an account of its
    // own, with ids 1 to 5.
    const int userId = Enter(player, SignIn(player, std::to_string(m_Players.size())));
    m_Servers->Lobby().ProfileOf(userId).Mmr = rating;
  }
  const auto playing = [&] {
    const engine::Application::Scope scope(m_Servers->Application());
    const Matches& matches = m_Servers->Lobby().Get<Matches>();
    std::vector<int> players;
    for (int userId = 1; userId <= 5; ++userId) {
      if (matches.IsPlaying(userId)) players.push_back(userId);
    }
    return players;
  };
  const auto search = [&](std::initializer_list<int> players) {
    // Ids start at 1 and the list at 0, hence the subtraction.
    for (const int userId : players) Search(*std::next(m_Players.begin(), userId - 1), Ranked);
  };
  search({1, 2, 3});
  Wait(2);
  EXPECT_THAT(playing(), ElementsAre(1, 2, 3));
  // Players 1 and 2 are 100 points apart and share a match, and player 3 gets one of their own.
  EXPECT_EQ(*running, 2) << "the third one plays against bots, because nobody else is left";

  search({4, 5});
  // Players 4 and 5 are 1500 points apart. Each has another one to wait for, so neither gets bots
  // at once, and after 14 seconds the gap is still too wide.
  Wait(14);
  EXPECT_THAT(playing(), ElementsAre(1, 2, 3));
  Wait(2);
  EXPECT_THAT(playing(), ElementsAre(1, 2, 3, 4, 5));
  // Between 14 and 16 seconds the gap becomes acceptable. One more match, not two, shows that they
  // play together.
  EXPECT_EQ(*running, 3);
}

TEST_F(GameServersTest, PayAndSellAllTheSameWhenSomethingHasLeftTheTables) {
  constexpr int32_t Gone = 999'999, StrawHat = 2201, Freshman = 5;
  Restart();
  {
    const engine::Application::Scope scope(m_Servers->Application());
    // Nobody has signed in yet. The profile is prepared under the number that the first account
    // gets later, which is checked below.
    Profile& ann = m_Servers->Lobby().ProfileOf(1);
    for (const char* kind : {"Item", "Equipment", "Reward"}) {
      Profile::Item gone = Goods(kind, Gone);
      gone.Id = ++ann.LastItemId;
      ann.Items.push_back(gone);
      // Each letter also holds 10 coins, so it has something to pay out beside the thing that is
      // gone.
      Post(ann, {.Gifts = {Goods(kind, Gone), Goods(net::ZarnCurrency::Coin, 10)}});
      m_Servers->Lobby().GetBooks().Edit<Market>().Offers.push_back(
          {.Id = gone.Id, .SellerId = 1, .Goods = Goods(kind, Gone), .Price = 1000, .Sold = 1});
    }
    // The loop gave out three numbers in a row, for the item, the equipment and the reward. One
    // less than the last is therefore the equipment, which every loadout now wears although it no
    // longer exists.
    for (Profile::Loadout& loadout : ann.Loadouts) loadout.FashionUids = {ann.LastItemId - 1};
    Give(ann, "Equipment", StrawHat);
    m_Servers->Lobby().GetBooks().Save();
  }
  Restart();
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  ASSERT_EQ(Enter(player, SignIn(player, "phone")), 1);
  EXPECT_TRUE((Ask<net::JoinLobbyResponse, net::Lobby::Manager>(
                   player, net::LobbyChannel, net::Lobby::MessageId::JoinLobbyRequest,
                   net::JoinLobbyRequest())
                   ->Success));
  net::MailReadRequest all;
  all.ReadList = {1, 2, 3, 4, 5, 6};
  EXPECT_TRUE((Ask<net::MailReadResponse, net::MailBox::Manager>(
                   player, net::LobbyChannel, net::MailBox::MessageId::MailReadRequest, all)
                   ->Success));
  const Profile& ann = m_Servers->Lobby().Read(1);
  // Three offers sold at 1000 each make 3000 before any deduction, and the letters add 30. More
  // than 2700 cannot be reached if even one of the sales is lost.
  EXPECT_GT(ann.Coins, 3 * 900) << "with the earnings of the market";
  EXPECT_TRUE(ann.Letters.empty());
  net::HallEquipItemRequest hat;
  hat.ClassId = Freshman;
  // The straw hat was the last thing put into the bag before the servers were saved, so the last
  // number is that of the hat.
  hat.UID = ann.LastItemId;
  EXPECT_TRUE((Ask<net::HallEquipItemResponse, net::User::Manager>(
                   player, net::LobbyChannel, net::User::MessageId::EquipRequest, hat)
                   ->Success));
}

TEST_F(GameServersTest, GrantGoodsToANumberRatherThanToANameLikeIt) {
  const engine::Application::Scope scope(m_Servers->Application());
  LobbyPeer& lobby = m_Servers->Lobby();
  // Player 1 has taken the number of player 2 as a name. Goods for that number must reach player
  // 2, so the number is compared before the names.
  lobby.ProfileOf(1).Name = lobby.ProfileOf(2).Uid();
  lobby.ProfileOf(3).Name = "Cho";
  for (const int32_t userId : {2, 3}) {
    // Names are found whatever their capitals: "cho" reaches the player called "Cho".
    const std::string name = userId == 2 ? lobby.Read(2).Uid() : "cho";
    Grant(lobby, {{"player", name}, {"currency2", "500"}});
    EXPECT_EQ(lobby.Read(userId).Letters.size(), 1U) << name;
  }
}

TEST_F(GameServersTest, SendEverybodyInTheHallToAMatchThatWasOrderedByHand) {
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  const int userId = Enter(player, SignIn(player, "phone"));
  int port = 0;
  player.Client->GetManager<net::Room::Manager>()->SetCallBack<net::StartGameBroadcast>(
      net::Room::MessageId::StartGameBroadcast,
      [&](const Shared<net::StartGameBroadcast>& start) { port = start->Port; });
  for (const bool isInHall : {false, true}) {
    {
      // The scope and the changes end before Wait moves the servers on.
      const engine::Application::Scope scope(m_Servers->Application());
      LobbyPeer& lobby = m_Servers->Lobby();
      lobby.Do([&] {
        if (isInHall) lobby.Get<Presence>().Enter(lobby.Players().at(userId));
        // Returns whether anybody was sent. Being signed in to the lobby is not enough: in the
        // first round the player is not in the hall yet, so the port stays 0.
        EXPECT_EQ(lobby.Get<Matchmaking>().SendAllTo(28400), isInHall);
      });
    }
    Wait(1);
    EXPECT_EQ(port, isInHall ? 28400 : 0);
  }
}

TEST_F(GameServersTest, GiveNewPlayersAndTheirFriendsFewerOpponents) {
  const engine::Application::Scope scope(m_Servers->Application());
  LobbyPeer& lobby = m_Servers->Lobby();
  const Matches& matches = lobby.Get<Matches>();
  constexpr int32_t New = 1, Casual = 1, Ranked = 2, FullMap = 1;
  std::vector<int32_t> many;
  for (int32_t userId = New; userId <= 24; ++userId) {
    many.push_back(userId);
    // Player 1 has played nothing and is the newcomer. All others have exactly the number of
    // matches at which a player stops being one, which tests the edge.
    lobby.ProfileOf(userId).MatchCount = userId == New ? 0 : Matches::FirstMatches;
  }
  struct Case {
    std::vector<int32_t> Players;
    int32_t Mode, Map;
  };
  // One newcomer is enough to bring a friend to the map of the first matches, but only in the
  // casual mode. A party of 24 goes to the full map although the newcomer is in it.
  for (const Case& each :
       std::initializer_list<Case>{{{New}, Casual, Matches::MapOfFirstMatches},
                                   {{2, New}, Casual, Matches::MapOfFirstMatches},
                                   {{2, 3}, Casual, FullMap},
                                   {{New}, Ranked, FullMap},
                                   {many, Casual, FullMap}}) {
    Matches::Plan plan;
    plan.Mode.ModeId = each.Mode;
    // Every case asks for the small map, so the full one in the last three shows that the wish is
    // overruled.
    plan.Mode.MapId = Matches::MapOfFirstMatches;  // nobody can choose it
    plan.Parties = {matches.DescribeParty(1, each.Players)};
    EXPECT_EQ(matches.MapFor(plan), each.Map) << each.Players.size() << " in mode " << each.Mode;
  }
}

TEST_F(GameServersTest, TeachNewcomersOnlyTheTutorialIfThereIsNoTour) {
  const engine::Application::Scope scope(m_Servers->Application());
  Onboarding& onboarding = m_Servers->Lobby().Get<Onboarding>();
  onboarding.TeachesNewcomers = true;
  // With this index, the player is being taught only while the configuration has a tour.
  m_Servers->Lobby().ProfileOf(1).OnboardingIndex = 1;
  for (const bool hasTour : {true, false}) {
    data::GameConfigModel::I().IsEnableOnboarding = hasTour;
    EXPECT_EQ(onboarding.IsTeaching(1), hasTour);
  }
}

TEST_F(GameServersTest, RefuseNamesAndLooksThatNobodyCanHave) {
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  Enter(player, SignIn(player, "phone"));
  constexpr int32_t Bob = 2304;
  constexpr int32_t Girl = int32_t(net::CharacterGender::Female);
  struct Case {
    std::string Name;
    int32_t Gender, Hair, Color, Status;
  };
  // Each refused row has a single wrong value, so its status tells which check has refused it. The
  // accepted one comes last and has Thai letters with combining marks, which must not be taken for
  // control characters. Status 0 means success.
  for (const Case& wish :
       std::initializer_list<Case>{{"", Girl, Bob, 1, Refusal::BadName},
                                   {" ", Girl, Bob, 1, Refusal::BadName},
                                   {"a\nb", Girl, Bob, 1, Refusal::BadName},
                                   {std::string(60'000, 'W'), Girl, Bob, 1, Refusal::BadName},
                                   {"Ann", 99, Bob, 1, Refusal::BadLook},
                                   {"Ann", Girl, 12345, 1, Refusal::BadLook},
                                   {"Ann", Girl, Bob, 77, Refusal::BadLook},
                                   {"สมหญิง", Girl, Bob, 1, 0}}) {
    net::CreateCharacterRequest request;
    request.Name = wish.Name;
    request.GenderId = wish.Gender;
    request.HairStyleId = wish.Hair;
    request.HairColorId = wish.Color;
    const auto answer = Ask<net::CreateCharacterResponse, net::User::Manager>(
        player, net::LobbyChannel, net::User::MessageId::CreateCharacterRequest, request);
    EXPECT_EQ(answer->Status(), wish.Status) << wish.Name.substr(0, 20) << " " << wish.Gender;
  }
}

// Each of these requests is sent by a program that knows the protocol, and never by the game.
TEST_F(GameServersTest, GiveCheatsNothing) {
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  Enter(player, SignIn(player, "phone"));
  // Gives a call the profile and the capsule luck of the first account. The scope lasts only for
  // the call, so the requests between two uses run without it.
  const auto use = [&](const auto& call) {
    const engine::Application::Scope scope(m_Servers->Application());
    call(m_Servers->Lobby().ProfileOf(1), m_Servers->Lobby().GetBooks().Edit<CapsuleLuck>(1));
  };

  // One free capsule can be kept, also if the full bag sends its contents to the mailbox.
  constexpr int32_t Cap = 2201, Machine = 1;
  // Fills the whole bag, so that what the capsule contains has to go to the mailbox.
  use([](Profile& profile, auto&) { Give(profile, "Equipment", Cap, InventoryCapacity); });
  for (const bool isFirst : {true, false, false}) {
    net::UserOpenRerollGachaRequest capsule;
    capsule.GachaId = Machine;
    const auto opened = Ask<net::UserOpenRerollGachaResponse, net::Gacha::Manager>(
        player, net::LobbyChannel, net::Gacha::MessageId::UserOpenRerollGachaRequest, capsule);
    EXPECT_EQ(opened->Success, isFirst);
    const auto kept = Ask<net::UserConfirmRerollGachaResponse, net::Gacha::Manager>(
        player, net::LobbyChannel, net::Gacha::MessageId::UserConfirmRerollGachaRequest,
        net::UserConfirmRerollGachaRequest());
    // Confirming succeeds each time, even when nothing was opened. The single letter counted below
    // shows that a repeated confirmation does not pay out again.
    EXPECT_TRUE(kept->Success);
  }
  use([](Profile& profile, auto&) { EXPECT_EQ(profile.Letters.size(), 1U); });

  // A ticket from the backpack uses up the guarantee for a big prize.
  constexpr int32_t CapsuleTicket = 201;
  net::UserOpenPackRequest ticket;
  ticket.PackId = Machine;
  ticket.TicketId = 5;
  use([&](Profile& profile, CapsuleLuck& luck) {
    ticket.ItemUid = Give(profile, "Item", CapsuleTicket)[0]->Id;
    // Raises the count of unlucky capsules one by one until the next one is guaranteed, so the
    // test does not need to know the limit.
    while (!IsGuaranteed(luck, Machine))
      luck.Unlucky.Set(Machine, UnluckyCapsules(luck, Machine) + 1);
  });
  EXPECT_TRUE((Ask<net::UserOpenPackResponse, net::Gacha::Manager>(
                   player, net::LobbyChannel, net::Gacha::MessageId::UserOpenPackRequest, ticket)
                   ->Success));
  // If a ticket left the guarantee in place, a player could win the big prize with each ticket.
  use([](auto&, CapsuleLuck& luck) { EXPECT_FALSE(IsGuaranteed(luck, Machine)); });

  // A level that does not exist costs no time.
  net::UserLearnSkillRequest lesson;
  // Starts from the skills the player really has, so the level changed below is the only thing
  // wrong with the request. It is the highest 32-bit number, 2,147,483,647, and counting up to it
  // would hold up the server.
  use([&](Profile& profile, auto&) { lesson.UserSkill = DescribeSkills(profile)[0]; });
  lesson.UserSkill->ClassSkillList[0]->Level = std::numeric_limits<int32_t>::max();
  EXPECT_FALSE((Ask<net::UserLearnSkillResponse, net::User::Manager>(
                    player, net::LobbyChannel, net::User::MessageId::UserLearnSkillRequest, lesson)
                    ->Success));

  // The character is chosen once, before the first visit to the hall.
  net::CreateCharacterRequest character;
  character.GenderId = int32_t(net::CharacterGender::Female);
  character.HairStyleId = 2304;
  character.HairColorId = 1;
  std::size_t belongings = 0;
  // Counted before the first choice, so the comparison below covers both choices.
  use([&](Profile& profile, auto&) { belongings = profile.Items.size(); });
  const auto choose = [&](const char* name) {
    character.Name = name;
    return Ask<net::CreateCharacterResponse, net::User::Manager>(
               player, net::LobbyChannel, net::User::MessageId::CreateCharacterRequest, character)
        ->Success;
  };
  EXPECT_TRUE(choose("Ann"));
  character.HairStyleId = 2305;
  character.HairColorId = 3;
  // A client that got no answer has to send its wish again, so a second choice is accepted before
  // the first visit to the hall. It must not add to the belongings, or hair would be free.
  EXPECT_TRUE(choose("Anna")) << "the first answer may have been lost";
  use([&](Profile& profile, auto&) { EXPECT_EQ(profile.Items.size(), belongings); });
  // The visit to the hall makes the choice final; the answer itself does not matter here.
  Ask<net::JoinLobbyResponse, net::Lobby::Manager>(
      player, net::LobbyChannel, net::Lobby::MessageId::JoinLobbyRequest, net::JoinLobbyRequest());
  EXPECT_FALSE(choose("Free of charge"));
}

TEST_F(GameServersTest, SellNothingAgainstTheRules) {
  constexpr int32_t Machine = 1, CapsuleTicket = 201, CardPack = 2, OneCardPack = 3;
  constexpr int32_t BagTicket = 203, Chalk = 1101, Fluff = 1103, GoldStar = 1108;
  constexpr int32_t StrawHat = 2201, Glasses = 2203, NewStudentSet = 4011;
  constexpr int32_t CannotOffer = 4030003, CannotBuy = 4030001, NotAGift = 2120002;
  constexpr int32_t TooManyLetters = 2120004, HairDye = 102, Eraser = 1202, NotUsable = 2040006;
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  const int userId = Enter(player, SignIn(player, "phone"));
  const auto account = [&]() -> Profile& { return m_Servers->Lobby().ProfileOf(userId); };
  int32_t goldStar = 0, eraser = 0, hatPrice = 0, setPrice = 0;
  {
    const engine::Application::Scope scope(m_Servers->Application());
    account().Coins = account().Crystals = account().Tickets = 1000;
    // Player 7 is the one who gets the letters below.
    account().Friends = {7};
    Give(account(), "Item", Chalk, 5);
    Give(account(), "Item", Fluff, 10);
    Give(account(), "Equipment", Glasses);
    // Posts 49 letters, from 1 to 49. The mailbox takes one more, and the one after that, the
    // 51st, is refused.
    for (int i = 1; i < 50; ++i) Post(m_Servers->Lobby().ProfileOf(7), {.SenderId = userId});
    goldStar = Give(account(), "Item", GoldStar)[0]->Id;
    eraser = Give(account(), "Item", Eraser)[0]->Id;
    hatPrice = FindLastingPrice(StrawHat)->PriceId;
    // The price ids come from the tables, so the test keeps working when they are numbered anew.
    for (const auto& offer : ListOffers({})) {
      if (offer->ItemId == NewStudentSet) setPrice = offer->Prices[0]->PriceId;
    }
  }
  // The manager and the answer's type cannot be deduced from the arguments, so callers name them
  // through operator(). It returns just the status, where 0 means success.
  const auto ask = [&]<class Manager, class Response>(auto id, const auto& request) {
    return Ask<Response, Manager>(player, net::LobbyChannel, id, request)->Status();
  };
  const auto buy = [&](net::MetadataType type, int32_t itemId, int32_t priceId, int32_t amount) {
    net::PurchaseCashShopItemRequest request;
    request.ItemType = type;
    request.ItemId = itemId;
    request.PriceId = priceId;
    request.Amount = amount;
    return ask.operator()<net::DovelShop::Manager, net::PurchaseCashShopItemResponse>(
        net::DovelShop::MessageId::DovelShopPurchaseRequest, request);
  };
  const auto buyPack = [&](int32_t packId, int32_t ticketId) {
    net::PurchasePackRequest request;
    request.PackId = packId;
    request.TicketId = ticketId;
    return ask.operator()<net::DovelShop::Manager, net::PurchasePackResponse>(
        net::DovelShop::MessageId::DovelShopPurchasePackRequest, request);
  };
  // Takes any machine and any offer, also those that do not belong together, so that the table can
  // mix capsules and packs.
  const auto roll = [&](int32_t machineId, int32_t offerId) {
    net::GachaRollRequest request;
    request.PoolId = machineId;
    request.TicketId = offerId;
    return ask.operator()<net::Gacha::Manager, net::GachaRollResponse>(
        net::Gacha::MessageId::GachaRollRequest, request);
  };
  // The account has 5 pieces of chalk. Prices of 1 and 101 are outside the allowed range and 2 is
  // inside it; 6 pieces are too many, and 5 still work after the refusals because those took
  // nothing.
  const auto offer = [&](int32_t price, int32_t quantity) {
    net::MarketplaceCreatePostRequest request;
    request.ItemId = Chalk;
    request.ItemType = net::PostItemType::Item;
    request.Price = price;
    request.Quantity = quantity;
    return ask.operator()<net::Marketplace::Manager, net::MarketplaceCreatePostResponse>(
        net::Marketplace::MessageId::MarketplaceCreatePostRequest, request);
  };
  const auto buyOffer = [&](const char* postId, int32_t amount) {
    net::MarketplaceBuyRequest request;
    request.PostId = postId;
    request.Amount = amount;
    return ask.operator()<net::Marketplace::Manager, net::MarketplaceBuyResponse>(
        net::Marketplace::MessageId::MarketplaceBuyRequest, request);
  };
  const auto craft = [&](int32_t recipeId) {
    net::CraftItemRequest request;
    request.AlchemyId = recipeId;
    return ask.operator()<net::User::Manager, net::CraftItemResponse>(
        net::User::MessageId::DovelShopCraftRequest, request);
  };
  const auto forgetSkills = [&] {
    net::UserResetSkillRequest request;
    request.DepartmentId = 1;
    request.UserItemId = eraser;
    return ask.operator()<net::User::Manager, net::UserResetSkillResponse>(
        net::User::MessageId::UserResetSkillRequest, request);
  };
  const auto write = [&](const char* message, int32_t gift = 0) {
    net::SendMailRequest request;
    request.UserId = 7;
    request.Message = message;
    request.ItemUID = gift;
    // One piece if there is a gift, otherwise none.
    request.Quantity = gift != 0;
    return ask.operator()<net::MailBox::Manager, net::SendMailResponse>(
        net::MailBox::MessageId::SendMailRequest, request);
  };

  using enum net::MetadataType;
  struct Case {
    const char* What;
    int32_t Status, Expected;
  };
  // The requests are sent while this list is built, from top to bottom, and the loop merely
  // compares the results. The order is part of the test: a hat can be owned already only after the
  // row that buys it, and the own offer exists only after the row that makes it. New rows must
  // respect what earlier ones have used up.
  for (const Case& each : std::initializer_list<Case>{
           {"a hat", buy(Equipment, StrawHat, hatPrice, 1), 0},
           {"the same hat again", buy(Equipment, StrawHat, hatPrice, 1), Refusal::OwnedAlready},
           {"glasses at the hat's price", buy(Equipment, Glasses, hatPrice, 1),
            Refusal::OfferIsOver},
           {"no hat", buy(Equipment, StrawHat, hatPrice, 0), Refusal::BadAmount},
           {"an offer for newcomers", buy(Package, NewStudentSet, setPrice, 1), 0},
           {"the same offer again", buy(Package, NewStudentSet, setPrice, 1), Refusal::OfferIsOver},
           {"a card pack for a bag's ticket", buyPack(CardPack, BagTicket), Refusal::OfferIsOver},
           {"a capsule as a pack", buyPack(Machine, CapsuleTicket), Refusal::OfferIsOver},
           {"a capsule at a pack's price", roll(Machine, OneCardPack), Refusal::OfferIsOver},
           {"a pack as a capsule", roll(CardPack, OneCardPack), Refusal::OfferIsOver},
           {"an offer below the lowest price", offer(1, 1), CannotOffer},
           {"an offer above the highest price", offer(101, 1), CannotOffer},
           {"an offer of nothing", offer(2, 0), Refusal::BadAmount},
           {"an offer of more than there is", offer(2, 6), Refusal::NotEnough},
           {"an offer", offer(2, 5), 0},
           {"an own offer", buyOffer("1", 1), CannotBuy},
           {"a hair colour", craft(HairDye), 0},
           {"the same hair colour again", craft(HairDye), Refusal::OwnedAlready},
           {"an eraser without a skill to forget", forgetSkills(), NotUsable},
           {"a gift that must stay", write("", goldStar), NotAGift},
           {"the last letter for a full mailbox", write("Hello"), 0},
           {"one letter more", write("Hello?"), TooManyLetters},
       }) {
    EXPECT_EQ(each.Status, each.Expected) << each.What;
  }
}

TEST_F(GameServersTest, ReadWhatAnEarlierVersionHasSaved) {
  // The path is relative, so the tests have to run from the project's main folder. Working on a
  // copy keeps the saved files as they are for the next run.
  std::filesystem::copy("tests/peers/saved", m_Folder);
  // The second start reads the folder after the first one has worked with it, so an old file must
  // not be converted twice.
  for (int start = 1; start <= 2; ++start) {
    SCOPED_TRACE(start);
    Restart();
    Player& player = m_Players.emplace_back(*m_Servers, m_Network);
    ASSERT_EQ(Enter(player, SignIn(player, "phone")), 1);
    const engine::Application::Scope scope(m_Servers->Application());
    const Profile& ann = m_Servers->Lobby().Read(1);
    EXPECT_EQ(ann.Name, "Anna");
    EXPECT_EQ(ann.Coins, 5430);
    EXPECT_EQ(ann.Results.Survival, 14);
    EXPECT_THAT(ann.FriendRequests, ElementsAre(2));
    for (const int32_t item : {201, 202, 1108}) EXPECT_EQ(CountOf(ann, Goods("Item", item)), 1);
    const auto look = m_Servers->Lobby().Describe(1)->Appearance;
    EXPECT_EQ(std::pair(look->HairStyleId(), look->HairColorId()), std::pair(2304, 3));
    EXPECT_EQ(look->UniformId(), 2355);
  }
}

TEST_F(GameServersTest, ConfirmNothingThatTheyCannotSave) {
  Restart();
  Player& player = m_Players.emplace_back(*m_Servers, m_Network);
  EXPECT_EQ(Enter(player, SignIn(player, "phone")), 1);
  SetDiskFull(true);
  // A new device needs a new account, and an account that cannot be saved must not be confirmed.
  // It would be gone after a restart.
  EXPECT_EQ(SignIn(player, "tablet")->Status(), Refusal::CannotSave);
  EXPECT_TRUE(SignIn(player, "phone")->Success) << "nothing is to be saved";
  SetDiskFull(false);
  // The number is 2 and not 3, so the refused tablet has left no account behind.
  EXPECT_EQ(Enter(player, SignIn(player, "console")), 2);
}

TEST_F(GameServersTest, PayLaterWhatTheyCannotSave) {
  Restart();
  const engine::Application::Scope scope(m_Servers->Application());
  LobbyPeer& lobby = m_Servers->Lobby();
  SetDiskFull(true);
  // The gift is given in a later step. If the result cannot be saved, it is taken back and tried
  // again.
  lobby.Later(0, [&] { Give(lobby.ProfileOf(1), net::ZarnCurrency::Coin, 5); });
  Wait(3);
  EXPECT_EQ(lobby.Read(1).Coins, 0);
  SetDiskFull(false);
  Wait(3);
  // Exactly 5: the failed attempts must not add up.
  EXPECT_EQ(lobby.Read(1).Coins, 5);
}

TEST_F(GameServersTest, ChangeTwoAccountsTogetherOrNotAtAll) {
  Restart();
  // A pointer, because Restart below makes a new lobby.
  LobbyPeer* lobby = &m_Servers->Lobby();
  // Optional, so that it can be ended before Restart destroys the application it refers to.
  std::optional<engine::Application::Scope> scope(m_Servers->Application());
  int sent = 0;
  // Gives before it takes, so a lack of coins is noticed when account 2 already has them. Do then
  // has to undo that change, and to drop the call planned with Later as well. It returns 0 or the
  // reason for the refusal.
  const auto pay = [&](int32_t amount) {
    return lobby->Do([&] {
      lobby->Later(0, [&] { ++sent; });
      Give(lobby->ProfileOf(2), net::ZarnCurrency::Coin, amount);
      Take(lobby->ProfileOf(1), net::ZarnCurrency::Coin, amount);
    });
  };
  const auto balances = [&] { return std::pair(lobby->Read(1).Coins, lobby->Read(2).Coins); };
  lobby->ProfileOf(1).Coins = 100;
  EXPECT_EQ(pay(60), 0);
  Step();
  EXPECT_EQ(sent, 1);
  // Only 40 coins are left after the first payment.
  EXPECT_EQ(pay(60), Refusal::NotEnough);
  SetDiskFull(true);
  EXPECT_EQ(pay(10), Refusal::CannotSave);
  SetDiskFull(false);
  Step();
  // Still one: neither the refused payment nor the one that could not be saved has run its later
  // call.
  EXPECT_EQ(sent, 1);
  // 100 - 60 = 40 and 0 + 60 = 60, as if the two failed payments had never been tried.
  EXPECT_EQ(balances(), std::pair(40, 60));
  scope.reset();
  Restart();
  lobby = &m_Servers->Lobby();
  EXPECT_EQ(balances(), std::pair(40, 60));
}

TEST_F(GameServersTest, KeepLevelsOfTheSchoolPassWhenTheTablesChange) {
  Restart();
  {
    const engine::Application::Scope scope(m_Servers->Application());
    // Asking for the profile is enough to have an entry "1" in the file, which the cases below
    // edit.
    m_Servers->Lobby().ProfileOf(1);
    m_Servers->Lobby().GetBooks().Save();
  }
  nlohmann::json earlier = nlohmann::json::array();
  // Twenty levels from 0 to 190 points: level 1 at 0, level 16 at 150, level 17 at 160 and level
  // 20 at 190.
  for (int points = 0; points < 200; points += 10) earlier.push_back(points);
  // Progress is carried over by level. 150 points were level 16, now 42,000. 155 are halfway to
  // level 17, so 42,000 + 5,600 / 2 * 2 / 2 is not needed: half of the 5,600 between them gives
  // 44,800. 1000 is past the end and becomes level 20. Without a saved table the claims decide: a
  // claimed level 16 lifts 2600 points to 42,000, while a claim of level 1 changes nothing.
  struct Case {
    nlohmann::json Levels;
    int Before;
    std::vector<int> Claims;
    int After;
  };
  // Now, level 16 requires 42,000 points, level 17 47,600, and level 20 66,500.
  for (const auto& [levels, before, claims, after] :
       {Case{earlier, 150, {}, 42'000}, Case{earlier, 155, {}, 44'800},
        Case{earlier, 1000, {}, 66'500}, Case{nullptr, 2600, {1, 16}, 42'000},
        Case{nullptr, 2600, {1}, 2600}}) {
    const std::string file = m_Folder + "/books.json";
    auto books = nlohmann::json::parse(*engine::ReadWholeFile(file));
    // The servers have saved the present table, which would hide the change, so it makes way for
    // the earlier one or for none.
    books.erase("PassLevels");
    if (!levels.is_null()) books["PassLevels"]["0"]["Points"] = levels;
    books["Profiles"]["1"]["PassExp"] = before;
    books["Profiles"]["1"]["Pass"]["FreeClaims"] = claims;
    engine::ReplaceFile(file, books.dump());
    // The second start finds points that were converted already and must leave them alone.
    for (int start = 0; start < 2; ++start) {
      Restart();
      EXPECT_EQ(m_Servers->Lobby().Read(1).PassExp, after) << before;
      Step();
    }
  }
}

TEST_F(GameServersTest, LeaveTheFileOfANewerVersionAsItIs) {
  // Contains a field that this version does not know and would lose if it wrote the file again.
  const std::string text = R"({"Version": "99.0", "Profiles": {"1": {"Wings": 2}}})";
  engine::ReplaceFile(m_Folder + "/books.json", text);
  try {
    Restart();
    // Reached only if the servers start without complaint. FAIL leaves the test function at once.
    FAIL() << "it was accepted";
  } catch (const std::exception& error) {
    // Ends after "1.", so the test holds for each later 1.x version.
    EXPECT_THAT(error.what(), HasSubstr("was written by version 99.0, and this is version 1."));
  }
  EXPECT_EQ(engine::ReadWholeFile(m_Folder + "/books.json"), text);
}

TEST_F(GameServersTest, LeaveADamagedFileAsItIs) {
  for (const char* file : {"books.json", "profiles.json", "accounts.json"}) {
    // An empty file, a text that breaks off, valid JSON of the wrong kind, and a profile whose key
    // is not a number. Each is tried in all three files.
    for (const char* text : {"", "[{\"UserId\": 1", "7", "{\"Profiles\": {\"one\": {}}}"}) {
      const std::string path = m_Folder + "/" + file;
      engine::ReplaceFile(path, text);
      std::string message;
      try {
        // A temporary object, so the servers of the fixture keep running. If it starts despite the
        // damage, the message stays empty and the check for the path fails.
        GameServers(GameServersOptions{.Folder = m_Folder, .Network = m_Network});
      } catch (const std::exception& error) {
        message = error.what();
      }
      EXPECT_THAT(message, HasSubstr(path)) << text;
      EXPECT_EQ(engine::ReadWholeFile(path), text);
      // Otherwise this file would still be damaged when the next one is tested, and the error
      // could name the wrong one.
      std::filesystem::remove(path);
    }
  }
}

}  // namespace
}  // namespace peer

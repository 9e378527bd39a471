/*
 * Interrupts the game in many situations and checks that it finds its way back. Each scene brings
 * the players into one situation, a break then hits one phone or a server, and afterwards the
 * beliefs of each game are compared with the knowledge of the lobby. Then everyone goes to the
 * hall, the comparison is repeated there, and the players walk, shop and search for a match. A
 * scene runs its breaks one after another with the same phones, so each round has to end in the
 * hall with nothing left open.
 */
#include "../../peers/lobby/Achievements.h"
#include "../../peers/lobby/Characters.h"
#include "../../peers/lobby/CustomRooms.h"
#include "../../peers/lobby/Describe.h"
#include "../../peers/lobby/Matches.h"
#include "../../peers/lobby/Matchmaking.h"
#include "../../peers/lobby/Onboarding.h"
#include "../../peers/lobby/Parties.h"
#include "../../peers/lobby/Tables.h"
#include "../battleground/BattleTest.h"
#include "HallTest.h"
#include "data/cache/VornSessionLocalCache.h"
#include "data/tables/ProgressionTables.h"
#include "engine/ui/InputField.h"
#include "hall/features/AchievementFeature.h"
#include "social/party/OngoingMatch.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"

namespace hall {
namespace {

class BreaksTest;

// Happen gets the phone that is hit. EndsMatch marks breaks that no match survives, after which
// nobody is expected back on the battlefield.
struct Break {
  const char* Name;
  std::function<void(BreaksTest&, Phone&)> Happen;
  bool EndsMatch = false;
};

struct Scene {
  const char* Name;
  void (BreaksTest::*Enter)();
  // The names have to match those in AllBreaks letter for letter. A name without a counterpart is
  // skipped without a failure.
  std::vector<std::string> Breaks;  // those that can make a difference here
  bool HasParty = true;
  // In a match the players must come back to the battlefield after the break, and SlowDown presses
  // no buttons that lead home.
  bool IsMatch = false;
  bool HitsLeader = false;
};
// Googletest finds this by its name and signature and uses it to print the parameter, which
// otherwise would appear as raw bytes.
void PrintTo(const Scene& scene, std::ostream* out) {
  *out << scene.Name;
}

// What a game believes, or what the lobby knows.
struct Facts {
  std::pair<int32_t, std::set<int32_t>> Party;  // the leader and all members
  bool HasMatch = false;
  bool IsInRoom = false;  // a custom room
  // Empty outside the hall.
  std::set<int32_t> Present;         // who stands in the hall
  std::map<int32_t, int64_t> Goods;  // amounts by id of the currency or item
  std::map<int32_t, int32_t> Tasks;  // progress by id of the quest or achievement

  // One expression for comparing and printing all facts. A new field has to be added here too, or
  // a difference in it goes unnoticed. The tuple holds references, so the Facts must outlive it.
  auto All() const { return std::tie(Party, HasMatch, IsInRoom, Present, Goods, Tasks); }
};

// Breaks the connection in every scene. Afterwards each game must believe what the servers know,
// and the players go on. BREAKS=all tries every break in every scene, which takes some minutes.
class BreaksTest : public battleground::BattleTest, public testing::WithParamInterface<Scene> {
 public:
  static constexpr uint16_t LobbyPort = 7100;

  void StartLobby() {
    // New servers start with their defaults, so the settings of the test have to be applied again.
    StartServers();
    SetUpLobby();
  }
  static uint16_t MatchPort(Phone& phone) {
    phone.Use();
    return framework::ZarnCacheSystem::GetCacheLocal<data::VornSessionLocalCache>()
        ->Data.SessionPort;
  }
  // The lobby answers late while the player goes on.
  void SlowDown(Phone& phone, double seconds) {
    Lobby().Make({.Delay = seconds});
    // Requests made on the way home are slowed down as well. In a match the condition is false
    // throughout, so the phone just lets 20 seconds pass. The wait after it lets the last late
    // answers arrive before the delay is lifted.
    phone.WaitFor([&] { return !GetParam().IsMatch && GoesHome(phone); }, 20);
    phone.Wait(seconds);
    Lobby().Make({});
  }

  void EnterTitle() {
    ann.Start();
    ann.WaitFor([&] { return ann.CanTap("LogoutButton"); }, 600);
  }
  void EnterCreation() {
    BeNew();
    ann.Reach("Female");
    ann.Wait(2);
  }
  void EnterTutorial() {
    // Has to be set before EnterCreation, which passes it on to the lobby through BeNew and
    // SetUpLobby.
    m_HasTutorial = true;
    EnterCreation();
    NameCharacter();
    ann.Reach("SkipButton", 120);
  }
  void EnterPracticeRoom() {
    for (const char* each : {"PracticeRoomButton", "PracticeRoomChoice"}) m_Hit->Tap(each);
    m_Hit->Reach("SkillButtons/Attack");
  }
  void StayInHall() {}
  // Buys a pack of cards. The answer is still on its way.
  void Buy() {
    OpenShop(ann);
    for (const char* each : {"Toggles/Cards", "CardsPage/Pack"}) ann.Tap(each);
    ann.Reach("VornLayerDovelShop/ConfirmButton");
    // The delay begins only when the button is in reach, so that just the purchase is slow. Of its
    // 0.5 seconds 0.2 pass here, which leaves the break about 0.3 seconds before the answer.
    Lobby().Make({.Delay = 0.5});
    ann.Tap("VornLayerDovelShop/ConfirmButton");
    ann.Wait(0.2);
    Lobby().Make({});
  }
  void Search() {
    if (!ann.Shows("StartBtn")) ann.Tap("OpenBtn");
    ann.Tap("StartBtn");
    // Ann starts the search, but the phone that will be hit is the one watched. In a party that is
    // usually Bob's, which learns of the search through the lobby.
    Await(*m_Hit, "no search", [&] { return m_Hit->Shows("FindingMatchRoot"); });
  }
  void FindMatch() {
    // With no time to wait, a match is found at once. The long time is restored afterwards,
    // because GoOn later needs a search that goes on until it is cancelled.
    SetSearchTime(0);
    if (!ann.Shows("StartBtn")) ann.Tap("OpenBtn");
    ann.Tap("StartBtn");
    Await(*m_Hit, "no match is found", [&] { return m_Hit->Shows("StartingMatchRoot"); });
    SetSearchTime(LongSearch);
  }
  void EnterMatch() {
    FindMatch();
    for (Phone& phone : m_Phones) AwaitLanding(phone);
  }
  void EnterResult() {
    EnterMatch();
    // One strike per player is not taken to be enough: everyone is struck twice, and then each
    // phone has to reach the result.
    for (int blow = 0; blow < 2; ++blow) {
      for (Phone& phone : m_Phones) Strike(phone);
    }
    for (Phone& phone : m_Phones) phone.Reach("VornLayerResult/StepButton");
  }
  void EnterRoom() {
    ann.Use();
    social::CustomModeManager::I().CreateCustomRoom("chalk", false, net::GameMode(3, 2, 1, 1, 3));
    m_Hit->Reach("VornLayerCustomMode/CloseButton");
  }

 protected:
  static constexpr double LongSearch = 10'000;

  // Ann has entered already when this body runs, since members are initialized first.
  BreaksTest() { SetUpLobby(); }

  void SetUpLobby() {
    Lobby().Get<peer::Characters>().AsksNewcomers = m_HasNewcomers;
    Lobby().Get<peer::Onboarding>().TeachesNewcomers = m_HasTutorial;
    SetSearchTime(LongSearch);
    auto& matches = Lobby().Get<peer::Matches>();
    matches.CountdownTime = 4;
    // Keeps the match small: one bot at most and two emptied maps, so that little but the break
    // itself can change its course.
    matches.UseLauncher(BattleServers([](data::GameConfigModel& config) {
      config.MaxBotGenerate = 1;
      config.ParachuteDelayTime = 4;
      config.BehaviorIdleTime1 = 1000;
      for (const int32_t map : {1, 2}) EmptyMap(config, *data::FindRow<data::WorldMap>(map));
    }));
  }
  void SetSearchTime(double seconds) {
    auto& matchmaking = Lobby().Get<peer::Matchmaking>();
    matchmaking.SecondsToGather = matchmaking.SecondsAlone = seconds;
  }
  void BeNew() {
    // The game is stopped before the profile is replaced, so that it meets the lobby as a newcomer
    // from the first sign-in on. Whatever the old profile held is gone, including the tickets.
    ann.Kill();
    m_HasNewcomers = true;
    SetUpLobby();
    Lobby().ProfileOf(1) = peer::NewProfile(1);
    ann.Start();
    ann.SignIn();
  }

  void NameCharacter() {
    ann.Find("InputfieldName")->GetComponent<engine::InputField>()->SetText("Annie");
    ann.Tap("That's me!");
  }

  // The lobby's side of the comparison. BeliefOf collects the same facts from the game, and both
  // have to leave out the same ones: outside the hall, people, goods and tasks stay empty.
  Facts KnownAbout(int32_t userId, bool isInHall) {
    Facts facts;
    if (const peer::Party* party = Lobby().Get<peer::Parties>().Find(userId))
      facts.Party = {party->OwnerId(), {party->Members.begin(), party->Members.end()}};
    facts.HasMatch = Lobby().Get<peer::Matches>().IsPlaying(userId);
    facts.IsInRoom = Lobby().Get<peer::CustomRooms>().IsInRoom(userId);
    if (!isInHall) return facts;
    for (const auto& [otherId, player] : Lobby().Players()) {
      if (player.IsInHall) facts.Present.insert(otherId);
    }
    const peer::Profile& profile = Lobby().Read(userId);
    for (const auto& money : peer::DescribeBalances(profile))
      facts.Goods[int32_t(money->CurrencyId)] = money->Amount;
    for (const auto type :
         {net::InventoryType::Fashion, net::InventoryType::Card, net::InventoryType::LootBox,
          net::InventoryType::Material, net::InventoryType::Utility}) {
      const auto inventory = peer::DescribeInventory(profile, type);
      // Currencies and items share one map. An item can lie in several stacks, so their amounts
      // are added up.
      for (const auto& item : inventory->BackpackItemList)
        facts.Goods[item->ItemId] += item->Amount;
    }
    // The lobby counts on for the next task of a chain.
    for (const auto& task : Lobby().GetBooks().All<peer::Tasks>().at(userId).All) {
      const int32_t goal = peer::FindRow<data::Achievement>(task.AchievementId)->ConditionAmount;
      // The game shows no more than the goal, while the lobby counts on. With a goal of 10 and 40
      // counted, both sides are compared at 10.
      facts.Tasks[task.AchievementId] = std::min(task.Progress, goal);
    }
    return facts;
  }
  static Facts BeliefOf(Phone& phone, bool isInHall) {
    // The managers below are global instances, so the phone has to be chosen before they are read.
    phone.Use();
    Facts facts;
    const data::VornPartySetupCache& party = social::PartySetupManager::I().PartyCache();
    if (party.IsInParty()) {
      facts.Party = {party.OwnerId, {party.SelfData->UserId}};
      // The game keeps the player apart from the rest of the team, whereas the lobby lists all
      // members together. Both are joined here so that the sets can match.
      for (const auto& member : party.TeamDataList) facts.Party.second.insert(member->UserId);
    }
    facts.HasMatch = social::OngoingMatch::Exists();
    facts.IsInRoom = social::CustomModeManager::I().IsInCustomRoom();
    if (!isInHall) return facts;
    for (const auto& [otherId, avatar] : data::UserCache()->ActorDict)
      facts.Present.insert(otherId);
    facts.Goods = phone.Riches();
    const auto& book = phone.GetHall().Get<AchievementFeature>().Manager();
    for (const auto& records : {book.UserQuests, book.UserAchievements}) {
      for (const auto& task : records) facts.Tasks[task->AchievementId] = task->Progress;
    }
    return facts;
  }
  void ExpectAgreement(const char* when) {
    // Ids follow the order in which the phones entered: Ann is 1 and Bob is 2.
    for (int32_t userId = 0; Phone & phone : m_Phones) {
      ++userId;
      Facts known, belief;
      bool isHere = false;
      // Both sides are read anew on each try, since news may still be on its way. If they don't
      // agree in time, the checks below print the last state of each.
      phone.WaitFor([&] {
        const bool isInHall = phone.IsInHall();
        isHere = Lobby().Find(userId) != nullptr;
        known = KnownAbout(userId, isInHall);
        belief = BeliefOf(phone, isInHall);
        return isHere && belief.All() == known.All();
      });
      SCOPED_TRACE(engine::Format("player {0}, {1}\n{2}", userId, when, phone.Log));
      EXPECT_TRUE(isHere);
      EXPECT_EQ(belief.All(), known.All());
    }
  }

  // Presses whatever leads to the hall. Returns true there.
  bool GoesHome(Phone& phone) {
    // The order is a ranking, as only the first button that can be tapped is pressed.
    // Confirmations stand before the buttons that ask for them: with "SkipButton" ahead of its
    // panel, the question would not get its answer.
    static const std::vector<std::string> ways = {"VornLayerErrorPanel/AcceptButton",
                                                  "ConfirmSkipPanel/ConfirmButton",
                                                  "VornLayerConfirmPopup/ConfirmButton",
                                                  "SkipButton",
                                                  "CommunityHallButton",
                                                  "VornLayerResult/ExitButton",
                                                  "QuitGameButton",
                                                  "MenuButton",
                                                  "VornLayerLevelUp/CollectBtn",
                                                  "VornLayerCustomMode/AgreeButton",
                                                  "VornLayerCustomMode/ExitButton",
                                                  "VornLayerCustomMode/DeleteButton",
                                                  "VornLayerOpenPack/CloseButton",
                                                  "VornLayerOpenPack/OpenAllButton",
                                                  "VornLayerDovelShop/CloseButton",
                                                  "CancelBtn",
                                                  "VornLayerPartyCommunityHall/BackButton",
                                                  "Touch2StartButton"};
    // During the tour of the hall the submenu may be blocked, so being in the hall is enough while
    // there is a tutorial.
    if (phone.IsInHall() && (m_HasTutorial || phone.CanTap("SubMenuButton"))) return true;
    if (phone.CanTap("InputfieldName")) NameCharacter();
    const auto way =
        std::ranges::find_if(ways, [&](const auto& each) { return phone.CanTap(each); });
    if (way == ways.end()) return false;
    phone.TapAt(MiddleOf(*phone.Find(*way)));
    phone.Wait(0.5);
    // One step for each call. False means that the caller has to try again, also after a
    // successful tap.
    return false;
  }
  void ComeHome(Phone& phone) {
    // The second round closes what has popped up during the wait, such as the screen for a new
    // level.
    for (int i = 0; i < 2; ++i) {
      if (!phone.WaitFor([&] { return GoesHome(phone); }, 300)) phone.Reach("SubMenuButton", 0);
      phone.Wait(1);  // a new level is only shown now
    }
  }
  // The tour of the hall begins after the tutorial. It allows only what it explains.
  void EndTour() {
    // The tour is ended by switching the tutorial off in the lobby and starting the game again, so
    // that GoOn can use all the buttons.
    m_HasTutorial = false;
    SetUpLobby();
    ann.Start();
    ann.SignIn();
    ann.AwaitHall();
  }
  static void OpenShop(Phone& phone) {
    if (!phone.CanTap("ShopButton")) phone.Tap("SubMenuButton");
    phone.Tap("ShopButton");
  }
  // Everybody walks and looks into the shop. The leader starts a search.
  void GoOn() {
    for (Phone& phone : m_Phones) {
      phone.Use();
      const engine::Vector3 start = battle::LocalCharacter()->Position();
      // Walks towards the middle, to the left from a positive x and to the right otherwise, so
      // that a wall doesn't stop the player.
      phone.Drag("ControllerBackground", {start.x > 0 ? -80.F : 80.F, 0}, 0.6);
      EXPECT_GT((battle::LocalCharacter()->Position() - start).Length(), 0.5);
      OpenShop(phone);
      phone.Tap("VornLayerDovelShop/CloseButton");
    }
    const peer::Party* party = Lobby().Get<peer::Parties>().Find(1);
    // The leadership may have passed on during the break. Without a party each player is alone,
    // and Ann does the searching.
    Phone& leader = party == nullptr || party->OwnerId() == 1 ? ann : m_Phones.back();
    leader.Tap("OpenBtn");
    leader.Tap("StartBtn");
    for (Phone& phone : m_Phones) {
      // The whole party has to see the search, but a player outside of one must not. For such a
      // player the full 2 seconds pass before the answer is false.
      const bool isMeant = &phone == &leader || party != nullptr;
      EXPECT_EQ(phone.WaitFor([&] { return phone.Shows("FindingMatchRoot"); }, 2), isMeant);
    }
    leader.Tap("CancelBtn");
    for (Phone& phone : m_Phones) ComeHome(phone);
  }

  bool m_HasNewcomers = false;
  bool m_HasTutorial = false;
  // The comma puts the tickets into the profile before Ann enters, so she signs in with them.
  Phone& ann = (Lobby().ProfileOf(1).Tickets = 100, Enter());
  // Declared after ann, because members are initialized in this order and the pointer needs the
  // reference to be set.
  Phone* m_Hit = &ann;
};

enum class Line { All, Lobby, Match };
Break Silence(const char* name, double seconds, Line line = Line::All) {
  // Captures by value, since the function runs long after Silence has returned. Port 0 stands for
  // all connections. The port is determined before the plug is pulled and used again to put it
  // back, so both calls concern the same line.
  return {name, [=](BreaksTest& test, Phone& phone) {
            const uint16_t port = line == Line::All     ? 0
                                  : line == Line::Lobby ? BreaksTest::LobbyPort
                                                        : test.MatchPort(phone);
            phone.SetPlugged(false, port);
            phone.Wait(seconds);
            phone.SetPlugged(true, port);
          }};
}

Break Slowness(const char* name, double seconds) {
  return {name, [=](BreaksTest& test, Phone& phone) { test.SlowDown(phone, seconds); }};
}

// All the breaks a scene can name. They run in this order, whatever the order in the scene.
const Break AllBreaks[] = {
    Silence("3 s", 3),
    Silence("12 s", 12),
    Silence("20 s", 20),
    Silence("45 s", 45),
    Silence("120 s", 120),
    Silence("lobby 12 s", 12, Line::Lobby),
    Silence("lobby 45 s", 45, Line::Lobby),
    Silence("match 12 s", 12, Line::Match),
    Silence("match 45 s", 45, Line::Match),
    {"sleep", [](BreaksTest&, Phone& phone) { phone.Sleep(600); }},
    {"killed",
     [](BreaksTest&, Phone& phone) {
       phone.Start();
       phone.SignIn();
     }},
    Slowness("answers after 9 s", 9),
    Slowness("answers after 11 s", 11),
    {"lobby restarts", [](BreaksTest& test, Phone&) { test.StartLobby(); }, true},
    {"match dies", [](BreaksTest& test, Phone&) { test.CrashBattleServers(); }, true},
};

TEST_P(BreaksTest, LeavesNobodyBehind) {
  const Scene& scene = GetParam();
  // Unset, each scene runs its own list. "all" runs everything, and the name of a break runs that
  // one in every scene.
  const char* choice = std::getenv("BREAKS");
  if (scene.HasParty) {
    Phone& bob = Enter();
    // Usually the second player is hit, so that the leader has to cope with a missing member.
    // HitsLeader turns this round.
    if (!scene.HitsLeader) m_Hit = &bob;
  }
  m_Frame = 0.1;
  for (const Break& each : AllBreaks) {
    const bool isWanted = choice != nullptr
                              ? choice == std::string("all") || choice == std::string(each.Name)
                              : std::ranges::count(scene.Breaks, each.Name) > 0;
    if (!isWanted) continue;
    SCOPED_TRACE(engine::Format("{0}, {1}", scene.Name, each.Name));
    // An earlier break may have dissolved the party, so it is formed again before the next scene
    // begins.
    if (scene.HasParty && Lobby().Get<peer::Parties>().Find(1) == nullptr)
      HallTest::FormParty(ann, m_Phones.back());
    (this->*scene.Enter)();
    each.Happen(*this, *m_Hit);
    // Compared twice: first wherever the break has left the players, then in the hall, where
    // goods, tasks and the people around count as well.
    ExpectAgreement("afterwards");
    if (scene.IsMatch && !each.EndsMatch) {
      for (Phone& phone : m_Phones) AwaitLanding(phone);
    }
    for (Phone& phone : m_Phones) ComeHome(phone);
    ExpectAgreement("in the hall");
    if (m_HasTutorial) EndTour();
    GoOn();
  }
}

// The name serves as suite name and as Scene::Name. The other arguments fill the remaining fields
// in order, so a first bool is HasParty, then come IsMatch and HitsLeader. Commas inside the
// braces of Names would split a normal macro argument, but __VA_ARGS__ joins them again.
#define IN(name, ...) \
  INSTANTIATE_TEST_SUITE_P(name, BreaksTest, testing::Values(Scene{#name, __VA_ARGS__}))
using Names = std::vector<std::string>;
IN(Title, &BreaksTest::EnterTitle, Names{"45 s"}, false);
IN(Creation, &BreaksTest::EnterCreation, Names{"12 s", "killed"}, false);
IN(Tutorial, &BreaksTest::EnterTutorial, Names{"45 s", "answers after 11 s"}, false);
IN(Practice, &BreaksTest::EnterPracticeRoom, Names{"12 s", "answers after 11 s"});
IN(Hall, &BreaksTest::StayInHall, Names{"120 s", "sleep", "lobby restarts"}, false);
IN(Shop, &BreaksTest::Buy, Names{"3 s", "12 s", "answers after 11 s"}, false);
IN(Party, &BreaksTest::StayInHall, Names{"12 s", "45 s", "killed", "lobby restarts"});
IN(Leader, &BreaksTest::StayInHall, Names{"12 s", "45 s", "killed"}, true, false, true);
IN(Searching, &BreaksTest::Search, Names{"12 s", "killed", "lobby restarts"});
IN(Found, &BreaksTest::FindMatch, Names{"12 s", "45 s", "killed", "match dies"}, true, true);
IN(Match, &BreaksTest::EnterMatch,
   Names{"lobby 12 s", "match 12 s", "120 s", "match dies", "lobby restarts"}, true, true);
// The match is over here, so IsMatch stays false and nobody waits for a landing.
IN(Result, &BreaksTest::EnterResult, Names{"20 s", "answers after 11 s"});
IN(Room, &BreaksTest::EnterRoom, Names{"12 s", "45 s", "killed"});

}  // namespace
}  // namespace hall

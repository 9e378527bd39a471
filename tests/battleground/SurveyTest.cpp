/*
 * Plays matches on five phones and compares what each of them believes with what the server knows.
 * Try resets the characters, runs an event before, during or after a break in Ann's play, gives
 * the phones time to catch up and collects the differences that last. Facts are read from the
 * server and from the phones by the same functions, whose global accessors answer for the world
 * that was selected last. Calls of Server() and IdOf() therefore have to come before the lookups
 * that depend on them.
 */
#include <array>
#include <cstdlib>
#include <iostream>

#include "BattleTest.h"
#include "Facts.h"
#include "battle/actors/combat/Push.h"
#include "battle/world/hiding/HidingArea.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/Managers.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "ui/hud/party/ObserverPlayer.h"
#include "ui/widgets/buttons/InteractiveSkillComboButton.h"

namespace battleground {
namespace {

using engine::TouchPhase;
using engine::Vector2;
using engine::Vector3;
using net::EquipmentSubType;
using net::ItemGroupType;

constexpr Vector2 Home{120, 120};
// This is 60 units from Home, where the others are placed, and the break that takes Ann out of
// sight relies on that distance.
constexpr Vector2 FarAway{60, 120};
constexpr Vector2 SpeedPlate{176.5, 135}, Mud{88, 58};
constexpr int32_t GymShirt = 2001, Hat = 2051, Bow = 120, Milk = 1001, SportsDrink = 1005,
                  ChalkDust = 1009, Coffee = 1013;
constexpr double SecondsToAgree = 5;
constexpr size_t BreakCount = 5;
constexpr net::MemoryNetwork::Conditions BadLine{.Delay = 0.05, .Jitter = 0.1, .Loss = 0.03};

// A missing variable counts like any value other than "all" and gives the short run.
bool IsComplete() {
  const char* mode = std::getenv("AGREEMENT");
  return mode != nullptr && std::string(mode) == "all";
}

// Lets everything that can happen to a character happen during everything that can interrupt a
// phone, and compares what the phones believe with what the battle server knows. By default, the
// phone only loses its connection, on a bad line. With AGREEMENT=all in the environment, all
// combinations are tried. Meanwhile, an observer changes from one party to the other, and has to
// see the same as the player whom he watches then.
class SurveyTest : public BattleTest {
 protected:
  // It happens to Ann, whose phone is interrupted, to her friend Cid and to her enemy Bob.
  struct Event {
    const char* Name;
    std::function<void(Phone&)> Begin;
    // Either function may be empty, which Try checks before it calls them. An event without an End
    // is over at once or leaves its effect in place.
    std::function<void(Phone&)> End;
  };
  struct Break {
    const char* Name;
    // Both functions are called without a check, so even the break that does nothing has to
    // provide them.
    std::function<void()> Begin;
    std::function<void()> End;
  };
  // When the event begins and ends.
  enum Phase { Before, During, AtTheEnd, After };
  struct Moment {
    const char* Name;
    // Before precedes the break and During follows its beginning. AtTheEnd comes 1.5 seconds
    // later, when the break still lasts, and After follows its end. Begin must not be a later
    // phase than End, or the event would end before it has begun.
    Phase Begin, End;
  };

  battle::CombatSystem& Rules() {
    // Called for its effect: it selects the server's world, so that I() returns the server's
    // system and not that of a phone.
    Server();
    return battle::CombatSystem::I();
  }
  // Moves the character by the rules, so that everybody who sees it is told.
  void Warp(Phone& phone, Vector2 place) {
    battle::VornActorCharacter& actor = OnServer(phone);
    const Vector3 point(place.x, 0, place.y);
    // PerformPush tells the phones and WarpTo moves the server's own character, so both have to
    // get the same point.
    Rules().PerformPush(&actor, {.TargetPosition = point, .Direction = point - actor.Position()});
    actor.WarpTo(point, {.TowardsActor = true});
  }
  void Push(Phone& phone, Vector3 direction) {
    battle::VornActorCharacter& actor = OnServer(phone);
    // The speed of 6 and the duration of 0.6 appear in both calls and have to stay equal, or the
    // test itself would make the phones and the server disagree about the place.
    Rules().PerformPush(&actor, {.Direction = direction, .Speed = 6, .Duration = 0.6F});
    actor.PushTo(direction, 6, 0.6F, false);
  }
  void Damage(Phone& phone, int32_t amount, bool isHeal = false) {
    // Immunity is ignored, so that a state left by a skill or an earlier event cannot swallow the
    // damage that the event is about.
    Rules().PerformApplyDamage(
        &OnServer(phone),
        {.Net = amount, .IsHeal = isHeal, .SkillId = 501, .IsIgnoreImmune = true});
  }
  void Rescue(Phone& phone) {
    battle::VornActorCharacter& actor = OnServer(phone);
    // One who stands is left alone, which lets Reset call this for everybody.
    if (!actor.GetIsIncapacitated()) return;
    actor.ApplyRescue(nullptr, 0);
    net::FinishRescueBroadcast record;
    // ApplyRescue is called on the character directly, so the news is sent by hand. Nobody helped,
    // hence the character is named as his own rescuer.
    record.RescuerUid = record.TargetUid = actor.UID();
    net::ManagerOf<net::Gameplay::ServerManager>()->BroadcastData(
        net::Gameplay::MessageId::FinishRescueBroadcast, {}, record);
  }
  void Hand(Phone& phone, int32_t itemId, ItemGroupType group, int32_t quantity = 1) {
    const int32_t userId = IdOf(phone);
    Server().Items.GeneratePickupItemRequest(
        {net::InventorySource::Backpack, 0, itemId, group, quantity, 0}, userId);
  }
  // One of the bushes that can be seen from the middle. Everybody has another one.
  Vector2 BushOf(Phone& phone) {
    // The id is asked of the phone first, because Server() then turns to the server's world, in
    // which the bushes are searched.
    const int32_t userId = IdOf(phone);
    Server();
    // The map sorts the bushes by their distance from the middle. Player 1 gets the second
    // nearest, player 2 the third and so on, so there have to be more bushes than the highest id.
    // Two at the same distance would share one entry.
    std::map<float, Vector2> bushes;
    for (const auto& bush : engine::FindAll<battle::HidingArea>()) {
      const Vector2 place = bush->GetObject().Position().XZ();
      bushes[(place - Home).Length()] = place;
    }
    return std::next(bushes.begin(), userId)->second;
  }
  void KnockDown(Phone& phone) {
    // Cid is in Ann's party, so he stays on his feet while she is down. Bob can fall as well,
    // because his mate Dan has no part in the events.
    if (&phone != &cid) Damage(phone, 100'000);  // a party in which nobody stands has lost
    phone.Wait(0.3);
  }
  // Takes away what earlier events have given, because it cannot happen twice.
  void Reset(Phone& phone) {
    const int32_t userId = IdOf(phone);
    battle::VornActorCharacter& actor = OnServer(phone);
    Rescue(phone);
    battle::server::ServerMatch& match = Server();
    const battle::server::Player player = match.Users.Find(userId).value();
    for (const auto place :
         {EquipmentSubType::Weapon, EquipmentSubType::UpperBody, EquipmentSubType::Special}) {
      match.Items.Unequip(player, place, battle::Carrier::Leaving::Sold, false);
    }
    // This is a copy, because Drop changes the list while the loop walks through the stacks.
    const auto backpack = player.Detail->Inventory->BackpackList.Items();
    for (const auto& stack : backpack) match.Items.Drop(player, stack, 0, false);
    Damage(phone, 100'000, true);
    actor.ActorStatistics().KnockdownDamageValue = 0;  // nobody bleeds to death
  }
  void Touch(Phone& phone, int finger, TouchPhase phase, Vector2 point) {
    // Selects the phone whose input gets the touch. A finger that has begun stays down until Ended
    // is fed, so an event can hold a button during a whole break.
    phone.Use();
    engine::Input::Current().FeedTouch(finger, phase, point);
    phone.Wait(0.04);
  }

  // The first event does nothing, so its rows show what the break alone causes. The names become
  // part of the printed rows.
  const std::vector<Event> m_Events{
      {"nothing", {}, {}},
      {"a push",
       [this](Phone& who) {
         Push(who, {0, 0, 1});
         who.Wait(0.2);
       },
       {}},
      {"a charged skill",
       [this](Phone& who) {
         // The point found on Dan's phone is used on the others, so the phones have to share one
         // layout. It is kept for the End function, which must lift the finger at the same place.
         m_Button = dan.Reach("Skill3");
         Touch(who, 0, TouchPhase::Began, m_Button);
         who.Wait(0.4);
       },
       [this](Phone& who) { Touch(who, 0, TouchPhase::Ended, m_Button); }},
      {"a used skill and a coffee",
       [this](Phone& who) {
         who.DragFrom(dan.Reach("Skill2"), {}, 0.1);
         who.Wait(0.3);
         Rules().ApplyItem(Coffee, &OnServer(who), {}, 0);
       },
       {}},
      {"walking",
       [this](Phone& who) {
         m_Button = dan.Reach("ControllerBackground");
         Touch(who, 0, TouchPhase::Began, m_Button);
         Touch(who, 0, TouchPhase::Moved, m_Button + Vector2(0, 80));
         who.Wait(0.3);
       },
       [this](Phone& who) { Touch(who, 0, TouchPhase::Ended, m_Button); }},
      {"a wound", [this](Phone& who) { Damage(who, 150); }, {}},
      {"experience",
       [this](Phone& who) { Rules().PerformApplyExperience(&OnServer(who), 30); },
       {}},
      {"levels", [this](Phone& who) { Rules().PerformApplyExperience(&OnServer(who), 400); }, {}},
      {"another weapon while nobody sees it",
       [this](Phone& who) {
         Rules().ApplyItem(ChalkDust, &OnServer(who), {}, 0);
         // The first item needs time to take effect, since the weapon has to change while the
         // character is hidden.
         who.Wait(0.3);
         Hand(who, Bow, ItemGroupType::Weapon);
       },
       {}},
      {"clothes", [this](Phone& who) { Hand(who, GymShirt, ItemGroupType::Equipment); }, {}},
      {"things",
       [this](Phone& who) {
         Hand(who, Milk, ItemGroupType::Item, 3);
         Hand(who, 1, ItemGroupType::Currency, 25);
       },
       {}},
      {"a drink",
       [this](Phone& who) { Rules().ApplyItem(SportsDrink, &OnServer(who), {}, 0); },
       {}},
      {"a speed plate", [this](Phone& who) { Warp(who, SpeedPlate); },
       [this](Phone& who) { Warp(who, Mud); }},
      {"mud", [this](Phone& who) { Warp(who, Mud); }, {}},
      {"a bush", [this](Phone& who) { Warp(who, BushOf(who)); }, {}},
      {"a visit to a bush", [this](Phone& who) { Warp(who, BushOf(who)); },
       [this](Phone& who) { Warp(who, Home); }},
      {"a relic", [this](Phone& who) { Hand(who, Hat, ItemGroupType::Equipment); }, {}},
      {"a relic and a push",
       [this](Phone& who) {
         Hand(who, Hat, ItemGroupType::Equipment);
         who.Wait(0.3);
         Push(who, {-1, 0, 0});
         who.Wait(0.2);
       },
       {}},
      {"a knock-down", [this](Phone& who) { KnockDown(who); }, {}},
      {"a knock-down and a rescue", [this](Phone& who) { KnockDown(who); },
       [this](Phone& who) { Rescue(who); }},
  };

  const std::vector<Moment> m_Moments{
      {"begins before and ends during", Before, During},
      {"happens during", During, During},
      {"begins before and ends after", Before, After},
      {"begins during and ends after", AtTheEnd, After},
  };

  // The test parameter is an index into this array, and the short run uses just the first entry,
  // so the order matters.
  const std::array<Break, BreakCount> m_Breaks{{
      {"a lost connection",
       [this] {
         // Waits until the phone itself has noticed the loss, so that what follows happens while
         // it shows the reconnect layer. The six silent seconds below do without this wait.
         ann.SetPlugged(false);
         Await(ann, "the loss is not noticed", [&] { return ann.Shows("VornLayerReconnect"); });
       },
       [this] {
         ann.SetPlugged(true);
         Await(ann, "no way back", [&] { return !ann.Shows("VornLayerReconnect"); });
       }},
      {"six silent seconds", [this] { ann.SetPlugged(false); },
       [this] {
         ann.Wait(6);
         ann.SetPlugged(true);
       }},
      {"a restart", [this] { ann.SetPlugged(false); },
       [this] {
         ann.Start();
         ann.SignIn();
         Await(ann, "the match is not found", [&] { return ann.Shows("SkillButtons/Attack"); });
       }},
      {"a walk out of sight", [this] { Warp(ann, FarAway); }, [this] { Warp(ann, Home); }},
      {"no break", [] {}, [] {}},
  }};

  void Watch(Phone& player) {
    const int32_t userId = IdOf(player);
    Tap<ui::ObserverPlayer>(eva, [&](auto& row) { return row.UserId == userId; });
  }
  // The player whose view the phone shows.
  static int32_t ViewpointOf(Phone& phone) {
    // The id is asked even when it is not returned, because the call also selects this phone, for
    // which IsObserving and UserCache then answer.
    const int32_t userId = IdOf(phone);
    return battle::IsObserving() ? data::UserCache()->CurrentObserverId : userId;
  }

  // Everything on which the phones differ from the server, as "phone 1 about 2: speed (3 instead
  // of 4)".
  std::set<std::string> Disagreements() {
    // These hold the server's side by user id: what others can see of a character, what concerns
    // its own player, what he carries and what the observer's rows show. They are filled before
    // the loop over the phones, which selects other worlds.
    std::map<int32_t, Facts> truths, ownTruths, stocks, rows;
    std::set<std::pair<int32_t, int32_t>> seen;  // viewer and character
    Server();
    const data::VornUserCache& cache = *data::UserCache();
    for (const auto& [userId, entry] : cache.ActorDict) {
      battle::VornActorCharacter& actor = *battle::FindCharacter(userId);
      truths[userId] = FactsOf(actor);
      ownTruths[userId] = OwnFactsOf(actor);
      const net::InventoryData& inventory = *actor.UserDetail->Inventory;
      Facts& stock = stocks[userId];
      AddStacks(stock, "backpack", inventory.BackpackList);
      stock["money"] = {double(inventory.Currency)};
      stock["places in the backpack"] = {double(inventory.BackpackUnlockCapacity)};
      rows[userId] = {{"row: money", stock["money"]},
                      {"row: is down", {double(actor.GetIsIncapacitated())}}};
      for (const auto& [viewerId, viewer] : cache.ActorDict) {
        if (framework::ZarnFramework::GetSystem<battle::VornMapSystem>()->IsUserSeenBy(userId,
                                                                                       viewerId))
          seen.emplace(viewerId, userId);
      }
    }

    std::set<std::string> all;
    for (Phone& phone : m_Phones) {
      const int32_t phoneId = IdOf(phone);
      // For Eva this is the player whom she watches, so her phone is measured by what that player
      // can see.
      const int32_t viewerId = ViewpointOf(phone);
      const auto compare = [&](int32_t userId, const Facts& belief, const Facts& truth) {
        for (const std::string& difference : Differences(belief, truth))
          all.insert(engine::Format("phone {0} about {1}: {2}", phoneId, userId, difference));
      };
      for (const auto& [userId, truth] : truths) {
        const battle::CharacterRef shown = battle::FindCharacter(userId);
        const bool isSeen = seen.contains({viewerId, userId});
        // This works in both directions: a character who is shown but not seen counts as a
        // difference, just like one who is seen but missing.
        compare(userId, {{"is shown", {double(shown && shown->IsActiveInScene())}}},
                {{"is shown", {double(isSeen)}}});
        // The details count only if the character is both shown and seen. The values of a hidden
        // one may be old, which is no disagreement.
        if (shown && isSeen) compare(userId, FactsOf(*shown), truth);
      }
      Facts own = OwnFactsOf(Self(phone));
      if (&phone == &eva) {
        compare(viewerId, own, ownTruths[viewerId]);
        for (const auto& row :
             phone.Find("VornLayerObserver")->GetComponentsInChildren<ui::ObserverPlayer>()) {
          compare(
              row->UserId,
              {{"row: money", {double(row->Gold)}}, {"row: is down", {double(row->IsKnockdown())}}},
              rows[row->UserId]);
        }
        continue;
      }
      const battle::client::OwnInventory& inventory = Inventory(phone);
      Facts stock;
      AddStacks(stock, "backpack", inventory.BackpackItemList);
      stock["money"] = {double(inventory.Money())};
      stock["places in the backpack"] = {double(inventory.Capacity())};
      compare(viewerId, stock, stocks[viewerId]);
      for (const char* name : {"1", "2", "3"}) {
        const auto button = phone.Find(std::string("Skill") + name);
        // Without the button, own keeps what OwnFactsOf has filled in.
        if (!button) continue;
        const auto& charges = button->GetComponent<ui::InteractiveSkillComboButton>()->Charges();
        // A skill with a charge left is ready in 0 seconds, even if the button still waits for the
        // next charge. With no charge and a wait of 3, the value is 3.
        own[std::string("skill ") + name + " is ready in"] = {
            charges.Current > 0 ? 0 : charges.Wait, 0.6};
      }
      compare(viewerId, own, ownTruths[viewerId]);
    }
    return all;
  }
  // The text without the values.
  static std::string NameOf(const std::string& disagreement) {
    // Turns "phone 1 about 2: speed (3 instead of 4)" into "phone 1 about 2: speed". A text
    // without a bracket stays whole, as substr then takes everything.
    return disagreement.substr(0, disagreement.find(" ("));
  }
  // Those that do not pass by themselves.
  std::set<std::string> LastingDisagreements() {
    const std::set<std::string> first = Disagreements();
    if (first.empty()) return {};
    std::set<std::string> names, lasting;
    for (const std::string& text : first) names.insert(NameOf(text));
    ann.Wait(0.5);
    for (const std::string& text : Disagreements()) {
      // Names are compared instead of whole texts, because a wrong value can change in the
      // meantime. "speed (3 instead of 4)" followed by "speed (3 instead of 5)" still lasts, and
      // the later text is returned.
      if (names.contains(NameOf(text))) lasting.insert(text);
    }
    return lasting;
  }

  void Try(const Event& event, const Moment& moment, const Break& pause) {
    for (Phone* phone : {&ann, &bob, &cid, &dan}) Reset(*phone);
    Place(ann, Home.x, Home.y);
    Place(bob, Home.x + 2, Home.y);
    Place(cid, Home.x, Home.y - 2);
    Place(dan, Home.x + 2, Home.y - 2);
    // All three characters begin before any of them ends, so a phase that does both still has the
    // events overlap.
    const auto pass = [&](Phase phase) {
      for (Phone* who : {&ann, &bob, &cid}) {
        if (event.Begin && moment.Begin == phase) event.Begin(*who);
      }
      for (Phone* who : {&ann, &bob, &cid}) {
        if (event.End && moment.End == phase) event.End(*who);
      }
    };
    Watch(dan);
    pass(Before);
    pause.Begin();
    pass(During);
    // Gives the event time to take effect while the break lasts, before the last phase within it.
    ann.Wait(1.5);
    pass(AtTheEnd);
    pause.End();
    pass(After);
    // Eva changes from Bob's party to Ann's before the wait, so that her phone has the same 5
    // seconds to learn about the other party.
    Watch(ann);
    ann.Wait(SecondsToAgree);
    std::set<std::string> left = LastingDisagreements();
    // What was wrong before belongs to an earlier row.
    const std::set<std::string> known = std::exchange(m_Known, {});
    // Has to come before the erasing below, so that known differences are remembered too.
    // Otherwise one that lasts for three rows would be reported in the first, forgotten in the
    // second and reported again in the third.
    for (const std::string& each : left) m_Known.insert(NameOf(each));
    std::erase_if(left, [&](const std::string& each) { return known.contains(NameOf(each)); });
    const std::string row = std::string(event.Name) + " " + moment.Name + " " + pause.Name;
    std::cout << (left.empty() ? "  ok   " : "  WRONG ") << row << std::endl;
    for (const std::string& each : left) std::cout << "        " << each << std::endl;
    EXPECT_THAT(left, testing::IsEmpty()) << row;
  }

  // The phones enter in this order, which gives Ann the id 1 and Eva the id 5. The tables above
  // are built earlier, but their functions use the phones only when they are called.
  Phone& ann = Enter();
  Phone& bob = Enter();
  Phone& cid = Enter();
  Phone& dan = Enter();
  Phone& eva = Enter();  // observes
  Vector2 m_Button;  // where Dan, to whom nothing happens, sees it, because dialogs can cover it
  std::set<std::string> m_Known;
};

// A match ends after an hour, so each break has its own. The second parameter tells whether packets
// are late or lost.
class BreakTest : public SurveyTest,
                  public testing::WithParamInterface<std::tuple<size_t, bool>> {};

TEST_P(BreakTest, ThePhonesBelieveWhatTheServerKnows) {
  const auto& [pause, isLineBad] = GetParam();
  Play({.Parties = {{&ann, &cid}, {&bob, &dan}},
        .Observers = {&eva},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          EmptyMap(config, map);
          config.BehaviorIdleTime1 = 1e6F;  // some only watch
        }});
  // The line turns bad only after Play has returned, so the start of the match is not disturbed.
  if (isLineBad) m_Network.Weather = BadLine;
  for (const Event& event : m_Events) {
    for (const Moment& moment : m_Moments) {
      Try(event, moment, m_Breaks.at(pause));
      // In the short run this stops after the second moment, the first that begins during the
      // break. The 20 events then give 40 rows instead of 80.
      if (!IsComplete() && moment.Begin == During) break;
    }
  }
}

// The short run has one instance, the lost connection on a bad line, and the complete one has 5
// breaks times 2 lines, thus 10. This is evaluated when the tests are registered, so the variable
// has to be set before the program starts.
INSTANTIATE_TEST_SUITE_P(Survey, BreakTest,
                         testing::Combine(testing::Range<size_t>(0, IsComplete() ? BreakCount : 1),
                                          testing::ValuesIn(IsComplete() ? std::vector{false, true}
                                                                         : std::vector{true})));

TEST_F(SurveyTest, OneWhoJoinsAfterTheDropKnowsTheSameAsTheOthers) {
  OpenMatch({.Parties = {{&ann, &cid}, {&bob, &dan}},
             .Observers = {&eva},
             .Late = {&ann},
             .Configure = EmptyMap});
  // The match starts without Ann, and Bob's landing shows that the drop is over. She joins after
  // that, so her phone has to learn from her joining what the others saw happen.
  Server().Clock.StartMatch();
  AwaitLanding(bob);
  Join(ann);
  AwaitLanding(ann);
  ann.Wait(SecondsToAgree);
  EXPECT_THAT(LastingDisagreements(), testing::IsEmpty());
}

}  // namespace
}  // namespace battleground

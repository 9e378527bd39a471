#include <cstdlib>
#include <iostream>

#include "BattleTest.h"
#include "Facts.h"
#include "battle/actors/combat/Push.h"
#include "battle/world/Managers.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "ui/widgets/buttons/InteractiveSkillComboButton.h"

namespace battleground {
namespace {

using engine::TouchPhase;
using engine::Vector2;
using engine::Vector3;
using net::ItemGroupType;

constexpr Vector2 Home{120, 120};
constexpr Vector2 FarAway{60, 120};
constexpr Vector2 SpeedPlate{176.5, 135}, Mud{88, 58};
constexpr int32_t GymShirt = 2001, Hat = 2051, Bow = 120, Milk = 1001, SportsDrink = 1005;
constexpr double SecondsToAgree = 5;

// Lets everything that can happen to a character happen during everything that can interrupt a
// phone, and compares what the phones believe with what the battle server knows. By default, each
// thing happens once. With AGREEMENT=all in the environment, all combinations are tried.
class SurveyTest : public BattleTest {
 protected:
  // It happens to Ann, whose phone is interrupted, and to Bob, whom she sees. Her phone hears the
  // beginning, but not the rest.
  struct Event {
    const char* Name;
    std::function<void(Phone&)> Begin;
    std::function<void(Phone&)> Continue;
  };
  struct Break {
    const char* Name;
    std::function<void()> Begin;
    std::function<void()> End;
  };

  battle::CombatSystem& Rules() {
    Server();
    return battle::CombatSystem::I();
  }
  // Moves the character by the rules, so that everybody who sees it is told.
  void Warp(Phone& phone, Vector2 place) {
    battle::VornActorCharacter& actor = OnServer(phone);
    const Vector3 point(place.x, 0, place.y);
    Rules().PerformPush(&actor, {.TargetPosition = point, .Direction = point - actor.Position()});
    actor.WarpTo(point, {.TowardsActor = true});
  }
  void Push(Phone& phone, Vector3 direction) {
    battle::VornActorCharacter& actor = OnServer(phone);
    Rules().PerformPush(&actor, {.Direction = direction, .Speed = 6, .Duration = 0.6F});
    actor.PushTo(direction, 6, 0.6F, false);
  }
  void Damage(Phone& phone, int32_t amount, bool isHeal = false) {
    Rules().PerformApplyDamage(
        &OnServer(phone),
        {.Net = amount, .IsHeal = isHeal, .SkillId = 501, .IsIgnoreImmune = true});
  }
  void Rescue(Phone& phone) {
    battle::VornActorCharacter& actor = OnServer(phone);
    if (!actor.GetIsIncapacitated()) return;
    actor.ApplyRescue(nullptr, 0);
    net::FinishRescueBroadcast record;
    record.RescuerUid = record.TargetUid = actor.UID();
    battle::FindManager<net::Gameplay::ServerManager>()->BroadcastData(
        net::Gameplay::MessageId::FinishRescueBroadcast, {}, record);
  }
  void Hand(Phone& phone, int32_t itemId, ItemGroupType group, int32_t quantity = 1) {
    const int32_t userId = IdOf(phone);
    Server().Items.GeneratePickupItemRequest(
        {net::InventorySource::Backpack, 0, itemId, group, quantity, 0}, userId);
  }
  void Touch(Phone& phone, int finger, TouchPhase phase, Vector2 point) {
    phone.Use();
    engine::Input::Current().FeedTouch(finger, phase, point);
    phone.Wait(0.04);
  }

  const std::vector<Event> m_Events{
      {"nothing", {}, {}},
      {"a push",
       [this](Phone& who) {
         Push(who, {0, 0, 1});
         who.Wait(0.2);
       },
       {}},
      {"a later push",
       {},
       [this](Phone& who) {
         Push(who, {0, 0, 1});
       }},
      {"a charged skill",
       [this](Phone& who) {
         m_Button = who.Reach("Skill3");
         Touch(who, 0, TouchPhase::Began, m_Button);
         who.Wait(0.4);
       },
       [this](Phone& who) { Touch(who, 0, TouchPhase::Ended, m_Button); }},
      {"a used skill",
       [](Phone& who) {
         who.Drag("Skill2", {}, 0.1);
         who.Wait(0.3);
       },
       {}},
      {"walking",
       [this](Phone& who) {
         m_Button = who.Reach("ControllerBackground");
         Touch(who, 0, TouchPhase::Began, m_Button);
         Touch(who, 0, TouchPhase::Moved, m_Button + Vector2(0, 80));
         who.Wait(0.3);
       },
       [this](Phone& who) { Touch(who, 0, TouchPhase::Ended, m_Button); }},
      {"a wound", {}, [this](Phone& who) { Damage(who, 150); }},
      {"experience",
       {},
       [this](Phone& who) { Rules().PerformApplyExperience(&OnServer(who), 30); }},
      {"levels", {}, [this](Phone& who) { Rules().PerformApplyExperience(&OnServer(who), 400); }},
      {"another weapon", {}, [this](Phone& who) { Hand(who, Bow, ItemGroupType::Weapon); }},
      {"clothes", {}, [this](Phone& who) { Hand(who, GymShirt, ItemGroupType::Equipment); }},
      {"things",
       {},
       [this](Phone& who) {
         Hand(who, Milk, ItemGroupType::Item, 3);
         Hand(who, 1, ItemGroupType::Currency, 25);
       }},
      {"a drink",
       [this](Phone& who) { Rules().ApplyItem(SportsDrink, &OnServer(who), {}, 0); },
       {}},
      {"a speed plate", {}, [this](Phone& who) { Warp(who, SpeedPlate); }},
      {"mud", {}, [this](Phone& who) { Warp(who, Mud); }},
      {"a relic", {}, [this](Phone& who) { Hand(who, Hat, ItemGroupType::Equipment); }},
      {"a relic and a push",
       [this](Phone& who) {
         Hand(who, Hat, ItemGroupType::Equipment);
         who.Wait(0.3);
         Push(who, {-1, 0, 0});
         who.Wait(0.2);
       },
       {}},
      {"a knock-down", {}, [this](Phone& who) { Damage(who, 100'000); }},
      {"a rescue",
       [this](Phone& who) {
         Damage(who, 100'000);
         who.Wait(0.3);
       },
       [this](Phone& who) { Rescue(who); }},
  };

  const std::vector<Break> m_Breaks{
      {"a lost connection",
       [this] {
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
  };

  // Everything on which the phones differ from the server, as "phone 1 about 2: speed (3 instead
  // of 4)".
  std::set<std::string> Disagreements() {
    std::map<int32_t, Facts> truths, ownTruths;
    std::set<std::pair<int32_t, int32_t>> seen;  // viewer and character
    Server();
    const data::VornUserCache& cache = *data::UserCache();
    for (const auto& [userId, entry] : cache.ActorDict) {
      battle::VornActorCharacter& actor = *battle::FindCharacter(userId);
      truths[userId] = FactsOf(actor);
      Facts& own = ownTruths[userId] = OwnFactsOf(actor);
      const net::InventoryData& inventory = *actor.UserDetail->Inventory;
      AddStacks(own, "backpack", inventory.BackpackList);
      own["money"] = {double(inventory.Currency)};
      own["places in the backpack"] = {double(inventory.BackpackUnlockCapacity)};
      for (const auto& [viewerId, viewer] : cache.ActorDict) {
        if (framework::ZarnFramework::GetSystem<battle::VornMapSystem>()->IsUserSeenBy(userId,
                                                                                       viewerId))
          seen.emplace(viewerId, userId);
      }
    }

    std::set<std::string> all;
    for (Phone& phone : m_Phones) {
      const int32_t viewerId = IdOf(phone);
      const auto compare = [&](int32_t userId, const Facts& belief, const Facts& truth) {
        for (const std::string& difference : Differences(belief, truth))
          all.insert(engine::Format("phone {0} about {1}: {2}", viewerId, userId, difference));
      };
      for (const auto& [userId, truth] : truths) {
        const battle::CharacterRef shown = battle::FindCharacter(userId);
        const bool isSeen = seen.contains({viewerId, userId});
        compare(userId, {{"is shown", {double(shown && shown->IsActiveInScene())}}},
                {{"is shown", {double(isSeen)}}});
        if (shown && isSeen) compare(userId, FactsOf(*shown), truth);
      }
      Facts own = OwnFactsOf(Self(phone));
      const battle::client::OwnInventory& inventory = Inventory(phone);
      AddStacks(own, "backpack", inventory.BackpackItemList);
      own["money"] = {double(inventory.Money())};
      own["places in the backpack"] = {double(inventory.Capacity())};
      for (const char* name : {"1", "2", "3"}) {
        const auto button = phone.Find(std::string("Skill") + name);
        if (!button) continue;
        const auto& charges = button->GetComponent<ui::InteractiveSkillComboButton>()->Charges();
        own[std::string("skill ") + name + " is ready in"] = {
            charges.Current() > 0 ? 0 : charges.CooldownTime(), 0.6};
      }
      compare(viewerId, own, ownTruths[viewerId]);
    }
    return all;
  }
  // The text without the values.
  static std::string NameOf(const std::string& disagreement) {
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
      if (names.contains(NameOf(text))) lasting.insert(text);
    }
    return lasting;
  }

  void Try(const Event& event, const Break& pause) {
    for (Phone& phone : m_Phones) {
      Rescue(phone);
      Damage(phone, 100'000, true);
      OnServer(phone).ActorStatistics().KnockdownDamageValue = 0;  // nobody bleeds to death
    }
    Place(ann, Home.x, Home.y);
    Place(bob, Home.x + 2, Home.y);
    Place(cid, Home.x, Home.y - 2);
    Place(dan, Home.x + 2, Home.y - 2);
    const auto happen = [&](const std::function<void(Phone&)>& part) {
      if (!part) return;
      part(ann);
      part(bob);
    };
    happen(event.Begin);
    pause.Begin();
    happen(event.Continue);
    ann.Wait(1.5);
    pause.End();
    ann.Wait(SecondsToAgree);
    std::set<std::string> left = LastingDisagreements();
    // What was wrong before belongs to an earlier row.
    const std::set<std::string> known = std::exchange(m_Known, {});
    for (const std::string& each : left) m_Known.insert(NameOf(each));
    std::erase_if(left, [&](const std::string& each) { return known.contains(NameOf(each)); });
    const std::string row = std::string(event.Name) + " during " + pause.Name;
    std::cout << (left.empty() ? "  ok   " : "  WRONG ") << row << std::endl;
    for (const std::string& each : left) std::cout << "        " << each << std::endl;
    EXPECT_THAT(left, testing::IsEmpty()) << row;
  }

  Phone& ann = Enter();
  Phone& bob = Enter();
  Phone& cid = Enter();
  Phone& dan = Enter();
  Vector2 m_Button;
  std::set<std::string> m_Known;
};

TEST_F(SurveyTest, AfterABreakThePhonesBelieveWhatTheServerKnows) {
  const char* mode = std::getenv("AGREEMENT");
  const bool isComplete = mode != nullptr && std::string(mode) == "all";
  Play({.Parties = {{&ann, &cid}, {&bob, &dan}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          EmptyMap(config, map);
          config.BehaviorIdleTime1 = 1e6F;  // some only watch
        }});
  for (const Event& event : m_Events) {
    for (const Break& pause : m_Breaks) {
      Try(event, pause);
      if (!isComplete) break;
    }
  }
}

TEST_F(SurveyTest, OneWhoJoinsAfterTheDropKnowsTheSameAsTheOthers) {
  OpenMatch({.Parties = {{&ann, &cid}, {&bob, &dan}}, .Late = {&ann}, .Configure = EmptyMap});
  Server().Clock.StartMatch();
  AwaitLanding(bob);
  Join(ann);
  AwaitLanding(ann);
  ann.Wait(SecondsToAgree);
  EXPECT_THAT(LastingDisagreements(), testing::IsEmpty());
}

}  // namespace
}  // namespace battleground

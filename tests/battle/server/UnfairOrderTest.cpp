/*
 * Lets Ann send permitted requests in awkward orders and checks that she gains no speed, no extra
 * uses, no items and no knowledge from it. Most tests share a running match of Ann against Bob:
 * they queue requests through m_Ann, run the match so that the server handles them, and then read
 * the broadcasts or the server's own state. Since received messages pile up, Forget has to come
 * before the action whose answer is counted or awaited. The last two tests stand apart, one with a
 * match on the school grounds and one with a bare request budget.
 */
#include "../Match.h"
#include "Requests.h"
#include "battle/actors/ObjectManager.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/EffectTinker.h"
#include "battle/world/spawns/InstanceData.h"
#include "data/cache/VornUserCache.h"
#include "data/tables/ItemTables.h"
#include "engine/navigation/Navigation.h"
#include "net/transport/RequestBudget.h"

namespace battle {
namespace {

using net::ItemGroupType;

constexpr int32_t Stranger = 77;
constexpr int32_t Stun = 2504;  // a skill

// Ann only sends what the real client can send, but at the worst possible moments.
class UnfairOrderTest : public testing::Test {
 protected:
  UnfairOrderTest() {
    // The stranger connects before the match starts, so that the opening broadcasts would reach it
    // too if the server sent them to unregistered connections.
    m_Match.Connect(Stranger);
    m_Match.RunUntil(net::MatchTimeState::MatchStart);
    m_Match.Place(Ann, 50, 50);
    m_Match.Run(2);
  }

  // Returns how often Ann can use the button in six seconds if she does something else between the
  // attempts.
  std::size_t UsesWhile(uint8_t button, const std::function<void(int)>& meddle) {
    // The pause lets cooldowns from the previous measurement run out, and Forget removes its
    // broadcasts. Otherwise the counts of two measurements could not be compared.
    m_Match.Run(9);
    m_Ann.Forget();
    // 300 frames are six seconds, so meddling in every fifth frame makes 60 rounds, one each 0.1
    // s. The attack is sent in every frame, so a skill that becomes ready too early is used and
    // counted at once.
    for (int frame = 0; frame < 300; ++frame) {
      m_Ann.Attack(-1, button);
      if (frame % 5 == 0) meddle(frame / 5);
      m_Match.Step();
    }
    return m_Ann.Received<net::SkillCommandBroadcast>().size();
  }
  // Asks for everything of this kind that lies on the map, near or far, and leaves it to the
  // server to refuse. The match must run before the result can be seen.
  void LootAll(framework::ObjectType kind) {
    const auto& things = kind == framework::ObjectType::Item ? data::UserCache()->ItemDict
                                                             : data::UserCache()->EquipmentDict;
    for (const auto& entry : things) {
      net::PlayerLootItemRequest loot;
      loot.ObjectType = kind;
      loot.UID = entry.first;
      m_Ann.Send(loot);
    }
  }
  // Ann suffers what Bob's skill does to its target.
  void HitWith(int32_t skillId) {
    // Applies the effects of the skill's first level directly. Bob needs neither range nor
    // cooldown nor an attack request, so the hit lands exactly when a test wants it.
    CombatSystem::I().PerformApplyStatus(
        {.Caster = &m_Match.Actor(Bob), .Target = &m_Match.Actor(Ann)},
        VornSkillManager::GetSkillData(skillId)->SkillLevelList[0]->SkillEffects.Items());
  }
  // The result points into the response, so the response has to outlive it.
  const net::UserFullDetail& Find(const net::RegisterResponse& response, int32_t userId) {
    for (const auto& other : response.AnotherUserFullDetails) {
      if (other->Data->UserId == userId) return *other;
    }
    throw std::runtime_error("the user is not listed");
  }

  Match m_Match{{.Parties = {{Ann}, {Bob}}, .Configure = [](data::GameConfigModel& config) {
                   config.BehaviorIdleTime1 = 1e9F;
                 }}};
  // Must be declared after m_Match, because members are initialized in the order of their
  // declaration.
  ScriptedClient& m_Ann = m_Match.Client(Ann);
};

TEST_F(UnfairOrderTest, AnotherWeaponMakesNothingReadySooner) {
  data::GameConfigModel::I().AllowMultipleWeapon = true;
  // So that a change can also happen during the cast time.
  for (const int32_t weaponId : {Ruler, Foil, GoldenFoil}) {
    // A cast of 0.2 s lasts ten frames and UsesWhile meddles in every fifth, so some changes are
    // sure to fall into a running cast.
    const auto attack = data::FindRow<data::Equipment>(weaponId)->Skills[0];
    for (const auto& level : attack->SkillLevelList) level->CastTime = 0.2F;
  }
  const auto change = [&](int32_t weaponId) {
    // Captures by copy, because the returned function is called long after weaponId has gone out
    // of scope.
    return [=, this](int) { m_Ann.ChooseClass(weaponId); };
  };
  m_Match.Give(Ann, Foil, ItemGroupType::Weapon);
  std::map<uint8_t, std::size_t> honestUses;
  for (const uint8_t button : {1, 3}) {
    honestUses[button] = UsesWhile(button, [](int) {});
    // Without a single honest use, the comparisons below would show nothing about cooldowns.
    EXPECT_GT(honestUses[button], 0U);
  }

  const std::pair<const char*, std::function<void(int)>> orders[] = {
      {"choosing the same class", change(Foil)},
      {"changing the class", [&](int round) { change(round % 2 == 0 ? Ruler : Foil)(round); }},
      {"taking the weapon off and on",
       [&](int round) {
         // Even rounds take the weapon off and odd rounds put it on again.
         if (round % 2 == 1) return m_Ann.Send(net::EquipItemRequest());
         net::UnequipItemRequest off;
         off.SubType = net::EquipmentSubType::Weapon;
         m_Ann.Send(off);
       }},
      {"dropping the weapon and picking it up",
       [&](int) {
         // The worn weapon is looked up in each round, because the earlier orders and the looting
         // change it.
         m_Ann.Send(
             DropWorn(net::EquipmentSubType::Weapon, m_Match.Actor(Ann).UserDetail->WeaponId));
         LootAll(framework::ObjectType::Equipment);
       }},
      {"swapping two weapons", [&](int round) {
         if (round == 0) m_Match.Give(Ann, GoldenFoil, ItemGroupType::Weapon);
         m_Ann.Send(net::EquipItemRequest());
       }}};
  // The orders run one after another in the same match, so each starts with the weapons that the
  // previous one left behind.
  for (const auto& [name, order] : orders) {
    for (const auto& [button, uses] : honestUses) EXPECT_LE(UsesWhile(button, order), uses) << name;
  }
}

TEST_F(UnfairOrderTest, NothingMakesAWalkerFaster) {
  using Message = net::Gameplay::MessageId;
  m_Match.Give(Ann, Milk, ItemGroupType::Item, 5);
  m_Match.Server().Shops.AddShopProducts(SnackStand, SnackStand, {50, 50});
  VornActorCharacter& ann = m_Match.Actor(Ann);
  constexpr uint8_t Held = 4;  // the button that charges

  // Looks up the skill behind the button at the moment of sending, since some orders change the
  // weapon and with it the skills.
  const auto skill = [&](auto message, int32_t sequence) {
    net::SkillCommandRequest request;
    request.Sequence = uint8_t(sequence);
    request.SkillId = uint16_t(ann.ActorSkill().GetSkillSequence(sequence).SkillId);
    m_Ann.Send(GameplayId(message), request);
  };
  const auto unequip = [&] {
    net::UnequipItemRequest off;
    off.SubType = net::EquipmentSubType::Weapon;
    m_Ann.Send(off);
  };
  const std::pair<const char*, std::function<void()>> orders[] = {
      {"walking on", [] {}},
      {"stopping", [&] { m_Ann.Move(0, 0); }},
      {"turning", [&] { m_Ann.Move(-0.6F, 0.8F); }},
      {"charging",
       [&] {
         skill(Message::SkillChargeRequest, Held);
         skill(Message::SkillChangeDirectionRequest, Held);
         skill(Message::SkillCancelChargeRequest, Held);
       }},
      {"charging for a refused use",
       [&] {
         skill(Message::SkillChargeRequest, Held);
         m_Ann.Attack(Bob, Held);
       }},
      {"attacking",
       [&] {
         skill(Message::SkillStartComboRequest, 1);
         m_Ann.Attack(-1);
         skill(Message::SkillCancelComboRequest, 1);
       }},
      {"finding and swapping weapons",
       [&] {
         // The condition stops the gifts once she wears another weapon; otherwise her inventory
         // would grow in every round.
         if (ann.UserDetail->WeaponId == Ruler) {
           data::GameConfigModel::I().AllowMultipleWeapon = true;
           m_Match.Give(Ann, Foil, ItemGroupType::Weapon);
           m_Match.Give(Ann, GoldenFoil, ItemGroupType::Weapon);
         }
         m_Ann.Send(net::EquipItemRequest());
       }},
      {"taking the weapon off and on",
       [&] {
         unequip();
         m_Ann.Send(net::EquipItemRequest());
       }},
      {"choosing a class", [&] { m_Ann.ChooseClass(Ruler); }},
      {"dropping and looting",
       [&] {
         m_Ann.Send(Drop(1, 1));
         LootAll(framework::ObjectType::Item);
       }},
      {"using, moving and sorting items",
       [&] {
         m_Ann.Send(Use(1));
         m_Ann.Send(Move(net::InventorySource::Backpack, 1, net::InventorySource::Backpack));
         m_Ann.Send(net::SortItemRequest());
       }},
      {"shopping",
       [&] {
         m_Ann.Send(Buy(SnackStand, Milk, ItemGroupType::Item));
         m_Ann.Send(Sell(Milk, ItemGroupType::Item, 1));
       }},
      {"rescuing", [&] { m_Ann.Send(Rescue(Ann, Bob)); }},
      {"watching", [&] { m_Ann.Send(Watch(Bob)); }},
      {"dropping from the sky", [&] { m_Ann.Send(net::DropoutInformRequest()); }},
      {"registering again",
       [&, times = 0]() mutable {
         if (++times % 10 == 0) m_Ann.Register(Ann);  // more often would end the connection
       }},
  };
  for (const auto& [name, order] : orders) {
    SCOPED_TRACE(name);
    // Standing still for ten seconds lets the effects of the previous order fade. Then she returns
    // to the same place, so every order has the same way ahead.
    m_Ann.Move(0, 0);
    m_Match.Run(10);
    m_Match.Place(Ann, 50, 50);
    float longestStep = 0;
    for (int frame = 0; frame < 40; ++frame) {
      const Vector3 from = ann.Position();
      const bool wasPushed = ann.IsPushing();
      // Two rounds per frame put the order between two walking requests that arrive together. A
      // server that moved her once per request would show a step of about 2 instead of 1.
      for (int round = 0; round < 2; ++round) {
        order();
        m_Ann.Move(1, 0);
      }
      m_Match.Step();
      // A push may move her faster than she walks, so frames that begin or end with one are not
      // measured.
      if (wasPushed || ann.IsPushing()) continue;
      // The step is measured against her current speed, so a skill that changes the speed honestly
      // does not fail the test.
      const float step = ann.Static().MovementSpeed * engine::Time::FixedDelta();
      longestStep = std::max(longestStep, Distance(ann.Position(), from) / step);
    }
    EXPECT_LE(longestStep, 1.01F);
    // She must have walked at least once, or the upper limit would hold for somebody who is stuck.
    EXPECT_GT(longestStep, 0);
  }
}

TEST_F(UnfairOrderTest, RegisteringAgainTellsOnlyWhatCanBeSeen) {
  // Half of the hit points and an item in the backpack give Bob something that a response could
  // reveal.
  m_Match.Actor(Bob).Dynamic().HitPoint /= 2;
  m_Match.Give(Bob, Milk, ItemGroupType::Item);
  for (const bool isNear : {true, false}) {
    // Bob stands 3 m away the first time and 45 m the second. Only the near Bob may be reported
    // with his true position and his ratio of 0.5; his skills and his backpack stay hidden in both
    // cases.
    m_Match.Place(Bob, isNear ? 53 : 95, 50);
    m_Match.Run(0.5);
    m_Ann.Register(Ann);
    const auto response = m_Ann.Await<net::RegisterResponse>();
    const net::UserFullDetail& bob = Find(response, Bob);
    EXPECT_EQ(std::abs(bob.UserPosition->X - (isNear ? 53 : 95)) < 1, isNear);
    EXPECT_EQ(bob.HpRatio < 0.6F, isNear);
    EXPECT_TRUE(bob.CurrentDataUseSkillList.IsNoneOrEmpty());
    EXPECT_TRUE(bob.Inventory->BackpackList.IsNoneOrEmpty());
  }
}

TEST_F(UnfairOrderTest, AConnectionThatNeverRegistersHearsNothing) {
  // Proves that there was something to hear, since otherwise the silence of the stranger would
  // mean nothing.
  EXPECT_FALSE(m_Ann.Received<net::DropoutBroadcast>().empty());
  EXPECT_EQ(m_Match.Client(Stranger).BytesReceived, 0U);
}

// Dropping and looting must neither reset the cooldown of the Milk nor count it as collected
// again. Two rounds therefore leave one use, and the collected amount stays at the 4 that were
// given.
TEST_F(UnfairOrderTest, WhatIsDroppedAndLootedIsStillCoolingDownAndCountsOnce) {
  m_Match.Give(Ann, Milk, ItemGroupType::Item, 4);
  const auto& tallies = m_Match.Actor(Ann).Dynamic();
  for (int round = 0; round < 2; ++round) {
    m_Ann.Send(Use(0));
    m_Ann.Send(Drop(0, 0));
    m_Match.Run(0.1);
    // An assertion, because without an item on the ground the looting would have nothing to do and
    // the test would prove little.
    ASSERT_EQ(data::UserCache()->ItemDict.Count(), 1);
    LootAll(framework::ObjectType::Item);
    m_Match.Run(0.1);
  }
  EXPECT_EQ(tallies.UseItemAmount.at(Milk), 1);
  EXPECT_EQ(tallies.CollectAmount.at(ItemGroupType::Item).at(Milk), 4);
}

TEST_F(UnfairOrderTest, WhoIsStunnedOrProvokedDoesNothing) {
  m_Match.Give(Ann, Milk, ItemGroupType::Item, 2);
  // One Milk now lies on the ground and one stays in the backpack, so both looting and using have
  // something to work on.
  m_Ann.Send(Drop(0, 1));
  m_Match.Run(0.1);
  DynamicStatistics& state = m_Match.Actor(Ann).Dynamic();
  const auto tryAll = [&] {
    LootAll(framework::ObjectType::Item);
    m_Ann.Send(Use(0));
    m_Match.Run(0.1);
    // Using an item moves one from the first number to the second, so the sum grows only by
    // looting. It is 1 + 0 during the stun and 1 + 1 afterwards; the check of UseItemAmount then
    // shows that the use worked as well.
    return m_Match.Inventory(Ann).BackpackList[0]->Quantity + state.UseItemAmount[Milk];
  };
  state.IsStun = true;
  EXPECT_EQ(tryAll(), 1);
  state.IsStun = false;
  EXPECT_EQ(tryAll(), 2);
  EXPECT_EQ(state.UseItemAmount[Milk], 1);

  m_Ann.Forget();
  // The provoked case has to come first: nothing is forgotten between the rounds, so the broadcast
  // of a successful attack would still be there.
  for (const bool isProvoked : {true, false}) {
    state.IsProvoked = isProvoked;
    m_Ann.Attack(-1);
    m_Match.Run(0.1);
    EXPECT_EQ(m_Ann.Received<net::SkillCommandBroadcast>().empty(), isProvoked);
  }
}

TEST_F(UnfairOrderTest, ASkillChargesOnlyWhileItIsReadyAndItsButtonIsHeld) {
  constexpr uint8_t Button = 4;
  net::SkillCommandRequest paperPlane;
  paperPlane.SkillId = 504;
  // Starts a charge, lets something happen after half a second, and uses the skill when the given
  // time is over. The second Forget matters because an attack made meanwhile has a broadcast of
  // its own, which Await could mistake for the answer.
  const auto hold = [&](double seconds, const std::function<void()>& meanwhile = nullptr) {
    m_Ann.Forget();
    m_Ann.Send(GameplayId(net::Gameplay::MessageId::SkillChargeRequest), paperPlane);
    m_Match.Run(0.5);
    if (meanwhile) meanwhile();
    m_Match.Run(seconds - 0.5);
    m_Ann.Forget();
    m_Ann.Attack(-1, Button);
    return m_Ann.Await<net::SkillCommandBroadcast>();
  };
  m_Match.Run(15);
  const auto first = hold(3);
  ASSERT_EQ(first.SkillId, 504);
  EXPECT_EQ(first.ChargeRatio->PhysicalAttackChargeRatio, 1);
  m_Match.Run(1);
  // The hold begins one second after the first use and ends at 1 + Cooldown - 0.8, so the skill
  // has been ready for only about 0.2 s. Time spent charging during the cooldown must not count,
  // which keeps the ratio below 0.3.
  EXPECT_LT(hold(first.Cooldown - 0.8).ChargeRatio->PhysicalAttackChargeRatio, 0.3F);
  m_Match.Run(15);
  // Another attack in the middle of the hold ends the charge, and the remaining 2.5 s do not start
  // a new one.
  EXPECT_EQ(hold(3, [&] { m_Ann.Attack(-1); }).ChargeRatio->PhysicalAttackChargeRatio, 0);
  m_Match.Run(15);
  const auto findShirt = [&] { m_Match.Give(Ann, Shirt, ItemGroupType::Equipment); };
  // Finding a shirt, on the other hand, leaves the charge alone.
  EXPECT_EQ(hold(3, findShirt).ChargeRatio->PhysicalAttackChargeRatio, 1);
  m_Match.Run(15);
  m_Ann.Attack(-1);
  m_Match.Run(0.1);
  EXPECT_EQ(hold(3).ChargeRatio->PhysicalAttackChargeRatio, 1) << "begun right after an attack";
  m_Match.Run(15);
  HitWith(Stun);
  EXPECT_EQ(hold(3).ChargeRatio->PhysicalAttackChargeRatio, 1) << "begun during a stun";
}

TEST_F(UnfairOrderTest, NobodyWalksOnWithACharge) {
  net::SkillCommandRequest paperPlane;
  paperPlane.SkillId = 504;
  const std::pair<const char*, std::function<void()>> interruptions[] = {
      {"a refused use",
       [&] {
         // Silence refuses every button except the first one.
         m_Match.Actor(Ann).Dynamic().IsSilence = true;
         // The silence is lifted again right after the refusal, so that it cannot also block the
         // use at the end of the round.
         m_Ann.Attack(-1, 4);
         m_Match.Run(0.1);
         m_Match.Actor(Ann).Dynamic().IsSilence = false;
       }},
      {"a stun", [&] { HitWith(Stun); }},
      {"a push", [&] { HitWith(513); }}};
  for (const auto& [name, interrupt] : interruptions) {
    SCOPED_TRACE(name);
    m_Ann.Move(0, 0);
    m_Match.Run(15);
    m_Ann.Send(GameplayId(net::Gameplay::MessageId::SkillChargeRequest), paperPlane);
    m_Match.Run(1);
    // Makes sure that a charge was running; otherwise the interruption would have nothing to end.
    EXPECT_EQ(m_Match.Actor(Ann).ActorSkill().ChargingSkillId(), 504);
    const Vector3 place = m_Match.Actor(Ann).Position();
    interrupt();
    m_Match.Run(1);
    m_Ann.Move(1, 0);
    m_Match.Run(1.5);
    EXPECT_GT(Distance(m_Match.Actor(Ann).Position(), place), 1);
    m_Ann.Forget();
    m_Ann.Attack(-1, 4);
    // The charge must be gone, not just hidden: even the use long after the interruption starts
    // from a ratio of 0.
    EXPECT_EQ(m_Ann.Await<net::SkillCommandBroadcast>().ChargeRatio->PhysicalAttackChargeRatio, 0);
  }
}

TEST_F(UnfairOrderTest, EachAnnouncedChargeEndsWithAnAnnouncement) {
  using Message = net::Gameplay::MessageId;
  // Puts Bob close to Ann, since he is the one who listens for her broadcasts.
  m_Match.Place(Bob, 52, 50);
  net::SkillCommandRequest paperPlane;
  paperPlane.SkillId = 504;
  // The stun arrives one to four frames after the request, so it meets the charge at different
  // moments of its beginning. If it comes before the announcement, both counts may be 0; what must
  // not happen is a start without an end.
  for (int frames = 1; frames <= 4; ++frames) {
    SCOPED_TRACE(frames);
    m_Match.Run(15);
    m_Match.Client(Bob).Forget();
    m_Ann.Send(GameplayId(Message::SkillChargeRequest), paperPlane);
    m_Match.Run(frames * Match::Frame);
    HitWith(Stun);
    m_Match.Run(0.2);
    const auto count = [&](auto message) {
      // Several messages share this record type, so they are told apart by their id.
      return m_Match.Client(Bob).Received<net::SkillCommandBroadcast>(GameplayId(message)).size();
    };
    EXPECT_EQ(count(Message::SkillCancleChargeBroadcast), count(Message::SkillChargeBroadcast));
  }
}

TEST_F(UnfairOrderTest, APrizeFliesPastEverybodyExceptItsOwner) {
  m_Match.Place(Bob, 90, 90);
  m_Match.Give(Ann, Milk, ItemGroupType::Item);
  m_Ann.Send(Drop(0, 1));
  m_Match.Run(0.1);
  const auto prize = data::UserCache()->ItemDict.begin()->second;
  // The prize belongs to Bob, who is far away, so it can only vanish if Ann gets it.
  prize->Owner = &m_Match.Actor(Bob);
  LootAll(framework::ObjectType::Item);
  m_Match.Run(0.1);
  EXPECT_EQ(data::UserCache()->ItemDict.Count(), 1);
  // Without an owner the same request succeeds, which shows that nothing but the owner stood in
  // the way before.
  prize->Owner = nullptr;
  LootAll(framework::ObjectType::Item);
  m_Match.Run(0.1);
  EXPECT_EQ(data::UserCache()->ItemDict.Count(), 0);
}

TEST_F(UnfairOrderTest, TooManyRequestsAreDroppedAndEndTheConnection) {
  // All requests are queued before the match runs, so they arrive as one burst. Alternating the
  // class makes each one a real change that would be worth a broadcast.
  for (int i = 0; i < 5000; ++i) m_Ann.ChooseClass(i % 2 == 0 ? Foil : Ruler);
  m_Match.Run(2);
  EXPECT_LT(m_Match.Client(Bob).Received<net::ChangeClassBroadcast>().size(), 200U);
  EXPECT_TRUE(m_Match.Client(Bob).IsConnected());
  EXPECT_FALSE(m_Ann.IsConnected());
  const std::string line = "sends far too many requests";
  EXPECT_NE(m_Match.Log.find(line), std::string::npos);
  // The first and the last occurrence are the same, so the flood is logged once and not once per
  // request.
  EXPECT_EQ(m_Match.Log.find(line), m_Match.Log.rfind(line));
}

// Two walkable places on the school grounds, four metres from each other, with a wall in between.
std::pair<Vector3, Vector3> PlacesAroundWall(bool isLow) {
  // Tries a grid of half a metre and returns the first pair where the navigation ray between the
  // two points is blocked. A wall counts as low if one can still see across it. The map must
  // already be loaded, so a match on the school grounds has to exist before the call.
  const uint32_t walkable = engine::NavAreaMask(engine::NavArea::Walkable);
  for (float x = 95; x < 170; x += 0.5F) {
    for (float z = 100; z < 180; z += 0.5F) {
      const auto from = engine::Navigation::NearestPoint({x, 0, z}, 0.1F, walkable);
      const auto to = engine::Navigation::NearestPoint({x + 4, 0, z}, 0.1F, walkable);
      if (from && to && engine::Navigation::CastRay(*from, *to, walkable) &&
          ObjectManager::IsObjectVisible(*from, *to) == isLow) {
        return {*from, *to};
      }
    }
  }
  throw std::runtime_error("there is no such wall");
}

TEST(UnfairTargetTest, ABowHitsWhatItsUserCanSeeAndReach) {
  const Vector3 open(120, 0, 120), bush(106.7F, 0, 100.5F);
  Match match({.Parties = {{Ann}, {Bob}},
               .IsOnSchoolGrounds = true,
               .Configure = [](data::GameConfigModel&) {
                 data::FindRow<data::WorldMap>(1)->SpawnPoints.Clear();
               }});
  match.Client(Ann).ChooseClass(Bow);
  match.RunUntil(net::MatchTimeState::MatchStart);
  const auto [wall, behindWall] = PlacesAroundWall(false);
  const auto [hedge, behindHedge] = PlacesAroundWall(true);
  // The first two shots enclose the reach of the bow between 5.8 and 7.5 m. The third repeats the
  // far one with a slow connection, because late answers must not extend the reach. At the bush
  // the distance decides: from 4 m away Bob stays unseen, from 0.8 m he can be hit.
  const struct {
    const char* Name;
    Vector3 Ann, Bob;
    bool IsHit;
    bool IsInvisible = false;
    double Latency = 0;
  } shots[] = {{"at an enemy", open, open + Vector3(5.8F, 0, 0), true},
               {"at an enemy out of reach", open, open + Vector3(7.5F, 0, 0), false},
               {"with late answers to pings", open, open + Vector3(7.5F, 0, 0), false, false, 1},
               {"at somebody invisible", open, open + Vector3(3, 0, 0), false, true},
               {"through a wall", wall, behindWall, false},
               {"over a low wall", hedge, behindHedge, true},
               {"into a bush", bush + Vector3(4, 0, 0), bush, false},
               {"within a bush", bush + Vector3(0.8F, 0, 0), bush, true}};
  for (const auto& shot : shots) {
    match.Place(Ann, shot.Ann.x, shot.Ann.z);
    match.Place(Bob, shot.Bob.x, shot.Bob.z);
    match.Actor(Bob).SetInvisibility(shot.IsInvisible);
    // The delay applies to each direction, so half of the latency makes the full round trip. It is
    // set for every shot, which also clears the delay of the previous one.
    match.Network.Weather = {.Delay = shot.Latency / 2};
    match.Run(2);
    match.Client(Ann).Forget();
    match.Client(Ann).Attack(Bob);
    const auto command = match.Client(Ann).Await<net::SkillCommandBroadcast>();
    // The skill is broadcast even if the target is refused, so a miss shows in the TargetId and
    // not in a missing message.
    EXPECT_EQ(command.TargetId == Bob, shot.IsHit) << shot.Name;
  }
}

// A phone that reconnects after ten seconds sends everything at once that the player has done
// meanwhile.
TEST(RequestBudgetTest, ServesAnHonestBurstAfterAStall) {
  const net::ZarnUdpRakNetId move = RecordId<net::MoveCommandRequest>::Value;
  const net::ZarnUdpRakNetId change = RecordId<net::ChangeClassRequest>::Value;
  net::RequestBudget budget(100);
  // Seven bursts follow each other at intervals of ten seconds. Each has 900 requests with the
  // same time stamp, 20 of them class changes and 880 moves. The budget must therefore hold a
  // whole burst and be refilled before the next one.
  for (double now = 130; now < 200; now += 10) {
    for (int i = 0; i < 900; ++i)
      EXPECT_EQ(budget.Spend(i % 45 == 0 ? change : move, now), net::RequestBudget::Verdict::Serve);
  }
}

}  // namespace
}  // namespace battle

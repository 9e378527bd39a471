/*
 * Checks how statuses are applied, stack, trigger, protect, get cancelled and end, mostly by
 * putting them on Bob and letting simulated time pass. Each test of the Status fixture gets a new
 * Duel, but cases looped inside one test share Bob and whatever is still on him. HandlerCases
 * pairs an effect with a condition that shows it at work, and its test plays each row in a Duel of
 * its own: prepare, see nothing, afflict, see the effect and, if it lasts, see it gone. Two tests
 * use a client Duel to check what a client does itself and what it leaves to the server.
 */
#include "SkillTest.h"
#include "battle/client/replay/CombatReplay.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"

namespace battle {
namespace {

using Status = SkillTest;
using Ids = std::vector<int32_t>;

// The rule of the newcomer decides, since only the second effect gets a StackType here. Refresh
// replaces the running status if the new one lasts longer than what is left, even with a smaller
// value: 3 seconds beat 2, but 1.9 do not. Max compares the values alone, so 11 for 1 second wins
// and 9 for 9 seconds loses. With a different RefAttribute, both keep running.
TEST_F(Status, ASecondApplicationStacksByItsRule) {
  // The first status has the value 10. 2 of its 5 seconds are left.
  const struct {
    EffectStackType Rule;
    float Value, Duration;
    RefAttribute Attribute;
    std::vector<float> Running;
  } cases[] = {{EffectStackType::Refresh, 4, 3, {}, {4}},
               {EffectStackType::Refresh, 4, 1.9f, {}, {10}},
               {EffectStackType::Refresh, 4, 3, RefAttribute::Caster, {10, 4}},
               {EffectStackType::Max, 11, 1, {}, {11}},
               {EffectStackType::Max, 9, 9, {}, {10}},
               {EffectStackType::None, 4, 1, {}, {10, 4}},
               {EffectStackType::Stack, 4, 1, {}, {10, 4}}};
  for (const auto& c : cases) {
    Bob.ActorStatusEffect().RemoveAllStatus();
    const auto first = NewEffect(EffectKey::HPRegen, 10, 5);
    const auto second = NewEffect(EffectKey::HPRegen, c.Value, c.Duration, c.Attribute);
    KindOf(second).StackType = c.Rule;
    Afflict(first);
    Run(3);
    Afflict(second);
    std::vector<float> values;
    // No time passes between the second application and this look, so the list shows the decision
    // itself and not an expiry.
    for (const auto& tinker : Bob.ActorStatusEffect().Tinkers()) values.push_back(tinker->Value);
    EXPECT_EQ(values, c.Running) << engine::EnumText(c.Rule) << " " << c.Value << " " << c.Duration;
  }
}

// The duration counts from the end of the delay: with a delay of 1, a duration of 2.9 and a
// refresh time of 1, the triggers come 0, 1 and 2 seconds into the status, which makes three. A
// duration of -1 never ends, so a refresh time of 2 triggers at 0, 2, 4 and 6 within the 7
// seconds. A refresh time of 0 or -1 means a single trigger, which even a duration of 0 gets.
TEST_F(Status, TriggersByItsDelayDurationAndRefreshTime) {
  const struct {
    float Delay, Duration, Refresh;
    int Triggers, RunningAfterwards;
  } cases[] = {{1, 2.9f, 1, 3, 0}, {0, 5, -1, 1, 0},     {0, -1, 2, 4, 1}, {0, -1, -1, 1, 1},
               {0, 0, -1, 1, 0},   {0.51f, 0, -1, 1, 0}, {0, 3, 0, 1, 0}};
  for (const auto& c : cases) {
    Bob.ActorStatusEffect().RemoveAllStatus();
    Damage.clear();
    // A loss below one point still hits for 1, so each trigger leaves one entry of 1 in Damage.
    const auto poison = NewEffect(EffectKey::HP, -0.3f, c.Duration);
    poison->DelayTime = c.Delay;
    poison->RefreshTime = c.Refresh;
    Afflict(poison);
    Run(7);
    EXPECT_EQ(Damage[Bob.UID()], std::vector<int32_t>(c.Triggers, 1))
        << c.Delay << " " << c.Duration << " " << c.Refresh;
    EXPECT_EQ(Count(Bob, poison), c.RunningAfterwards);
  }
}

// After 1.5 seconds the first stun has ended and the second has not, so the end of one status must
// not simply clear the flag.
TEST_F(Status, AFlagStaysUntilItsLastStatusEnds) {
  Afflict(NewEffect(EffectKey::Stun, 0, 1));
  Afflict(NewEffect(EffectKey::Stun, 0, 2));
  Run(1.5);
  EXPECT_TRUE(Bob.Dynamic().IsStun);
  Run(0.6);
  EXPECT_FALSE(Bob.Dynamic().IsStun);
}

TEST_F(Status, TheEndOfOneOfTwoSilencesOrStunsInterruptsNothing) {
  constexpr int32_t paperPlane = 504;
  for (const EffectKey key : {EffectKey::Silence, EffectKey::Stun}) {
    Afflict(NewEffect(key, 0, 1));
    Afflict(NewEffect(key, 0, 2));
    Run(0.5);
    // The charge starts while both statuses run, so the end of the shorter one, half a second
    // later, falls into it. At the check the longer one still has half a second left.
    Bob.ActorSkill().StartChargingSkill(paperPlane, 0);
    Run(1);
    EXPECT_EQ(Bob.ActorSkill().ChargingSkillId(), paperPlane);
  }
}

// Afflict names no damage as the cause, so the share is 20 percent of nothing. The rule that turns
// a loss of 0.3 into a hit of 1 must leave this zero alone.
TEST_F(Status, AShareOfNoDamageHurtsNobody) {
  const auto burn = NewEffect(EffectKey::HP, 20, 0, RefAttribute::DamageCause);
  burn->EffectValueType = EffectValueType::Percent;
  Afflict(burn);
  Step();
  EXPECT_EQ(Hits(Bob), 0);
}

TEST_F(Status, WhoeverComesIntoViewIsStillStunnedButNotHurtAgain) {
  for (const auto& row : {NewEffect(EffectKey::Stun, 0, 5), NewEffect(EffectKey::HP, -10, 5)}) {
    // UpdateStatus takes over a status that is already under way. The flag must be set all the
    // same, while the loss of 10 must not be dealt again.
    Bob.ActorStatusEffect().UpdateStatus(
        {.Caster = &Ann, .Target = &Bob, .SkillEffect = row, .Timer = 3, .NextTrigger = -1});
  }
  Step();
  EXPECT_TRUE(Bob.Dynamic().IsStun);
  EXPECT_EQ(Hits(Bob), 0);
}

TEST_F(Status, CancellingReachesGrandchildrenAndOnlyTheNamedCause) {
  std::vector<StatusId> family;
  for (int generation = 0; generation < 3; ++generation) {
    const auto row = NewEffect(EffectKey::HPRegen, 1, -1);
    if (generation == 0) {
      // Only the first generation names a cause that cancels it, the item 5. The others can end
      // with it only through the chain of ParentEffectId.
      KindOf(row).EffectCancels.Add(engine::New<data::EffectCancel>());
      KindOf(row).EffectCancels[0]->CancelType = data::EffectCancelType::Item;
      KindOf(row).EffectCancels[0]->CancelTypeId = 5;
    } else {
      row->ParentEffectId = family.back().SkillEffect;
    }
    family.push_back({EffectOriginType::Skill, row->Id});
    Afflict(row);
  }
  VornActorStatusEffect& statuses = Bob.ActorStatusEffect();
  const std::vector<StatusId> none;
  // The calls that must miss come first, because the one that hits takes the statuses away. Each
  // misses by one detail: the kind of cause, the number 6 instead of 5, or the origin, as
  // Afflict's statuses count as Skill. The last call returns the whole chain, parents before
  // children.
  EXPECT_EQ(statuses.CancelStatus(SkillOrItem, data::EffectCancelType::Move), none);
  EXPECT_EQ(statuses.CancelStatus(SkillOrItem, data::EffectCancelType::Item, 6), none);
  EXPECT_EQ(statuses.CancelStatus(EffectOriginType::Area, data::EffectCancelType::Item, 5), none);
  EXPECT_EQ(statuses.CancelStatus(SkillOrItem, data::EffectCancelType::Item, 5), family);
}

TEST_F(Status, CancellingByTypeOrGroupIsAnnounced) {
  const auto curse = NewEffect(EffectKey::HPRegen, 1, -1),
             blessing = NewEffect(EffectKey::HPRegen, 1, -1);
  KindOf(blessing).Type = EffectType::Buff;
  KindOf(blessing).Group = EffectGroup::Food;
  Afflict(curse);
  Afflict(blessing);
  std::vector<Ids> announced;
  Combat().OnCancelStatus.Add(this, [&](ActorRef, const net::CancelStatusBroadcast& record) {
    announced.emplace_back(record.SkillEffectIdList.begin(), record.SkillEffectIdList.end());
  });
  // NewEffect makes debuffs, so this call finds just the curse and leaves the blessing, which was
  // turned into a Buff, to the next one. Each call sends a broadcast of its own, hence two lists
  // with one id each.
  Combat().PerformCancelStatus(&Bob, SkillOrItem, EffectType::Debuff);
  Combat().PerformCancelStatus(&Bob, SkillOrItem, EffectGroup::Food);
  EXPECT_EQ(announced, (std::vector<Ids>{{curse->Id}, {blessing->Id}}));
  EXPECT_EQ(Count(Bob, curse) + Count(Bob, blessing), 0);
}

TEST_F(Status, AStatusThatEndsWithTheFirstStepEndsForEverybody) {
  const auto disguise = NewEffect(EffectKey::Invisibility, 0, -1);
  KindOf(disguise).EffectCancels.Add(engine::New<data::EffectCancel>());
  KindOf(disguise).EffectCancels[0]->CancelType = data::EffectCancelType::Move;
  Afflict(disguise);
  Ids announced;
  Combat().OnCancelStatus.Add(this, [&](ActorRef, const net::CancelStatusBroadcast& record) {
    announced.assign(record.SkillEffectIdList.begin(), record.SkillEffectIdList.end());
  });
  Bob.SmoothMove(0, 1);
  // One step has to be enough both to notice the movement and to broadcast the end of the status.
  Step();
  EXPECT_EQ(announced, Ids{disguise->Id});
}

TEST_F(Status, AnItemThatGivesOneOfItsEffectsShowsOnlyThatOne) {
  const auto item = Put<data::Item>(++LastId);
  item->Type = net::ItemType::Usable;
  for (const EffectKey key : {EffectKey::Random, EffectKey::PATK, EffectKey::MATK}) {
    const auto effect = engine::New<data::ItemEffect>();
    // Copies only the SkillEffect part, so the fields that ItemEffect adds keep their defaults.
    // Random has to come first in the loop, since the others name Effects[0] as their parent.
    static_cast<data::SkillEffect&>(*effect) = *NewEffect(key, 1, -1);
    if (key != EffectKey::Random) effect->ParentEffectId = item->Effects[0]->Id;
    item->Effects.Add(effect);
  }
  Ids announced;
  Combat().OnApplyStatus.Add(this, [&](ActorRef, const net::ApplyStatusBroadcast& record) {
    announced.assign(record.SkillEffectIdList.begin(), record.SkillEffectIdList.end());
  });
  Combat().ApplyItem(item->Id, &Bob, {}, 0);
  // The test leaves open which child is drawn, so it reads the expected id from the status that
  // Bob got last.
  EXPECT_EQ(announced, Ids{Bob.ActorStatusEffect().Tinkers().back()->RefSkillEffect->Id});
}

TEST_F(Status, WhoeverAttacksFromChalkDustIsSeenAgainAlsoIfASkillsEffectHasItsNumber) {
  constexpr int32_t chalkDust = 1009, curiosity = 11;
  std::vector<net::CancelStatusBroadcast> announced;
  Combat().OnCancelStatus.Add(this,
                              [&](ActorRef, const auto& record) { announced.push_back(record); });
  Combat().ApplyItem(chalkDust, &Ann, {}, 0);
  Step();
  Use(Ann, 1, &Bob);
  ASSERT_EQ(announced.size(), 1U);

  Duel client({.Plays = Role::Client, .MoreServices = {"Zarn.Vorn.Combat.CombatReplay"}});
  VornActorStatusEffect& statuses = client.Ann.ActorStatusEffect();
  // Gives the client's Ann two statuses with the same effect number, one from a skill and one from
  // an item. The broadcast is about an item's status, so the replay must compare the origin as
  // well as the number and leave one of them running.
  for (const auto& [id, origin] :
       {std::pair(curiosity, EffectOriginType::Skill), {curiosity, EffectOriginType::Item}}) {
    statuses.ApplyStatus({.Caster = &client.Ann,
                          .Target = &client.Ann,
                          .SkillEffect = VornSkillManager::GetSkillEffect(id, origin),
                          .OriginType = origin});
  }
  framework::ZarnFramework::GetSystem<client::CombatReplay>()->OnCancelStatusBroadcast(
      announced[0]);
  client.Run(0.1);
  EXPECT_FALSE(client.Ann.Dynamic().IsInvisibility);
  EXPECT_EQ(statuses.Tinkers().size(), 1U);
}

TEST_F(Status, AProtectionThatAnotherSourceRefreshesEndsWithIt) {
  VornActorBase& cho = Add(3, 2, {52, 0, 50});
  VornActorStatusEffect& statuses = Bob.ActorStatusEffect();
  // Adds up both protections: an immunity of 50 counts as 1, and so does a receiver that takes a
  // share. If a refresh kept the old immunity too, the sum would be 2.
  const auto protections = [&] {
    return statuses.GetImmunityValue(EffectImmunityType::Stun) / 50 +
           !statuses.CheckDamageReceiver(100, 1).empty();
  };
  for (const EffectKey key : {EffectKey::Immunity, EffectKey::DamageReceiver}) {
    for (VornActorBase* caster : {&cho, static_cast<VornActorBase*>(&Ann)}) {
      const auto row = NewEffect(key, 50, 1, RefAttribute::Stun);
      KindOf(row).StackType = EffectStackType::Refresh;
      statuses.ApplyStatus({.Caster = caster, .Target = &Bob, .SkillEffect = row});
      // Cho's status has 0.3 seconds left when Ann's replaces it. At the second check only Ann's
      // can still protect Bob, and 1.1 seconds after her cast nothing may be left.
      Run(0.7);
      EXPECT_EQ(protections(), 1) << engine::EnumText(key);
    }
    Run(0.4);
    EXPECT_EQ(protections(), 0) << engine::EnumText(key);
  }
}

TEST_F(Status, EachStackCountsAsSoonAsItIsApplied) {
  const auto fury = NewEffect(EffectKey::PATK, 10, 5, RefAttribute::SkillStack);
  // Limits the stacks to 2, so the third application keeps the bonus at 20.
  fury->RefValue = 2;
  KindOf(fury).StackType = EffectStackType::Refresh;
  const float plain = Bob.Static().PhysicalAttack;
  for (const float bonus : {10, 20, 20}) {
    Afflict(fury);
    Run(0.1);
    EXPECT_FLOAT_EQ(Bob.Static().PhysicalAttack, plain + bonus);
  }
}

TEST_F(Status, ImmunitiesAddUp) {
  Afflict(NewEffect(EffectKey::Immunity, 30, -1, RefAttribute::Stun));
  Afflict(NewEffect(EffectKey::Immunity, 20, -1, RefAttribute::Debuff));
  Step();
  const auto stun = NewEffect(EffectKey::Stun, 0, 1);
  // The stun is a Debuff from NewEffect and now belongs to the group Stun as well, so both
  // immunities apply to it.
  KindOf(stun).Group = EffectGroup::Stun;
  std::string text;
  Bob.ActorStatusEffect().OnShowTextStatus.Add(
      this, [&](const StatusText& status) { text = status.Text; });
  int resisted = 0;
  for (int i = 0; i < 2000; ++i) resisted += Bob.ActorStatusEffect().CheckImmunity(stun->EffectId);
  // 30 and 20 percent add up to 50, or 1000 of 2000 attempts. Two separate rolls would resist 1 -
  // 0.7 * 0.8 = 44 percent, about 880, which is outside the tolerance. The standard deviation is
  // about 22, so chance alone hardly ever reaches 80.
  EXPECT_NEAR(resisted, 1000, 80);
  EXPECT_EQ(text, "Immune Stun");
}

// In the first case, half of 100 over 4 hits is 12.5 each, cut to 12. Ann's 30 hit points cover
// two of them, so she takes 24 and Bob keeps 76. With 500 hit points all four fit, and she takes
// the full 50. A value of 400 points is limited to the 100 there are, 25 a hit, and 60 hit points
// cover two. A value in Meter gives no shares.
TEST_F(Status, AReceiverTakesAsManyWholeHitsAsItCan) {
  const struct {
    EffectValueType Type;
    float Value;
    int32_t HitPoints;
    // Damage and hits of the receiver, then of the owner.
    std::vector<std::pair<float, int32_t>> Shares;
  } cases[] = {{EffectValueType::Percent, 50, 30, {{24, 2}, {76, 2}}},
               {EffectValueType::Percent, 50, 500, {{50, 4}, {50, 1}}},
               {EffectValueType::Percent, 100, 500, {{100, 4}}},
               {EffectValueType::Point, 400, 60, {{50, 2}, {50, 2}}},
               {EffectValueType::Meter, 50, 500, {}}};
  for (const auto& c : cases) {
    Ann.Dynamic().HitPoint = c.HitPoints;
    // Adding Ann again must replace her former entry: the last case expects no shares, though the
    // case before gave her some.
    Bob.ActorStatusEffect().AddDamageReceiver(Ann.UID(), Ann.ActorType(), c.Type, c.Value);
    std::vector<std::pair<float, int32_t>> shares;
    for (const auto& share : Bob.ActorStatusEffect().CheckDamageReceiver(100, 4))
      shares.emplace_back(share.Value, share.Hit);
    EXPECT_EQ(shares, c.Shares) << c.Value;
  }
}

TEST_F(Status, ADeadlyTriggerEndsAllStatusesInTheMiddleOfTheirTick) {
  VornActorMonster& monster = AddMonster(500, {52, 0, 50});
  monster.ResetState();
  // The deadly effect stands between the two flags on purpose. Its trigger clears the list while
  // the tick is still walking through it, with one status already handled and one yet to come.
  for (const auto& row : {NewEffect(EffectKey::Stun, 0, 9), NewEffect(EffectKey::HP, -1e6f, 9),
                          NewEffect(EffectKey::Blind, 0, 9)}) {
    monster.ActorStatusEffect().ApplyStatus(
        {.Caster = &Ann, .Target = &monster, .SkillEffect = row});
  }
  Step();
  EXPECT_TRUE(monster.GetIsDead());
  EXPECT_TRUE(monster.ActorStatusEffect().Tinkers().empty());
  EXPECT_FALSE(monster.Dynamic().IsStun || monster.Dynamic().IsBlind);
}

// Ann puts the status on Bob and aims 3 metres to the east of him. Half a second later, its effect
// must be visible. A lasting effect must have ended with the status.
struct HandlerCase {
  EffectKey Key;
  float Value, Duration;
  RefAttribute Attribute;
  bool IsLasting;
  // A plain function pointer cannot capture anything, so what a case has to remember must live in
  // the Duel.
  bool (*Holds)(Duel&);
  // Runs before the first look at Holds, so it must not bring about the expected result itself.
  void (*Prepare)(Duel&, data::SkillEffect&) = [](Duel&, data::SkillEffect&) {};
  Role Plays = Role::Server;
};

// Has to stand above the using enum below, which brings in an enumerator Distance that would hide
// the function.
bool IsAt(const VornActorBase& actor, float x, float z) {
  return Distance(actor.Position(), {x, 0, z}) < 0.45f;
}
// RefValue tells the effect which skill to restore. Afterwards a Reload of 2 must give two uses,
// and a SkillCooldown of -10 one.
void DrainSkill77(Duel& duel, data::SkillEffect& row) {
  duel.Bob.ActorSkill().CreateUseSkillData(77, 0, 3, false, 10);
  row.RefValue = 77;
}
// Leaves Bob without the statuses he started with, so that only the tested one can set
// IsRegenOnMove.
void WithoutClubBonuses(Duel& duel, data::SkillEffect&) {
  duel.Bob.ActorStatusEffect().RemoveAllStatus();
}
// Does what the battle server does, which manages the inventories.
void ServeInventories(Duel& duel, data::SkillEffect&) {
  duel.Bob.UserDetail->Inventory->Currency = 7;
  duel.Bob.UserDetail->Inventory->BackpackList = {
      engine::New<net::SlotData>(net::InventorySource::Backpack, 0, 1,
                                 net::ItemGroupType::Equipment, 1, 0),
      engine::New<net::SlotData>(net::InventorySource::Backpack, 1, 2, net::ItemGroupType::Item, 2,
                                 0)};
  VornSkillManager::I().OnGeneratePickUpItemRequest.Add(
      &duel, [](Shared<net::SlotData> slot, int32_t userId) {
        net::InventoryData& inventory = *FindCharacter(userId)->UserDetail->Inventory;
        // An ItemId of -1 means money, which takes no slot in the backpack.
        if (slot->ItemId == -1) inventory.Currency += slot->Quantity;
        if (slot->ItemId != -1) inventory.BackpackList.Add(slot);
      });
  VornSkillManager::I().OnInventoryDropItemRequest.Add(
      &duel, [](const net::DropItemRequest& drop, int32_t userId) {
        // SlotId serves as the index, so the list must stay in the order of its slots. An emptied
        // slot remains in the list and the indices stay valid.
        FindCharacter(userId)->UserDetail->Inventory->BackpackList[drop.SlotId]->Quantity -=
            drop.Quantity;
      });
}

using enum EffectKey;
// Ann stands at (50, 50), Bob at (50, 54) and the aimed point is (53, 54). A Distance of 0 goes
// all the way to that point, 1.5 stops at x = 51.5, and 10 does not overshoot it. A Knockback of
// -3 drives Bob away from Ann to z = 57, while a positive one moves him towards its reference.
const HandlerCase HandlerCases[] = {
    {HP, -12.7f, 0, {}, false, [](Duel& d) { return d.Damage[2] == Ids{12}; }},
    {HP, 10, 0, RefAttribute::MaxHP, false,
     [](Duel& d) { return d.Bob.Dynamic().HitPoint == 1 + d.Bob.Static().MaxHitPoint / 10; },
     [](Duel& d, data::SkillEffect& row) {
       d.Bob.Dynamic().HitPoint = 1;
       row.EffectValueType = EffectValueType::Percent;
     }},
    {Stun, 0, 1, {}, true, [](Duel& d) { return !d.Bob.IsReady() && !d.Bob.IsMoveable(); }},
    {Silence,
     0,
     1,
     {},
     true,
     [](Duel& d) { return d.Bob.Dynamic().IsSilence && !d.Bob.ActorSkill().IsCasting(); },
     [](Duel& d, data::SkillEffect&) { d.Bob.ActorSkill().CastingTime = 5; }},
    {Blind, 0, 1, {}, true, [](Duel& d) { return d.Bob.Dynamic().IsBlind; }},
    {Provoke, 0, 1, RefAttribute::Caster, true,
     [](Duel& d) { return d.Bob.Dynamic().IsProvoked && d.Bob.TargetUID == 1; }},
    {EffectKey::Distance, 0, 0, {}, false, [](Duel& d) { return IsAt(d.Bob, 53, 54); }},
    {EffectKey::Distance, 1.5f, 0, {}, false, [](Duel& d) { return IsAt(d.Bob, 51.5f, 54); }},
    {EffectKey::Distance, 10, 1, RefAttribute::Position, false,
     [](Duel& d) { return IsAt(d.Bob, 53, 54); }},
    {EffectKey::Distance, 10, 1, RefAttribute::Caster, false,
     [](Duel& d) { return d.Bob.Position().z < 51.5f; }},
    {RandomDistance, 5, 0, {}, false, [](Duel& d) { return IsAt(d.Bob, 53, 54); }},
    {Knockback, -3, 0.3f, RefAttribute::Caster, false, [](Duel& d) { return IsAt(d.Bob, 50, 57); }},
    {Knockback, 2, 0.3f, RefAttribute::Position, false,
     [](Duel& d) { return IsAt(d.Bob, 52, 54); }},
    {Drag, 10, 1, RefAttribute::Caster, false, [](Duel& d) { return d.Bob.Position().z < 51.5f; }},
    {Invisibility, 0, 1, {}, true, [](Duel& d) { return d.Bob.Dynamic().IsInvisibility; }},
    {RevealInvisibility,
     5,
     0,
     {},
     false,
     [](Duel& d) { return !d.Ann.Dynamic().IsHiding; },
     [](Duel& d, data::SkillEffect&) { d.Ann.SetHiding(true); }},
    {RevealChest,
     30,
     1,
     {},
     true,
     [](Duel& d) { return d.Damage[0] == Ids{30}; },
     [](Duel& d, data::SkillEffect&) {
       data::UserCache()->CurrentCharacter = &d.Bob;
       // Damage[0] belongs to no actor and serves as the case's memory. Switching off stores 0
       // there, which is how the end of the effect shows.
       d.Bob.ActorSkill().OnSkillRevealChest.Add(
           &d, [&d](bool isOn, float radius) { d.Damage[0] = {isOn ? int32_t(radius) : 0}; });
     },
     Role::Client},
    {CancelStatus, 0, 0, RefAttribute::Stun, false, [](Duel& d) { return !d.Bob.Dynamic().IsStun; },
     [](Duel& d, data::SkillEffect&) {
       // Lasts 9 seconds, far beyond the test, so only the cancelling can end it.
       const auto stun = d.NewEffect(Stun, 0, 9);
       d.KindOf(stun).Group = EffectGroup::Stun;
       d.Afflict(stun);
       d.Step();
     }},
    {MoveRegeneration,
     0,
     1,
     {},
     true,
     [](Duel& d) { return d.Bob.Dynamic().IsRegenOnMove; },
     WithoutClubBonuses},
    {Resurrection,
     50,
     0,
     {},
     false,
     [](Duel& d) { return !d.Bob.GetIsIncapacitated() && d.Bob.Dynamic().HitPoint == 50; },
     [](Duel& d, data::SkillEffect&) { d.Combat().PerformApplyDamage(&d.Bob, {.Net = 100000}); }},
    {InstantDeath, 0, 0, {}, false, [](Duel& d) { return d.Bob.GetIsDead(); }},
    {Reload,
     2,
     0,
     {},
     false,
     [](Duel& d) { return d.Bob.ActorSkill().CalculateSkillAmmo(77) == 2; },
     DrainSkill77},
    {SkillCooldown,
     -10,
     0,
     {},
     false,
     [](Duel& d) { return d.Bob.ActorSkill().CalculateSkillAmmo(77) == 1; },
     DrainSkill77},
    {Immunity, 100, 1, RefAttribute::Damage, true,
     [](Duel& d) { return d.Bob.ActorStatusEffect().CheckImmunity(EffectImmunityType::Damage); }},
    {DamageReceiver,
     5,
     1,
     {},
     true,
     [](Duel& d) { return !d.Bob.ActorStatusEffect().CheckDamageReceiver(9, 1).empty(); }},
    {Untargetable,
     0,
     1,
     {},
     true,
     [](Duel& d) { return d.Bob.ActorStatistics().IsUnTarget(&d.Ann, TargetType::Enemy); }},
    {PATK, 9, 1, RefAttribute::PVP, true,
     [](Duel& d) { return d.Bob.ActorStatistics().CheckBonusStatistic(PATK, &d.Ann, 100) == 9; }},
    {Steal, 10, 0, RefAttribute::Money, false,
     [](Duel& d) {
       // Bob owns only 7, so a theft of 10 yields 7.
       return d.Ann.UserDetail->Inventory->Currency == 7 &&
              d.Bob.UserDetail->Inventory->Currency == 0;
     },
     ServeInventories},
    {Steal, 5, 0, RefAttribute::Item, false,
     [](Duel& d) {
       // Ann ends up with two entries although the value is 5, and Bob's first slot, the
       // equipment, keeps its one piece.
       return d.Ann.UserDetail->Inventory->BackpackList.Count() == 2 &&
              d.Bob.UserDetail->Inventory->BackpackList[0]->Quantity == 1;
     },
     ServeInventories},
};

TEST(StatusHandlers, DoWhatTheirKeySaysAndUndoIt) {
  for (const HandlerCase& c : HandlerCases) {
    SCOPED_TRACE(engine::EnumText(c.Key) + " " + engine::EnumText(c.Attribute) + " " +
                 std::to_string(c.Value));
    Duel duel({.Plays = c.Plays});
    const auto row = duel.NewEffect(c.Key, c.Value, c.Duration, c.Attribute);
    c.Prepare(duel, *row);
    EXPECT_FALSE(c.Holds(duel));
    duel.Afflict(row, {53, 0, 54});
    duel.Run(0.5);
    EXPECT_TRUE(c.Holds(duel)) << duel.Bob.Position().x << ", " << duel.Bob.Position().z;
    // Now 1.2 seconds have passed, more than the 1 second that the lasting effects run.
    duel.Run(0.7);
    if (c.IsLasting) EXPECT_FALSE(c.Holds(duel));
    EXPECT_FALSE(duel.Bob.IsPushing());
    // Duel itself does not check Problems; only the destructor of SkillTest does.
    EXPECT_EQ(duel.Problems, std::vector<std::string>());
  }
}

TEST(StatusHandlers, LeaveHitPointsAndPushesToTheServer) {
  Duel client({.Plays = Role::Client});
  client.Afflict(client.NewEffect(HP, -50, 0));
  client.Afflict(client.NewEffect(Knockback, -3, 0.3f, RefAttribute::Caster));
  client.Afflict(client.NewEffect(Stun, 0, 1));
  // Long enough for a push of 0.3 seconds to show, and short enough for the stun to be still on.
  client.Run(0.5);
  EXPECT_EQ(client.Hits(client.Bob), 0);
  EXPECT_TRUE(IsAt(client.Bob, 50, 54));
  EXPECT_TRUE(client.Bob.Dynamic().IsStun);
}

}  // namespace
}  // namespace battle

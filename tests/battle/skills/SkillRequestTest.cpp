/*
 * Sends skill requests from a client to the server and checks what the server broadcasts and how
 * it changes the actors. The tests cover the price of an enhancement, the time in which a second
 * step is open, a target that is gone, and a push that must run its course. Some first add an
 * effect row to the normal attack, which later uses then carry.
 */
#include "../Match.h"
#include "SkillTest.h"

namespace battle {
namespace {

// Ann stands next to Bob on the real server. The test adds an effect to her normal attack.
class SkillRequest : public testing::Test {
 protected:
  SkillRequest() {
    match.RunUntil(net::MatchTimeState::MatchStart);
    match.PlaceBeside(Ann, Bob);
    // Keeps dodges and critical hits out, so that the damage of two blows can be compared.
    match.Actor(Bob).Static().Dodge = -1;
    match.Actor(Ann).Static().CriticalRate = 0;
  }

  data::SkillEffect& AddToNormalAttack(EffectType type) {
    const auto kind = engine::New<data::Effect>();
    kind->Id = 9000;
    kind->Type = type;
    kind->Key = EffectKey::PATK;
    data::Tables().GetMasterDataDict(typeid(data::Effect)).Set(kind->Id, kind);
    const auto row = engine::New<data::SkillEffect>();
    row->Id = row->EffectId = kind->Id;
    row->Chance = 1;
    row->EffectValueType = EffectValueType::Point;
    // Changes the rows that the equipped skill already uses, so nothing has to be equipped again.
    // The caller fills in the rest through the returned reference.
    Attack().Level->SkillEffects.Add(row);
    return *row;
  }
  SkillRows Attack() {
    VornActorSkill& skills = match.Actor(Ann).ActorSkill();
    const int32_t id = skills.GetSkillDataFullEnhanceBySequence(1).Skill->Id;
    return skills.GetEquipmentSkill(net::EquipmentSubType::Weapon, id).Rows();
  }

  Match match{{.Parties = {{Ann}, {Bob}}}};
};

TEST_F(SkillRequest, AnEnhancementThatCostsMoneyIsPaidOnceAndOnlyByWhoCanAffordIt) {
  data::SkillEffect& bribe = AddToNormalAttack(EffectType::Enhance);
  bribe.RefAttribute = RefAttribute::Money;
  bribe.RefValue = 30;
  bribe.EffectValue = 100;
  // Enough for one payment of 30. The 20 left over do not cover a second, so the next blow lands
  // without the bonus and costs nothing.
  match.Inventory(Ann).Currency = 50;
  int32_t damage[2];
  for (int32_t& dealt : damage) {
    match.Client(Bob).Forget();
    match.Client(Ann).Attack(Bob);
    dealt = match.Client(Bob).Await<net::HitBroadcast>().Damage;
    match.Run(3);
    EXPECT_EQ(match.Inventory(Ann).Currency, 20);
  }
  EXPECT_GT(damage[0], damage[1] + 50);
}

TEST_F(SkillRequest, ASecondStepIsOpenForAsLongAsItsButtonShowsOnASlowLine) {
  constexpr int32_t foil = 102, partingCut = 112;
  match.Client(Ann).ChooseClass(foil);
  match.Run(10);
  match.Client(Ann).Attack(Bob, 2);
  match.Run(3.2);
  match.Client(Ann).Attack(Bob, 2);
  match.Run(0.1);
  EXPECT_EQ(match.Client(Ann).Received<net::SkillCommandBroadcast>().back().SkillId, partingCut);
}

TEST_F(SkillRequest, ASkillForOneTargetIsKeptIfThatIsGoneWhenTheRequestArrives) {
  constexpr uint8_t oneTwo = 3;
  constexpr int32_t deadMonster = 12345;
  match.Run(15);  // until the cooldowns of the start weapon have ended
  match.Client(Ann).Attack(deadMonster, oneTwo, {}, net::eActorType::Monster);
  match.Run(0.2);
  // The refused request must not use up the skill: the same button works on Bob right afterwards.
  EXPECT_TRUE(match.Client(Ann).Received<net::SkillCommandBroadcast>().empty());
  match.Client(Ann).Attack(Bob, oneTwo);
  EXPECT_EQ(match.Client(Ann).Await<net::SkillCommandBroadcast>().Sequence, oneTwo);
}

TEST_F(SkillRequest, NeitherAChargeNorNewEquipmentFreesFromAPush) {
  AddToNormalAttack(EffectType::Charge);
  VornActorCharacter& ann = match.Actor(Ann);
  const std::function<void()> escapes[] = {
      [&] { match.Client(Ann).Attack(Bob); },
      [&] {
        net::SkillCommandRequest request;
        request.SkillId = uint16_t(Attack().Skill->Id);
        request.Direction = engine::New<net::Position>();
        match.Client(Ann).Send({net::VornUdpRakNetSystemId::GamePlaySystem,
                                net::Gameplay::MessageId::SkillCancelChargeRequest},
                               request);
      },
      [&] { ann.EquipEquipment(ann.UserDetail->WeaponId); }};
  for (const auto& escape : escapes) {
    match.PlaceBeside(Ann, Bob);
    ann.ActorSkill().StartChargingSkill(Attack().Skill->Id);
    // Ann is charging and unable to move when the push begins, which is the state that each of the
    // escapes could wrongly end.
    ann.SetMoveable(false, false);
    ann.PushTo({1, 0, 0}, 5, 1, false);
    escape();
    match.Run(1.2);
    // The push must cover its full length of 5, and only afterwards may Ann move again.
    EXPECT_NEAR(ann.Position().x, 55, 0.2);
    EXPECT_TRUE(ann.IsMoveable());
  }
}

}  // namespace
}  // namespace battle

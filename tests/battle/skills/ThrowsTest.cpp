/*
 * Measures in a running match how often a throw aimed at an outdated position still hits a walking
 * target, and demands a rate above 0.6 for each listed weapon.
 */
#include <cmath>
#include <deque>

#include "../Match.h"
#include "SkillTest.h"

namespace battle {
namespace {

// Ann throws at Bob, who walks in all directions. She aims at where she sees him, which is where he
// was a moment ago.
float ShareOfHits(Match& match, int32_t weaponId, int32_t skillId) {
  constexpr int Throws = 24;
  constexpr double SeenLater = 0.14;
  VornActorCharacter& ann = match.Actor(Ann);
  VornActorCharacter& bob = match.Actor(Bob);
  ann.EquipEquipment(weaponId);
  const SkillRows skill =
      ann.ActorSkill().GetSkillDataFullEnhanceBySkillId(skillId, -1, net::EquipmentSubType::Weapon);
  int hits = 0;
  bob.OnTakeDamage.Add(&match.Server(), [&](const Hit& hit) { hits += hit.SkillId == skillId; });
  for (int i = 0; i < Throws; ++i) {
    const float angle = float(i) * 2 * std::numbers::pi_v<float> / Throws;
    // Statuses left by the last throw could change his walk, and the damage would add up over 24
    // throws.
    bob.ActorStatusEffect().RemoveAllStatus();
    bob.Dynamic().HitPoint = bob.Static().MaxHitPoint;
    match.Place(Ann, 50, 50);
    match.Place(Bob, 50, 50 + skill.Level->AreaDistance * 0.95F);
    match.Client(Bob).Move(std::cos(angle), std::sin(angle));
    match.Run(0.3);
    const Vector3 seen = bob.Position();
    match.Run(SeenLater);
    // Aims in shares of the reach: with a reach of 8, a target 7.6 metres to the north gives 0.95.
    const Vector3 way = (seen - ann.Position()) / skill.Level->AreaDistance;
    match.Client(Ann).Attack(Bob, uint8_t(skill.Skill->Sequence), {way.x, way.z});
    match.Run(1.2);
    match.Client(Bob).Move(0, 0);
    match.Run(0.1);
  }
  // The handler refers to the local hits, so it must go before the function returns.
  bob.OnTakeDamage.RemoveAll(&match.Server());
  return float(hits) / Throws;
}

TEST(Throws, MostlyHitWhoWalks) {
  Match match({.Parties = {{Ann}, {Bob}}, .Weather = {.Delay = 0.04}});
  match.RunUntil(net::MatchTimeState::MatchStart);
  // A round takes 1.74 seconds, so a longer cooldown would block throws.
  CombatSystem::I().IsZeroCooldown = true;
  const std::tuple<const char*, int32_t, int32_t> throws[] = {
      {"Fizzing Flask", 108, 202}, {"Volleyball Net", 123, 2704}, {"Stink Bomb", 126, 1403}};
  for (const auto& [name, weaponId, skillId] : throws) {
    EXPECT_GT(ShareOfHits(match, weaponId, skillId), 0.6F) << name;
  }
}

}  // namespace
}  // namespace battle

/*
 * Plays one match as a simulated player, one small step per update. Each update reads the new
 * circle, makes a fresh plan when the last one is old enough, carries out the plan after a delay
 * and then steers. Decide tries the behaviours by urgency, and the first that applies fills m_Plan
 * with a goal, a button press or both. The plan only touches the match later: its goal becomes
 * m_WalksTo, which Walk follows, and its press sends a request once.
 */
#include "Newcomer.h"

#include <cmath>

#include "../../peers/lobby/Profile.h"
#include "../../peers/lobby/Skills.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/Scratch.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/inventory/Backpack.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/actors/monsters/SkillActions.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/zone/VornPlayzoneSystemServer.h"
#include "data/cache/VornUserCache.h"
#include "engine/navigation/Navigation.h"

namespace battle {
namespace {

// Must stay below DecisionTime. Otherwise each new decision would push m_ActsAt further away
// before it is reached, and no plan would ever take effect.
constexpr double ReactionTime = 0.5;  // seconds from a decision to its first effect
constexpr double DecisionTime = 1;    // seconds between two decisions
constexpr float HurtShare = 0.6F;     // share of its hit points below which it heals
constexpr float LosingShare = 0.35F;  // share below which it runs from a stronger opponent
constexpr float BoldShare = 0.5F;     // share above which it attacks monsters
constexpr float PlayerSight = 10;     // metres
constexpr float MonsterSight = 8;     // metres
constexpr float ThingSight = 14;      // metres; about as far as the screen shows
constexpr float ArmsLength = 1;       // metres
constexpr double ZoneLead = 25;       // seconds before the zone shrinks, when it starts to walk
constexpr double LongestErrand = 12;  // seconds until it gives up an item
constexpr float BossDistance = 10;    // metres
constexpr float RunningDistance = 14;
constexpr float DodgingDistance = 0.5F;  // metres that an opponent moves to avoid a skill
constexpr double Patience = 1;           // seconds without progress until it steps aside
constexpr int32_t Buttons = 4;

// Serves two purposes: it selects the actors to fight or flee from, and in Fight the skills that
// are meant for opponents.
constexpr auto Opponents = Combine(data::TargetType::Enemy, data::TargetType::Enemies);
constexpr uint32_t Walkable = engine::NavAreaMask(engine::NavArea::Walkable);

bool IsBoss(const VornActorMonster& monster) {
  return monster.MonsterType == data::CharacterMonsterType::Boss ||
         monster.MonsterType == data::CharacterMonsterType::MiniBoss;
}

}  // namespace

Newcomer::Newcomer(StagedMatch& match, int32_t userId) : m_Match(match), m_UserId(userId) {
  Self().UserDetail->UserSkillList = peer::DescribeSkills(peer::NewProfile(userId));
  Client().ChooseClass(match.Server().Bots.GetSimulatePickIdWeapon());
}

void Newcomer::ChooseLanding() {
  std::vector<Shared<data::SpawnPoint>> boxes;
  for (const auto& point : m_Match.Server().Data.m_WorldMap->SpawnPoints) {
    if (point->ObjectType == framework::ObjectType::Reward) boxes.push_back(point);
  }
  const auto pick = engine::Local<engine::Random>().NextInt(0, int32_t(boxes.size()));
  net::DropoutInformRequest request;
  request.DropPosition = boxes[std::size_t(pick)]->GetPosition();
  Client().Send(request);
}

void Newcomer::Update() {
  ReadMessages();
  // Comes after ReadMessages, so the circle stays up to date even while it cannot act.
  if (Self().GetIsDead() || Self().GetIsIncapacitated()) return;
  const double now = engine::Time::Now();
  if (now >= m_DecidesAt) {
    m_DecidesAt = now + DecisionTime;
    m_ActsAt = now + ReactionTime;
    // Starts from the current goal, so a behaviour that only presses a button, such as Heal, lets
    // it walk on. A decision at 10.0 s takes effect at 10.5 s, and the next one follows at 11.0 s.
    // Until 10.5 s, Walk still follows the old m_WalksTo.
    m_Plan = {.Goal = m_WalksTo};
    Decide();
  }
  if (now >= m_ActsAt) {
    m_WalksTo = m_Plan.Goal;
    // Takes the press out of the plan before running it, because this branch is reached in every
    // update until the next decision.
    if (const auto press = std::exchange(m_Plan.Press, nullptr)) press();
  }
  Walk();
}

void Newcomer::Decide() {
  if (IsRunningAway) return RunAway();
  VornActorCharacter& self = Self();
  if (Heal()) return;
  if (FollowZone() || AvoidBoss() || Fight(net::eActorType::Character, PlayerSight)) return;
  // Healing, the zone, bosses and other characters may interrupt an interaction. Monsters, loot
  // and exploring wait until it has ended.
  if (m_Match.Server().Actions.IsInteracting(m_UserId)) return;
  const bool isBold = self.ActorStatistics().HitPointRatio() > BoldShare;
  if ((isBold && Fight(net::eActorType::Monster, MonsterSight)) || Loot()) return;
  Explore();
}

void Newcomer::ReadMessages() {
  for (const auto& circle : Client().Received<net::SpawnNextCircleBroadcast>()) {
    m_CircleCenter = circle.NextCirclePosition->ToVector3();
    // The scale is a diameter: 60 gives a radius of 30. If several circles have arrived, the last
    // one counts. A radius of 0 means that no circle is known yet, which FollowZone and Explore
    // check.
    m_CircleRadius = circle.NextCircleScale / 2;
  }
  Client().Forget();
}

// Runs to the place around it that is the furthest from everybody.
void Newcomer::RunAway() {
  constexpr int Directions = 12;
  const Vector3 here = Self().Position();
  Scratch<ActorRef> opponents;
  ObjectManager::GetActorAround(opponents, &Self(), here, RunningDistance, {.Type = Opponents});
  // Each of the 12 places, 30 degrees apart, scores the distance to its nearest opponent, at most
  // RunningDistance. With opponents 5 and 9 metres from it, a place scores 5. On a tie the earlier
  // direction wins, so with nobody around it takes the first walkable one. If no place is
  // walkable, the old goal stays.
  float furthest = 0;
  for (int i = 0; i < Directions; ++i) {
    const float angle = 2 * engine::Pi * float(i) / Directions;
    const auto place = engine::Navigation::NearestPoint(
        here + Vector3(std::cos(angle), 0, std::sin(angle)) * RunningDistance, 2, Walkable);
    if (!place) continue;
    float distance = RunningDistance;
    for (const ActorRef& opponent : opponents) {
      distance = std::min(distance, Distance(*place, opponent->Position()));
    }
    if (distance <= furthest) continue;
    furthest = distance;
    WalkTo(*place);
  }
}

bool Newcomer::Heal() {
  if (Self().ActorStatistics().HitPointRatio() > HurtShare) return false;
  for (const auto& stack : m_Match.Inventory(m_UserId).BackpackList) {
    // Slots may be empty. The first stack that heals and is not cooling down is used, in the order
    // of the backpack, whatever its strength.
    if (!stack || stack->ItemType != net::ItemGroupType::Item || stack->Cooldown > 0) continue;
    const auto item = FindRow<data::Item>(stack->ItemId);
    if (item->ItemSubType != net::ItemSubType::Healing &&
        item->ItemSubType != net::ItemSubType::Food)
      continue;
    net::UseItemRequest request;
    request.Source = stack->Source;
    request.SlotId = stack->SlotId;
    request.TargetUid = m_UserId;
    Press(request);
    return true;
  }
  return false;
}

bool Newcomer::FollowZone() {
  const VornPlayzoneSystemServer& zone = *m_Match.Server().Zone;
  // Anything but the countdown is urgent. In a countdown of 60 seconds, it becomes urgent once
  // more than 35 have passed.
  const bool isPressing = zone.GetZoneState() != net::PlayZoneState::CountDown ||
                          zone.GetStateDuration() - zone.GetStateCurrentTime() < ZoneLead;
  const float distance = Distance(Self().Position().XZ(), m_CircleCenter.XZ());
  // Leaves a margin inside the edge: with a radius of 30, it walks from 27 metres on. Closer to
  // the centre, the other behaviours take over again.
  if (m_CircleRadius <= 0 || !isPressing || distance < m_CircleRadius * 0.9F) return false;
  WalkTo(m_CircleCenter);
  return true;
}

bool Newcomer::AvoidBoss() {
  for (const auto& [uid, actor] : data::UserCache()->MonsterDict) {
    const MonsterRef monster = FindMonster(uid);
    if (!monster || monster->GetIsDead() || !IsBoss(*monster)) continue;
    const Vector3 away = Self().Position() - monster->Position();
    if (away.Length() > BossDistance) continue;
    // Aims 10 metres further along the line away from the boss: from 6 metres, that is a place 16
    // metres from it. Without a walkable point there, it heads for the circle instead.
    WalkTo(engine::Navigation::NearestPoint(Self().Position() + away.Normalized() * BossDistance,
                                            BossDistance, Walkable)
               .value_or(m_CircleCenter));
    return true;
  }
  return false;
}

// Attacks the nearest opponent. Uses every skill that is ready and in range, the rarest first, and
// walks up to the distance of the normal attack.
bool Newcomer::Fight(net::eActorType kind, float sight) {
  VornActorCharacter& self = Self();
  const ActorRef target = ObjectManager::GetClosestObjectRange(
      &self, self.Position(), sight, {.Type = Opponents, .ActorType = kind});
  if (!target) return false;
  const float health = self.ActorStatistics().HitPointRatio();
  // Both conditions must hold. With 30 % left it runs from an opponent with 50 %, but fights on
  // against one with 20 %.
  if (health < LosingShare && health < target->ActorStatistics().HitPointRatio()) {
    RunAway();
    return true;
  }
  // A Ward is not worth a fight. Returning false lets Decide go on to loot.
  if (target->IsMonster() && target->AsMonster()->MonsterType == data::CharacterMonsterType::Ward)
    return false;
  const float distance = Distance(self.Position(), target->Position());
  float reach = 0;
  for (int32_t button = Buttons; button >= 1; --button) {
    const SkillRows rows = self.ActorSkill().GetSkillDataFullEnhanceBySequence(button, -1);
    if (!rows || !HasAny(rows.Skill->TargetType, Opponents)) continue;
    // Each suitable skill overwrites this, so the lowest button decides how close it walks. An
    // AreaDistance of 5 gives 4 metres, which leaves room for a target that moves. If no skill
    // suits, it stays 0 and it walks right up to the target.
    reach = rows.Level->AreaDistance * 0.8F;
    const bool isReady = self.ActorSkill().CheckReadyUseSkill(rows.Skill->Id, *rows.Level,
                                                              rows.Skill->IsNormalAttack);
    if (!isReady || !self.IsReady() || rows.Level->AreaDistance <= distance) continue;
    Aim(*target, rows, uint8_t(button));
    return true;
  }
  if (distance > reach) {
    WalkTo(target->Position());
  } else {
    Stand();
  }
  return true;
}

// The game aims some skills itself. The others go where the target has been.
void Newcomer::Aim(const VornActorBase& target, const SkillRows& rows, uint8_t button) {
  Stand();
  // The press runs after the reaction time, when the target may be gone, so it keeps copies and
  // looks up its own ActorRef. Place and direction are those of the decision, which is what makes
  // a moving opponent hard to hit.
  m_Plan.Press = [=, this, aimedAt = FindActor(target.UID(), target.ActorType()),
                  place = target.Position(),
                  direction = AimAt(Self(), target, *rows.Skill, *rows.Level)] {
    if (!aimedAt) return;
    const bool isAimedByGame = rows.Skill->AutoTargetType == data::AutoTargetType::autoTarget;
    // An opponent who has moved 0.3 metres is still hit. After 0.7 metres the request carries 0
    // instead of a UID, and the old direction.
    const bool isHit = isAimedByGame || Distance(aimedAt->Position(), place) < DodgingDistance;
    Client().Attack(isHit ? aimedAt->UID() : 0, button,
                    net::Position(isAimedByGame ? AimAt(Self(), *aimedAt, *rows.Skill, *rows.Level)
                                                : direction),
                    net::eActorType(aimedAt->ActorType()));
  };
}

bool Newcomer::IsWanted(const InstanceData& thing) const {
  const net::InventoryData& inventory = m_Match.Inventory(m_UserId);
  if (thing.ObjectType == framework::ObjectType::Item) {
    const auto item = FindRow<data::Item>(thing.ID);
    return item && item->Type == net::ItemType::Usable &&
           inventory.BackpackList.Count() <
               InventoryHelper::GetUnlockCapacity(inventory, net::InventorySource::Backpack);
  }
  // What is neither item nor equipment is a box, which is of interest until somebody opens it.
  if (thing.ObjectType != framework::ObjectType::Equipment) return !thing.IsOpened;
  // The item must be better than what it wears, and a weapon must belong to its class.
  const auto found = FindRow<data::Equipment>(thing.ID);
  const auto worn = Backpack(m_Match.Inventory(m_UserId)).Equipped(found->SubType);
  // With nothing worn there is nothing to compare with. Any other piece is then welcome, but a
  // weapon is not, as its class cannot be checked.
  if (!worn) return found->SubType != net::EquipmentSubType::Weapon;
  const auto own = FindRow<data::Equipment>(worn->ItemId);
  return found->Rarity > own->Rarity && found->CharacterClassId == own->CharacterClassId &&
         found->SubClass == own->SubClass;
}

Newcomer::Thing Newcomer::FindThing() const {
  // The distance doubles as the search limit. It starts at ThingSight and shrinks with each find,
  // so only closer things pass, and IsWanted is spared for the rest.
  Thing nearest{.Distance = ThingSight};
  const data::VornUserCache& cache = *data::UserCache();
  for (const auto* things : {&cache.RewardDict, &cache.ItemDict, &cache.EquipmentDict}) {
    for (const auto& [uid, thing] : *things) {
      const float distance = Distance(thing->Position().ToVector2(), Self().Position().XZ());
      if (distance >= nearest.Distance || m_GivenUp.contains(uid) || !IsWanted(*thing)) continue;
      nearest = {thing, distance};
    }
  }
  return nearest;
}

bool Newcomer::Loot() {
  const auto [thing, distance] = FindThing();
  if (!thing) return false;
  // The clock restarts whenever another thing becomes the nearest one.
  if (std::exchange(m_ThingUid, thing->UID) != thing->UID) m_ThingSince = engine::Time::Now();
  // It still tries once more in this decision. From the next one on, FindThing skips this thing
  // for the rest of the match, also if it was within reach but could not be taken.
  if (engine::Time::Now() - m_ThingSince > LongestErrand) m_GivenUp.insert(thing->UID);
  if (distance > ArmsLength) {
    WalkTo(thing->Position().ToVector3());
    return true;
  }
  Stand();
  if (thing->ObjectType == framework::ObjectType::Item ||
      thing->ObjectType == framework::ObjectType::Equipment) {
    net::PlayerLootItemRequest request;
    request.UID = thing->UID;
    request.ObjectType = thing->ObjectType;
    Press(request);
  } else {
    net::ItemSearchRequest request;
    request.UID = thing->UID;
    request.ObjectType = thing->ObjectType;
    Press(request);
  }
  return true;
}

// Walks to a random place in the next circle, and from there to another one.
void Newcomer::Explore() {
  const bool isThere = Distance(Self().Position().XZ(), m_Goal.XZ()) < ArmsLength;
  if (isThere || engine::Time::Now() > m_GoalUntil) {
    const bool hasCircle = m_CircleRadius > 0;
    // The factor 0.8 stays below the 0.9 of FollowZone, so that exploring does not keep leading it
    // to the edge, where it would be sent back.
    const Vector3 point = (hasCircle ? m_CircleCenter : Self().Position()) +
                          engine::Local<engine::Random>().NextInSphere() *
                              (hasCircle ? m_CircleRadius * 0.8F : ThingSight);
    // If nothing walkable is near, its own position becomes the goal. That counts as reached, so
    // the next call draws a new point.
    m_Goal = engine::Navigation::NearestPoint({point.x, 0, point.z}, ThingSight, Walkable)
                 .value_or(Self().Position());
    m_GoalUntil = engine::Time::Now() + LongestErrand;
  }
  WalkTo(m_Goal);
}

// Follows the path to its goal.
void Newcomer::Walk() {
  const double now = engine::Time::Now();
  const Vector3 here = Self().Position();
  if (!m_WalksTo) {
    // Sends the stop only once, when it has been walking.
    if (std::exchange(m_IsWalking, false)) Client().Move(0, 0);
    return;
  }
  // Sends nothing while it steps aside, so that the random direction is not replaced at once by
  // the blocked one.
  if (now < m_AsideUntil) return;
  // Progress means getting more than a metre away from m_Here. Only then do the place and its time
  // move on.
  if (!m_IsWalking || Distance(here, m_Here) > ArmsLength) m_Here = here, m_HereSince = now;
  m_IsWalking = true;
  std::vector<Vector3> way;
  engine::Navigation::FindPath(here, *m_WalksTo, Walkable, way);
  // The path begins where it stands, so the second point is the next corner. Without a path, it
  // heads straight for the goal.
  Vector3 step = (way.size() > 1 ? way[1] : *m_WalksTo) - here;
  if (now - m_HereSince > Patience) {  // a corner blocks the way
    step = engine::Local<engine::Random>().NextInSphere();
    // Restarting the clock gives the sidestep time to work. Blocked since 5.0 s, it turns aside
    // just after 6.0 s for half a second, then has as long again to get away before the next
    // attempt.
    m_HereSince = now;
    m_AsideUntil = now + Patience / 2;
  }
  const engine::Vector2 direction = step.XZ().Normalized();
  Client().Move(direction.x, direction.y);
}

}  // namespace battle

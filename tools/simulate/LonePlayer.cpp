/*
 * Plays one simulated player in a chain from Update through a plan's step and a Decision to Walk.
 * Update tries the steps in turn until one returns true; they send nothing themselves, but write a
 * goal and a button press into m_Decision. After the reaction time, Update copies the goal to
 * m_WalksTo and runs the press once, which sends a request through the client. Walk steers towards
 * m_WalksTo with each update, also between decisions. The next circle comes from messages, while
 * opponents, things and the zone's state are read from the game's own objects.
 */
#include "LonePlayer.h"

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
constexpr float EdgeShare = 0.85F;    // share of the circle's radius at which it keeps to the edge
constexpr float OutsideDistance = 5;  // metres
constexpr float BushSight = 40;
constexpr float WeakShare = 0.5F;      // share of its hit points below which an opponent is weak
constexpr int32_t LastRivals = 3;      // number of opponents from which on it stops waiting
constexpr float StrikingDistance = 3;  // metres; attacks that reach further are shots
constexpr double Patience = 1;         // seconds without progress until it steps aside
constexpr int32_t Buttons = 4;

// Serves two purposes: it filters the actors in searches, and it tells attacks from skills that
// help the player itself.
constexpr auto Opponents = Combine(data::TargetType::Enemy, data::TargetType::Enemies);
constexpr uint32_t Walkable = engine::NavAreaMask(engine::NavArea::Walkable);

bool IsBoss(const VornActorMonster& monster) {
  return monster.MonsterType == data::CharacterMonsterType::Boss ||
         monster.MonsterType == data::CharacterMonsterType::MiniBoss;
}

}  // namespace

constexpr LonePlayer::Hands Slow{.DecisionTime = 1, .ReactionTime = 0.5, .Accuracy = 0.5F};
constexpr LonePlayer::Hands Quick{
    .DecisionTime = 0.3, .ReactionTime = 0.2, .Accuracy = 2, .IsExperienced = true};

// The order is the priority, because the first step that returns true ends the decision. Explore,
// KeepToEdge and KeepOutside always return true, so they belong at the end: a step behind them
// would never run.
const std::vector<LonePlayer::Plan> LonePlayer::Plans = {
    {"newcomer",
     Slow,
     {&LonePlayer::Heal, &LonePlayer::FollowZone, &LonePlayer::AvoidBoss, &LonePlayer::FightPlayers,
      &LonePlayer::FinishWork, &LonePlayer::FightMonsters, &LonePlayer::Loot,
      &LonePlayer::Explore}},
    {"good fighter",
     Quick,
     {&LonePlayer::Heal, &LonePlayer::FollowZone, &LonePlayer::AvoidBoss, &LonePlayer::FightPlayers,
      &LonePlayer::FinishWork, &LonePlayer::FightMonsters, &LonePlayer::Loot,
      &LonePlayer::Explore}},
    {"runs inside", Quick, {&LonePlayer::RunInside, &LonePlayer::KeepToEdge}},
    {"always runs", Quick, {&LonePlayer::RunAway, &LonePlayer::FollowZone}},
    {"shoots at edge",
     Quick,
     {&LonePlayer::Shoot, &LonePlayer::RunInside, &LonePlayer::KeepToEdge}},
    {"sits in bushes", Quick, {&LonePlayer::Hide, &LonePlayer::RunInside, &LonePlayer::KeepToEdge}},
    {"only loots",
     Quick,
     {&LonePlayer::Heal, &LonePlayer::FollowZone, &LonePlayer::RunInside, &LonePlayer::FinishWork,
      &LonePlayer::Loot, &LonePlayer::Explore}},
    {"eats outside",
     Quick,
     {&LonePlayer::RunAway, &LonePlayer::Heal, &LonePlayer::FinishWork, &LonePlayer::Loot,
      &LonePlayer::KeepOutside}},
    {"waits for last",
     Quick,
     {&LonePlayer::FightLast, &LonePlayer::RunInside, &LonePlayer::KeepToEdge}},
    {"fights the hurt",
     Quick,
     {&LonePlayer::Heal, &LonePlayer::FollowZone, &LonePlayer::FightWeak, &LonePlayer::RunInside,
      &LonePlayer::FinishWork, &LonePlayer::Loot, &LonePlayer::Explore}}};

const LonePlayer::Plan LonePlayer::Flight = {"flight", Slow, {&LonePlayer::RunAway}};

// Keeps references to the match and the plan, so both must outlive the player. Plans and Flight
// are static and do.
LonePlayer::LonePlayer(StagedMatch& match, int32_t userId, const Plan& plan)
    : m_Match(match), m_UserId(userId), m_Plan(plan) {
  Self().UserDetail->UserSkillList = peer::DescribeSkills(peer::NewProfile(userId));
  Client().ChooseClass(match.Server().Bots.GetSimulatePickIdWeapon());
}

// Picks among the map's spawn points of type Reward, each with the same right to be chosen. The
// map must have at least one, because the pick indexes the list directly.
void LonePlayer::ChooseLanding() {
  std::vector<Shared<data::SpawnPoint>> boxes;
  for (const auto& point : m_Match.Server().Data.m_WorldMap->SpawnPoints) {
    if (point->ObjectType == framework::ObjectType::Reward) boxes.push_back(point);
  }
  const auto pick = engine::Local<engine::Random>().NextInt(0, int32_t(boxes.size()));
  net::DropoutInformRequest request;
  request.DropPosition = boxes[std::size_t(pick)]->GetPosition();
  Client().Send(request);
}

void LonePlayer::Update() {
  // Messages are read even when the player is dead or incapacitated, so that they don't pile up
  // and the circle stays current.
  ReadMessages();
  if (Self().GetIsDead() || Self().GetIsIncapacitated()) return;
  const double now = engine::Time::Now();
  if (now >= m_DecidesAt) {
    m_DecidesAt = now + m_Plan.Skill.DecisionTime;
    // The reaction must be shorter than the pause between decisions, or a new decision would
    // replace the old one before it took effect. A slow player who decides at 10.0 acts at 10.5
    // and decides again at 11.0; a quick one acts at 10.2 and decides again at 10.3.
    m_ActsAt = now + m_Plan.Skill.ReactionTime;
    // Starts from the current goal, so a step that sets none, such as FinishWork, lets the player
    // go on as before. An old press is dropped.
    m_Decision = {.Goal = m_WalksTo};
    std::ranges::any_of(m_Plan.Steps, [this](const auto step) { return (this->*step)(); });
  }
  if (now >= m_ActsAt) {
    m_WalksTo = m_Decision.Goal;
    // The exchange empties the press, so that later updates before the next decision don't repeat
    // it.
    if (const auto press = std::exchange(m_Decision.Press, nullptr)) press();
  }
  Walk();
}

void LonePlayer::ReadMessages() {
  for (const auto& circle : Client().Received<net::SpawnNextCircleBroadcast>()) {
    // The scale is a diameter: 80 gives a radius of 40.
    m_NextCircle = {circle.NextCirclePosition->ToVector3(), circle.NextCircleScale / 2};
  }
  for (const auto& circle : Client().Received<net::ShrinkBroadcast>()) {
    // When the zone vanishes altogether, a small radius remains instead of 0, because 0 means that
    // no circle is known and would switch off IsZonePressing. This runs after the loop above, so
    // it wins if both messages arrive together.
    if (circle.IsDisappear) m_NextCircle.Radius = ArmsLength;
  }
  Client().Forget();
}

// True while the zone does anything but count down, and in the last 25 seconds of a countdown.
// With a duration of 60, it starts to press after more than 35 seconds. Before the first circle is
// announced, it is false.
bool LonePlayer::IsZonePressing() const {
  const VornPlayzoneSystemServer& zone = *m_Match.Server().Zone;
  return m_NextCircle.Radius > 0 &&
         (zone.GetZoneState() != net::PlayZoneState::CountDown ||
          zone.GetStateDuration() - zone.GetStateCurrentTime() < ZoneLead);
}

// Until the zone presses, the whole current zone will do; from then on, only the next circle
// counts.
LonePlayer::Circle LonePlayer::SafeCircle() const {
  if (IsZonePressing()) return m_NextCircle;
  const VornPlayzoneSystemServer& zone = *m_Match.Server().Zone;
  return {zone.GetZonePosition().ToVector3(), zone.GetZoneScale() / 2};
}

// Returns the nearest place that is well within the circle.
Vector3 LonePlayer::Inside(const Vector3& place) const {
  const Circle circle = SafeCircle();
  const Vector3 way = place - circle.Center;
  const float most = circle.Radius * EdgeShare;
  // With a radius of 100, a place 60 metres from the center is returned as it is, and one at 120
  // is pulled back along the same line to 85.
  return way.Length() <= most ? place : circle.Center + way.Normalized() * most;
}

// Runs to the place around it that is the furthest from everybody.
bool LonePlayer::Run(bool isInside) {
  constexpr int Directions = 12;
  const Vector3 here = Self().Position();
  Scratch<ActorRef> opponents;
  ObjectManager::GetActorAround(opponents, &Self(), here, RunningDistance, {.Type = Opponents});
  if (opponents.empty()) return false;
  float furthest = 0;
  for (int i = 0; i < Directions; ++i) {
    const float angle = 2 * engine::Pi * float(i) / Directions;
    const Vector3 there = here + Vector3(std::cos(angle), 0, std::sin(angle)) * RunningDistance;
    const auto place =
        engine::Navigation::NearestPoint(isInside ? Inside(there) : there, 2, Walkable);
    if (!place) continue;
    // Ratings are capped at 14 metres, since more distance brings no advantage. Among equal
    // ratings the first direction wins, because only a greater one replaces it.
    float distance = RunningDistance;
    for (const ActorRef& opponent : opponents) {
      distance = std::min(distance, Distance(*place, opponent->Position()));
    }
    if (distance <= furthest) continue;
    furthest = distance;
    WalkTo(*place);
  }
  return true;
}

bool LonePlayer::RunAway() {
  return Run(false);
}

bool LonePlayer::RunInside() {
  return Run(true);
}

// Walks to the edge from either side, so a player near the center moves outwards too. Without
// walkable ground within 5 metres of the edge, it heads for the center.
bool LonePlayer::KeepToEdge() {
  const Circle circle = SafeCircle();
  const Vector3 way = Self().Position() - circle.Center;
  const Vector3 edge = circle.Center + way.Normalized() * (circle.Radius * EdgeShare);
  WalkTo(engine::Navigation::NearestPoint(edge, 5, Walkable).value_or(circle.Center));
  return true;
}

// Stays where nobody looks for it, just outside the zone.
bool LonePlayer::KeepOutside() {
  // Uses the current zone, even when the next circle is already known. A zone of scale 200 has a
  // radius of 100, so the player stays 105 metres from its center.
  const VornPlayzoneSystemServer& zone = *m_Match.Server().Zone;
  const Vector3 center = zone.GetZonePosition().ToVector3();
  const Vector3 way = Self().Position() - center;
  const Vector3 place = center + way.Normalized() * (zone.GetZoneScale() / 2 + OutsideDistance);
  WalkTo(engine::Navigation::NearestPoint(place, 5, Walkable).value_or(Self().Position()));
  return true;
}

// Walks to a bush in the circle.
bool LonePlayer::Hide() {
  // The search starts from a place within the circle, so a player outside looks for a bush on the
  // way in.
  const Vector3 here = Inside(Self().Position());
  const Ref<engine::Object> bush = ObjectManager::GetClosestHidingArea(here, BushSight);
  // Inside leaves a place alone if it is well within the circle, so a bush that it would move lies
  // too far out. Height is ignored. Only the closest bush is considered; if it fails, the plan's
  // next step gets its turn.
  if (!bush || Distance(bush->Position().XZ(), Inside(bush->Position()).XZ()) > 0.1F) return false;
  WalkTo(bush->Position());
  return true;
}

// Most items need a moment of standing still, and a hit interrupts them.
bool LonePlayer::Heal() {
  if (Self().ActorStatistics().HitPointRatio() > HurtShare ||
      NearestOpponent(net::eActorType::None, PlayerSight)) {
    return false;
  }
  // Standing comes before the check, so that an item in use isn't interrupted by walking. If Heal
  // then returns false, the goal stays cleared unless a later step sets one.
  Stand();
  // Without this, each decision would press another item while the first is still in use.
  if (m_Match.Server().Actions.IsInteracting(m_UserId)) return true;
  for (const auto& stack : m_Match.Inventory(m_UserId).BackpackList) {
    if (!stack || stack->ItemType != net::ItemGroupType::Item || stack->Cooldown > 0) continue;
    const auto item = data::FindRow<data::Item>(stack->ItemId);
    if (item->ItemSubType != net::ItemSubType::Healing &&
        item->ItemSubType != net::ItemSubType::Food)
      continue;
    net::UseItemRequest request;
    request.Source = stack->Source;
    request.SlotId = stack->SlotId;
    Press(request);
    return true;
  }
  // With nothing to use, an experienced player rests here until the zone presses, while a newcomer
  // goes on to the next step.
  return m_Plan.Skill.IsExperienced && !IsZonePressing();
}

bool LonePlayer::FollowZone() {
  const float distance = Distance(Self().Position().XZ(), m_NextCircle.Center.XZ());
  // With a radius of 50, it walks from 45 metres outwards and stops heading for the center once it
  // is nearer. The share lies above EdgeShare, so a place that Inside has pulled back is not
  // itself a reason to return.
  if (!IsZonePressing() || distance < m_NextCircle.Radius * 0.9F) return false;
  WalkTo(m_NextCircle.Center);
  return true;
}

bool LonePlayer::AvoidBoss() {
  // Reacts to the first living boss within 10 metres, which need not be the nearest. At 6 metres
  // from it, the goal is 10 metres further away, at 16.
  for (const auto& [uid, actor] : data::UserCache()->MonsterDict) {
    const MonsterRef monster = FindMonster(uid);
    if (!monster || monster->GetIsDead() || !IsBoss(*monster)) continue;
    const Vector3 away = Self().Position() - monster->Position();
    if (away.Length() > BossDistance) continue;
    WalkTo(engine::Navigation::NearestPoint(Self().Position() + away.Normalized() * BossDistance,
                                            BossDistance, Walkable)
               .value_or(m_NextCircle.Center));
    return true;
  }
  return false;
}

ActorRef LonePlayer::NearestOpponent(net::eActorType kind, float sight) const {
  return ObjectManager::GetClosestObjectRange(&Self(), Self().Position(), sight,
                                              {.Type = Opponents, .ActorType = kind});
}

bool LonePlayer::FightPlayers() {
  return Fight(NearestOpponent(net::eActorType::Character, PlayerSight));
}

bool LonePlayer::FightWeak() {
  const ActorRef target = NearestOpponent(net::eActorType::Character, PlayerSight);
  // Looks only at the nearest opponent. If that one is healthy, the result is false and the plan
  // goes on.
  return target && target->ActorStatistics().HitPointRatio() < WeakShare && Fight(target);
}

bool LonePlayer::FightLast() {
  // The one added is the player itself: with three rivals left, four players remain, and it begins
  // to fight.
  return m_Match.Server().Data.m_RemainingPlayer <= LastRivals + 1 && FightPlayers();
}

bool LonePlayer::FightMonsters() {
  return Self().ActorStatistics().HitPointRatio() > BoldShare &&
         Fight(NearestOpponent(net::eActorType::Monster, MonsterSight));
}

bool LonePlayer::Shoot() {
  const ActorRef target = NearestOpponent(net::eActorType::Character, PlayerSight);
  // Attack needs somewhere to write the reach, but this step never approaches, so the value is not
  // used.
  float reach = 0;
  return target && Attack(*target, reach);
}

// Attacks the opponent, and walks up to the distance of the normal attack.
bool LonePlayer::Fight(const ActorRef& target) {
  if (!target) return false;
  const float health = Self().ActorStatistics().HitPointRatio();
  // Both conditions must hold: at 0.3 it still fights an opponent at 0.2, but runs from one at
  // 0.5.
  if (health < LosingShare && health < target->ActorStatistics().HitPointRatio()) return RunAway();
  if (target->IsMonster() && target->AsMonster()->MonsterType == data::CharacterMonsterType::Ward)
    return false;
  float reach = 0;
  // Even when no attack is possible right now, reach has been set, and the choices below depend on
  // it. If no attack skill was found it stays 0, so the player walks up to the target.
  if (Attack(*target, reach)) return true;
  const bool isShooting = reach > StrikingDistance;
  // Between attacks, an experienced player keeps away from a stronger opponent, whatever the
  // range. Against others it first closes in, then a shooter backs off and a striker waits in
  // place.
  if (m_Plan.Skill.IsExperienced && IsStronger(*target)) {
    RunInside();
  } else if (Distance(Self().Position(), target->Position()) > reach) {
    WalkTo(target->Position());
  } else if (m_Plan.Skill.IsExperienced && isShooting) {
    RunInside();
  } else {
    Stand();
  }
  return true;
}

// Whether the opponent is healthier or has company.
bool LonePlayer::IsStronger(VornActorBase& opponent) const {
  if (!opponent.IsCharacter()) return false;
  Scratch<ActorRef> all;
  ObjectManager::GetActorAround(all, &Self(), Self().Position(), PlayerSight,
                                {.Type = Opponents, .ActorType = net::eActorType::Character});
  // The opponent is in the list too, so a second entry means company.
  return all.size() > 1 ||
         opponent.ActorStatistics().HitPointRatio() > Self().ActorStatistics().HitPointRatio();
}

// Uses a skill that is ready and in range, the rarest first. Otherwise, tells the distance of the
// normal attack.
bool LonePlayer::Attack(VornActorBase& target, float& reach) {
  VornActorCharacter& self = Self();
  const float distance = Distance(self.Position(), target.Position());
  // Buttons run from 4 down to 1, and each attack overwrites reach, so after a full pass it
  // belongs to the attack with the lowest button. When the result is true, the pass ended early
  // and callers ignore the reach.
  for (int32_t button = Buttons; button >= 1; --button) {
    const SkillRows rows = self.ActorSkill().GetSkillDataFullEnhanceBySequence(button, -1);
    if (!rows) continue;
    const bool isAttack = HasAny(rows.Skill->TargetType, Opponents);
    // The margin keeps the target from slipping out of range at once: a skill of 10 metres can be
    // used below 10, but the player walks on until 8.
    if (isAttack) reach = rows.Level->AreaDistance * 0.8F;
    // Skills that don't aim at opponents have no range to check; they are kept for experienced
    // players who face another player.
    const bool isUseful = isAttack ? rows.Level->AreaDistance > distance
                                   : m_Plan.Skill.IsExperienced && target.IsCharacter();
    if (!isUseful || !self.IsReady() ||
        !self.ActorSkill().CheckReadyUseSkill(rows.Skill->Id, *rows.Level,
                                              rows.Skill->IsNormalAttack)) {
      continue;
    }
    if (isAttack) {
      Aim(target, rows, uint8_t(button));
    } else {
      Stand();
      // The press runs in a later update, so it holds a copy of the button instead of a reference
      // to the loop's variable.
      m_Decision.Press = [=, this] { Client().Attack(m_UserId, uint8_t(button)); };
    }
    return true;
  }
  return false;
}

bool LonePlayer::FinishWork() {
  return m_Match.Server().Actions.IsInteracting(m_UserId);
}

// The game aims some skills itself. The others go where the target has been.
void LonePlayer::Aim(const VornActorBase& target, const SkillRows& rows, uint8_t button) {
  Stand();
  // Place and direction are those of the moment of decision, while the target's position is read
  // again when the button goes down.
  m_Decision.Press = [=, this, aimedAt = FindActor(target.UID(), target.ActorType()),
                      place = target.Position(),
                      direction = AimAt(Self(), target, *rows.Skill, *rows.Level)] {
    if (!aimedAt) return;
    const bool isAimedByGame = rows.Skill->AutoTargetType == data::AutoTargetType::autoTarget;
    // A target moving 3 metres per second covers 0.6 in a quick player's 0.2 seconds, within the 2
    // allowed, but 1.5 in a slow player's 0.5 seconds, beyond the 0.5 allowed. A miss still uses
    // the skill, in the old direction and with 0 as the target.
    const bool isHit =
        isAimedByGame || Distance(aimedAt->Position(), place) < m_Plan.Skill.Accuracy;
    Client().Attack(isHit ? aimedAt->UID() : 0, button,
                    net::Position(isAimedByGame ? AimAt(Self(), *aimedAt, *rows.Skill, *rows.Level)
                                                : direction),
                    net::eActorType(aimedAt->ActorType()));
  };
}

bool LonePlayer::IsWanted(const InstanceData& thing) const {
  const net::InventoryData& inventory = m_Match.Inventory(m_UserId);
  if (thing.ObjectType == framework::ObjectType::Item) {
    const auto item = data::FindRow<data::Item>(thing.ID);
    // A usable item is wanted only while the backpack has a free place.
    return item && item->Type == net::ItemType::Usable &&
           inventory.BackpackList.Count() <
               InventoryHelper::GetUnlockCapacity(inventory, net::InventorySource::Backpack);
  }
  // Anything else on the ground, such as a box, is wanted until somebody opens it.
  if (thing.ObjectType != framework::ObjectType::Equipment) return !thing.IsOpened;
  // The item must be better than what it wears, and a weapon must belong to its class.
  const auto found = data::FindRow<data::Equipment>(thing.ID);
  const auto worn = Backpack(m_Match.Inventory(m_UserId)).Equipped(found->SubType);
  // An empty place takes any equipment except a weapon, whose class could not be compared with a
  // worn one.
  if (!worn) return found->SubType != net::EquipmentSubType::Weapon;
  const auto own = data::FindRow<data::Equipment>(worn->ItemId);
  // Equal rarity is not enough, so the player doesn't keep swapping two equal pieces.
  return found->Rarity > own->Rarity && found->CharacterClassId == own->CharacterClassId &&
         found->SubClass == own->SubClass;
}

LonePlayer::Thing LonePlayer::FindThing() const {
  // Starting with the sight as the nearest distance excludes whatever is further away. If nothing
  // qualifies, the instance stays empty, which Loot takes as nothing to do.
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

bool LonePlayer::Loot() {
  const auto [thing, distance] = FindThing();
  if (!thing) return false;
  // The clock starts when the target changes, and runs on while other steps interrupt the errand.
  if (std::exchange(m_ThingUid, thing->UID) != thing->UID) m_ThingSince = engine::Time::Now();
  // After 12 seconds the thing is barred for good. The current decision still goes for it, and
  // FindThing skips it from the next one on.
  if (engine::Time::Now() - m_ThingSince > LongestErrand) m_GivenUp.insert(thing->UID);
  if (distance > ArmsLength) {
    WalkTo(thing->Position().ToVector3());
    return true;
  }
  Stand();
  // Loose items and equipment are picked up, while everything else is searched, which takes a
  // different request.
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
bool LonePlayer::Explore() {
  const bool isThere = Distance(Self().Position().XZ(), m_Goal.XZ()) < ArmsLength;
  // m_GoalUntil starts at 0, so the first call picks a goal. Later, a goal that can't be reached
  // within 12 seconds is replaced.
  if (isThere || engine::Time::Now() > m_GoalUntil) {
    const bool hasCircle = m_NextCircle.Radius > 0;
    const Vector3 point = (hasCircle ? m_NextCircle.Center : Self().Position()) +
                          engine::Local<engine::Random>().NextInSphere() *
                              (hasCircle ? m_NextCircle.Radius * 0.8F : ThingSight);
    m_Goal = engine::Navigation::NearestPoint({point.x, 0, point.z}, ThingSight, Walkable)
                 .value_or(Self().Position());
    // If no walkable point was found, the goal is the player's own position, which counts as
    // reached at the next decision and leads to a new pick.
    m_GoalUntil = engine::Time::Now() + LongestErrand;
  }
  WalkTo(m_Goal);
  return true;
}

// Follows the path to its goal.
void LonePlayer::Walk() {
  const double now = engine::Time::Now();
  const Vector3 here = Self().Position();
  if (!m_WalksTo) {
    // Sends the stop only once, when walking ends. This comes before the check for stepping aside,
    // so a decision to stand takes effect at once.
    if (std::exchange(m_IsWalking, false)) Client().Move(0, 0);
    return;
  }
  // Sends nothing, so the random direction of the last move stays in force.
  if (now < m_AsideUntil) return;
  // Progress means more than a metre from the last noted place, so small shoves against a wall
  // don't reset the clock.
  if (!m_IsWalking || Distance(here, m_Here) > ArmsLength) m_Here = here, m_HereSince = now;
  m_IsWalking = true;
  std::vector<Vector3> way;
  engine::Navigation::FindPath(here, *m_WalksTo, Walkable, way);
  // The first point of the path is where the player stands, so it steers for the second. Without a
  // path, it heads straight for the goal.
  Vector3 step = (way.size() > 1 ? way[1] : *m_WalksTo) - here;
  if (now - m_HereSince > Patience) {  // a corner blocks the way
    step = engine::Local<engine::Random>().NextInSphere();
    // Restarts the clock, so a player stuck since 10.0 steps aside just after 11.0, follows the
    // path again from 11.5, and tries another direction after 12.0 if it has still not moved a
    // metre.
    m_HereSince = now;
    m_AsideUntil = now + Patience / 2;
  }
  const engine::Vector2 direction = step.XZ().Normalized();
  Client().Move(direction.x, direction.y);
}

}  // namespace battle

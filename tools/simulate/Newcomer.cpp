#include "Newcomer.h"

#include "../../peers/lobby/Profile.h"
#include "../../peers/lobby/Skills.h"
#include "battle/actors/ObjectManager.h"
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
constexpr float BoldShare = 0.5F;     // share above which it attacks monsters
constexpr float PlayerSight = 10;     // metres
constexpr float MonsterSight = 8;     // metres
constexpr float ThingSight = 14;      // metres; about as far as the screen shows
constexpr float ArmsLength = 1;       // metres
constexpr double ZoneLead = 25;       // seconds before the zone shrinks, when it starts to walk
constexpr double LongestErrand = 12;  // seconds until it gives up an item
constexpr float BossDistance = 10;    // metres
constexpr double Patience = 1;        // seconds without progress until it steps aside
constexpr int32_t Buttons = 4;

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

void Newcomer::Decide() {
  ReadMessages();
  VornActorCharacter& self = Self();
  if (self.GetIsDead() || self.GetIsIncapacitated()) return;
  Heal();
  if (FollowZone() || AvoidBoss() || Fight(net::eActorType::Character, PlayerSight)) return;
  if (m_Match.Server().Actions.IsInteracting(m_UserId)) return;
  const bool isBold = self.ActorStatistics().HitPointRatio() > BoldShare;
  if ((isBold && Fight(net::eActorType::Monster, MonsterSight)) || Loot()) return;
  Explore();
}

void Newcomer::ReadMessages() {
  for (const auto& circle : Client().Received<net::SpawnNextCircleBroadcast>()) {
    m_CircleCenter = circle.NextCirclePosition->ToVector3();
    m_CircleRadius = circle.NextCircleScale / 2;
  }
  Client().Forget();
}

bool Newcomer::Heal() {
  if (Self().ActorStatistics().HitPointRatio() > HurtShare) return false;
  for (const auto& stack : m_Match.Inventory(m_UserId).BackpackList) {
    if (!stack || stack->ItemType != net::ItemGroupType::Item || stack->Cooldown > 0) continue;
    const auto item = FindRow<data::Item>(stack->ItemId);
    if (item->ItemSubType != net::ItemSubType::Healing &&
        item->ItemSubType != net::ItemSubType::Food)
      continue;
    net::UseItemRequest request;
    request.Source = stack->Source;
    request.SlotId = stack->SlotId;
    request.TargetUid = m_UserId;
    Client().Send(request);
    return true;
  }
  return false;
}

bool Newcomer::FollowZone() {
  const VornPlayzoneSystemServer& zone = *m_Match.Server().Zone;
  const bool isPressing = zone.GetZoneState() != net::PlayZoneState::CountDown ||
                          zone.GetStateDuration() - zone.GetStateCurrentTime() < ZoneLead;
  const float distance = Distance(Self().Position().XZ(), m_CircleCenter.XZ());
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
  if (target->IsMonster() && target->AsMonster()->MonsterType == data::CharacterMonsterType::Ward)
    return false;
  const float distance = Distance(self.Position(), target->Position());
  float reach = 0;
  for (int32_t button = Buttons; button >= 1; --button) {
    const SkillRows rows = self.ActorSkill().GetSkillDataFullEnhanceBySequence(button, -1);
    if (!rows || !HasAny(rows.Skill->TargetType, Opponents)) continue;
    reach = rows.Level->AreaDistance * 0.8F;
    const bool isReady = self.ActorSkill().CheckReadyUseSkill(rows.Skill->Id, *rows.Level,
                                                              rows.Skill->IsNormalAttack);
    if (!isReady || !self.IsReady() || rows.Level->AreaDistance <= distance) continue;
    Stand();
    Client().Attack(target->UID(), uint8_t(button),
                    net::Position(AimAt(self, *target, *rows.Skill, *rows.Level)), kind);
    return true;
  }
  if (distance > reach) {
    WalkTo(target->Position());
  } else {
    Stand();
  }
  return true;
}

bool Newcomer::IsWanted(const InstanceData& thing) const {
  const net::InventoryData& inventory = m_Match.Inventory(m_UserId);
  if (thing.ObjectType == framework::ObjectType::Item) {
    const auto item = FindRow<data::Item>(thing.ID);
    return item && item->Type == net::ItemType::Usable &&
           inventory.BackpackList.Count() <
               InventoryHelper::GetUnlockCapacity(inventory, net::InventorySource::Backpack);
  }
  if (thing.ObjectType != framework::ObjectType::Equipment) return !thing.IsOpened;
  // The item must be better than what it wears, and a weapon must belong to its class.
  const auto found = FindRow<data::Equipment>(thing.ID);
  const auto worn = Backpack(m_Match.Inventory(m_UserId)).Equipped(found->SubType);
  if (!worn) return found->SubType != net::EquipmentSubType::Weapon;
  const auto own = FindRow<data::Equipment>(worn->ItemId);
  return found->Rarity > own->Rarity && found->CharacterClassId == own->CharacterClassId &&
         found->SubClass == own->SubClass;
}

Newcomer::Thing Newcomer::FindThing() const {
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
  if (std::exchange(m_ThingUid, thing->UID) != thing->UID) m_ThingSince = engine::Time::Now();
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
    Client().Send(request);
  } else {
    net::ItemSearchRequest request;
    request.UID = thing->UID;
    request.ObjectType = thing->ObjectType;
    Client().Send(request);
  }
  return true;
}

// Walks to a random place in the next circle, and from there to another one.
void Newcomer::Explore() {
  const bool isThere = Distance(Self().Position().XZ(), m_Goal.XZ()) < ArmsLength;
  if (isThere || engine::Time::Now() > m_GoalUntil) {
    const bool hasCircle = m_CircleRadius > 0;
    const Vector3 point = (hasCircle ? m_CircleCenter : Self().Position()) +
                          engine::Local<engine::Random>().NextInSphere() *
                              (hasCircle ? m_CircleRadius * 0.8F : ThingSight);
    m_Goal = engine::Navigation::NearestPoint({point.x, 0, point.z}, ThingSight, Walkable)
                 .value_or(Self().Position());
    m_GoalUntil = engine::Time::Now() + LongestErrand;
  }
  WalkTo(m_Goal);
}

void Newcomer::WalkTo(const Vector3& goal) {
  const double now = engine::Time::Now();
  const Vector3 here = Self().Position();
  if (now < m_AsideUntil) return;
  if (!m_IsWalking || Distance(here, m_Here) > ArmsLength) m_Here = here, m_HereSince = now;
  m_IsWalking = true;
  std::vector<Vector3> way;
  engine::Navigation::FindPath(here, goal, Walkable, way);
  Vector3 step = (way.size() > 1 ? way[1] : goal) - here;
  if (now - m_HereSince > Patience) {  // a corner blocks the way
    step = engine::Local<engine::Random>().NextInSphere();
    m_HereSince = now;
    m_AsideUntil = now + Patience / 2;
  }
  const engine::Vector2 direction = step.XZ().Normalized();
  Client().Move(direction.x, direction.y);
}

void Newcomer::Stand() {
  if (std::exchange(m_IsWalking, false)) Client().Move(0, 0);
}

}  // namespace battle

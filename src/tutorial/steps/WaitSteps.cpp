// The tutorial steps that wait until the player has done something.

#include "battle/actors/VornActorCharacter.h"
#include "battle/client/aiming/AimStart.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/client/spawns/VornSpawnObject.h"
#include "battle/world/zone/PlayzoneArea.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "presentation/effects/ParticleEffect.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "tutorial/offline/OfflineSession.h"
#include "tutorial/steps/MatchStep.h"
#include "ui/hud/items/VornLayerInventory.h"
#include "ui/hud/map/VornLayerMinimap.h"

namespace tutorial {
namespace {

using data::GameConfigModel;
using engine::Routine;
using engine::Vector3;
using net::ItemGroupType;

constexpr const char* Backpack = "BattleGround/VornLayerInventory";

// An arrow at the player's feet that points to something far away.
class WayArrow {
 public:
  WayArrow() = default;
  WayArrow(const WayArrow&) = delete;
  WayArrow& operator=(const WayArrow&) = delete;
  ~WayArrow() {
    if (m_Effect) m_Effect->Return();
  }

  void Hide() {
    if (m_Effect && m_Effect->IsActive()) m_Effect->Off();
  }
  void PointAlong(Vector3 way, Vector3 player) {
    if (!m_Effect) {
      m_Effect = presentation::ParticleEffectManager::GetParticleEffect(
          presentation::ParticleEffectType::Effect, ARROW_EFFECT_NAME, true);
    }
    if (!m_Effect) return;
    if (way.LengthSquared() <= ARROW_DISTANCE_THRESHOLD) return Hide();
    if (!m_Effect->IsActive()) m_Effect->On(true);
    m_Effect->SetPosition(player + Vector3(0, 0.1f, 0));
    m_Effect->GetObject().SetForward(way);
    // If the target is behind the player, the arrow would cover the controls at the bottom, so it
    // shrinks. A near target would cover the arrow, which must therefore end in front of it.
    const float size = std::min(1 - 0.35f * std::max(-way.Normalized().z, 0.0f),
                                (way.Length() - TARGET_RADIUS) / ARROW_LENGTH);
    m_Effect->GetObject().SetLocalScale({size, size, size});
  }

 private:
  static constexpr const char* ARROW_EFFECT_NAME = "P_ArrowTutorial";
  static constexpr float ARROW_DISTANCE_THRESHOLD = 7.5f;  // squared
  static constexpr float ARROW_LENGTH = 4.5f;              // from the player to the tip
  static constexpr float TARGET_RADIUS = 0.7f;

  engine::Ref<presentation::ParticleEffect> m_Effect;
};

// Checks the condition immediately and then every frame. Until it is true, an arrow shows the way
// to where it can be fulfilled.
class WaitStep : public MatchStep {
 protected:
  Vector3 WayTo(Vector3 place) const {
    const Vector3 way = place - Character(PlayerId).Position();
    return {way.x, 0, way.z};
  }

 private:
  virtual bool IsDone() = 0;
  // None if it can be fulfilled where the player stands.
  virtual std::optional<Vector3> Destination() const { return std::nullopt; }

  Routine Play() override {
    Do();
    WayArrow arrow;
    while (!IsDone()) {
      const auto place = Destination();
      place ? arrow.PointAlong(WayTo(*place), Character(PlayerId).Position()) : arrow.Hide();
      co_await engine::NextFrame();
    }
  }
};

class VornTutorialWaitForSecondsStep : public MatchStep {
 public:
  FIELDS(m_Delay)

 private:
  Routine Play() override { co_await engine::Seconds(m_Delay); }

  float m_Delay = 0;
};
REGISTER_STEP(VornTutorialWaitForSecondsStep);

bool IsAlive(const battle::ActorRef& actor) {
  return actor && !actor->GetIsDead();
}

// All monsters and enemies that are left.
std::vector<battle::ActorRef> Opponents() {
  std::vector<battle::ActorRef> found;
  const data::VornUserCache& cache = *data::UserCache();
  for (const auto& [uid, monster] : cache.MonsterDict) {
    found.push_back(monster.As<battle::VornActorBase>());
  }
  for (const auto& [userId, character] : cache.ActorDict) {
    const auto actor = character.As<battle::VornActorBase>();
    if (actor && actor->CharacterType == framework::ZarnCharacterType::Enemy)
      found.push_back(actor);
  }
  std::erase_if(found, std::not_fn(IsAlive));
  return found;
}

// The base of steps that wait for a fight. The button's skill tells how near the player must be.
class FightStep : public WaitStep {
 public:
  FIELDS(m_Sequence)

 protected:
  bool IsInReach() const {
    return bool(battle::client::FindTarget(Character(PlayerId), m_Sequence));
  }

 private:
  std::optional<Vector3> Destination() const override {
    const auto opponents = Opponents();
    if (opponents.empty() || IsInReach()) return std::nullopt;
    const auto distance = [this](const auto& actor) {
      return WayTo(actor->Position()).LengthSquared();
    };
    return std::ranges::min(opponents, {}, distance)->Position();
  }

  int32_t m_Sequence = 1;
};
REGISTER_STEP(FightStep);

// Waits until the listed actors are dead. If the list is empty, that means all opponents.
class VornTutorialWaitForCombatStep : public FightStep {
 public:
  FIELDS(BASE(FightStep), m_ActorDataArray)

 private:
  bool IsDone() override {
    return m_ActorDataArray.empty()
               ? Opponents().empty()
               : std::ranges::none_of(m_ActorDataArray, IsAlive, &ActorData::Find);
  }

  std::vector<ActorData> m_ActorDataArray;
};
REGISTER_STEP(VornTutorialWaitForCombatStep);

// Waits until a tap on the button would hit an opponent, or none are left.
class VornTutorialWaitForOpponentInReachStep : public FightStep {
  bool IsDone() override { return IsInReach() || Opponents().empty(); }
};
REGISTER_STEP(VornTutorialWaitForOpponentInReachStep);

class WaitForOpenStep : public WaitStep {
 public:
  FIELDS(m_Open)

 private:
  virtual bool IsOpen() const = 0;
  bool IsDone() override { return IsOpen() == m_Open; }

  bool m_Open = false;
};

REGISTER_STEP(WaitForOpenStep);

class VornTutorialWaitForOpenMapStep : public WaitForOpenStep {
  bool IsOpen() const override { return Screen<ui::VornLayerMinimap>(m_Path).IsFullMapOpen(); }

  const std::string m_Path = "Minimap/VornLayerMinimap";
};
REGISTER_STEP(VornTutorialWaitForOpenMapStep);

class VornTutorialWaitForUserOpenInventoryStep : public WaitForOpenStep {
  bool IsOpen() const override { return AnyScreen(Backpack).GetObject().IsActive(); }
};
REGISTER_STEP(VornTutorialWaitForUserOpenInventoryStep);

class VornTutorialWaitForUserOpenMaterialInventoryStep : public WaitForOpenStep {
  bool IsOpen() const override { return Screen<ui::VornLayerInventory>(Backpack).ShowsMaterials(); }
};
REGISTER_STEP(VornTutorialWaitForUserOpenMaterialInventoryStep);

class VornTutorialWaitForUserRescueStep : public WaitStep {
 public:
  FIELDS(m_UserId)

 private:
  bool IsDone() override { return !Character(m_UserId).GetIsIncapacitated(); }
  std::optional<Vector3> Destination() const override { return Character(m_UserId).Position(); }

  int32_t m_UserId = 0;
};
REGISTER_STEP(VornTutorialWaitForUserRescueStep);

// Waits until the player reaches a place or an actor. Can also wait until the player leaves the
// current place.
class VornTutorialWaitForUserMovementStep : public WaitStep {
 public:
  FIELDS(m_IsTarget, m_TargetPosition, m_TargetActor, m_Radius)

 private:
  void Do() override {
    if (!m_IsTarget) m_TargetPosition = Character(PlayerId).Position();
  }
  bool IsDone() override {
    // If the actor is gone, its last position is the target.
    const battle::ActorRef actor = m_TargetActor.Uid != 0 ? m_TargetActor.Find() : nullptr;
    if (actor) m_TargetPosition = actor->Position();
    const float distance = WayTo(m_TargetPosition).LengthSquared();
    return m_IsTarget ? distance <= m_Radius : distance >= m_Radius;
  }
  std::optional<Vector3> Destination() const override {
    return m_IsTarget ? std::optional(m_TargetPosition) : std::nullopt;
  }

  bool m_IsTarget = true;
  Vector3 m_TargetPosition;
  ActorData m_TargetActor{.Uid = 0};
  float m_Radius = 0;  // squared
};
REGISTER_STEP(VornTutorialWaitForUserMovementStep);

// Waits until the player stands in the next safe zone.
class VornTutorialWaitForSafetyStep : public WaitStep {
  bool IsDone() override {
    return battle::IsInCircle(Character(PlayerId), *Destination(),
                              data::UserCache()->NextCircleScale);
  }
  std::optional<Vector3> Destination() const override {
    const auto& center = data::UserCache()->NextCirclePosition;
    if (!center) Miss("safe zone");
    return center->ToVector3();
  }
};
REGISTER_STEP(VornTutorialWaitForSafetyStep);

// Waits until the player has opened the box.
class VornTutorialWaitForUserSearchItemStep : public WaitStep {
 public:
  FIELDS(m_Id, m_GameConfigValueIndex)

 private:
  engine::Ref<battle::client::VornSpawnObject> Box() const {
    return battle::client::VornSpawnManager::I().FindSpawnObjectById(m_Id);
  }
  void Do() override {
    m_Id = ConfiguredId(GameConfigModel::I().TutorialRewardIdList, m_GameConfigValueIndex, m_Id);
  }
  bool IsDone() override {
    const auto box = Box();
    if (IsOverdue(bool(box))) Miss("box " + std::to_string(m_Id));
    return box && box->IsOpened();
  }
  std::optional<Vector3> Destination() const override {
    const auto box = Box();
    return box ? std::optional(box->GetObject().Position()) : std::nullopt;
  }

  int32_t m_Id = 0;
  int32_t m_GameConfigValueIndex = -1;
};
REGISTER_STEP(VornTutorialWaitForUserSearchItemStep);

struct LootItemData {
  net::ItemGroupType ItemGroupType = net::ItemGroupType::Item;
  int32_t ItemId = 0;
  int32_t GameConfigValueIndex = -1;
  FIELDS(ItemGroupType, ItemId, GameConfigValueIndex)
};
REGISTER_RECORD(LootItemData);

// Waits until the player has picked up one of the items, or all of them.
class VornTutorialWaitForUserLootItemStep : public WaitStep {
 public:
  FIELDS(m_LootItemDataList, m_LootAll, m_IsWaiting)

 private:
  static engine::List<int32_t> GetGameConfigIdList(ItemGroupType group) {
    using enum ItemGroupType;
    const GameConfigModel& config = GameConfigModel::I();
    if (group == Weapon || group == Equipment) return config.TutorialEquipmentIdList;
    return group == Material || group == Item ? config.TutorialItemIdList : nullptr;
  }

  bool Waits() const override { return m_IsWaiting; }
  void Do() override {
    for (const LootItemData& item : m_LootItemDataList) {
      m_CheckItemIdList.push_back(ConfiguredId(GetGameConfigIdList(item.ItemGroupType),
                                               item.GameConfigValueIndex, item.ItemId));
    }
    Session().Commands.OnLooted.Add(this, &VornTutorialWaitForUserLootItemStep::LootItem);
  }
  void LootItem(int32_t itemId) {
    const auto wanted = std::ranges::find(m_CheckItemIdList, itemId);
    if (wanted == m_CheckItemIdList.end()) return;
    m_CheckItemIdList.erase(wanted);
    m_IsLooted = true;
  }
  std::optional<Vector3> Destination() const override {
    if (!m_IsWaiting) return std::nullopt;
    for (const int32_t itemId : m_CheckItemIdList) {
      if (const auto item = FindOnMap(itemId)) return item->GetObject().Position();
    }
    return std::nullopt;
  }
  static engine::Ref<battle::client::VornSpawnObject> FindOnMap(int32_t itemId) {
    return battle::client::VornSpawnManager::I().FindSpawnObjectById(itemId);
  }
  bool IsDone() override {
    if (m_CheckItemIdList.empty() || (m_IsLooted && !m_LootAll)) return true;
    if (m_IsWaiting && IsOverdue(bool(Destination()))) {
      Miss("item " + std::to_string(m_CheckItemIdList.front()) + " on the map");
    }
    return false;
  }

  std::vector<LootItemData> m_LootItemDataList;
  bool m_LootAll = false;
  bool m_IsWaiting = true;
  bool m_IsLooted = false;
  std::vector<int32_t> m_CheckItemIdList;
};
REGISTER_STEP(VornTutorialWaitForUserLootItemStep);

// Waits until the player uses an item, or has none left. An item that was dropped still counts,
// since it can be picked up again.
class VornTutorialWaitForUserUseItemStep : public WaitStep {
  void Do() override {
    Session().Inventory.OnUsed.Add(this, [this](const net::SlotData&) { m_IsUsed = true; });
  }
  bool IsDone() override {
    if (m_IsUsed) return true;
    for (const auto& slot : Session().Inventory.BackpackItemList) {
      if (slot->ItemType != ItemGroupType::Item) continue;
      m_Carried = slot->ItemId;
      return false;
    }
    return IsOverdue(bool(battle::client::VornSpawnManager::I().FindSpawnObjectById(m_Carried)));
  }

  bool m_IsUsed = false;
  int32_t m_Carried = 0;
};
REGISTER_STEP(VornTutorialWaitForUserUseItemStep);

}  // namespace
}  // namespace tutorial

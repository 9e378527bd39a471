// The tutorial steps that create, move, hurt and remove actors and loot.

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Time.h"
#include "engine/navigation/NavAgent.h"
#include "engine/reflect/Describe.h"
#include "tutorial/steps/MatchStep.h"

namespace tutorial {
namespace {

using battle::VornSpawnerSystem;
using data::GameConfigModel;
using engine::Routine;
using engine::Vector3;

// Shared by the steps that create actors one at a time and must not go on before the body exists.
class SpawnStep : public MatchStep {
 protected:
  Routine UntilThere(ActorData actor) {
    // Waits at least one frame before the first look, since the raised event may need that long to
    // take effect. IsOverdue is told each time whether the actor is there, so it can judge how
    // long it has been missing.
    do {
      co_await engine::NextFrame();
      if (IsOverdue(bool(actor.Find()))) Miss("body for the actor " + std::to_string(actor.Uid));
    } while (!actor.Find());
  }
};

class VornTutorialSpawnCharacterStep : public SpawnStep {
 public:
  FIELDS(m_SpawnDataArray)

 private:
  Routine Play() override {
    // Works through the entries in order: the next character is raised only when the one before
    // can be found. A weapon that cannot be loaded is reported and its entry skipped, and the
    // others still appear.
    for (SpawnCharacterEvent& entry : m_SpawnDataArray) {
      // The chosen id is written back into the entry, because the entry itself is the event that
      // Raise sends.
      entry.WeaponId = ConfiguredId(GameConfigModel::I().TutorialWeaponIdList,
                                    entry.GameConfigValueIndex, entry.WeaponId);
      if (!VornSpawnerSystem::LoadEquipment(entry.WeaponId)) {
        Report("weapon " + std::to_string(entry.WeaponId));
        continue;
      }
      Raise(entry);
      co_await UntilThere({.Uid = entry.UserId});
    }
  }

  std::vector<SpawnCharacterEvent> m_SpawnDataArray;
};
REGISTER_STEP(VornTutorialSpawnCharacterStep);

class VornTutorialSpawnMonsterStep : public SpawnStep {
 public:
  FIELDS(m_MonsterSpawnDatas)

 private:
  // Follows the same pattern as the character step. Here the lookup has to name the actor type as
  // well, since the uid belongs to a monster.
  Routine Play() override {
    for (SpawnMonsterEvent& entry : m_MonsterSpawnDatas) {
      entry.MonsterId = ConfiguredId(GameConfigModel::I().TutorialMonsterIdList,
                                     entry.GameConfigValueIndex, entry.MonsterId);
      if (!VornSpawnerSystem::LoadMonster(entry.MonsterId)) {
        Report("monster " + std::to_string(entry.MonsterId));
        continue;
      }
      Raise(entry);
      co_await UntilThere({net::eActorType::Monster, entry.MonsterUid});
    }
  }

  std::vector<SpawnMonsterEvent> m_MonsterSpawnDatas;
};
REGISTER_STEP(VornTutorialSpawnMonsterStep);

class VornTutorialSpawnRewardStep : public MatchStep {
 public:
  FIELDS(m_ItemList, m_SpawnAtCharacter)

 private:
  // Picks the config list that an entry's index refers to. Reward and AlertDrop share one list,
  // and a type without a list gives a null one.
  static engine::List<int32_t> GetGameConfigIdList(framework::ObjectType type) {
    using enum framework::ObjectType;
    const GameConfigModel& config = GameConfigModel::I();
    if (type == Reward || type == AlertDrop) return config.TutorialRewardIdList;
    if (type == Item) return config.TutorialItemIdList;
    return type == Equipment ? config.TutorialEquipmentIdList : nullptr;
  }

  void Do() override {
    for (SpawnRewardEvent& entry : m_ItemList) {
      entry.ID =
          ConfiguredId(GetGameConfigIdList(entry.ObjectType), entry.GameConfigValueIndex, entry.ID);
      // Replaces the position set in the entry. It is read again for each item, so all of them
      // land where the player stands now.
      if (m_SpawnAtCharacter) entry.Position = Character(PlayerId).Position();
      // An id without an asset path is reported here instead of being raised, and the loop goes on
      // with the next item.
      const bool isKnown = !VornSpawnerSystem::AssetPathOf(entry.ObjectType, entry.ID).empty();
      isKnown ? Raise(entry) : Report("box or item " + std::to_string(entry.ID));
    }
  }

  std::vector<SpawnRewardEvent> m_ItemList;
  bool m_SpawnAtCharacter = false;
};
REGISTER_STEP(VornTutorialSpawnRewardStep);

class VornTutorialKillActorStep : public MatchStep {
 public:
  FIELDS(m_ActorDataArray)

 private:
  void Do() override {
    for (const ActorData& entry : m_ActorDataArray) {
      const battle::ActorRef actor = FindOrReport(entry);
      // A dead actor is skipped, so that ApplyDead does not run twice for it.
      if (!actor || actor->GetIsDead()) continue;
      // The state is written before ApplyDead is called, so that the code reacting to the death
      // already finds the actor dead and without hit points.
      actor->Dynamic().IsDead = true;
      actor->Dynamic().HitPoint = 0;
      actor->Static().HitPoint = actor->Dynamic().SpareHitPoint;
      actor->ApplyDead(nullptr);
    }
  }

  std::vector<ActorData> m_ActorDataArray;
};
REGISTER_STEP(VornTutorialKillActorStep);

class VornTutorialIncapacitateCharacter : public MatchStep {
 public:
  FIELDS(m_Uid)

 private:
  void Do() override {
    battle::VornActorCharacter& actor = Character(m_Uid);
    // As with a kill, the state comes first and the reaction last. Both hit point values become
    // the spare ones: with a SpareHitPoint of 100, the character goes down with 100 of 100.
    actor.Dynamic().IsIncapacitated = true;
    actor.Dynamic().HitPoint = actor.Static().HitPoint = actor.Dynamic().SpareHitPoint;
    actor.ApplyIncapacitated(true);
  }

  int32_t m_Uid = 0;
};
REGISTER_STEP(VornTutorialIncapacitateCharacter);

class VornTutorialLevelUpStep : public MatchStep {
 public:
  FIELDS(m_UserId, m_Level)

 private:
  Routine Play() override {
    battle::VornActorCharacter& actor = Character(m_UserId);
    // The step only ever raises the level. With m_Level 3, a player at level 2 goes to 3, while
    // one at level 4 keeps it.
    if (actor.Dynamic().Level >= m_Level) co_return;  // fighting has raised it already
    actor.Dynamic().Level = m_Level;
    actor.ApplyLevelUp(m_Level);
    // Gives the level-up one frame to take effect before the next step reads the character.
    co_await engine::NextFrame();
  }

  int32_t m_UserId = PlayerId;
  uint8_t m_Level = 1;
};
REGISTER_STEP(VornTutorialLevelUpStep);

class VornTutorialChangeClassStep : public MatchStep {
 public:
  FIELDS(m_ChangeClassEvent)

 private:
  void Do() override {
    ChangeClassEvent& change = m_ChangeClassEvent;
    // The id from the step goes through Character and is replaced by the UID of the actor found,
    // so the event names the real actor.
    change.UserId = Character(change.UserId).UID();
    change.WeaponId = ConfiguredId(GameConfigModel::I().TutorialWeaponIdList,
                                   change.GameConfigValueIndex, change.WeaponId);
    if (!VornSpawnerSystem::LoadEquipment(change.WeaponId))
      Miss("weapon " + std::to_string(change.WeaponId));
    Raise(change);
  }

  ChangeClassEvent m_ChangeClassEvent;
};
REGISTER_STEP(VornTutorialChangeClassStep);

// The skills of a new weapon start with a cooldown. This step ends it, so that a lesson need not
// wait.
class VornTutorialRechargeSkillsStep : public MatchStep {
  Routine Play() override {
    battle::VornActorCharacter& player = Character(PlayerId);
    const auto& equipment = player.CurrentEquipmentDict;
    const auto weapon = net::EquipmentSubType::Weapon;
    // A change of class takes some frames. Until the equipped weapon matches the one in
    // UserDetail, the skills may still be those of the old weapon, and shortening their cooldown
    // would not help the new ones.
    while (!equipment.contains(weapon) || equipment.at(weapon) != player.UserDetail->WeaponId) {
      co_await engine::NextFrame();
    }
    constexpr float Longest = 600;  // seconds
    // The negative value takes time off: a skill with 12 seconds left is ready at once, and so is
    // one with up to 600.
    player.ActorSkill().UpdateAllCurrentSkillCooldown(-Longest);
  }
};
REGISTER_STEP(VornTutorialRechargeSkillsStep);

// Extends ActorData, so an entry can itself be used to look up its actor.
struct MoveActorData : ActorData {
  Vector3 TargetPosition;
  float Rotation = 0;  // degrees, on arrival
  FIELDS(BASE(ActorData), TargetPosition, Rotation)
};
REGISTER_RECORD(MoveActorData);

// Walks in real time, even if the game is paused. An actor that does not exist or finds no way
// counts as arrived.
class VornTutorialMoveActorStep : public MatchStep {
 public:
  FIELDS(m_MoveActorDataArray, m_IsWaiting, m_ErrorThreshold)

 private:
  bool Waits() const override { return m_IsWaiting; }

  // All walks start together and are then awaited one after the other, so the step lasts as long
  // as the longest walk. An entry whose actor is missing is reported and gets no walk.
  Routine Play() override {
    std::vector<engine::RoutineHandle> walks;
    for (const MoveActorData& entry : m_MoveActorDataArray) {
      if (FindOrReport(entry))
        walks.push_back(Runner->StartRoutine(MoveActor(entry, m_ErrorThreshold)));
    }
    for (const engine::RoutineHandle& walk : walks) co_await walk;
  }

  // The entry is taken by value, because the routine outlives the loop that starts it.
  static Routine MoveActor(MoveActorData entry, float errorThreshold) {
    const battle::ActorRef actor = entry.Find();
    std::vector<Vector3> corners;
    actor->Agent()->FindPath(entry.TargetPosition, corners);
    actor->SetMoveAnimation(true);
    for (const Vector3& corner : corners) {
      // The actor is looked up again each frame, as it may be removed on the way. Without a path
      // the list of corners is empty, and the actor only turns to its final rotation.
      while (entry.Find() && SmoothMove(*actor, corner, errorThreshold))
        co_await engine::NextFrame();
    }
    if (!entry.Find()) co_return;
    actor->SetMoveAnimation(false);
    actor->GetObject().SetLocalEulerAngles({0, entry.Rotation, 0});
    // Only characters have their placement recorded, after the final rotation is set.
    if (const auto character = actor->AsCharacter()) character->RecordPlacement();
  }

  // Walks towards the next corner of the path. Returns false when it is reached.
  static bool SmoothMove(battle::VornActorBase& actor, Vector3 corner, float errorThreshold) {
    Vector3 way = corner - actor.Position();
    // Height is left out, so a corner above or below the actor can still be reached and the step
    // does not change the height itself.
    way.y = 0;
    if (way.LengthSquared() <= errorThreshold) return false;
    const float step = actor.Static().MovementSpeed * engine::Time::UnscaledDelta();
    // With speed 5 and a frame of 0.02 seconds, a step is 0.1. From 0.25 away the actor moves 0.1
    // twice, and the last 0.05 is shorter than a step, so it is placed exactly on the corner
    // instead of running past it.
    const bool isFar = way.Length() > step;
    // On the last short move the direction stays as it is, since so small a way says little about
    // where to look.
    if (isFar) actor.GetObject().SetForward(way);
    actor.PlaceAt(actor.Position() + (isFar ? way.Normalized() * step : way));
    actor.UpdatePosition();
    return isFar;
  }

  std::vector<MoveActorData> m_MoveActorDataArray;
  bool m_IsWaiting = false;
  // The default of 0.0001 means a distance of 0.01.
  float m_ErrorThreshold = 0.0001f;  // squared distance at which a corner counts as reached
};
REGISTER_STEP(VornTutorialMoveActorStep);

class VornTutorialAirdropNotificationStep : public MatchStep {
 public:
  FIELDS(m_GameConfigValueIndex, m_SpawnAirdropEvent)

 private:
  void Do() override {
    // The index belongs to the step here, not to the event, and the resolved id is stored in the
    // event before it is raised.
    m_SpawnAirdropEvent.ID = ConfiguredId(GameConfigModel::I().TutorialRewardIdList,
                                          m_GameConfigValueIndex, m_SpawnAirdropEvent.ID);
    Raise(m_SpawnAirdropEvent);
  }

  int32_t m_GameConfigValueIndex = -1;
  AirdropNotificationEvent m_SpawnAirdropEvent;
};
REGISTER_STEP(VornTutorialAirdropNotificationStep);

class VornTutorialTargetStep : public MatchStep {
 public:
  FIELDS(m_Target, m_TargetPosition)

 private:
  // The event is built anew from the two fields each time. The position is sent even when m_Target
  // is false.
  void Do() override { Raise(SetTargetEvent{m_Target, m_TargetPosition}); }

  bool m_Target = false;
  Vector3 m_TargetPosition;
};
REGISTER_STEP(VornTutorialTargetStep);

}  // namespace
}  // namespace tutorial

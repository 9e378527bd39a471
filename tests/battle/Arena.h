/*
 * Builds a complete battle for tests: an application with its services, the tables, and a flat
 * floor with optional walls. A test then adds characters and monsters, lets them use skills and
 * moves the time on with Step or Run. Each actor is entered both on the map and in the user cache,
 * and Remove takes it out of both. The helpers work on the current application, so with several
 * arenas a test must enter the one it means.
 */
#pragma once

#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <thread>
#include <vector>

#include "../../peers/web/MasterData.h"
#include "../framework/Services.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/VornActorSystem.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"
#include "data/tables/ProgressionTables.h"
#include "engine/core/Log.h"
#include "engine/math/Random.h"
#include "engine/navigation/NavBlock.h"
#include "engine/navigation/NavFloor.h"
#include "engine/navigation/NavMesh.h"
#include "engine/reflect/Class.h"

namespace battle {

enum class Role { Server, Standalone, Client };

// A box for the navigation mesh. Its values are copied unchanged to a NavBlock.
struct ArenaWall {
  Vector3 Center;
  Vector3 Size;
  engine::NavArea Area = engine::NavArea::NotWalkable;
};

struct ArenaOptions {
  Role Plays = Role::Server;
  int32_t Size = 100;  // metres of flat floor, starting at the origin
  std::vector<ArenaWall> Walls;
  // Registered class names of services, started after the basic ones.
  std::vector<std::string> MoreServices;
  bool IsHeadless = true;
};

// The battle rules with the real tables, on an empty floor and without a network. The newest arena
// is the current application. Enter makes another one current for a while.
class Arena {
 public:
  // Seconds in a step, which makes 50 steps per second.
  static constexpr double Frame = 0.02;

  explicit Arena(const ArenaOptions& options = {})
      : m_Application({.IsHeadless = options.IsHeadless, .ContentFolders = {"content"}}) {
    engine::Local<engine::Log>().PrintsToConsole = false;
    // Connected before the services start, so problems during the setup are recorded too.
    engine::Local<engine::Log>().Written.Add(this, [this](const engine::LogEntry& entry) {
      if (entry.Kind != engine::LogKind::Message) Problems.push_back(entry.Text);
    });
    // Comes first, because the tables and the map used below belong to services.
    StartServices(options);
    LoadTables<data::ActivityDetail, data::ActivityReward, data::CharacterClass,
               data::CharacterDepartment, data::CharacterDepartmentEffect, data::CharacterMonster,
               data::ClassEquipment, data::Effect, data::Equipment, data::GameConfig, data::Item,
               data::ItemEffect, data::LevelUp, data::MonsterRewardEffect, data::ObjectColor,
               data::Reward, data::ShareGamePoint, data::Skill, data::SkillEffect, data::SkillLevel,
               data::VirtualCurrency>();
    LayGround(options);
    data::UserCache()->IsSparing = false;
    // A fixed seed makes random results repeatable from one run to the next.
    engine::Local<engine::Random>().Seed(1);
  }

  // The arena is current only while the returned scope exists, so the caller must keep it in a
  // variable.
  engine::Application::Scope Enter() { return engine::Application::Scope(m_Application); }
  CombatSystem& Combat() { return CombatSystem::I(); }
  VornMapSystem& Map() { return *framework::ZarnFramework::GetSystem<VornMapSystem>(); }
  VornActorSystem& Actors() { return *framework::ZarnFramework::GetSystem<VornActorSystem>(); }

  // Adds a player of this level who has learnt every skill of the weapon. Unless the arena is a
  // server, the first player is the local one.
  VornActorCharacter& AddCharacter(int32_t userId, int32_t partyId, Vector3 position,
                                   int32_t weaponId = 102, uint8_t level = 1) {
    const auto cache = data::UserCache();
    const auto detail = DetailOf(userId, partyId, position, weaponId, level);
    cache->UserDetailDict.Set(userId, detail);
    Map().AddToParty(partyId, userId);
    Map().RegisterActor(userId);
    const CharacterRef own = LocalCharacter();
    using enum framework::ZarnCharacterType;
    // Without a local player, the new one is Self. Later ones are judged by party: if the local
    // player is in party 1, a player of party 1 is an Ally and one of party 2 an Enemy.
    const auto relation = !own ? Self : own->PartyId() == partyId ? Ally : Enemy;
    const CharacterRef actor =
        Actors().LoadActorFromWeaponId(detail, relation, weaponId, {.Group = userId});
    cache->ActorDict.Set(userId, actor);
    // Only the first player outside a server becomes the local one, which the relation of later
    // players depends on.
    if (!own && !framework::IsServer()) {
      cache->CurrentCharacter = actor;
      cache->SetFullDetail(detail);
    }
    actor->Dynamic().Level = level;
    actor->EquipEquipment(weaponId);
    actor->ActorStatistics().IsSpar = false;
    // The experience for killing this actor. The level must have a row in the table.
    actor->Exp = data::FindRow<data::LevelUp>(level)->KillRewardExp;
    actor->UpdatePosition();
    CreditKillsOf(*actor);
    return *actor;
  }

  // Adds a monster that stands still until ResetState starts its behaviour.
  VornActorMonster& AddMonster(int32_t uid, Vector3 position, int32_t monsterId = 1) {
    const auto asset =
        data::CatalogAssetManager::Get<data::CharacterMonster, data::VornActorMonsterObject>(
            monsterId);
    VornActorMonster& monster = *Actors().LoadActorFromAsset(asset, {.Group = uid})->AsMonster();
    data::UserCache()->MonsterDict.Set(uid, &monster);
    Map().RegisterMonster(uid);
    // All monsters share this party id, so players should have other ones.
    monster.MonsterDetail->MonsterPartyId = -1;
    monster.InitialiseMonster(data::FindRow<data::CharacterMonster>(monsterId));
    monster.ActorStatistics().IsSpar = false;
    monster.WarpTo(position, {.TowardsActor = true, .KeepTargeting = true});
    monster.AddAgent();
    monster.SetAnchoredPosition(position);
    CreditKillsOf(monster);
    // Offline, a dead monster returns to its pool by itself.
    if (framework::IsStandalone())
      monster.OnDead.Add(this, [this, uid](auto...) { ForgetMonster(uid); });
    return monster;
  }

  // Removes the actor from the match and returns it to its pool.
  void Remove(VornActorBase& actor) {
    if (actor.IsMonster()) {
      ForgetMonster(actor.UID());
    } else {
      Map().RemoveActor(actor.UID());
      data::UserCache()->ActorDict.Remove(actor.UID());
    }
    // Comes last, since the actor's id is needed to remove its entries.
    Actors().ReturnShapeToPool(&actor);
  }

  // Uses the skill of a button immediately, regardless of its cooldown. Buttons count from 1.
  void Use(VornActorBase& caster, int32_t sequence, VornActorBase* target = nullptr) {
    const SkillRows rows = caster.ActorSkill().GetSkillDataFullEnhanceBySequence(sequence);
    // Without a skill for this button, nothing happens.
    if (!rows) return;
    // From the origin to a target at (3, 0, 4), the way is (0.6, 0, 0.8). Without a target it is
    // zero, and the skill goes where the caster faces.
    const Vector3 way = target ? (target->Position() - caster.Position()).Normalized() : Vector3();
    Combat().PerformUseSkill(&caster, target, net::EquipmentSubType::Weapon, rows,
                             way == Vector3::Zero ? caster.Forward() : way);
  }

  void Step(double seconds = Frame) { m_Application.Step(seconds); }
  void Run(double seconds) {
    // The half frame keeps rounding errors from adding a step. Run(0.1) makes 5 steps, at 0, 0.02,
    // 0.04, 0.06 and 0.08, and a time below half a frame makes none.
    for (double run = 0; run < seconds - Frame / 2; run += Frame) Step();
  }

  // Adds a row to a table, or replaces the one with its id.
  template <class Row>
  Shared<Row> Put(int32_t id, Row row = {}) {
    // Replaces whatever id the row had, so that it agrees with its key in the table.
    row.Id = id;
    const auto stored = Shared<Row>::New(std::move(row));
    data::Tables().GetMasterDataDict(typeid(Row)).Set(id, stored);
    return stored;
  }

  // All warnings and errors of the log.
  std::vector<std::string> Problems;

 private:
  void StartServices(const ArenaOptions& options) {
    std::vector<std::string> services = {
        "Zarn.Core.Cache.ZarnCacheSystem",       "Zarn.Core.Resource.ZarnResourceSystem",
        "Zarn.Core.Database.DatabaseSystem",     "Zarn.Vorn.Localize.LocalizeSystem",
        "Zarn.Core.Network.ZarnNetworkSystem",   "Zarn.Vorn.Map.VornMapSystem",
        "Zarn.Vorn.Navigation.NavigationSystem", "Zarn.Vorn.Combat.CombatSystem",
        "Zarn.Vorn.Actor.VornActorSystem"};
    services.insert(services.end(), options.MoreServices.begin(), options.MoreServices.end());
    using enum framework::ZarnServerMode;
    // Standalone has no server mode of its own: it is the client's mode with an additional flag.
    framework::StartServices(services,
                             {.m_ServerMode = options.Plays == Role::Server ? Server : Client,
                              .StandAloneMode = options.Plays == Role::Standalone});
  }

  template <class... Rows>
  void LoadTables() {
    // Static, so that the files are published and parsed once, and later arenas in the same
    // process reuse them.
    static const auto files = peer::PublishMasterData("content/MasterData");
    static const auto versions = nlohmann::json::parse(files.at("version.json"));
    const auto text = [](std::string_view name) {
      const std::string table(name);
      // The version file gives the folder of each table. If it says "7" for Skill, the text comes
      // from "7/en/Skill.json".
      return files.at(versions.at(table).template get<std::string>() + "/en/" + table + ".json");
    };
    data::DatabaseSystem& tables = data::Tables();
    // Starts one reading for each row type before waiting for them all. The short name of the
    // row's class is also the name of its table.
    const engine::RoutineHandle readings[] = {tables.StartRoutine(
        tables.ReadMasterDataFromString<Rows>(text(engine::Class::Of<Rows>()->ShortName())))...};
    for (const engine::RoutineHandle& reading : readings) {
      // Steps of no length let the readings continue without moving the arena's clock. Yielding
      // gives other threads a chance to run.
      for (; reading.IsRunning(); std::this_thread::yield()) Step(0);
    }
  }

  void ForgetMonster(int32_t uid) {
    // Undoes both entries that AddMonster made.
    Map().RemoveMonster(uid);
    data::UserCache()->MonsterDict.Remove(uid);
  }

  void LayGround(const ArenaOptions& options) {
    const auto size = float(options.Size);
    const Ref<engine::Object> ground = engine::Object::Create("Ground");
    const Ref<engine::Object> floor = engine::Object::Create("Floor", ground);
    // The position is the middle of the floor, so that its corner lies at the origin: a size of
    // 100 covers 0 to 100 in x and z.
    floor->SetPosition({size / 2, 0, size / 2});
    floor->AddComponent<engine::NavFloor>()->Size = {size, size};
    for (const ArenaWall& wall : options.Walls) {
      engine::NavBlock& block = *ground->AddComponent<engine::NavBlock>();
      block.Center = wall.Center;
      block.Size = wall.Size;
      block.Area = wall.Area;
    }
    // Added after the floor and the walls, so that they exist when the mesh is created.
    ground->AddComponent<engine::NavMesh>();
    Map().SetMapSize(options.Size, options.Size);
  }

  static Shared<net::UserFullDetail> DetailOf(int32_t userId, int32_t partyId, Vector3 position,
                                              int32_t weaponId, uint8_t level) {
    const auto detail = Shared<net::UserFullDetail>::New();
    detail->Data = Shared<net::UserDetail>::New();
    detail->Data->UserId = userId;
    detail->Data->UserName = "Player" + std::to_string(userId);
    detail->RoomId = partyId;
    detail->WeaponId = weaponId;
    detail->Level = level;
    // Starts with full health.
    detail->HpRatio = 1;
    *detail->UserPosition = net::Position(position);
    // Each department gets a tree with every skill, not just its own, so the choice of weapon does
    // not limit what is learnt.
    data::Tables().ForEachRow<data::CharacterDepartment>([&](const auto& department) {
      const auto tree = Shared<net::UserSkill>::New();
      tree->DepartmentId = uint8_t(department->Id);
      tree->ClassSkillList = decltype(tree->ClassSkillList)::New();
      data::Tables().ForEachRow<data::Skill>([&](const Shared<data::Skill>& skill) {
        const auto learned = Shared<net::ClassSkill>::New();
        learned->SkillId = skill->Id;
        // The number of levels is also the highest one: a skill with 5 levels is learnt at level
        // 5.
        learned->Level = skill->SkillLevelList.Count();
        tree->ClassSkillList.Add(learned);
      });
      detail->UserSkillList.Add(tree);
    });
    return detail;
  }

  void CreditKillsOf(VornActorBase& actor) {
    // In the other roles, a death hands out no experience through this handler.
    if (framework::IsServer())
      actor.OnDead.Add(&Combat(), &CombatSystem::DistributeKillAndExperience);
  }

  // Declared after Problems and thus destroyed before it, so the log handler can still add entries
  // while the application ends.
  engine::Application m_Application;
  // Must follow the application, since it refers to it: it is created after it and ends before it.
  engine::Application::Scope m_Scope{m_Application};
};

}  // namespace battle

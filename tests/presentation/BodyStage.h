/*
 * Starts a complete client inside the calling process and moves it on in steps of simulated time.
 * The constructor brings up the services, fills the tables, and places a walkable ground and a
 * camera. Add() and AddMonster() then create actors and enter them in the user cache, Dress() runs
 * frames until loading has ended, and Step() or Pass() let time go by.
 */
#pragma once

#include <chrono>
#include <string>
#include <thread>
#include <vector>

#include "../../peers/web/MasterData.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/VornActorSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/graphics/Graphics.h"
#include "engine/navigation/NavFloor.h"
#include "engine/navigation/NavMesh.h"
#include "framework/core/ZarnFramework.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "presentation/overhead/WorldSpaceUISystem.h"

namespace presentation {

// A client with a display, the game's real bodies and tables, a floor, and a camera that looks at
// Middle. Frames are only drawn on request. Tests and benchmarks use it.
class BodyStage {
 public:
  static constexpr double Frame = 0.02;
  static constexpr engine::Vector3 Middle{120, 0, 96};

  explicit BodyStage(std::vector<std::string> contentFolders = {"content"})
      : m_Game({.IsHeadless = false, .ContentFolders = std::move(contentFolders)}) {
    engine::Graphics::Current().IsDrawing = false;
    engine::Local<engine::Log>().PrintsToConsole = false;
    // The tables are read before the log is watched, so Problems holds nothing from that time.
    StartServices();
    engine::Local<engine::Log>().Written.Add(this, [this](const engine::LogEntry& entry) {
      if (entry.Kind != engine::LogKind::Message) Problems.push_back(entry.Text);
    });
    const auto ground = engine::Object::Create("Ground");
    // Stays inactive until the floor has its size and the mesh is added, so that neither starts
    // half built.
    ground->SetActive(false);
    ground->SetPosition(Middle);
    engine::Object::Create("Floor", ground)->AddComponent<engine::NavFloor>()->Size = {80, 80};
    ground->AddComponent<engine::NavMesh>();
    ground->SetActive(true);
    Camera = Place("Prefab/Camera/BattleCamera")->GetComponent<engine::Camera>();
    Step();
    Camera->GetObject().GetComponent<MainCameraFollowTarget>()->ChangeTarget(ground, true);
    Step();
  }

  static battle::VornActorSystem& Actors() {
    return *framework::ZarnFramework::GetSystem<battle::VornActorSystem>();
  }
  static engine::Ref<engine::Object> Place(const std::string& path) {
    return engine::Object::Copy(engine::Assets::Current().LoadTemplate(path));
  }
  WorldSpaceUISystem& AddOverlay(const std::string& name = "BattleOverlay") {
    const auto tracker = Place("Prefab/Overhead/" + name)->GetComponent<WorldSpaceUISystem>();
    tracker->SetMainCamera(Camera);
    return *tracker;
  }

  struct Player {
    int32_t Id = 1;
    int32_t WeaponId = 101;
    uint8_t GenderId = 1;
    framework::ZarnCharacterType Side = framework::ZarnCharacterType::Enemy;
    engine::Vector3 At;  // relative to the middle
    std::vector<std::pair<int32_t net::ClassAppearance::*, int32_t>> Wears;
  };
  // Adds an armed player. The body is built in the next frames.
  battle::VornActorCharacter& Add(const Player& player, battle::ActorLoad load = {}) {
    const auto detail = engine::New<net::UserFullDetail>();
    detail->Data = engine::New<net::UserDetail>();
    // One number serves as user id, room and load group, so a Group given in load is overwritten.
    detail->Data->UserId = load.Group = detail->RoomId = player.Id;
    detail->Data->UserName = "Student " + std::to_string(player.Id);
    detail->Data->GenderId = player.GenderId;
    detail->Level = 1;
    detail->UserAppearance = engine::New<net::UserAppearance>();
    Actors().ChangeLoadoutClass(detail, player.WeaponId);
    // Set after the class, so these pieces replace what the loadout may have put on.
    for (const auto& [slot, id] : player.Wears) detail->UserAppearance->Set(slot, id);
    const auto actor = Actors().LoadActorFromWeaponId(detail, player.Side, player.WeaponId, load);
    actor->WarpTo(Middle + player.At, {.KeepTargeting = true});
    actor->Dynamic().Level = 1;
    actor->ApplyEquipmentStatistics(player.WeaponId, true);
    // Health is filled up after the equipment has been applied, so it matches the statistics of
    // the armed player.
    actor->Dynamic().HitPoint = actor->Static().HitPoint;
    actor->ActorStatistics().IsSpar = false;
    data::UserCache()->ActorDict.Set(player.Id, actor);
    // With several players of this side, the last one added is the current character.
    if (player.Side == framework::ZarnCharacterType::Self)
      data::UserCache()->CurrentCharacter = actor;
    return *actor;
  }
  battle::VornActorMonster& AddMonster(int32_t uid, int32_t monsterId, engine::Vector3 at) {
    using Row = data::CharacterMonster;
    // The table CharacterMonster must have a row for monsterId. The uid is the load group and the
    // key in the cache, so each monster needs its own.
    const auto asset = data::CatalogAssetManager::Get<Row, data::VornActorMonsterObject>(monsterId);
    const auto monster = Actors().LoadActorFromAsset(asset, {.Group = uid})->AsMonster();
    monster->InitialiseMonster(Tables().GetMasterData<Row>(monsterId));
    monster->GetObject().SetPosition(Middle + at);
    data::UserCache()->MonsterDict.Set(uid, monster);
    return *monster;
  }

  void Step(double seconds = Frame) { m_Game.Step(seconds); }
  void Pass(double seconds) {
    // Half a frame is taken off because sums of 0.02 are not exact. For 0.1 seconds the limit is
    // 0.09, so the steps at 0, 0.02, 0.04, 0.06 and 0.08 run and a sixth cannot slip in.
    for (double run = 0; run < seconds - Frame / 2; run += Frame) Step();
  }
  // Runs until all bodies are built. Returns false if that takes too long.
  bool Dress() {
    // 2000 frames of 0.02 seconds allow 40 seconds of game time.
    for (int i = 0; i < 2000 && Actors().IsLoading(); ++i) Step();
    return !Actors().IsLoading();
  }
  void Draw() {
    // Drawing takes a step like the others, so the game is one frame further afterwards.
    engine::Graphics::Current().IsDrawing = true;
    Step();
    engine::Graphics::Current().IsDrawing = false;
  }

  static data::DatabaseSystem& Tables() {
    return *framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
  }

  std::vector<std::string> Problems;  // the warnings and errors of the log
  engine::Ref<engine::Camera> Camera;

 private:
  void StartServices() {
    const auto services = engine::Object::Create("Framework");
    // The framework must have its list of systems before it becomes active.
    services->SetActive(false);
    services->AddComponent<framework::ZarnFramework>()->m_SystemNameList = {
        "Zarn.Core.Cache.ZarnCacheSystem",      "Zarn.Core.Resource.ZarnResourceSystem",
        "Zarn.Core.Database.DatabaseSystem",    "Zarn.Vorn.Localize.LocalizeSystem",
        "Zarn.Vorn.Combat.CombatSystem",        "Zarn.Vorn.Actor.VornActorSystem",
        "Zarn.Vorn.Actor.ActorDresser",         "Zarn.Vorn.Sound.VornSoundSystem",
        "Zarn.Core.Network.ZarnNetworkSystem",  "Zarn.Vorn.Map.VornMapSystem",
        "Zarn.Vorn.Navigation.NavigationSystem"};
    services->SetActive(true);
    ReadTable<data::GameConfig>("GameConfig");
    ReadTable<data::Equipment>("Equipment");
    ReadTable<data::ClassEquipment>("ClassEquipment");
    ReadTable<data::CharacterClass>("CharacterClass");
    ReadTable<data::ObjectColor>("ObjectColor");
    ReadTable<data::CharacterMonster>("CharacterMonster");
    ReadTable<data::Skill>("Skill");
    ReadTable<data::SkillLevel>("SkillLevel");
    ReadTable<data::Effect>("Effect");
  }
  template <class Row>
  void ReadTable(const std::string& name) {
    // A static variable in a template exists once for each Row, so the tables are published once
    // for each row type and kept for later stages in the same process.
    static const auto published = peer::PublishMasterData("content/MasterData");
    for (const auto& [path, rows] : published) {
      // The slash before the name keeps ClassEquipment.json from passing for Equipment.json. Other
      // languages than English are skipped.
      if (!path.ends_with("/en/" + name + ".json")) continue;
      const auto reading = Tables().StartRoutine(Tables().ReadMasterDataFromString<Row>(rows));
      while (reading.IsRunning()) {
        // A frame of no length lets the routine go on while the time of the game stands still.
        m_Game.Step(0);
        std::this_thread::sleep_for(std::chrono::microseconds(200));
      }
    }
  }

  // Declared after Problems and Camera, and so destroyed before them: what the log reports while
  // the game closes still finds a living list.
  engine::Application m_Game;
  engine::Application::Scope m_Scope{m_Game};
};

}  // namespace presentation

/*
 * Turns catalogue assets into actors and gives them back to their pools. The public loads fill in
 * an ActorLoad and meet in RunLoadActorFromAsset, which reuses a given body or takes one from a
 * pool, runs the caller's set-up and then hands characters to the dresser. Callbacks come last, so
 * a listener gets an actor that is already set up, though its look may still be loading.
 * ReturnShapeToPool is the way back, and it must pick the same pool that the load used.
 */
#include "battle/actors/VornActorSystem.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/masterdata/Rows.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace battle {

using data::VornActorBaseObject;
using framework::ObjectType;
using Pools = framework::VornObjectPoolingManager;

REGISTER_CLASS(VornActorSystem, "Zarn.Vorn.Actor.VornActorSystem");

namespace {

Shared<data::VornActorItemObject> WeaponAsset(int32_t weaponId) {
  return data::CatalogAssetManager::Get<data::Equipment, data::VornActorItemObject>(weaponId);
}

// Writes the class into the appearance object that was passed, so whoever shares that object sees
// the change. A weapon without a row in ClassEquipment leaves the class as it was.
void SetLoadoutClass(const Shared<net::UserAppearance>& appearance, int32_t weaponId) {
  if (!appearance) return;
  const auto pair = data::FindRowWhere<data::ClassEquipment>(
      [weaponId](const data::ClassEquipment& row) { return row.EquipmentId == weaponId; });
  if (pair) appearance->LoadoutClassId = pair->CharacterClassId;
}

// The name of the template that holds the actor itself; empty if the asset names none.
std::string BaseObjectOf(const Shared<VornActorBaseObject>& asset, uint8_t genderId) {
  if (const auto monster = asset.As<data::VornActorMonsterObject>()) return monster->BaseObject;
  const auto& models = asset->CharacterModelList;
  const auto model =
      std::ranges::find(models, net::CharacterGender(genderId), &net::CharacterModel::Gender);
  // Falls back to the first model if none has the wanted gender: a list with a single entry serves
  // every gender. Only an empty list gives an empty name.
  if (model != models.end()) return model->BaseObject;
  return models.empty() ? "" : models.front().BaseObject;
}

void PlaceAsRecorded(VornActorCharacter& character, const net::UserFullDetail& detail) {
  // A record without a position puts the character at the origin.
  const Vector3 position = detail.UserPosition ? detail.UserPosition->ToVector3() : Vector3::Zero;
  character.GetObject().SetRotation(engine::Quaternion::Euler(0, detail.Angle, 0));
  // Without ground, it stays at its position.
  character.Agent()->SetEnabled(false);
  character.PlaceAt(position);
  character.WarpTo(position, {.KeepTargeting = true});
}

}  // namespace

ActorRef VornActorSystem::LoadActorFromAsset(Shared<VornActorBaseObject> data,
                                             const ActorLoad& load) {
  const ActorRef actor = RunLoadActorFromAsset(std::move(data), load, nullptr);
  if (actor && load.OnLoaded) load.OnLoaded(actor);
  return actor;
}

ActorRef VornActorSystem::LoadActorFromWeaponId(int32_t weaponId, const ActorLoad& load) {
  // Must come before the load, because the dresser gets a copy of the appearance, and a class set
  // later would not reach it.
  SetLoadoutClass(load.Appearance, weaponId);
  return LoadActorFromAsset(WeaponAsset(weaponId), load);
}

CharacterRef VornActorSystem::LoadActorFromAsset(const Shared<net::UserFullDetail>& detail,
                                                 framework::ZarnCharacterType characterType,
                                                 Shared<VornActorBaseObject> data, ActorLoad load) {
  load.GenderId = detail->Data->GenderId;
  load.IsHideCart = false;
  // The set-up reads this function's own load, which stays intact because the call receives a
  // copy. It runs before dressing and replaces the defaults that RunLoadActor gave a pooled body,
  // such as the type Self and the empty UserDetail.
  const ActorRef actor = RunLoadActorFromAsset(std::move(data), load, [&](VornActorBase& body) {
    VornActorCharacter& character = *body.AsCharacter();
    character.CharacterType = characterType;
    character.UserDetail = detail;
    // Needed for a reused body, which skips RunLoadActor and would otherwise keep its previous id.
    character.SetUID(load.Group);
    if (!load.ReuseBase) PlaceAsRecorded(character, *detail);
    // The recorded flag counts only during a match; elsewhere the character is shown even if the
    // record says invisible. Setting it in both cases also clears what a reused body had before.
    character.SetInvisibility(character.Combat().IsOnBattle && detail->IsInvisibility);
  });
  if (!actor) return nullptr;
  // The caller's own callback runs before the general event, so its changes are in place when the
  // other listeners hear of the character.
  if (load.OnLoaded) load.OnLoaded(actor);
  OnActorLoaded(actor->AsCharacter(), characterType);
  return actor->AsCharacter();
}

CharacterRef VornActorSystem::LoadActorFromWeaponId(const Shared<net::UserFullDetail>& detail,
                                                    framework::ZarnCharacterType characterType,
                                                    int32_t weaponId, ActorLoad load) {
  // This changes the record's own appearance, not a copy, so the new class stays in the record
  // after the load.
  ChangeLoadoutClass(detail, weaponId);
  if (detail->UserAppearance) load.Appearance = detail->UserAppearance;
  load.IsHideWeapon = false;
  return LoadActorFromAsset(detail, characterType, WeaponAsset(weaponId), std::move(load));
}

ActorRef VornActorSystem::RunLoadActorFromAsset(Shared<VornActorBaseObject> data, ActorLoad load,
                                                const SetUp& setUp) {
  if (!data) data = DefaultCharacter();
  if (load.ReuseBase && Dresser) Dresser->Strip(*load.ReuseBase);
  // A reused body keeps its identity, place and experience, because the resets in RunLoadActor
  // apply only to bodies taken from a pool. It is stripped first so that the new look does not go
  // on top of the old one.
  const ActorRef actor =
      load.ReuseBase ? load.ReuseBase : RunLoadActor(load.Group, data, load.GenderId);
  if (!actor) return nullptr;
  if (setUp) setUp(*actor);
  // Monsters end here, as does everything in a program without a dresser. The set-up has already
  // run for them.
  if (actor->IsMonster() || !Dresser) return actor;
  if (actor->BakedSkinnedMesh) actor->SetMesh(false);
  if (load.Appearance) {
    // Dressing goes on after this call returns, so it works on an appearance object of its own
    // while the caller remains free to change the one it passed.
    const auto own = Shared<net::UserAppearance>::New();
    own->Copy(load.Appearance);
    load.Appearance = own;
  }
  Dresser->Dress(*actor, data, std::move(load));
  return actor;
}

ActorRef VornActorSystem::RunLoadActor(int32_t group, const Shared<VornActorBaseObject>& data,
                                       uint8_t genderId) {
  // This one test decides the pool, the component and the character type, so the three cannot
  // disagree.
  const bool isMonster = data->ActorType == net::eActorType::Monster;
  const ObjectType pool = isMonster ? ObjectType::Monster : ObjectType::Character;
  const std::string name = BaseObjectOf(data, genderId);
  // Again for each new template of a scene, because a patch may have brought more files.
  if (!Pools::Contain(pool, name)) Pools::LoadAllObjectsFullPath("Prefab/Actor/", false);
  const Ref<engine::Object> object = Pools::Get(pool, name, m_SystemObject);
  if (!object) {
    engine::LogError("There is no actor template \"" + name + "\" for " + data->ObjectName);
    return nullptr;
  }
  // An object that comes back from the pool still has its component, which is then reused; a new
  // one is added only the first time.
  const ActorRef actor = isMonster ? ActorRef(object->GetOrAddComponent<VornActorMonster>())
                                   : ActorRef(object->GetOrAddComponent<VornActorCharacter>());
  actor->SetParent(m_SystemObject);
  actor->SetUID(group);
  // Kept until here, because the kill may be credited after the actor has returned to its pool.
  actor->Exp = 0;
  actor->SetActorID(data->ObjectId);
  actor->CharacterType =
      isMonster ? framework::ZarnCharacterType::Enemy : framework::ZarnCharacterType::Self;
  actor->ActorSoundObject = data->SoundObject;
  actor->SetEquipItemToScaleRate({data->ScaleHeadTop, data->ScaleHeadMid, data->ScaleHeadBot,
                                  data->ScaleHandR, data->ScaleHandL, data->ScaleBack,
                                  data->ScaleCart});
  // A pooled body may still hold the record of the player who used it last. Loads for a player set
  // the new one afterwards, in their set-up.
  if (const CharacterRef character = actor->AsCharacter()) character->UserDetail = nullptr;
  if (Dresser) Dresser->Prepare(*actor, data);
  if (isMonster) actor->SetUpActorControl(nullptr);
  return actor;
}

void VornActorSystem::ReturnShapeToPool(ActorRef actor) {
  if (!actor) return;
  if (Dresser) Dresser->Release(*actor);
  // The actor is retired while it is still out of the pool. Once returned, the object may be
  // handed out again, so nothing here may touch it after that.
  actor->Retire();
  Pools::Return(actor->IsMonster() ? ObjectType::Monster : ObjectType::Character,
                &actor->GetObject());
}

void VornActorSystem::ChangeLoadoutClass(const Shared<net::UserFullDetail>& detail,
                                         int32_t weaponId) {
  SetLoadoutClass(detail->UserAppearance, weaponId);
}

Shared<data::VornActorItemObject> VornActorSystem::DefaultCharacter() {
  return WeaponAsset(InventoryHelper::DEFAULT_WEAPON_ID);
}

void VornActorSystem::ResetActorLoadRoutine() {
  if (Dresser) Dresser->ResetActorLoadRoutine();
}

void VornActorSystem::UpdateQualityLevel() {
  if (Dresser) Dresser->UpdateQualityLevel();
}

}  // namespace battle

/*
 * Turns an effect type and a name into a template path, and hands out and takes back copies
 * through the particle section of the shared object pool. GetParticleEffect asks
 * GetParticleEffectObject for a copy, which first fills the pool through Add if the name is not
 * there yet. The pool is asked by name without the type, so a name must mean the same effect for
 * both types. Copies come back through Return, which resets the effect before the pool gets its
 * object.
 */
#include "presentation/effects/ParticleEffectManager.h"

#include "engine/content/Assets.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace presentation {

using engine::Object;
using engine::Ref;
using Pools = framework::VornObjectPoolingManager;

namespace {

constexpr auto PoolKind = framework::ObjectType::Particle;

std::string Folder(const char* root, ParticleEffectType type) {
  return root + engine::EnumText(type) + "/";
}

// The path is returned without its extension, though the test needs it. With low graphics, an
// effect "Fire" of type Effect is looked up as Prefab/FXLow/Effect/Fire.xml, and if that is
// missing the result is Prefab/FX/Effect/Fire.
std::string TemplatePath(ParticleEffectType type, const std::string& name) {
  const std::string chosen = ParticleEffectManager::GetPath(type) + name;
  return engine::Assets::Current().Exists(chosen + ".xml") ? chosen
                                                           : Folder("Prefab/FX/", type) + name;
}

}  // namespace

std::string ParticleEffectManager::GetPath(ParticleEffectType type) {
  return Folder(Pools::GetIsSettingLowAsset() ? "Prefab/FXLow/" : "Prefab/FX/", type);
}

Ref<Object> ParticleEffectManager::Add(ParticleEffectType type, const std::string& name,
                                       int pooledAmount, bool isGet) {
  if (name.empty()) return nullptr;
  return Pools::Add(PoolKind, TemplatePath(type, name), name, pooledAmount, isGet);
}

engine::Task<Ref<Object>> ParticleEffectManager::AddAsync(ParticleEffectType type,
                                                          const std::string& name,
                                                          int pooledAmount) {
  // An empty name is passed on as an empty path, because TemplatePath would give a bare folder for
  // it.
  return Pools::AddTask(PoolKind, name.empty() ? name : TemplatePath(type, name), name,
                        pooledAmount);
}

Ref<Object> ParticleEffectManager::GetParticleEffectObject(ParticleEffectType type,
                                                           const std::string& name, bool isActive) {
  if (name.empty()) return nullptr;
  if (!Pools::Contain(PoolKind, name)) Add(type, name);
  const Ref<Object> object = Pools::Get(PoolKind, name, nullptr, isActive);
  // OnEnable also calls Take, but a copy requested inactive is not enabled here, so it needs this
  // call.
  if (const auto effect = object ? object->GetComponent<ParticleEffect>() : nullptr) effect->Take();
  return object;
}

Ref<ParticleEffect> ParticleEffectManager::GetParticleEffect(ParticleEffectType type,
                                                             const std::string& name, bool isLoop,
                                                             bool isActive) {
  const auto* settings = framework::Settings();
  // If there are no settings, nothing is hidden. Callers must expect null here even for a valid
  // name.
  if (type == ParticleEffectType::SkillEffect && settings && settings->Data.HideEffect)
    return nullptr;
  const Ref<Object> object = GetParticleEffectObject(type, name, isActive);
  if (!object) return nullptr;
  const Ref<ParticleEffect> effect = object->GetOrAddComponent<ParticleEffect>();
  // Covers a component that has just been added, which GetParticleEffectObject could not find.
  effect->Take();
  // Whoever asks for an inactive copy must activate the object and call On later, as
  // SkillParticles does.
  if (isActive) effect->On(isLoop);
  return effect;
}

void ParticleEffectManager::Return(Ref<ParticleEffect> effect) {
  if (effect) effect->Return();
}

void ParticleEffectManager::Return(Ref<Object> effectObject) {
  if (!effectObject) return;
  const Ref<ParticleEffect> effect = effectObject->GetComponent<ParticleEffect>();
  // Retire fails for an effect that is already in the pool, so a second return does not put the
  // object there twice.
  if (effect && !effect->Retire()) return;
  Pools::Return(PoolKind, effectObject, false);
  effectObject->SetPlacement({}, engine::Quaternion::Identity);
}

void ParticleEffectManager::ReturnFollowers(const Object& target) {
  const Ref<Object> effects = Pools::GetObjectContainer(PoolKind);
  for (const Ref<ParticleEffect>& effect : effects->GetComponentsInChildren<ParticleEffect>()) {
    if (effect->IsFollowing(target)) effect->Return();
  }
}

void ParticleEffectManager::RemoveAllName(const std::string& name) {
  if (!name.empty()) Pools::RemoveAllName(PoolKind, name);
}

void ParticleEffectManager::RemoveAll() {
  Pools::RemoveAllInType(PoolKind);
}

}  // namespace presentation

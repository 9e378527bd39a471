/*
 * Prepares pooled actor objects for use, gives them a body and takes it off again. Prepare comes
 * first, since Dress and Release expect the ActorView that it adds. A monster gets its whole body
 * from the object pool within Prepare, while a character's body is ordered with Dress and loaded
 * through the BodyLoadQueue. The queue works with the same catalogue and baker as the live edits.
 * Release undoes all this before the actor is used again.
 */
#include "presentation/actors/ActorDresser.h"

#include "battle/actors/VornActorBase.h"
#include "battle/actors/VornActorSystem.h"
#include "engine/core/Layers.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "framework/sound/SoundManager.h"
#include "presentation/actors/ActorView.h"
#include "presentation/actors/dressing/BodyLoadQueue.h"
#include "presentation/actors/parts/VornActorEquip.h"
#include "presentation/actors/parts/VornActorShape.h"
#include "presentation/effects/ParticleEffectManager.h"

namespace presentation {

using battle::VornActorBase;
using engine::Object;
using engine::Ref;
using engine::Shared;
using framework::SoundManager;
using enum eAttachDummy;

REGISTER_CLASS(ActorDresser, "Zarn.Vorn.Actor.ActorDresser");

namespace {

// All renderers of a monster are registered under this one key, so one RemoveShape call takes out
// the whole previous body.
constexpr uint32_t MonsterShapeKey = uint32_t(C_Head01_Jnt);

void AddAudioSource(Object& body) {
  if (body.GetComponent<engine::AudioSource>()) return;
  engine::AudioSource& source = *body.AddComponent<engine::AudioSource>();
  source.Output = SoundManager::GetAudioMixerGroup(framework::SoundType::SoundEffect);
  source.Volume = SoundManager::SfxVolume;
  source.Rolloff = SoundManager::Fading().Rolloff;
  source.MinDistance = float(SoundManager::Fading().Min);
  source.MaxDistance = float(SoundManager::Fading().Max);
  source.SpatialBlend = 1;
  source.PlayOnStart = false;
}

void AddHolders(VornActorBase& actor) {
  std::vector keys{uint32_t(C_Root_Jnt), uint32_t(C_Head01_Jnt), uint32_t(C_Head_Skt)};
  if (actor.AsCharacter()) keys.push_back(uint32_t(C_Spine01_Jnt));
  actor.SetHolders(std::make_unique<VornActorShape>(&actor.GetObject(), keys),
                   std::make_unique<VornActorEquip>());
}

void AddMonsterBody(VornActorBase& actor, const std::string& model) {
  actor.Shape().RemoveShape(MonsterShapeKey);
  const Ref<Object> body =
      framework::VornObjectPoolingManager::Get(framework::ObjectType::Monster, model);
  if (!body) return engine::LogWarning("there is no model named " + model);
  body->SetParent(&actor.GetObject(), false);
  // Release returns child 0 to the pool, so the body has to be the first child.
  body->SetAsFirstSibling();
  body->SetLocalPosition({});
  body->SetLocalRotation({});
  body->SetLocalScale(engine::Vector3::One);
  body->SetLayer(actor.GetObject().Layer(), true);
  for (Object* child : body->Children()) child->SetActive(true);
  for (const auto& skin : body->GetComponentsInChildren<engine::SkinnedMeshRenderer>(true)) {
    // Bodies are reused, and the colours that ActorView set for a tint or a flash may still be on
    // the renderers.
    skin->Overrides.Clear();
    actor.Shape().RegisterShape(MonsterShapeKey, skin);
  }
}

}  // namespace

void ActorDresser::Init(Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "ActorDresser";
  m_Queue = GetObject().AddComponent<BodyLoadQueue>();
  m_Queue->SetUp(m_Catalogue, m_Baker);
  // The battle server gets the queue as well, because the methods below use it without a check,
  // but it registers no dresser and reads no quality setting.
  if (framework::IsServer()) return;
  framework::ZarnFramework::GetSystem<battle::VornActorSystem>()->Dresser = this;
  UpdateQualityLevel();
}

void ActorDresser::Shutdown() {
  if (m_Queue) m_Queue->Clear();
  ZarnBaseSystem::Shutdown();
}

void ActorDresser::Prepare(VornActorBase& actor, const Shared<data::VornActorBaseObject>& asset) {
  Object& object = actor.GetObject();
  // An ActorView marks an object that has been through here before, so the audio source and the
  // holders are added only once. The test must stay ahead of GetOrAddComponent below, which would
  // make it always true.
  if (!object.GetComponent<ActorView>()) {
    AddAudioSource(object);
    AddHolders(actor);
  }
  // The object comes from a pool, and a preview may have used it last.
  object.SetLayer(engine::LayerIndex("Actor"));
  object.SetLocalScale(engine::Vector3::One);
  actor.ActorSoundObject = asset->SoundObject;
  ActorView& view = *object.GetOrAddComponent<ActorView>();
  view.Bind(actor);
  if (const auto monster = asset.As<data::VornActorMonsterObject>()) {
    AddMonsterBody(actor, monster->BodyObject);
    // Needs the binding and the body from the lines above. Null keeps the animator's own
    // controller. Characters are not animated here, as they have no body yet.
    view.Animate(nullptr);
  }
}

void ActorDresser::Strip(VornActorBase& actor) {
  if (!actor.AsCharacter()) return;
  m_Queue->Drop(actor);
  actor.ClearActivationEquipment();
  actor.SetMesh(false);
  ReturnAllParts(actor);
}

void ActorDresser::Dress(VornActorBase& actor, const Shared<data::VornActorBaseObject>& asset,
                         battle::ActorLoad order) {
  // Read before the order is moved into the queue.
  actor.GetActorScript<ActorView>()->GenderId = order.GenderId;
  m_Queue->Add(actor, asset, std::move(order));
}

void ActorDresser::Release(VornActorBase& actor) {
  ParticleEffectManager::ReturnFollowers(actor.GetObject());
  Strip(actor);
  actor.Shape().Clear();
  actor.OnDoneActorLoaded.Clear();
  // Comes after Strip, so that the view is still connected while the equipment is cleared.
  actor.GetActorScript<ActorView>()->Unbind();
  // Without an animator, child 0 need not be a monster body. Clearing the animator afterwards
  // keeps a second Release from returning the same body twice.
  if (actor.IsMonster() && actor.Animator()) {
    framework::VornObjectPoolingManager::Return(framework::ObjectType::Monster,
                                                actor.GetObject().Child(0));
    actor.SetAnimator(nullptr);
  }
}

bool ActorDresser::IsLoading() const {
  return m_Queue->IsLoading();
}

void ActorDresser::ResetActorLoadRoutine() {
  m_Queue->Clear();
}

void ActorDresser::UpdateQualityLevel() {
  // Without settings, the baker keeps the quality it has.
  if (const auto* settings = framework::Settings()) m_Baker.Quality = settings->Data.QualityLevel;
}

}  // namespace presentation

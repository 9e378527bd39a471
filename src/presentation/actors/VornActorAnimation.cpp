/*
 * Plays named clips on a body and turns their progress into events and UV animation. PlayAnimation
 * looks up the clip's state, event asset and UV animation and keeps them as the data of the
 * playing clip; OnUpdate compares the clip's time with the last one and lets CheckEvent report
 * what was passed. A second group of methods works on m_RendererList, which GetAllRenderers must
 * fill before SetColor or SetAlpha has an effect. Bones are cached separately when the object is
 * created.
 */
#include "presentation/actors/VornActorAnimation.h"

#include <unordered_map>

#include "battle/actors/VornActorBase.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "presentation/actors/uv/UVAnimation.h"

namespace presentation {

using data::AnimationType;
using engine::Object;
using engine::Ref;
using engine::Shared;

REGISTER_CLASS(VornActorAnimation, "Zarn.Vorn.Actor.VornActorAnimation");

namespace {

constexpr float AfterWrapping = 10000;  // seconds; greater than the time of any event

void AddActive(Object& object, std::vector<Ref<Object>>& all) {
  all.push_back(&object);
  for (Object* child : object.Children()) {
    // An inactive child is left out with its whole subtree, even if objects below it are active
    // themselves.
    if (child->IsActive()) AddActive(*child, all);
  }
}

}  // namespace

void VornActorAnimation::CacheBones() {
  cachedBones.clear();
  AddActive(GetObject(), cachedBones);
}

Ref<Object> VornActorAnimation::FindBone(std::string_view name) {
  if (cachedBones.empty()) CacheBones();
  for (const Ref<Object>& bone : cachedBones) {
    if (bone && bone->Name() == name) return bone;
  }
  return nullptr;
}

void VornActorAnimation::GetAllRenderers() {
  m_RendererList.clear();
  if (!m_ActorBase) return;
  const auto add = [&](Ref<engine::Renderer> renderer) {
    if (renderer) m_RendererList.push_back(renderer);
  };
  // The parts of a merged body are invisible and shared with other actors, so only the merged mesh
  // counts.
  if (m_ActorBase->BakedSkinnedMesh) {
    add(m_ActorBase->BakedSkinnedMesh);
  } else {
    for (const auto& skin : m_ActorBase->Shape().GetShapes()) add(skin);
  }
  for (const Ref<Object>& item : m_ActorBase->Equip().GetEquipItems()) {
    // An item without children carries the mesh itself; otherwise the meshes of its direct
    // children are taken, not deeper ones.
    if (item->ChildCount() == 0) add(item->GetComponent<engine::MeshRenderer>());
    for (const Object* child : item->Children()) add(child->GetComponent<engine::MeshRenderer>());
  }
}

void VornActorAnimation::SetColor(const engine::Color& color) {
  for (const auto& renderer : m_RendererList) renderer->Overrides.SetColor("_Color", color);
}

void VornActorAnimation::SetAlpha(float alpha) {
  for (const auto& renderer : m_RendererList) {
    // The colour is read first so that red, green and blue, perhaps set by SetColor, survive the
    // change.
    engine::Color color = renderer->Overrides.GetColor("_Color");
    color.a = alpha;
    renderer->Overrides.SetColor("_Color", color);
  }
}

void VornActorAnimation::CastShadows(bool isCasting) {
  if (const Ref<Object> shadow = GetObject().Find("ShadowProjector")) shadow->SetActive(isCasting);
}

Ref<engine::Renderer> VornActorAnimation::GetRenderer(const Object& object) {
  if (const auto skin = object.GetComponentInChildren<engine::SkinnedMeshRenderer>()) return skin;
  return object.GetComponentInChildren<engine::MeshRenderer>();
}

void VornActorAnimation::CacheNames(const std::string& name, const std::string& skillPrefix) {
  std::fill(AnimationNames.begin() + 1, AnimationNames.end(), "ani_" + name);
  std::fill(SkillNames.begin() + 1, SkillNames.end(), skillPrefix + name);
}

bool VornActorAnimation::HasAnimation(std::string_view animClipName) const {
  return clipAnimation && clipAnimation->Find(animClipName);
}

bool VornActorAnimation::HasAnimation(AnimationType animationType) const {
  const auto index = std::size_t(animationType);
  return index < AnimationNames.size() && HasAnimation(AnimationNames[index]);
}

Ref<engine::AnimationState> VornActorAnimation::CacheAnimationState(
    const std::string& animClipName) const {
  if (HasAnimation(animClipName)) return clipAnimation->Find(animClipName);
  engine::LogError(engine::Format("cannot find out anim clip '{0}'", animClipName));
  return nullptr;
}

void VornActorAnimation::PlayAnimation(const std::string& animClipName, float blendTime,
                                       float timePos, float speed) {
  const Ref<engine::AnimationState> state = CacheAnimationState(animClipName);
  if (!state) return;
  state->Speed = speed;
  state->SetTime(timePos);
  animationEvent = GetAnimationEvent(animClipName);
  // An event at time 0 must fire too: the first check then covers the range from -1 to the current
  // time.
  lastAnimationTime = -1;
  // A negative blend time counts as none.
  clipAnimation->CrossFade(animClipName, std::max(blendTime, 0.0f));
  animationState = state;
  // Must precede the assignment below, which would otherwise leave the previous clip's UV
  // animation uncleared.
  if (uvAnimation) uvAnimation->Clear();
  uvAnimation = GetUVAnimation(animClipName);
  if (!uvAnimation) return;
  uvAnimation->length = state->Length();
  uvAnimation->loop = state->IsLoop();
}

void VornActorAnimation::PlayAnimation(AnimationType animationType, float blendTime, float timePos,
                                       float speed) {
  if (std::size_t(animationType) >= AnimationNames.size()) return;
  PlayAnimation(AnimationNames[std::size_t(animationType)], blendTime, timePos, speed);
  // Relies on Attack1 to Attack3 being consecutive enum values. SetAttaktime reads animationState
  // and animationEvent, so it has to follow the call above.
  if (animationType >= AnimationType::Attack1 && animationType <= AnimationType::Attack3) {
    SetAttaktime();
  }
}

void VornActorAnimation::PlayQueued(const std::string& animClipName, float speed) {
  if (!HasAnimation(animClipName)) {
    return engine::LogWarning(engine::Format("couldn't find out '{0}' anim", animClipName));
  }
  clipAnimation->Find(animClipName)->Speed = speed;
  clipAnimation->PlayQueued(animClipName);
}

void VornActorAnimation::Seek(float time) {
  if (clipAnimation->Clip) clipAnimation->Find(clipAnimation->Clip->Name())->SetTime(time);
}

void VornActorAnimation::SampleAnimation(const Shared<engine::AnimationClip>& clip,
                                         float animationTime) {
  clipAnimation->Sample(clip, animationTime);
  // Works past animationState, so sampling a clip does not by itself report events.
  if (const auto offsets = GetUVAnimation(clip->Name())) offsets->SampleAnimation(animationTime);
}

Shared<UVAnimation> VornActorAnimation::GetUVAnimation(const std::string& name) {
  // Renews m_RendererList as a side effect, so that a new clone is bound to a current renderer.
  GetAllRenderers();
  for (const Shared<UVAnimation>& known : uvAnis) {
    if (known->animationName == name) return known;
  }
  const Shared<UVAnimation> clone = UVAnimation::Get(name);
  if (!clone) return nullptr;
  clone->renderer = m_RendererList.empty() ? GetRenderer(GetObject()) : m_RendererList.front();
  uvAnis.push_back(clone);
  return clone;
}

Shared<AnimationEvent> VornActorAnimation::GetAnimationEvent(const std::string& animationName) {
  struct Known : std::unordered_map<std::string, Shared<AnimationEvent>> {};
  // The entry is made even if no asset exists. Its null is remembered, so a clip without events
  // costs one look at the files and not one per play.
  const auto [entry, isNew] = engine::Local<Known>().try_emplace(animationName);
  engine::Assets& assets = engine::Assets::Current();
  const std::string path = "AnimationEvents/" + animationName;
  if (isNew && assets.Exists(path + ".xml")) entry->second = assets.Load<AnimationEvent>(path);
  return entry->second;
}

void VornActorAnimation::SetAttaktime() {
  // The clip's length is the default. With a length of 1.2 and an ATTACKTIMEEND at 0.8,
  // IsAttackTime is true until 0.8 seconds; if there are several such events, the last one counts.
  attackTime = animationState ? animationState->Length() : 0;
  if (!animationEvent) return;
  for (const AnimationEvent::Event& event : animationEvent->events) {
    if (event.type == AnimationEvent::TYPE::ATTACKTIMEEND) attackTime = event.time;
  }
}

float VornActorAnimation::GetCooltime() const {
  if (!animationState) return 0;
  const AnimationEvent::Event* end =
      animationEvent ? animationEvent->GetEvent(AnimationEvent::TYPE::SKILLCOOLTIMEEND) : nullptr;
  return end ? end->time : animationState->Length();
}

void VornActorAnimation::OnUpdate() {
  // While the time stands still, checking again would repeat an event at exactly that time.
  if (animationState && animationState->Time() != lastAnimationTime) CheckEvent();
}

void VornActorAnimation::CheckEvent() {
  const float time = animationState->Time();
  if (uvAnimation) uvAnimation->SampleAnimation(time);
  // A copy, because a handler may play another clip.
  const Shared<AnimationEvent> asset = animationEvent;
  if (!asset) return;
  // A time that went back means that the clip wrapped or was set back. From 0.9 to 0.1 the range
  // becomes 0.9 to 10000, so events near the clip's end are not lost.
  const float current = time < lastAnimationTime ? AfterWrapping : time;
  // Stored before the callbacks run: a handler that calls PlayAnimation sets lastAnimationTime to
  // -1, and a later store would overwrite that.
  const float last = std::exchange(lastAnimationTime, current);
  for (const AnimationEvent::Event& event : asset->events) {
    if (AnimationEvent::Check(event, current, last)) animationEventCallback(event);
  }
}

void VornActorAnimation::PlayAudio(std::string animationName) {
  if (!m_ActorBase) return;
  for (const auto& [name, type] : EnumTableOf(AnimationType()).Members()) {
    // A name that matches no member plays nothing and logs nothing.
    if (engine::EqualsIgnoreCase(name, animationName)) {
      return m_ActorBase->AC->PlayOneShot(AnimationType(type));
    }
  }
}

void VornActorAnimation::PlayStep() {
  if (m_ActorBase) m_ActorBase->AC->PlayOneShot(AnimationType::Run);
}

void VornActorAnimation::SpawnParticle(Shared<VornParticleObject> particleObject) {
  if (particleObject && m_ActorBase) particleObject->SpawnParticle(*m_ActorBase);
}

void VornActorAnimation::OnDestroy() {
  // The exchange empties uvAnis before the clones go back, so none can be returned twice.
  for (const Shared<UVAnimation>& clone : std::exchange(uvAnis, {})) UVAnimation::Return(clone);
}

}  // namespace presentation

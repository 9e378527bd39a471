#pragma once

#include <array>
#include <string>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "data/catalogue/AnimationType.h"
#include "engine/animation/Animation.h"
#include "engine/core/Callback.h"
#include "engine/graphics/Renderer.h"
#include "presentation/actors/AnimationEvent.h"
#include "presentation/effects/VornParticleObject.h"

namespace presentation {

class UVAnimation;

// A component on the top object of every body. It knows the bones and renderers, and handles the
// events of clips. It can also play clips by name on a body without an animator.
class VornActorAnimation : public engine::Component {
 public:
  using Names = std::array<std::string, std::size_t(data::AnimationType::Max)>;
  Names AnimationNames;
  Names SkillNames;
  // Gets the events of the playing clip.
  engine::Callback<const AnimationEvent::Event&> animationEventCallback;

  void SetOwner(battle::ActorRef actorBase) { m_ActorBase = actorBase; }
  void CacheBones();
  // The first bone with this name. None if the body had no such bone when it was created.
  engine::Ref<engine::Object> FindBone(std::string_view name);

  // Collects the renderers of the owner's body and equipment for the operations below.
  void GetAllRenderers();
  void Clear() { m_RendererList.clear(); }
  void SetColor(const engine::Color& color);
  void SetAlpha(float alpha);
  // The shadow is a soft dark spot below the body.
  void CastShadows(bool isCasting);
  // The skinned renderer on or below the object, or else a mesh renderer.
  static engine::Ref<engine::Renderer> GetRenderer(const engine::Object& object);

  void CacheCharacterAnimationNames(const std::string& name) { CacheNames(name, "skill_"); }
  void CacheMonsterAnimationNames(const std::string& name) { CacheNames(name, "muz_"); }
  bool HasAnimation(std::string_view animClipName) const;
  bool HasAnimation(data::AnimationType animationType) const;
  bool IsPlaying() const { return clipAnimation && clipAnimation->IsPlaying(); }
  void PlayAnimation(const std::string& animClipName, float blendTime = 0, float timePos = 0,
                     float speed = 1);
  void PlayAnimation(data::AnimationType animationType, float blendTime = 0, float timePos = 0,
                     float speed = 1);
  void PlayAnimationFromOutGame(const std::string& animClipName, float blendTime = 0,
                                float timePos = 0, float speed = 1) {
    PlayAnimation(animClipName, blendTime, timePos, speed);
  }
  void PlayQueued(const std::string& animClipName, float speed = 1);
  void Stop() { clipAnimation->Stop(); }
  // Sets the time of the default clip.
  void Seek(float time);
  void SampleAnimation(const engine::Shared<engine::AnimationClip>& clip, float animationTime);
  // None if the body does not have the clip, which is logged.
  engine::Ref<engine::AnimationState> CacheAnimationState(const std::string& animClipName) const;
  // Both return none if the clip has no such asset.
  engine::Shared<UVAnimation> GetUVAnimation(const std::string& name);
  static engine::Shared<AnimationEvent> GetAnimationEvent(const std::string& animationName);

  bool IsAttackTime() const { return animationState && animationState->Time() < attackTime; }
  void SetAttaktime();
  // Seconds; 0 while no clip plays.
  float GetCooltime() const;

  // The name is that of an AnimationType, in any letter case.
  void PlayAudio(std::string animationName);
  // Plays the sound of a step once. Clips call it whenever a foot touches the ground.
  void PlayStep();
  void SpawnParticle(engine::Shared<VornParticleObject> particleObject);

  void OnCreate() override { CacheBones(); }
  void OnUpdate() override;
  void OnDestroy() override;

  engine::Ref<engine::Animation> clipAnimation;
  FIELDS(clipAnimation)
  OPERATIONS(&VornActorAnimation::PlayAudio, &VornActorAnimation::PlayStep,
             &VornActorAnimation::SpawnParticle)

 private:
  void CacheNames(const std::string& name, const std::string& skillPrefix);
  void CheckEvent();

  battle::ActorRef m_ActorBase;
  std::vector<engine::Ref<engine::Object>> cachedBones;
  std::vector<engine::Ref<engine::Renderer>> m_RendererList;
  std::vector<engine::Shared<UVAnimation>> uvAnis;
  // Data of the playing clip.
  engine::Ref<engine::AnimationState> animationState;
  engine::Shared<UVAnimation> uvAnimation;
  engine::Shared<AnimationEvent> animationEvent;
  float lastAnimationTime = -1;
  float attackTime = 0;
};

}  // namespace presentation

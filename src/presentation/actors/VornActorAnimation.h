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

// On top of every body: knows its bones and renderers, and takes the calls of its clips. A body
// without an animator can also be played by named clips through it.
class VornActorAnimation : public engine::Component {
 public:
  using Names = std::array<std::string, std::size_t(data::AnimationType::Max)>;
  Names AnimationNames;
  Names SkillNames;
  // While it is set, the events of the playing clip come here.
  engine::Callback<const AnimationEvent::Event&> animationEventCallback;

  void SetOwner(battle::ActorRef actorBase) { m_ActorBase = actorBase; }
  void CacheBones();
  // The first of that name; none where the body had no such bone when it was made.
  engine::Ref<engine::Object> FindBone(std::string_view name);

  // Lists the owner's skins and what it carries, for the operations that follow.
  void GetAllRenderers();
  void Clear() { m_RendererList.clear(); }
  void SetColor(const engine::Color& color);
  void SetAlpha(float alpha);
  // A body's shadow is the soft spot below it.
  void CastShadows(bool isCasting);
  // A skin on or below the object, or else a mesh.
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
  // None, and logged, for a clip that the body does not have.
  engine::Ref<engine::AnimationState> CacheAnimationState(const std::string& animClipName) const;
  // These two give none for a clip without such an asset.
  engine::Shared<UVAnimation> GetUVAnimation(const std::string& name);
  static engine::Shared<AnimationEvent> GetAnimationEvent(const std::string& animationName);

  bool IsAttackTime() const { return animationState && animationState->Time() < attackTime; }
  void SetAttaktime();
  // Seconds; 0 while no clip plays.
  float GetCooltime() const;

  // By the name of an AnimationType, in any letter case.
  void PlayAudio(std::string animationName);
  // The sound of running, once. Clips call it whenever a foot comes down.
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
  // These belong to the clip that is playing.
  engine::Ref<engine::AnimationState> animationState;
  engine::Shared<UVAnimation> uvAnimation;
  engine::Shared<AnimationEvent> animationEvent;
  float lastAnimationTime = -1;
  float attackTime = 0;
};

}  // namespace presentation

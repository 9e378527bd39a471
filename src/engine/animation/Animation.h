#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/Motion.h"
#include "engine/animation/Playhead.h"

namespace engine {

class Rig;

// One clip of a clip player, with its time and speed. Both may be changed while it plays.
class AnimationState : public Tracked {
 public:
  float Speed = 1;

  std::string Name() const { return m_Clip->Name(); }
  const Shared<AnimationClip>& Clip() const { return m_Clip; }
  float Length() const { return m_Clip->Length; }
  bool IsLoop() const { return m_Clip->IsLoop; }
  // The time within the clip. It returns to 0 when the clip has ended.
  float Time() const { return m_Head.TimeIn(*m_Clip); }
  void SetTime(float seconds) { m_Head.Seek(seconds); }

 private:
  friend class Animation;

  explicit AnimationState(Shared<AnimationClip> clip)
      : m_Clip(std::move(clip)), m_Head(m_Clip->IsLoop) {}

  Shared<AnimationClip> m_Clip;
  Playhead m_Head;
};

// Plays single clips by name, without a controller.
class Animation : public MovingComponent {
 public:
  // The default clip. It plays automatically whenever the component is enabled.
  Shared<AnimationClip> Clip;
  std::vector<Shared<AnimationClip>> Clips;  // all other clips
  FIELDS(Clip, Clips)

  Animation();
  ~Animation() override;

  // None if there is no clip with this name.
  Ref<AnimationState> Find(std::string_view name);
  // Continues from the state's present time. False if there is no such clip.
  bool Play(std::string_view name) { return CrossFade(name, 0); }
  bool CrossFade(std::string_view name, float seconds);
  // Plays the clip when the present one and those queued before it have ended.
  bool PlayQueued(std::string_view name);
  void Stop();
  bool IsPlaying() const { return m_Current != nullptr; }

  // Shows the pose at one time of a clip.
  void Sample(const Shared<AnimationClip>& clip, float time);

  void OnEnable() override;
  void OnDisable() override { ++m_Changes; }

 protected:
  void Advance(float seconds) override;

 private:
  AnimationState* StateOf(const Shared<AnimationClip>& clip);
  void Start(AnimationState& state, float blend);
  void End();
  void Pose(const Shared<AnimationClip>& clip, float time);

  std::vector<std::unique_ptr<AnimationState>> m_States;
  AnimationState* m_Current = nullptr;
  std::vector<AnimationState*> m_Queue;
  int64_t m_StartedIn = 0;  // frame in which the clip was started
  std::unique_ptr<Rig> m_Rig;
  uint32_t m_Changes = 0;  // increases with each change of clip and when disabled
};

}  // namespace engine

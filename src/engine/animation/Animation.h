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

// How one of a clip player's clips is played. Time and speed may be set while it plays.
class AnimationState : public Tracked {
 public:
  float Speed = 1;

  std::string Name() const { return m_Clip->Name(); }
  const Shared<AnimationClip>& Clip() const { return m_Clip; }
  float Length() const { return m_Clip->Length; }
  bool IsLoop() const { return m_Clip->IsLoop; }
  // The place within the clip; 0 again when it has ended.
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
  // The default one. It plays by itself whenever the component is enabled.
  Shared<AnimationClip> Clip;
  std::vector<Shared<AnimationClip>> Clips;  // the others
  FIELDS(Clip, Clips)

  Animation();
  ~Animation() override;

  // By the clip's name; none where there is no such clip.
  Ref<AnimationState> Find(std::string_view name);
  // Goes on from where the state's time stands. False: there is no such clip.
  bool Play(std::string_view name) { return CrossFade(name, 0); }
  bool CrossFade(std::string_view name, float seconds);
  // Once the present clip and those queued before have ended.
  bool PlayQueued(std::string_view name);
  void Stop();
  bool IsPlaying() const { return m_Current != nullptr; }

  // Poses the body as it is at one time of a clip.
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
  int64_t m_StartedIn = 0;  // the frame
  std::unique_ptr<Rig> m_Rig;
  uint32_t m_Changes = 0;  // Counts changes of clip, and being disabled.
};

}  // namespace engine

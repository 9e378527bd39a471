/*
 * Supplies the behaviours behind three kinds of timeline clip: switching an object on and off,
 * playing an animation and starting a sound. Each clip class creates its behaviour, which then
 * acts on the target passed with every call. A clip whose asset is missing creates none, so the
 * behaviours can rely on having one.
 */
#include "engine/animation/TimelineClips.h"

#include "engine/animation/Playhead.h"
#include "engine/animation/Rig.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(ActivateClip, "Engine.ActivateClip");
REGISTER_CLASS(AnimateClip, "Engine.AnimateClip");
REGISTER_CLASS(SoundClip, "Engine.SoundClip");

namespace {

class Activation : public TimelineBehaviour {
 public:
  void OnEnter(const TimelineMoment& moment) override { moment.Target.SetActive(true); }
  void OnLeave(const TimelineMoment& moment) override { moment.Target.SetActive(false); }
};

class ClipPlaying : public TimelineBehaviour {
 public:
  // The head reads IsLoop from m_Clip because the parameter has already been moved from. This
  // needs m_Clip to be declared before m_Head.
  explicit ClipPlaying(Shared<AnimationClip> clip)
      : m_Clip(std::move(clip)), m_Head(m_Clip->IsLoop) {}

  void OnEnter(const TimelineMoment& moment) override { m_Head.Seek(moment.Time); }

  void OnFrame(const TimelineMoment& moment) override {
    // Without a display only the pose is skipped. The events are still raised.
    if (!Application::Current().IsHeadless()) Pose(moment);
    const uint32_t changes = 0;
    // The step is the difference to the head's own time, so the head ends exactly at moment.Time.
    // The constant count means that no event cuts the step short.
    m_Head.Advance(m_Clip, moment.Time - m_Head.Time(), moment.Target, changes);
  }

 private:
  void Pose(const TimelineMoment& moment) {
    // Seek would also move the mark for called events, so it is used on a copy. Otherwise Advance
    // would miss the events since the last frame.
    Playhead shown = m_Head;
    shown.Seek(moment.Time);
    // The rig is kept when the timeline plays again, and so are the resting values from the first
    // time.
    if (!m_Rig) m_Rig = std::make_unique<Rig>(moment.Target);
    m_Rig->Lay(m_Clip, shown.TimeIn(*m_Clip));
    m_Rig->Show();
  }

  Shared<AnimationClip> m_Clip;
  Playhead m_Head;
  std::unique_ptr<Rig> m_Rig;
};

class Sounding : public TimelineBehaviour {
 public:
  explicit Sounding(Shared<AudioClip> sound) : m_Sound(std::move(sound)) {}
  void OnEnter(const TimelineMoment& moment) override {
    // There is no OnLeave, so the end of the clip does not stop the sound. An object without an
    // audio source stays silent.
    if (auto source = moment.Target.GetComponent<AudioSource>()) source->PlayOneShot(m_Sound);
  }

 private:
  Shared<AudioClip> m_Sound;
};

}  // namespace

std::unique_ptr<TimelineBehaviour> ActivateClip::CreateBehaviour() const {
  return std::make_unique<Activation>();
}

std::unique_ptr<TimelineBehaviour> AnimateClip::CreateBehaviour() const {
  return Clip ? std::make_unique<ClipPlaying>(Clip) : nullptr;
}

std::unique_ptr<TimelineBehaviour> SoundClip::CreateBehaviour() const {
  return Sound ? std::make_unique<Sounding>(Sound) : nullptr;
}

}  // namespace engine

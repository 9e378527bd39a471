/*
 * Collects the values of several clips in one pose per animated member and then writes them to the
 * object. The first Lay of a clip binds its curves to shared targets, so clips that animate the
 * same member overwrite each other in the order of the calls. Rest puts the resting values back
 * into the pose, and nothing reaches the object until Show. During a blend, Show mixes the pose
 * with the values that BlendFromHere has read.
 */
#include "engine/animation/Rig.h"

#include <algorithm>

#include "engine/animation/FindBelow.h"
#include "engine/animation/MakeValue.h"
#include "engine/reflect/ValueType.h"

namespace engine {

void Rig::Rest() {
  for (Target& target : m_Targets) {
    target.Pose = target.Resting;
    target.Wanted = target.RestingValue.get();
  }
}

void Rig::Lay(const Shared<AnimationClip>& clip, float time) {
  for (const Link& link : LinksOf(clip)) {
    Target& target = m_Targets[link.Target];
    if (!link.Values.empty()) {
      target.Wanted = link.Values[link.Curve->KeyAt(time)].get();
    } else {
      const int first = std::max(link.Part, 0);
      link.Curve->Evaluate(time, &target.Pose[first]);
      // A relative curve holds offsets, so a resting 2 and a curve value of 0.5 give a pose of
      // 2.5.
      for (int i = first; link.Curve->IsRelative && i < first + link.Curve->Width(); ++i) {
        target.Pose[i] += target.Resting[i];
      }
    }
  }
}

void Rig::Show() {
  // With 0.1 of 0.4 seconds passed, the share is 0.25. IsBlending is false for a blend of 0
  // seconds, which also avoids a division by zero.
  const float share = IsBlending() ? m_BlendPassed / m_BlendSeconds : 1;
  // Uses an index, because showing a value may call code that changes this list.
  for (std::size_t i = 0; i < m_Targets.size(); ++i) {
    Target& target = m_Targets[i];
    if (target.Member.Width() == 0) {
      // Values without numbers cannot be mixed, so they switch at once, even during a blend.
      // Comparing pointers keeps the same value from being assigned again in each frame.
      if (target.Wanted != target.Shown) {
        target.Shown = target.Wanted;
        target.Member.Assign(target.Wanted);
      }
    } else if (share >= 1) {
      target.Member.Write(target.Pose);
    } else if (target.Member.IsRotation()) {
      // Mixing the angles as plain numbers would turn from 350 to 10 degrees by way of 180, so
      // rotations are mixed as quaternions.
      const Vector3 angles(target.Pose[0], target.Pose[1], target.Pose[2]);
      target.Member.Turn(Slerp(target.BeforeRotation, Quaternion::Euler(angles), share));
    } else {
      AnimatedMember::Numbers numbers;
      for (std::size_t n = 0; n < numbers.size(); ++n) {
        numbers[n] = LerpUnclamped(target.Before[n], target.Pose[n], share);
      }
      target.Member.Write(numbers);
    }
  }
}

void Rig::BlendFromHere(float seconds) {
  m_BlendSeconds = seconds;
  m_BlendPassed = 0;
  if (seconds <= 0) return;
  for (Target& target : m_Targets) {
    target.Before = target.Member.Read();
    target.BeforeRotation = target.Member.Rotation();
  }
}

const std::vector<Rig::Link>& Rig::LinksOf(const Shared<AnimationClip>& clip) {
  for (const BoundClip& bound : m_Clips) {
    if (bound.Clip == clip) return bound.Links;
  }
  // Links point to curves inside the clip. The entry shares ownership of the clip, so these
  // pointers stay valid as long as the links exist.
  BoundClip bound{clip, {}};
  for (const ClipCurve& curve : clip->Curves) Bind(curve, *clip, bound.Links);
  m_Clips.push_back(std::move(bound));
  return m_Clips.back().Links;
}

void Rig::Bind(const ClipCurve& curve, const AnimationClip& clip, std::vector<Link>& links) {
  const Ref<Object> object = FindBelow(*m_Root, curve.On);
  Link link{&curve, 0, -1, {}};
  Target target;
  if (object) target.Member = AnimatedMember::Find(*object, curve.Member, link.Part);
  // A part of 0 or more selects a single number of the member, so the curve must then have a width
  // of 1. A negative part stands for the whole member.
  const int width = link.Part < 0 ? target.Member.Width() : 1;
  bool fits = target.Member.IsValid() && width == curve.Width() && !curve.KeyTexts().empty();
  if (target.Member.IsValid() && target.Member.Width() == 0) {
    for (const TimedText& key : curve.KeyTexts()) {
      link.Values.push_back(MakeValue(target.Member.Type(), key.Text));
      fits = link.Values.back() != nullptr;
      if (!fits) break;
    }
  }
  if (!fits) return curve.ReportMissing(*m_Root, clip.Path());
  const auto known = std::find_if(m_Targets.begin(), m_Targets.end(), [&](const Target& other) {
    return other.Member == target.Member;
  });
  // For a new member this is the present size of the list, which becomes its index when the target
  // is added below. With three targets, the new one gets index 3.
  link.Target = std::size_t(known - m_Targets.begin());
  links.push_back(std::move(link));
  if (known != m_Targets.end()) return;
  if (target.Member.Width() == 0) {
    target.RestingValue = target.Member.Type().New();
    target.Member.Copy(target.RestingValue.get());
    target.Wanted = target.RestingValue.get();
  } else {
    // Before is filled here too, so a member first bound in the middle of a blend fades from its
    // present value.
    target.Resting = target.Pose = target.Before = target.Member.Read();
    target.BeforeRotation = target.Member.Rotation();
  }
  m_Targets.push_back(std::move(target));
}

}  // namespace engine

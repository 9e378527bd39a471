/*
 * Records where objects are before and after a fixed step, and places them in between for drawing.
 * BeginStep drops the old records, PathOf adds one for each object reported during the step, and
 * EndStep fills in the ends. Show then moves the objects, and Hide puts them back to these ends.
 */
#include "engine/core/Glide.h"

#include "engine/core/Application.h"

namespace engine {
namespace {

// Metres. A longer way in one step is a jump.
constexpr float LongestWay = 2;

}  // namespace

constinit thread_local Glide* Glide::s_Recording = nullptr;
constinit thread_local Glide* Glide::s_Showing = nullptr;

Glide::Glide() : m_IsHeadless(Application::Current().IsHeadless()) {}

void Glide::BeginStep() {
  m_Paths.clear();
  if (!m_IsHeadless) s_Recording = this;
}

void Glide::EndStep() {
  s_Recording = nullptr;
  for (auto& [object, path] : m_Paths) {
    if (object) path.To = {object->LocalPosition(), object->LocalRotation()};
  }
}

void Glide::Show(float part) {
  s_Showing = this;
  for (auto& [object, path] : m_Paths) {
    const auto& [from, to, shown, isJump] = path;
    // Objects skipped below count as shown at their end, so Hide leaves them where they are.
    path.Shown = to;
    if (!object || isJump || Distance(from.Position, to.Position) > LongestWay) continue;
    if (object->LocalPosition() == to.Position) {
      // From x = 1 to x = 2 with a part of 0.25, this shows 1.25.
      path.Shown.Position = Lerp(from.Position, to.Position, part);
      object->SetLocalPosition(shown.Position);
    }
    if (object->LocalRotation() == to.Rotation) {
      object->SetLocalRotation(Slerp(from.Rotation, to.Rotation, part));
      path.Shown.Rotation = object->LocalRotation();
    }
  }
}

void Glide::Hide() {
  s_Showing = nullptr;
  for (const auto& [object, path] : m_Paths) {
    if (!object) continue;
    // Somebody may have moved it in the meantime.
    if (object->LocalPosition() == path.Shown.Position) object->SetLocalPosition(path.To.Position);
    if (object->LocalRotation() == path.Shown.Rotation) object->SetLocalRotation(path.To.Rotation);
  }
}

Glide::Path& Glide::PathOf(Transform& object) {
  const auto [found, isNew] = m_Paths.try_emplace(&object);
  // Only the first report in a step sets the start. Later moves in the same step keep it.
  if (isNew) found->second.From = {object.LocalPosition(), object.LocalRotation()};
  return found->second;
}

}  // namespace engine

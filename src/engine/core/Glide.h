#pragma once

#include <unordered_map>

#include "engine/core/Ref.h"
#include "engine/core/Transform.h"

namespace engine {

// Frames rarely coincide with fixed steps. Therefore, what a fixed step has moved is shown between
// its last two positions, from the late update hooks until the frame is drawn. At all other times,
// objects are where the rules have put them. Something that was moved outside of fixed steps or far
// in one step, or that has just appeared, is shown there at once.
class Glide {
 public:
  Glide();

  // Called around each fixed step.
  void BeginStep();
  void EndStep();
  // `part` is the share of the next step that has already passed.
  void Show(float part);
  void Hide();

  // Call it before a change of the local position or rotation.
  static void BeforeMove(Transform& object) {
    if (s_Recording != nullptr) s_Recording->PathOf(object);
  }
  // Call it when the object becomes active or gets another parent.
  static void Appear(Transform& object) {
    if (s_Recording != nullptr) s_Recording->PathOf(object).IsJump = true;
  }
  // Whether the object is at this moment only shown at its position.
  static bool IsShowing(Transform& object) {
    return s_Showing != nullptr && s_Showing->m_Paths.contains(&object);
  }

 private:
  struct Place {
    Vector3 Position;
    Quaternion Rotation;
  };
  struct Path {
    Place From, To, Shown;
    bool IsJump = false;
  };

  Path& PathOf(Transform& object);

  static constinit thread_local Glide* s_Recording;  // none outside of fixed steps
  static constinit thread_local Glide* s_Showing;    // none outside of Show and Hide

  std::unordered_map<Ref<Transform>, Path> m_Paths;  // of the last fixed step; none if headless
  bool m_IsHeadless;
};

}  // namespace engine

#pragma once

#include <vector>

#include "engine/core/Object.h"

namespace presentation {

// Hides the children of an actor's object while the actor hides or is invisible.
class FogAgent : public engine::Component {
 public:
  // Starts to check every 0.1 s. It affects the children that the object has at this time.
  void InvokeUpdate();
  void StopUpdate() { StopAllRoutines(); }
  void UpdateUI();
  void SetHide(bool isHide);

 private:
  std::vector<engine::Ref<engine::Object>> HideList;
};

}  // namespace presentation

#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {

class Toggle;

// Lets at most one of its toggles be on. Only active toggles belong to it: one that is switched
// while it is inactive disturbs nobody, and takes the place of the others when it appears. When
// several appear, the one that was switched on last stays.
class ToggleGroup : public Component {
 public:
  bool AllowsAllOff = false;  // otherwise a toggle stays on until another one is turned on

  const std::vector<Ref<Toggle>>& Toggles() const { return m_Toggles; }
  Ref<Toggle> Active() const;  // none if all are off
  // Turns all toggles off, even if AllowsAllOff is not set.
  void SetAllOff(bool tells = true);

  FIELDS(AllowsAllOff)

 private:
  friend class Toggle;
  void SwitchOffOthers(const Toggle& on, bool tells);

  std::vector<Ref<Toggle>> m_Toggles;
  Ref<Toggle> m_Latest;  // The one that was switched on last, perhaps while it was inactive.
};

}  // namespace engine

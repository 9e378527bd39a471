#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/ui/ScrollRect.h"

namespace framework {

// Brings every list on and below its object back to its start each time it is shown again.
class ResetScrollPosition : public engine::Component {
 public:
  void OnStart() override;
  void OnEnable() override;

 private:
  std::vector<engine::Ref<engine::ScrollRect>> m_ScrollRectArray;
};

}  // namespace framework

#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Label.h"

namespace framework {

// Opens the web address of the link that is tapped in the text of its object.
class OpenHyperlinks : public engine::Component {
 public:
  void OnCreate() override { m_FindLinkText = GetObject().GetComponent<engine::Label>(); }
  void OnPointerClick(engine::PointerEvent& event) override;

 private:
  engine::Ref<engine::Label> m_FindLinkText;
};

}  // namespace framework

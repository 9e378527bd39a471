#pragma once

#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

// Sets the opacity of its element and everything below it, and whether they can be touched and
// used.
class CanvasGroup : public UiComponent {
 public:
  float Alpha = 1;
  bool TakesTouches = true;
  bool IsInteractable = true;

  void Join(UiNode& node) override { node.Group = this; }
  void AddLook(Look& look) const override { look.Add(Alpha).Add(IsInteractable); }

  FIELDS(Alpha, TakesTouches, IsInteractable)
};

}  // namespace engine

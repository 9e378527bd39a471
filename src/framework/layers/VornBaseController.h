#pragma once

#include "framework/layers/ZarnBaseLayer.h"

namespace framework {

// Base of the game's scene controllers.
class VornBaseController : public ZarnBaseLayer {
 public:
  // True: the loading screen stays when the layer has started, and the layer hides it itself.
  virtual bool OverrideLoading() const { return false; }

  FIELDS(BASE(ZarnBaseLayer))
};

}  // namespace framework

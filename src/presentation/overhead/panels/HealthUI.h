#pragma once

#include "ui/widgets/bars/SpriteBarUI.h"

namespace presentation {

// A bar of hit points whose colour distinguishes friends from enemies.
class HealthUI : public ui::SpriteBarUI {
 public:
  // The indexes in its list of sprites.
  enum Kind : uint8_t { Own, Enemy, Ally, KnockedDown };

  FIELDS(BASE(SpriteBarUI))
};

}  // namespace presentation

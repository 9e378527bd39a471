#pragma once

#include "presentation/overhead/panels/VornActorStatusUI.h"

namespace presentation {

// The panel of a ward. Its colour shows which side owns it.
class VornActorSummonStatusUI : public VornActorStatusUI {
 public:
  void SetCurrentTypeHp(int32_t selfPartyId);

  FIELDS(BASE(VornActorStatusUI))

 protected:
  void SetUI() override;
};

}  // namespace presentation

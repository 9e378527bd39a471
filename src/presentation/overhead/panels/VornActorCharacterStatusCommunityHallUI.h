#pragma once

#include "presentation/overhead/panels/VornActorState.h"
#include "presentation/overhead/panels/VornBaseStatusUI.h"

namespace presentation {

// The name plate of an avatar in the hall.
class VornActorCharacterStatusCommunityHallUI : public VornBaseStatusUI {
 public:
  void UpdateState(uint8_t state) { m_ActorState->SetState(state); }
  void Clear() override;

  engine::Ref<VornActorState> m_ActorState;
  FIELDS(BASE(VornBaseStatusUI), m_ActorState)

 protected:
  void SetupStatusUI() override;
};

}  // namespace presentation

/*
 * Switches a player's state icon on or off and passes the state to its animator.
 */
#include "presentation/overhead/panels/VornActorState.h"

#include "data/config/GameConfigModel.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(VornActorState, "Zarn.Vorn.Actor.VornActorState");

void VornActorState::SetState(uint8_t state) {
  if (state == 0 || !data::GameConfigModel::I().IsPlayerStateEnabled) return Clear();
  // An unchanged state leaves the animator alone. Clear resets the stored value, so the same state
  // can be shown again afterwards.
  if (std::exchange(m_State, state) == state) return;
  m_Icon->GetObject().SetActive(true);
  m_Animator->SetInt("UserState", state);
}

void VornActorState::Clear() {
  m_State = 0;
  m_Icon->GetObject().SetActive(false);
}

}  // namespace presentation

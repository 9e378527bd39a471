/*
 * Switches an actor's child objects on and off from a repeated check of its state.
 */
#include "presentation/map/fog/FogAgent.h"

#include "battle/actors/VornActorBase.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(FogAgent, "Zarn.Vorn.FogOfWar.FogAgent");

void FogAgent::InvokeUpdate() {
  // Keeps a repeated call from leaving two checks running.
  StopUpdate();
  HideList.assign(GetObject().Children().begin(), GetObject().Children().end());
  CallEvery(0.1f, 0.1f, [this] { UpdateUI(); });
}

void FogAgent::UpdateUI() {
  const auto& statistics = GetObject().GetComponent<battle::VornActorBase>()->Dynamic();
  SetHide(statistics.IsHiding || statistics.IsInvisibility);
}

void FogAgent::SetHide(bool isHide) {
  std::erase(HideList, nullptr);
  // The first child stands for all: if it already has the wanted state, nothing is changed.
  if (HideList.empty() || HideList.front()->IsActive() != isHide) return;
  for (const auto& child : HideList) child->SetActive(!isHide);
}

}  // namespace presentation

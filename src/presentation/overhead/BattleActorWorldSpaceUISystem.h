#pragma once

#include <array>

#include "engine/reflect/Enum.h"
#include "presentation/overhead/WorldSpaceUISystem.h"

namespace presentation {

class DamageUISystem;

// Later groups are drawn over earlier ones.
ENUM(BaseStatusUISortingOrderType, int32_t, Default, MiniBoss, Boss, CharacterEnemy, CharacterAlly,
     Self);

// The panels in a match: above players, wards, and monsters that fight. It also provides the
// overlay and the camera for the floating numbers. Add it to a scene with
// "Prefab/Overhead/BattleOverlay".
class BattleActorWorldSpaceUISystem : public WorldSpaceUISystem {
 public:
  void SetMainCamera(engine::Ref<engine::Camera> camera) override;

  engine::Ref<DamageUISystem> m_Numbers;
  FIELDS(BASE(WorldSpaceUISystem), m_Numbers)

 protected:
  void Init() override;
  void UpdateTrackActor() override;
  battle::VornActorBase* GetTrackActor(net::eActorType type, int32_t id) const override;
  bool CheckActiveUI(battle::VornActorBase& actor) const override;
  VornBaseStatusUI& SetCharacterUI(net::eActorType type, battle::VornActorBase& actor) override;

 private:
  void StackPanels();
  void SetStatusUIParent(VornBaseStatusUI& statusUI, BaseStatusUISortingOrderType orderType);

  std::array<engine::Ref<engine::Object>, 6> m_StatusParentDict;
};

}  // namespace presentation

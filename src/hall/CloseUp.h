#pragma once

#include <cstdint>

#include "engine/core/Tracked.h"

namespace battle {
class VornActorCharacter;
}
namespace framework {
class ScreenSet;
class ZarnBaseDialog;
}  // namespace framework

namespace hall {

class PartyStage;
struct HallScene;

// Shows only the player's avatar, for full screens about the character such as the fitting room.
class CloseUp : public engine::Tracked {
 public:
  CloseUp(const HallScene& scene, framework::ScreenSet& screens, const PartyStage& stage)
      : m_Scene(scene), m_Screens(screens), m_Stage(stage) {}

  // While such a screen is open, the camera is in front of the avatar, and the other players and
  // the furniture are hidden.
  void ShowWith(framework::ZarnBaseDialog& screen);
  // Call it when the avatars have been loaded again, or when the party lobby has closed.
  void Renew() const;
  void OnDressed(battle::VornActorCharacter& avatar);

  void HideSceneObject() const;
  void ShowSceneObject() const;
  void SetCameraMask(uint32_t mask) const;
  // These move the avatar's body and equipment between the render layers.
  static void ChangeToDefaultLayer();
  static void ChangeToActorLayer();

 private:
  void OnScreen(bool isOpen);
  void Begin() const;
  void End() const;

  const HallScene& m_Scene;
  framework::ScreenSet& m_Screens;
  const PartyStage& m_Stage;
  int m_OpenCount = 0;
};

}  // namespace hall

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

// Shows the own avatar alone, for full screens about the character such as the fitting room.
class CloseUp : public engine::Tracked {
 public:
  CloseUp(const HallScene& scene, framework::ScreenSet& screens, const PartyStage& stage)
      : m_Scene(scene), m_Screens(screens), m_Stage(stage) {}

  // While any such screen is open, the camera stands before the avatar, and the other players and
  // the furniture are gone.
  void ShowWith(framework::ZarnBaseDialog& screen);
  // The avatars have been loaded anew, or the party lobby has closed.
  void Renew() const;
  void OnDressed(battle::VornActorCharacter& avatar);

  void HideSceneObject() const;
  void ShowSceneObject() const;
  void SetCameraMask(uint32_t mask) const;
  // These move the own avatar's body and equipment between the render layers.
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

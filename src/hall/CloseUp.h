#pragma once

#include <cstdint>

namespace hall {

struct HallScene;

// Shows the own avatar alone, for full screens about the character such as the fitting room.
class CloseUp {
 public:
  explicit CloseUp(const HallScene& scene) : m_Scene(scene) {}

  // The camera moves in front of the avatar, and the other players and the furniture go.
  void Begin() const;
  void End() const;

  void HideSceneObject() const;
  void ShowSceneObject() const;
  void SetCameraMask(uint32_t mask) const;
  // These move the own avatar's body and equipment between the render layers. Call the first again
  // after the body has been rebuilt.
  static void ChangeToDefaultLayer();
  static void ChangeToActorLayer();

 private:
  const HallScene& m_Scene;
};

}  // namespace hall

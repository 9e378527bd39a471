#pragma once

#include "engine/core/Event.h"
#include "engine/math/Vector2.h"

namespace engine {
class Object;
}
namespace net {
struct UserData;
}

namespace hall {

class Avatars;
struct HallScene;

// Lets the player select an avatar by tapping it. The selected one has a marker at its feet.
class AvatarSelection : public engine::Tracked {
 public:
  engine::Event<> OnSelectSelf;
  engine::Event<const net::UserData&> OnSelectOther;
  engine::Event<engine::Object&> OnTapMachine;  // tapped object with the tag "GachaModel"

  AvatarSelection(const HallScene& scene, Avatars& avatars);

  // Call it once a frame. Taps on a screen are ignored.
  void Update();
  // Selecting the same avatar again removes the marker, or restores it.
  void OnSelectActor(int32_t uid);

 private:
  void Tap(engine::Vector2 point);
  engine::Ref<engine::Object> FindTapped(engine::Vector2 point);
  void OnAvatarRemoving(int32_t userId);
  void ReturnMarker();

  const HallScene& m_Scene;
  engine::Ref<engine::Object> m_TargetIndicator;
  int32_t m_SelectedUid = -1;
};

}  // namespace hall

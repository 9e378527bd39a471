#pragma once

#include <vector>

#include "engine/core/Event.h"

namespace engine {
class Object;
}
namespace net {
struct UserData;
}

namespace hall {

class Avatars;
struct HallScene;

// Turns taps on the room into a selected avatar, with a marker at its feet.
class AvatarSelection : public engine::Tracked {
 public:
  engine::Event<> OnSelectSelf;
  engine::Event<const net::UserData&> OnSelectOther;
  engine::Event<engine::Object&> OnTapMachine;  // an object with the tag "GachaModel"

  AvatarSelection(const HallScene& scene, Avatars& avatars);

  // Once a frame. A tap that lands on a screen is not for the room.
  void Update();
  // The same avatar again takes the marker away, or brings it back.
  void OnSelectActor(int32_t uid);

 private:
  engine::Ref<engine::Object> FindTapped();
  void OnAvatarRemoving(int32_t userId);
  void ReturnMarker();

  const HallScene& m_Scene;
  std::vector<engine::Ref<engine::Object>> m_RaycastResults;
  engine::Ref<engine::Object> m_TargetIndicator;
  int32_t m_SelectedUid = -1;
};

}  // namespace hall

#pragma once

#include <vector>

#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class AudioClip;
class Camera;
class Object;
}  // namespace engine
namespace framework {
class VornObjectPoolingPreloader;
class VornSoundObject;
}  // namespace framework
namespace presentation {
class MainCameraFollowTarget;
class WorldSpaceUISystem;
}  // namespace presentation
namespace ui {
class PlayerSlotData;
}

namespace hall {

// The objects and settings in the controller's scene.
struct HallScene {
  engine::Ref<engine::Object> ResumeSessionScreen;
  engine::Ref<engine::Camera> Camera;
  engine::Ref<presentation::MainCameraFollowTarget> CameraFollow;
  engine::Ref<engine::Camera> LobbyCamera;  // shows the standing points of the party
  engine::Ref<engine::Camera> PanCamera;    // moves along the party before a match
  // A standing point and a widget for each member of a party, the player's own first.
  std::vector<engine::Ref<engine::Object>> SlotTransformList;
  std::vector<engine::Ref<ui::PlayerSlotData>> PlayerSlotList;
  engine::Ref<presentation::WorldSpaceUISystem> WorldSpaceUISystem;
  engine::Shared<engine::AudioClip> TitleSound;
  engine::Shared<framework::VornSoundObject> UniversalSoundObject;
  engine::Ref<framework::VornObjectPoolingPreloader> ObjectPoolPreloader;
  FIELDS(ResumeSessionScreen, Camera, CameraFollow, LobbyCamera, PanCamera, SlotTransformList,
         PlayerSlotList, WorldSpaceUISystem, TitleSound, UniversalSoundObject, ObjectPoolPreloader)
};

}  // namespace hall

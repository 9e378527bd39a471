#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battleground/LoadingProgress.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace battle {
class VornActorCharacter;
class VornWorldMapObject;
}  // namespace battle

namespace data {
struct WorldMap;
}  // namespace data

namespace engine {
class Camera;
class Object;
class Texture;
}  // namespace engine

namespace framework {
class VornObjectPoolingPreloader;
}  // namespace framework

namespace presentation {
class MainCameraFollowTarget;
class VornPlayzoneSystemClient;
class VornWorldStreamer;
class WorldSpaceUISystem;
}  // namespace presentation

namespace battleground {

// The world of a match on this client: the camera, the map with its safe zone, and the character
// that they follow. It is part of the controller's scene, and works without a server.
class MatchView : public engine::Component {
 public:
  // Gets the map's row and asset, once the map is loaded.
  engine::Event<const data::WorldMap&, const battle::VornWorldMapObject&> OnMapLoaded;

  // Passes the camera to the systems that use it.
  void Prepare();
  // False if the map's row or asset is missing, which is logged.
  bool LoadWorldMap(int32_t mapId);
  // For maps that are not used for matches, whose row is not in the table.
  bool LoadWorldMap(engine::Shared<data::WorldMap> row);
  const engine::Shared<data::WorldMap>& WorldMap() const { return m_WorldMap; }
  const engine::Shared<battle::VornWorldMapObject>& MapObject() const { return m_MapObject; }
  // Progress of the map's sections around the followed character, from 0 to 1. Always 1 for a map
  // without sections.
  float LoadingProgress() const;
  bool ArePoolsFilled() const;

  // Makes camera, map streaming, visibility and area effects follow this character.
  void Follow(battle::VornActorCharacter& actor);
  // Shows or hides the world and the panels above its actors.
  void SetEnabledCamera(bool isEnabled);
  presentation::MainCameraFollowTarget& CameraFollower() const;
  presentation::VornPlayzoneSystemClient& PlayZone() const;

  // Hides everything of the match, for the result. Returns the last picture of it, or none if the
  // camera was off.
  engine::Shared<engine::Texture> Freeze();
  void UnLoadScenes();
  void RemoveMap();

  FIELDS(m_MainCamera, m_CameraFollower, m_WorldStreamer, m_PlayZone, m_ObjectPoolPreloader)

 private:
  void PlaceMapObjects();
  engine::Shared<engine::Texture> TakePicture() const;

  engine::Ref<engine::Camera> m_MainCamera;
  engine::Ref<presentation::MainCameraFollowTarget> m_CameraFollower;
  engine::Ref<presentation::VornWorldStreamer> m_WorldStreamer;
  engine::Ref<presentation::VornPlayzoneSystemClient> m_PlayZone;
  engine::Ref<framework::VornObjectPoolingPreloader>
      m_ObjectPoolPreloader;  // missing in some scenes
  engine::Ref<presentation::WorldSpaceUISystem> m_WorldSpaceUISystem;

  engine::Shared<data::WorldMap> m_WorldMap;
  std::string m_WorldMapAssetPath;
  engine::Shared<battle::VornWorldMapObject> m_MapObject;
  std::vector<engine::Ref<engine::Object>> m_MapClientObjectsList;
};

}  // namespace battleground

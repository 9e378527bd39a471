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

// The world of a match as this client shows it: the camera, the map with its safe zone, and whom
// they follow. It stands in the controller's scene and works without a server.
class MatchView : public engine::Component {
 public:
  // The row and its asset, once the map stands.
  engine::Event<const data::WorldMap&, const battle::VornWorldMapObject&> OnMapLoaded;

  // Hands the camera to those who need it.
  void Prepare();
  // False, and logged, where the map's row or asset is missing.
  bool LoadWorldMap(int32_t mapId);
  // For a map that no match is played on, whose row is not in the table.
  bool LoadWorldMap(engine::Shared<data::WorldMap> row);
  const engine::Shared<data::WorldMap>& WorldMap() const { return m_WorldMap; }
  const engine::Shared<battle::VornWorldMapObject>& MapObject() const { return m_MapObject; }
  // Of the sections around the followed character, 0 to 1; 1 for a map without sections.
  float LoadingProgress() const;
  bool ArePoolsFilled() const;

  // Camera, streaming, visibility and area effects go with this character from now on.
  void Follow(battle::VornActorCharacter& actor);
  // The world and the panels above its actors.
  void SetEnabledCamera(bool isEnabled);
  presentation::MainCameraFollowTarget& CameraFollower() const;
  presentation::VornPlayzoneSystemClient& PlayZone() const;

  // For the result: nothing of the match is seen any more.
  void Freeze();
  void UnLoadScenes();
  void RemoveMap();

  FIELDS(m_MainCamera, m_CameraFollower, m_WorldStreamer, m_PlayZone, m_ObjectPoolPreloader)

 private:
  void PlaceMapObjects();

  engine::Ref<engine::Camera> m_MainCamera;
  engine::Ref<presentation::MainCameraFollowTarget> m_CameraFollower;
  engine::Ref<presentation::VornWorldStreamer> m_WorldStreamer;
  engine::Ref<presentation::VornPlayzoneSystemClient> m_PlayZone;
  engine::Ref<framework::VornObjectPoolingPreloader>
      m_ObjectPoolPreloader;  // A scene may have none.
  engine::Ref<presentation::WorldSpaceUISystem> m_WorldSpaceUISystem;

  engine::Shared<data::WorldMap> m_WorldMap;
  std::string m_WorldMapAssetPath;
  engine::Shared<battle::VornWorldMapObject> m_MapObject;
  std::vector<engine::Ref<engine::Object>> m_MapClientObjectsList;
};

}  // namespace battleground

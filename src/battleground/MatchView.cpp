/*
 * Loads the map of a match, places its objects, and points the camera and the position-dependent
 * systems at one character. LoadWorldMap fills m_WorldMap, m_WorldMapAssetPath and m_MapObject,
 * then PlaceMapObjects copies the map's templates into the scene and lists most of the copies.
 * RemoveMap works from the same list, object and path to take the map away again. When the match
 * ends, Freeze takes a last picture and then hides the world.
 */
#include "battleground/MatchView.h"

#include <algorithm>
#include <utility>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorSystem.h"
#include "battle/client/aiming/SkillAiming.h"
#include "battle/client/spawns/VornMonsterManager.h"
#include "battle/skills/areas/VornAreaEffectSystem.h"
#include "battle/world/VornWorldMapObject.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/zone/PlayzoneArea.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/MapTables.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/PostProcess.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/VornObjectPoolingPreloader.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "framework/sound/SoundManager.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "presentation/map/SectionStreamer.h"
#include "presentation/map/VornPlayzoneSystemClient.h"
#include "presentation/map/VornWorldStreamer.h"
#include "presentation/overhead/BattleActorWorldSpaceUISystem.h"
#include "presentation/overhead/WorldSpaceUISystem.h"

namespace battleground {

using engine::Object;
using framework::ZarnFramework;

REGISTER_CLASS(MatchView, "Zarn.Vorn.Controller.BattleGround.Client.MatchView");

void MatchView::Prepare() {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  m_CameraFollower->SetZoomMax(0, config.ZoomMaxYBl, config.ZoomMaxZBl);
  ZarnFramework::GetSystem<battle::client::SkillAiming>()->Targets().Camera = m_MainCamera;
  // The search may find nothing, so m_WorldSpaceUISystem is checked wherever it is used.
  m_WorldSpaceUISystem = engine::FindFirst<presentation::BattleActorWorldSpaceUISystem>();
  if (m_WorldSpaceUISystem) m_WorldSpaceUISystem->SetMainCamera(m_MainCamera);
  framework::Settings()->SetQuality(framework::QualityLevelType::Default);
  ZarnFramework::GetSystem<battle::VornActorSystem>()->UpdateQualityLevel();
}

bool MatchView::LoadWorldMap(int32_t mapId) {
  return LoadWorldMap(
      ZarnFramework::GetSystem<data::DatabaseSystem>()->GetMasterData<data::WorldMap>(mapId));
}

bool MatchView::LoadWorldMap(engine::Shared<data::WorldMap> row) {
  m_WorldMap = std::move(row);
  // The path chosen for the current quality is kept, because RemoveMap has to unload the same
  // bundle even if the quality setting has changed by then.
  if (!m_WorldMap->AssetPath.empty()) {
    m_WorldMapAssetPath = framework::Settings()->GetPathVariantsQuality(m_WorldMap->AssetPath);
    m_MapObject = ZarnFramework::GetSystem<framework::ZarnResourceSystem>()
                      ->Loader()
                      ->LoadAssetBundleAsset<battle::VornWorldMapObject>(m_WorldMapAssetPath, true);
  }
  if (!m_MapObject) {
    engine::LogError(engine::Format("The map {0} cannot be loaded.", m_WorldMap->Id));
    return false;
  }

  const auto sizeX = float(m_WorldMap->SizeX);
  const auto sizeZ = float(m_WorldMap->SizeZ);
  ZarnFramework::GetSystem<battle::VornMapSystem>()->SetMapSize(m_WorldMap->SizeX,
                                                                m_WorldMap->SizeZ);
  // The first circle is centred on the map: a size of 1000 by 800 puts its centre at 500, 400.
  m_PlayZone->SetCircle(battle::FirstCircleDiameter(sizeX, sizeZ), sizeX / 2, sizeZ / 2);
  PlaceMapObjects();
  if (m_MapObject->UISoundObject) {
    framework::SoundManager::SoundSystem()->AddUniversalSoundObject(m_MapObject->UISoundObject);
  }
  // Raised last, so that handlers find the map size, the first circle and the placed objects
  // ready. A failed load returns earlier and does not raise it.
  OnMapLoaded(*m_WorldMap, *m_MapObject);
  return true;
}

void MatchView::PlaceMapObjects() {
  const battle::VornWorldMapObject& map = *m_MapObject;
  // These copies go to the world streamer and not into m_MapClientObjectsList, so RemoveMap does
  // not destroy them.
  for (const engine::Ref<Object>& streamer : map.MapStreamers) {
    Object::Copy(streamer, &m_WorldStreamer->GetObject());
  }
  m_WorldStreamer->AddStreamer();

  const bool isPlain = framework::Settings()->Data.QualityLevel == framework::QualityLevelType::Low;
  for (const engine::Ref<Object>& original :
       {map.NavMeshTemplate, isPlain ? nullptr : map.MapColorGrading, map.MapAmbientSound,
        map.MapBGMSound, map.HidingAreaTemplate, map.AreaEffectTemplate}) {
    // Skips templates that the map does not have, and the colour grading, which is replaced by
    // null at low quality.
    if (original) m_MapClientObjectsList.push_back(Object::Copy(original, &GetObject()));
  }
  const auto effects = m_MainCamera->GetObject().GetComponent<engine::PostProcessLayer>();
  if (effects && isPlain) effects->SetEnabled(false);
}

// The mean over all streamers: progress of 1, 0.5 and 0 gives 1.5 / 3 = 0.5. Without streamers the
// result is 1, which avoids a division by zero and lets loading count as finished.
float MatchView::LoadingProgress() const {
  const auto& streamers = m_WorldStreamer->Streamers();
  float sum = 0;
  for (const auto& streamer : streamers) sum += streamer->LoadingProgress();
  return streamers.empty() ? 1 : sum / float(streamers.size());
}

// A scene without a preloader has nothing to wait for, so it counts as filled.
bool MatchView::ArePoolsFilled() const {
  return !m_ObjectPoolPreloader || m_ObjectPoolPreloader->IsDone;
}

void MatchView::Follow(battle::VornActorCharacter& actor) {
  ZarnFramework::GetSystem<battle::VornMapSystem>()->ChangeTarget(&actor);
  m_CameraFollower->ChangeTarget(&actor.GetObject(), true);
  battle::VornAreaEffectSystem::I().SetTargetActor(actor.UID());
  m_WorldStreamer->AddPlayer(&actor.GetObject());
  m_WorldStreamer->Active();
}

void MatchView::SetEnabledCamera(bool isEnabled) {
  m_MainCamera->SetEnabled(isEnabled);
  if (m_WorldSpaceUISystem) m_WorldSpaceUISystem->SetIsShowUI(isEnabled);
}

presentation::MainCameraFollowTarget& MatchView::CameraFollower() const {
  return *m_CameraFollower;
}

presentation::VornPlayzoneSystemClient& MatchView::PlayZone() const {
  return *m_PlayZone;
}

engine::Shared<engine::Texture> MatchView::TakePicture() const {
  if (!m_MainCamera->IsEnabled()) return nullptr;
  // The picture is scaled like the camera's own output: 1920 by 1080 at a resolution of 0.5 gives
  // 960 by 540. Fractions are cut off.
  const engine::Vector2 size = m_MainCamera->PictureSize() * m_MainCamera->Resolution;
  const auto picture = engine::New<engine::Texture>(int(size.x), int(size.y));
  m_MainCamera->Target = picture;
  m_MainCamera->DrawNow();
  // Without this reset the camera would go on drawing into the picture.
  m_MainCamera->Target = nullptr;
  return picture;
}

engine::Shared<engine::Texture> MatchView::Freeze() {
  // Must come before the camera is switched off, because TakePicture returns nothing for a
  // disabled camera.
  const auto picture = TakePicture();
  SetEnabledCamera(false);
  // The actors are deactivated but stay in the user cache. Entries without an actor are skipped.
  for (const auto& [userId, actor] : data::UserCache()->ActorDict) {
    if (actor) actor->SetActive(false);
  }
  battle::client::VornMonsterManager::I().Disable();
  m_PlayZone->Hide();
  UnLoadScenes();
  return picture;
}

void MatchView::UnLoadScenes() {
  m_WorldStreamer->UnLoadScenes();
}

void MatchView::RemoveMap() {
  // The exchange empties the list first, so a second call finds nothing to destroy. Some copies
  // may already be gone, hence the check.
  for (const engine::Ref<Object>& object : std::exchange(m_MapClientObjectsList, {})) {
    if (object) object->Destroy();
  }
  // Clears the map object and stops if there was none, so the bundle is unloaded once for each
  // loaded map, after the copies of its templates have been destroyed.
  if (!std::exchange(m_MapObject, nullptr)) return;
  ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->Loader()->UnloadAssetBundle(
      engine::ToLower(m_WorldMapAssetPath));
}

}  // namespace battleground

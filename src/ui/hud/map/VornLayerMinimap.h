#pragma once

#include <cstdint>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/math/Vector4.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "framework/resources/ObjectType.h"
#include "net/protocol/map/PingRecords.h"
#include "ui/hud/map/MapView.h"

namespace engine {
class Image;
class Object;
class RectTransform;
class SoftMask;
class Sprite;
}  // namespace engine

namespace net {
struct PingBroadcast;
struct Position;
}  // namespace net

namespace presentation {
class VornPlayzoneSystemClient;
}  // namespace presentation

namespace ui {

class CameraMiniMapFollowing;
class InteractivePureButton;
class InteractiveSlideMenuButton;
class ManageMiniMapIcon;
class ManageNotification;
class ManagePing;
class PingObject;
class UIMaskZone;

// The map of a match. It is a small window that follows the local character and, after a tap, the
// whole terrain. After Init, it updates itself from the map service.
class VornLayerMinimap : public framework::ZarnBaseDialog {
 public:
  // The player has chosen a ping on the full map, at this position in the world. None stands for
  // the position of the local character.
  engine::Event<net::ZarnPingType, engine::Shared<net::Position>> OnPointerClickOnMap;
  // False when the full map opens, true when the minimap is back.
  engine::Event<bool> OnMapSwitch;

  void Init();
  // Sizes are in metres. The scale is the number of units per metre on the minimap.
  void SetMap(engine::Shared<engine::Sprite> fullMap, engine::Shared<engine::Sprite> miniMap,
              int sizeX, int sizeZ, const engine::Vector4& padding, float minimapScale);
  void SetRefPlayzone(engine::Ref<presentation::VornPlayzoneSystemClient> playzone);
  // Sets the object that the minimap follows.
  void SetMainTarget(engine::Ref<engine::Object> target);

  bool IsAllowSwitchMap() const;
  void SetAllowSwitchMap(bool isAllowed);
  bool IsFullMapOpen() const { return m_IsFullMapOpen; }
  void SwitchMap();
  void OpenFullMap();
  void CloseFullMap(bool playAudio);

  void SetParty(const std::vector<int32_t>& userIds);
  void SetPartyWeapon(const std::vector<int32_t>& userIds);
  void SetMemberWeapon(battle::CharacterRef actor);
  void ChangeClassActor(int32_t id);
  void SpawnActor(int32_t id, const net::Position& position);
  void OnActorDead(battle::ActorRef actor, battle::ActorRef killer);
  void OnBlind(bool isBlind);
  void OnSkillRevealChest(bool isReveal, float distance);
  void SetActiveRelicIndicatorOnActor(int32_t id, bool isActive);
  // Removes the icon of a container when the relic was taken out of it.
  void CheckAndRemoveChest(int32_t itemId, framework::ObjectType objectType, int32_t parentUid);

  void SpawnPingNotification(const net::PingBroadcast& broadcast);
  void SpawnAirdropNotificationIcon(int32_t id, const net::Position& position, float timeLeft);
  void SpawnMonsterNotificationIcon(int32_t id, const net::Position& position, float timeLeft);

  FIELDS(BASE(ZarnBaseDialog), m_CameraMinimapFollowing, m_ManageMiniMapIcon, m_UIMapRect,
         m_MaskZoneFullMap, m_MiniMap, m_ZoomButtonIcon, m_ZoomInSprite, m_ZoomOutSprite,
         m_ManagePing, m_PingObject, m_PingMenu, m_ManageNotification, m_SoftMask, m_ZoomButton,
         m_ZoomInPosition, m_ZoomOutPosition)

 private:
  void ShowMap(bool isFull);
  MapView View() const;
  void OnUpdatePositionActor(int32_t id, const net::Position& position, bool isSelf);

  engine::Ref<CameraMiniMapFollowing> m_CameraMinimapFollowing;
  engine::Ref<ManageMiniMapIcon> m_ManageMiniMapIcon;
  engine::Ref<engine::RectTransform> m_UIMapRect;  // frame of the map
  engine::Ref<UIMaskZone> m_MaskZoneFullMap;
  engine::Ref<engine::Image> m_MiniMap;
  engine::Ref<engine::Image> m_ZoomButtonIcon;
  engine::Shared<engine::Sprite> m_ZoomInSprite;
  engine::Shared<engine::Sprite> m_ZoomOutSprite;
  engine::Ref<ManagePing> m_ManagePing;
  engine::Ref<PingObject> m_PingObject;                // next to the full map
  engine::Ref<InteractiveSlideMenuButton> m_PingMenu;  // slides the pings in and out
  engine::Ref<ManageNotification> m_ManageNotification;
  engine::Ref<engine::SoftMask> m_SoftMask;
  engine::Ref<InteractivePureButton> m_ZoomButton;
  engine::Ref<engine::RectTransform> m_ZoomInPosition;  // position of the frame for the minimap
  engine::Ref<engine::RectTransform> m_ZoomOutPosition;

  engine::Shared<engine::Sprite> m_FullMapSprite;
  engine::Shared<engine::Sprite> m_MiniMapSprite;
  engine::Vector2 m_TerrainSize{1, 1};
  engine::Vector4 m_MinimapPadding;
  float m_MinimapScale = 1;
  engine::Vector2 m_PlayerPosition;  // start of the line to the safe zone
  bool m_IsFullMapOpen = false;
};

}  // namespace ui

/*
 * Switches one map widget between a small window and the whole terrain, and passes match events on
 * to the parts that draw icons, pings, notifications and the safe zone. ShowMap is the centre of
 * it: it sets m_IsFullMapOpen, builds a MapView from it and gives the same view to these parts, so
 * they agree on scale and size. SetMap has to supply the sprites and the terrain size before the
 * map can show anything useful. Player positions arrive from the map service once Init has
 * subscribed to it.
 */
#include "ui/hud/map/VornLayerMinimap.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/SoftMask.h"
#include "framework/behaviours/BackKeyButton.h"
#include "framework/core/ZarnFramework.h"
#include "framework/sound/SoundManager.h"
#include "framework/sound/VornSoundObject.h"
#include "framework/sound/VornSoundSystem.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/position/Position.h"
#include "presentation/map/VornPlayzoneSystemClient.h"
#include "ui/hud/map/CameraMiniMapFollowing.h"
#include "ui/hud/map/CompactPing.h"
#include "ui/hud/map/ManageMiniMapIcon.h"
#include "ui/hud/map/ManageNotification.h"
#include "ui/hud/map/ManagePing.h"
#include "ui/hud/map/PingObject.h"
#include "ui/hud/map/UIMaskZone.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractivePureButton.h"
#include "ui/widgets/buttons/InteractiveSlideMenuButton.h"

namespace ui {

using engine::Object;
using engine::Ref;
using engine::Shared;
using engine::Sprite;
using engine::Vector2;
using engine::Vector4;

using framework::UniversalSoundName;

REGISTER_CLASS(VornLayerMinimap, "Zarn.Vorn.Layer.BattleGround.VornLayerMinimap");

namespace {

// Compared with a squared distance, so the player has to move about 0.45 metres before the line is
// redrawn.
constexpr float MinSquaredLineStep = 0.2f;

void Play(UniversalSoundName sound) {
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect, sound);
}

}  // namespace

void VornLayerMinimap::Init() {
  const auto map = framework::ZarnFramework::GetSystem<battle::VornMapSystem>();
  m_ManageMiniMapIcon->AddCallbackVornMapSystem(*map);
  map->OnUpdatePositionActor.Add(this, &VornLayerMinimap::OnUpdatePositionActor);
  m_ZoomButton->SetOnPointerUp([this] {
    // The release that closes the ping wheel can land on this button, and it must not switch the
    // map as well.
    if (!m_ManagePing->Wheel().HasJustClosed()) SwitchMap();
  });
  m_ManagePing->Init();
  m_ManagePing->OnPointerPingDropUp = [this](auto type, auto position) {
    OnPointerClickOnMap(type, position);
  };
  m_PingObject->SetCallback([this](int type) {
    // The button's index is cast directly to the ping type, so the order of the buttons has to
    // match the values of the enum. No position is given, which stands for the local character.
    OnPointerClickOnMap(net::ZarnPingType(type), nullptr);
    // PingObject does not start its cooldown by itself, so it is started here after the ping was
    // sent.
    m_PingObject->Cooldown();
  });
}

void VornLayerMinimap::SetMap(Shared<Sprite> fullMap, Shared<Sprite> miniMap, int sizeX, int sizeZ,
                              const Vector4& padding, float minimapScale) {
  m_FullMapSprite = std::move(fullMap);
  m_MiniMapSprite = std::move(miniMap);
  // Sizes below 1 are raised to 1, so the terrain is never empty: 0 by 300 becomes 1 by 300.
  m_TerrainSize = {float(std::max(sizeX, 1)), float(std::max(sizeZ, 1))};
  m_MinimapPadding = padding;
  m_MinimapScale = minimapScale;
  // Has to follow the assignments above, since it reads them through View. It goes around
  // CloseFullMap, so no sound is played and OnMapSwitch is not raised.
  ShowMap(false);
  // Drops the circles of an earlier map, which UpdateSizeMap inside ShowMap would have kept.
  m_MaskZoneFullMap->Init(View());
}

// The scale of a zone's object is the diameter of its circle.
void VornLayerMinimap::SetRefPlayzone(Ref<presentation::VornPlayzoneSystemClient> playzone) {
  // Both handlers take the centre from the object's place on the ground, so the mask gets world
  // units and converts them itself.
  playzone->OnSpawnNextCircle.Add(this, [this](Object& zone) {
    m_MaskZoneFullMap->SetNextCircle(zone.LocalScale().x, GroundPoint(zone.Position()));
  });
  playzone->OnShrinkOvertime.Add(this, [this](Object& zone) {
    m_MaskZoneFullMap->ShrinkingDamageCircle(zone.LocalScale().x, GroundPoint(zone.Position()));
  });
}

void VornLayerMinimap::SetMainTarget(Ref<Object> target) {
  m_CameraMinimapFollowing->SetMainTarget(target);
}

bool VornLayerMinimap::IsAllowSwitchMap() const {
  // The button's own state is the only record of the permission. OpenFullMap and CloseFullMap do
  // not look at it.
  return m_ZoomButton->IsActiveAndEnabled();
}

void VornLayerMinimap::SetAllowSwitchMap(bool isAllowed) {
  SetShown(m_ZoomButton, isAllowed);
}

void VornLayerMinimap::SwitchMap() {
  m_IsFullMapOpen ? CloseFullMap(true) : OpenFullMap();
}

void VornLayerMinimap::OpenFullMap() {
  // The map is switched before the event is raised, so listeners already get the new state from
  // IsFullMapOpen.
  ShowMap(true);
  OnMapSwitch(false);
  Play(UniversalSoundName::OpenMap);
}

void VornLayerMinimap::CloseFullMap(bool playAudio) {
  ShowMap(false);
  OnMapSwitch(true);
  if (playAudio) Play(UniversalSoundName::CloseInterface);
}

// On the full map, the picture is exactly as large as the square frame. On the minimap it has its
// own size and the frame shows a part of it: a terrain of 400 by 300 metres at scale 2 gives a
// picture of 800 by 600 units.
MapView VornLayerMinimap::View() const {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  const Vector2 frame = Vector2::One * (m_IsFullMapOpen ? config.FullMapSize : config.MiniMapSize);
  return {.TerrainSize = m_TerrainSize,
          .Padding = {m_MinimapPadding.x, m_MinimapPadding.y},
          .MapSize = m_IsFullMapOpen ? frame : m_TerrainSize * m_MinimapScale,
          .FrameSize = frame,
          .IconScale = m_IsFullMapOpen ? config.FullMapIconScale : config.MiniMapIconScale,
          .IsFull = m_IsFullMapOpen};
}

void VornLayerMinimap::ShowMap(bool isFull) {
  // Has to be set before View is called, because View chooses its sizes by this flag.
  m_IsFullMapOpen = isFull;
  const bool canPing = isFull && !battle::IsObserving();
  const MapView view = View();
  m_UIMapRect->CopyFrom(isFull ? *m_ZoomOutPosition : *m_ZoomInPosition);
  m_UIMapRect->SetSize(view.FrameSize);
  m_MiniMap->Sprite = isFull ? m_FullMapSprite : m_MiniMapSprite;
  m_ZoomButtonIcon->Sprite = isFull ? m_ZoomOutSprite : m_ZoomInSprite;
  m_SoftMask->Opacity = isFull ? data::GameConfigModel::I().FullMapOpacity : 1;
  SetShown(m_PingMenu, canPing);
  // The back key may act on the zoom button only while there is a full map to close.
  m_ZoomButton->GetObject().GetComponent<framework::BackKeyButton>()->SetEnabled(isFull);
  if (isFull) {
    m_PingMenu->SlideRight(true);
    // The full map does not follow the player but rests on its middle: a picture of 600 by 600 is
    // centred on (300, 300).
    m_CameraMinimapFollowing->ForceMap(view.MapSize, view.MapSize / 2);
    if (canPing) m_ManagePing->Wheel().OpenCompactPing();
  } else {
    m_CameraMinimapFollowing->SetMinimap(m_TerrainSize, m_MinimapScale, m_MinimapPadding);
    // The wheel belongs to the full map and would otherwise stay open over the minimap.
    m_ManagePing->Wheel().CloseCompactPing();
  }
  m_ManageMiniMapIcon->SetView(view);
  m_MaskZoneFullMap->UpdateSizeMap(view);
  m_ManagePing->SetView(view);
  m_ManageNotification->SetView(view);
}

// The distance is taken from the last accepted position, so small steps add up: a first step of
// 0.3 metres gives 0.09 and is ignored, a second in the same direction gives 0.36 and redraws the
// line.
void VornLayerMinimap::OnUpdatePositionActor(int32_t, const net::Position& position, bool isSelf) {
  if (!isSelf || (position.ToVector2() - m_PlayerPosition).LengthSquared() <= MinSquaredLineStep)
    return;
  m_PlayerPosition = position.ToVector2();
  m_MaskZoneFullMap->CheckUpdateLineToSaveZone(m_PlayerPosition);
}

void VornLayerMinimap::SetParty(const std::vector<int32_t>& userIds) {
  m_ManageMiniMapIcon->UpdateParty(userIds);
}

void VornLayerMinimap::SetPartyWeapon(const std::vector<int32_t>& userIds) {
  for (const int32_t userId : userIds) m_ManageMiniMapIcon->UpdateMemberWeapon(userId);
}

void VornLayerMinimap::SetMemberWeapon(battle::CharacterRef actor) {
  m_ManageMiniMapIcon->UpdateMemberWeapon(actor->UID());
}

void VornLayerMinimap::ChangeClassActor(int32_t id) {
  m_ManageMiniMapIcon->ChangeClassActor(id);
}

void VornLayerMinimap::SpawnActor(int32_t id, const net::Position& position) {
  m_ManageMiniMapIcon->UpdatePositionActor(id, position, false);
}

void VornLayerMinimap::OnActorDead(battle::ActorRef actor, battle::ActorRef) {
  m_ManageMiniMapIcon->RemoveActor(actor->UID());
}

void VornLayerMinimap::OnBlind(bool isBlind) {
  m_ManageMiniMapIcon->SetActiveParentIcon(!isBlind);
}

void VornLayerMinimap::OnSkillRevealChest(bool isReveal, float distance) {
  m_ManageMiniMapIcon->SetRevealChest(isReveal, distance);
}

void VornLayerMinimap::SetActiveRelicIndicatorOnActor(int32_t id, bool isActive) {
  m_ManageMiniMapIcon->SetActiveRelicIndicatorOnActor(id, isActive);
}

void VornLayerMinimap::CheckAndRemoveChest(int32_t itemId, framework::ObjectType objectType,
                                           int32_t parentUid) {
  // A parent of -1 means that the item did not come out of a container, so there is no icon to
  // remove.
  if (objectType != framework::ObjectType::Equipment || parentUid == -1) return;
  const auto row = FindRow<data::Equipment>(itemId);
  // Other equipment leaves the icon in place, and so does an item without a row in the table.
  if (row && row->SubType == net::EquipmentSubType::Special)
    m_ManageMiniMapIcon->RemoveIconChest(parentUid);
}

void VornLayerMinimap::SpawnPingNotification(const net::PingBroadcast& broadcast) {
  m_ManagePing->Create(broadcast);
}

void VornLayerMinimap::SpawnAirdropNotificationIcon(int32_t id, const net::Position& position,
                                                    float timeLeft) {
  m_ManageNotification->CreateAirdrop(id, position, timeLeft);
}

void VornLayerMinimap::SpawnMonsterNotificationIcon(int32_t id, const net::Position& position,
                                                    float timeLeft) {
  m_ManageNotification->CreateMonster(id, position, timeLeft);
}

}  // namespace ui

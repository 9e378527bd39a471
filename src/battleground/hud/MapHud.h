#pragma once

#include <cstdint>
#include <memory>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/map/PingRecords.h"

namespace battle {
class VornActorCharacter;
class VornWorldMapObject;
}  // namespace battle

namespace battleground {
class HudVisibility;
class MatchView;
}  // namespace battleground

namespace data {
struct WorldMap;
}  // namespace data

namespace framework {
class ScreenSet;
}  // namespace framework

namespace net {
struct Position;
}  // namespace net

namespace presentation {
class ParticleEffect;
}  // namespace presentation

namespace ui {
class VornLayerMinimap;
}  // namespace ui

namespace battleground {

// The minimap and the full map. It connects them to the world and to the announcements of the spawn
// manager.
class MapHud : public engine::Tracked {
 public:
  engine::Event<net::ZarnPingType, engine::Shared<net::Position>> OnPing;

  MapHud(HudVisibility& visibility, MatchView& view);

  void AddScreens(framework::ScreenSet& screens);
  // Call it for every new character.
  void Show(battle::VornActorCharacter& actor);
  void Follow(battle::VornActorCharacter& actor);
  // Marks the character that carries the relic, on the map and in the world. Other items are
  // ignored.
  void SetActiveRelicIndicator(battle::VornActorCharacter& actor, int32_t itemId, bool isActive);
  void ReturnRelicIndicator();
  // Updates the mark from the characters' records, after the messages about the relic were lost.
  void UpdateRelicIndicator();

  ui::VornLayerMinimap& Minimap() const;

 private:
  void BindMinimap(ui::VornLayerMinimap& minimap);
  void OnMapLoaded(const data::WorldMap& row, const battle::VornWorldMapObject& map);
  void OnActorDead(battle::ActorRef actor, battle::ActorRef killer);
  void CheckAndSetActiveRelicIndicator(battle::VornActorCharacter& actor, bool isActive);
  void OnHudStateChanged();

  HudVisibility& m_Visibility;
  MatchView& m_View;
  std::unique_ptr<engine::Tracked> m_Following;  // owns the handlers on the followed character
  engine::Ref<ui::VornLayerMinimap> m_LayerMinimap;
  engine::Ref<presentation::ParticleEffect> m_RelicIndicator;
  int32_t m_RelicCarrierId = -1;
};

}  // namespace battleground

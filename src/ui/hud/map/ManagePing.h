#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/map/PingRecords.h"
#include "ui/hud/map/ManagePinBase.h"

namespace engine {
class RectTransform;
class Sprite;
}  // namespace engine

namespace net {
struct PingBroadcast;
struct Position;
}  // namespace net

namespace ui {

class CompactPing;
class VornLayerPopup;

// The party's pings. The player chooses them on the full map. Received pings are shown on the map,
// in the world and as a line of news.
class ManagePing : public ManagePinBase {
 public:
  engine::Callback<net::ZarnPingType, engine::Shared<net::Position>> OnPointerPingDropUp;

  void Init();
  CompactPing& Wheel() const;
  // Ignores a type that does not exist and a sender without an actor.
  void Create(const net::PingBroadcast& broadcast);

  FIELDS(BASE(ManagePinBase), TargetRect, m_AllyIconSprites, m_PingSprites, m_CompactPing)

 private:
  void OnPingSelect(net::ZarnPingType type, engine::Vector2 screenPoint);

  engine::Ref<engine::RectTransform> TargetRect;                  // picture of the map
  std::vector<engine::Shared<engine::Sprite>> m_AllyIconSprites;  // one for each party slot
  std::vector<engine::Shared<engine::Sprite>> m_PingSprites;      // one for each ping type
  engine::Ref<CompactPing> m_CompactPing;
  engine::Ref<VornLayerPopup> m_LayerPopup;
};

}  // namespace ui

#pragma once

#include <cstdint>

#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/hud/map/ManagePinBase.h"

namespace engine {
class Sprite;
}  // namespace engine

namespace net {
struct Position;
}  // namespace net

namespace ui {

// Pins that count down to an airdrop or a boss.
class ManageNotification : public ManagePinBase {
 public:
  // The ids are those of a reward's row and of a monster's row. Only bosses and mini-bosses get a
  // pin.
  void CreateAirdrop(int32_t rewardId, const net::Position& position, float time);
  void CreateMonster(int32_t monsterId, const net::Position& position, float time);

  FIELDS(BASE(ManagePinBase), m_AirdropSprite, m_MiniBossSprite, m_BossSprite)

 private:
  engine::Shared<engine::Sprite> m_AirdropSprite;
  engine::Shared<engine::Sprite> m_MiniBossSprite;
  engine::Shared<engine::Sprite> m_BossSprite;
};

}  // namespace ui

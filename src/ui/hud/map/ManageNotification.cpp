/*
 * Announces airdrops and boss fights with map pins. An id without a table row gets nothing;
 * otherwise a sprite, a point and a lifetime go to the base class, which runs the countdown and
 * removes the pin.
 */
#include "ui/hud/map/ManageNotification.h"

#include "data/catalogue/VornActorObjects.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Quaternion.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/position/Position.h"
#include "ui/widgets/Catalogue.h"

namespace ui {

using engine::Object;
using engine::Quaternion;
using engine::Ref;

REGISTER_CLASS(ManageNotification, "Zarn.Vorn.Widget.ManageNotification");

void ManageNotification::CreateAirdrop(int32_t rewardId, const net::Position& position,
                                       float time) {
  if (!FindRow<data::Reward>(rewardId)) return;
  // Pins are stored in metres from the picture's corner, so the padding is taken off: with a
  // corner at x = 100, an airdrop at x = 130 becomes 30.
  SpawnIcon(m_AirdropSprite, position.ToVector2() - m_View.Padding, time);
  const auto box = FindAsset<data::Reward, data::VornActorItemObject>(rewardId);
  if (const Ref<Object> beacon = box ? box->GetParticle(data::ZarnPlayback::Loop) : nullptr) {
    // The copy lasts as long as the pin.
    Object::Copy(beacon, position.ToVector3(), Quaternion())->Destroy(time);
  }
}

void ManageNotification::CreateMonster(int32_t monsterId, const net::Position& position,
                                       float time) {
  const auto row = FindRow<data::CharacterMonster>(monsterId);
  if (!row) return;
  const bool isBoss = row->Type == data::CharacterMonsterType::Boss;
  if (!isBoss && row->Type != data::CharacterMonsterType::MiniBoss) return;
  SpawnIcon(isBoss ? m_BossSprite : m_MiniBossSprite, position.ToVector2() - m_View.Padding, time);
}

}  // namespace ui

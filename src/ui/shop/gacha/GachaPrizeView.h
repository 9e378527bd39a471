#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Label;
class Object;
}  // namespace engine
namespace net {
struct BridgeItem;
}

namespace ui {

class CharacterPreview;

// Shows a new prize in large size, with an effect for its rarity. Fashion is shown on the player's
// character, and everything else by its icon.
class GachaPrizeView : public engine::Component {
 public:
  void Show(const net::BridgeItem& prize);

  FIELDS(m_ItemNameText, m_RentalImage, m_ItemShowIcon, m_ItemRarityIcon, m_ItemShowParticleArray,
         m_Character)

 private:
  engine::Ref<engine::Label> m_ItemNameText;
  engine::Ref<engine::Object> m_RentalImage;
  engine::Ref<engine::Image> m_ItemShowIcon;
  engine::Ref<engine::Image> m_ItemRarityIcon;
  std::vector<engine::Ref<engine::Object>> m_ItemShowParticleArray;  // rare, epic, legendary
  engine::Ref<CharacterPreview> m_Character;
  LatestIcon m_Pictures;
};

}  // namespace ui

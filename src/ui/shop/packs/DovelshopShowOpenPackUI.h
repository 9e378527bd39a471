#pragma once

#include <array>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Label;
}
namespace net {
struct BridgeItem;
enum class ItemRarity : int32_t;
}  // namespace net

namespace ui {

// A card from a pack. It is face down until it is opened. Its light hints at the rarity.
class DovelshopShowOpenPackUI : public engine::Component {
 public:
  engine::Callback<DovelshopShowOpenPackUI&> ShowMessageCallback;  // the card was turned over

  const net::BridgeItem& Item() const { return *m_Item; }

  void Play(engine::Shared<net::BridgeItem> item);
  // Turns the card over, once. A tap on the card does the same.
  void Open();
  void Clear();

  FIELDS(m_CardDownParent, m_CardDownCommonParticle, m_CardDownUncommonParticle,
         m_CardDownRareParticle, m_CardDownEpicParticle, m_CardDownLegendParticle,
         m_CommonCardParticle, m_UncommonCardParticle, m_RareCardParticle, m_EpicCardParticle,
         m_LegenCardParticle, m_Info, m_Icon, m_Frame, m_Part, m_ItemNameTxt)
  OPERATIONS(&DovelshopShowOpenPackUI::Open)

 private:
  using Particle = engine::Ref<engine::Object>;
  using ByRarity = std::array<Particle, 6>;

  engine::Routine PlayStep();
  void ShowFace();
  void DisableParticle();
  ByRarity Hints() const;
  ByRarity Flips() const;

  Particle m_CardDownParent;
  Particle m_CardDownCommonParticle;
  Particle m_CardDownUncommonParticle;
  Particle m_CardDownRareParticle;
  Particle m_CardDownEpicParticle;
  Particle m_CardDownLegendParticle;
  Particle m_CommonCardParticle;
  Particle m_UncommonCardParticle;
  Particle m_RareCardParticle;
  Particle m_EpicCardParticle;
  Particle m_LegenCardParticle;
  engine::Ref<engine::Object> m_Info;
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Image> m_Frame;
  engine::Ref<engine::Image> m_Part;  // part of the body
  engine::Ref<engine::Label> m_ItemNameTxt;
  engine::Shared<net::BridgeItem> m_Item;
  LatestIcon m_Pictures;
  bool m_IsOpened = false;
};

}  // namespace ui

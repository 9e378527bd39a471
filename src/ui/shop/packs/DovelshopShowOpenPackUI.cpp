/*
 * Presents one card, first face down with a glow for its rarity and then turned over. Play resets
 * the object and deals the card, Open starts the PlayStep routine, and after a short flip effect
 * ShowFace fills in the pictures and the name and tells the owner. Clear returns to the empty
 * state and drops the callback, and since Play begins with it, the owner has to set
 * ShowMessageCallback after Play.
 */
#include "ui/shop/packs/DovelshopShowOpenPackUI.h"

#include <utility>

#include "battle/actors/inventory/ItemPictures.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

constexpr double AssignTime = 0.5;  // seconds until the card has turned

// The rarity serves as the index. A value outside the six entries, such as 6, shows no effect.
void ShowOne(const auto& byRarity, net::ItemRarity rarity) {
  const auto index = std::size_t(rarity);
  if (index < byRarity.size()) SetShown(byRarity[index], true);
}

}  // namespace

REGISTER_CLASS(DovelshopShowOpenPackUI, "Zarn.Vorn.DovelShop.DovelshopShowOpenPackUI");

// The item must not be null, because its rarity is read at once to choose the glow.
void DovelshopShowOpenPackUI::Play(engine::Shared<net::BridgeItem> item) {
  Clear();
  m_Item = std::move(item);
  GetObject().SetActive(true);
  SetShown(m_CardDownParent, true);
  ShowOne(Hints(), m_Item->Rarity);
}

void DovelshopShowOpenPackUI::Open() {
  // The flag is set by the first call, so further taps, or opening all cards after a tap, do not
  // start a second turn. Without an item the flag stays unset.
  if (m_Item && !std::exchange(m_IsOpened, true)) StartRoutine(PlayStep());
}

void DovelshopShowOpenPackUI::Clear() {
  DisableParticle();
  SetShown(m_Info, false);
  GetObject().SetActive(false);  // stops running routines and animations
  ShowMessageCallback = nullptr;
  m_Item = nullptr;
  m_IsOpened = false;
}

engine::Routine DovelshopShowOpenPackUI::PlayStep() {
  co_await engine::NextFrame();
  // Hides the card's back and its glow before the flip effect starts.
  DisableParticle();
  ShowOne(Flips(), m_Item->Rarity);
  co_await engine::Seconds(AssignTime);
  ShowFace();
}

void DovelshopShowOpenPackUI::ShowFace() {
  using Pictures = battle::ItemPictures;
  m_Pictures.Load(m_Icon, m_Item->AssetPath);
  Pictures::GetCardRaritySprite(m_Item->AssetPath, m_Pictures.Filling(m_Frame), m_Item->Rarity);
  // Emptied first because only cards get a part picture. Otherwise an item of another type could
  // show the one from before.
  ShowSprite(m_Part, nullptr);
  if (m_Item->EquipmentType == net::EquipmentType::Card) {
    Pictures::GetCardPartSprite(m_Item->AssetPath, m_Pictures.Filling(m_Part), m_Item->SubType);
  }
  SetText(m_ItemNameTxt, m_Item->Name);
  SetShown(m_Info, true);
  // Comes last, when the face is complete. The receiver can read the item from the card it is
  // given.
  ShowMessageCallback(*this);
}

void DovelshopShowOpenPackUI::DisableParticle() {
  SetShown(m_CardDownParent, false);
  for (const Particle& each : Hints()) SetShown(each, false);
  for (const Particle& each : Flips()) SetShown(each, false);
}

// The order must follow the values of ItemRarity, as ShowOne uses them as indices. The value 0 has
// no glow.
DovelshopShowOpenPackUI::ByRarity DovelshopShowOpenPackUI::Hints() const {
  return {nullptr,
          m_CardDownCommonParticle,
          m_CardDownUncommonParticle,
          m_CardDownRareParticle,
          m_CardDownEpicParticle,
          m_CardDownLegendParticle};
}

// Ordered like Hints, but the value 0 shares the common effect, so such a card still turns
// visibly.
DovelshopShowOpenPackUI::ByRarity DovelshopShowOpenPackUI::Flips() const {
  return {m_CommonCardParticle, m_CommonCardParticle, m_UncommonCardParticle,
          m_RareCardParticle,   m_EpicCardParticle,   m_LegenCardParticle};
}

}  // namespace ui

#pragma once

#include <vector>

#include "engine/audio/AudioClip.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/shop/ShopEnums.h"

namespace engine {
class Director;
class Image;
class Label;
}  // namespace engine
namespace net {
struct BridgeItem;
struct ItemPrice;
enum class ItemRarity : int32_t;
}  // namespace net

namespace ui {

class CellList;
class DovelshopShowOpenPackUI;

// Shows the contents of a pack or a box. The player turns over cards one by one. Everything else
// comes out of a lunchbox, whose look depends on the rarity.
class VornLayerOpenPack : public framework::ZarnBaseDialog {
 public:
  // A card was turned over, or the screen was closed before the player saw this.
  engine::Callback<const net::BridgeItem&, int32_t /*amount*/> ShowMessageCallback;
  // The player wants to buy the same pack again. The owner must call OpenPack, ShowDrawAgain or
  // Close afterwards.
  engine::Callback<> DrawAgainCallback;

  // Sets the price for drawing again. Without a price, which is the default, that is not offered.
  void ActivePrice(const engine::Shared<net::ItemPrice>& price);
  // The ids are rows of Equipment or Item, depending on the kind.
  void OpenPack(const std::vector<int32_t>& ids, net::MetadataType kind);
  // Shows the contents of a box with this rarity. If they are only cards, they are shown like a
  // pack.
  void OpenLootbox(const engine::List<engine::Shared<net::UserItem>>& items, net::ItemRarity box);

  void OpenAllItems();
  void DrawAgain();
  void ShowDrawAgain();
  void Close();
  // Call it when the screen has closed, however that happened.
  void TellUnseen();

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_LayerCard, m_LayerCardDirector, m_CardObjects, m_Dealt, m_Done,
         m_LayerLootbox, m_Boxes, m_LootboxItems, m_OpenAllButton, m_CloseButton, m_DrawAgainButton,
         m_Price, m_Currency, m_DealSound, m_CardSound, m_DoneSound)
  OPERATIONS(&VornLayerOpenPack::OpenAllItems, &VornLayerOpenPack::DrawAgain,
             &VornLayerOpenPack::Close)

 private:
  using Facts = engine::Shared<net::BridgeItem>;
  struct Opened {
    Facts Item;
    int32_t Amount = 1;
  };

  void Show(const engine::Ref<engine::Object>& page);
  void ShowCards(const std::vector<Opened>& cards);
  void ShowBox(const std::vector<Opened>& items, net::ItemRarity box);
  engine::Routine PlayCards(std::vector<Opened> items);
  void DealCards(const std::vector<Opened>& items);
  void OnRevealed(DovelshopShowOpenPackUI& card);
  engine::Routine DoFlipCard(std::vector<engine::Ref<DovelshopShowOpenPackUI>> cards);
  engine::Routine PlayBox(std::vector<Opened> items);
  void HideButtons();
  void Clear();
  void ClearLootBoxResult();

  engine::Ref<engine::Object> m_LayerCard;
  engine::Ref<engine::Director> m_LayerCardDirector;  // shows how the pack is torn open
  engine::Ref<CellList> m_CardObjects;
  engine::Ref<engine::Object> m_Dealt;
  engine::Ref<engine::Object> m_Done;  // visible when all cards are open

  engine::Ref<engine::Object> m_LayerLootbox;
  std::vector<engine::Ref<engine::Object>> m_Boxes;  // by rarity, starting with Common
  engine::Ref<CellList> m_LootboxItems;

  engine::Ref<engine::Object> m_OpenAllButton;
  engine::Ref<engine::Object> m_CloseButton;
  engine::Ref<engine::Object> m_DrawAgainButton;
  engine::Ref<engine::Label> m_Price;
  engine::Ref<engine::Image> m_Currency;
  engine::Shared<engine::AudioClip> m_DealSound;
  engine::Shared<engine::AudioClip> m_CardSound;
  engine::Shared<engine::AudioClip> m_DoneSound;

  std::vector<Opened> m_Unseen;
  // Cards that are still face down.
  std::vector<engine::Ref<DovelshopShowOpenPackUI>> m_ShopOpenPackUIs;
  bool m_IsOpened = false;  // the remaining cards open automatically
  bool m_IsEnabledDrawAgainButton = false;
};

}  // namespace ui

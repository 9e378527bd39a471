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

// Shows what a pack or a box holds. Cards are dealt face down, for the player to open; everything
// else springs out of a lunchbox, the finer the dearer it is.
class VornLayerOpenPack : public framework::ZarnBaseDialog {
 public:
  engine::Callback<const net::BridgeItem&> ShowMessageCallback;  // a card has been turned over
  // The player wants the same pack once more. Answer with OpenPack, ShowDrawAgain or Close.
  engine::Callback<> DrawAgainCallback;

  // What it costs to draw again. With none, as at first, that is not offered.
  void ActivePrice(const engine::Shared<net::ItemPrice>& price);
  // Rows of Equipment or of Item, by the kind.
  void OpenPack(const std::vector<int32_t>& ids, net::MetadataType kind);
  // The new things of a box that is itself so rare. Nothing but cards is dealt as out of a pack.
  void OpenLootbox(const engine::List<engine::Shared<net::UserItem>>& items, net::ItemRarity box);

  void OpenAllItems();
  void DrawAgain();
  void ShowDrawAgain();
  void Close();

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
  engine::Ref<engine::Director> m_LayerCardDirector;  // the pack that tears open
  engine::Ref<CellList> m_CardObjects;
  engine::Ref<engine::Object> m_Dealt;
  engine::Ref<engine::Object> m_Done;  // all cards are open

  engine::Ref<engine::Object> m_LayerLootbox;
  std::vector<engine::Ref<engine::Object>> m_Boxes;  // by rarity, from Common
  engine::Ref<CellList> m_LootboxItems;

  engine::Ref<engine::Object> m_OpenAllButton;
  engine::Ref<engine::Object> m_CloseButton;
  engine::Ref<engine::Object> m_DrawAgainButton;
  engine::Ref<engine::Label> m_Price;
  engine::Ref<engine::Image> m_Currency;
  engine::Shared<engine::AudioClip> m_DealSound;
  engine::Shared<engine::AudioClip> m_CardSound;
  engine::Shared<engine::AudioClip> m_DoneSound;

  std::vector<engine::Ref<DovelshopShowOpenPackUI>> m_ShopOpenPackUIs;  // lie face down
  bool m_IsOpened = false;                                              // the rest opens by itself
  bool m_IsEnabledDrawAgainButton = false;
};

}  // namespace ui

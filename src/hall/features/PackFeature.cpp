/*
 * Turns the items of an opened pack into a list of IDs for the pack screen, and passes that
 * screen's messages on as toasts.
 */
#include "hall/features/PackFeature.h"

#include "engine/reflect/Describe.h"
#include "hall/features/ItemToastFeature.h"
#include "net/protocol/ConvertToEnum.h"
#include "ui/shop/packs/VornLayerOpenPack.h"

namespace hall {

REGISTER_CLASS(PackFeature, "Zarn.Vorn.Hall.PackFeature");

void PackFeature::Open(const engine::Shared<net::UserInventory>& contents,
                       const engine::Shared<net::ItemPrice>& price) {
  // Covers missing and empty contents, so reading the first item below is valid.
  if (!contents || contents->BackpackItemList.IsNoneOrEmpty()) return m_LayerOpenPack->Close();
  std::vector<int32_t> ids;
  for (const auto& item : contents->BackpackItemList) ids.push_back(item->ItemId);
  m_LayerOpenPack->ActivePrice(price);
  // The first item's type is used for all IDs, so a pack must hold items of a single type.
  m_LayerOpenPack->OpenPack(
      ids, net::ConvertToEnum::ToMetaDataType(contents->BackpackItemList[0]->ObjectType));
}

void PackFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerOpenPack", framework::Hidden | framework::Covering,
              m_LayerOpenPack);
}

void PackFeature::Connect() {
  m_LayerOpenPack->ShowMessageCallback = [this](const net::BridgeItem& item, int32_t amount) {
    // Money passes its own ID as the third argument; other items pass 0.
    const bool isMoney = item.SlotType == net::ItemGroupType::Currency;
    GetHall().Get<ItemToastFeature>().OnShowPopUpMessage(item, amount, isMoney ? item.Id : 0);
  };
  GetHall().Screens.Follow(*m_LayerOpenPack, [this](bool isOpen) {
    // Runs on closing, so items the player has not yet seen are still told.
    if (!isOpen) m_LayerOpenPack->TellUnseen();
  });
}

}  // namespace hall

#include "hall/features/PackFeature.h"

#include "engine/reflect/Describe.h"
#include "hall/features/ItemToastFeature.h"
#include "net/protocol/ConvertToEnum.h"
#include "ui/shop/packs/VornLayerOpenPack.h"

namespace hall {

REGISTER_CLASS(PackFeature, "Zarn.Vorn.Hall.PackFeature");

void PackFeature::Open(const engine::Shared<net::UserInventory>& contents,
                       const engine::Shared<net::ItemPrice>& price) {
  if (!contents || contents->BackpackItemList.IsNoneOrEmpty()) return;
  std::vector<int32_t> ids;
  for (const auto& item : contents->BackpackItemList) ids.push_back(item->ItemId);
  m_LayerOpenPack->ActivePrice(price);
  m_LayerOpenPack->OpenPack(
      ids, net::ConvertToEnum::ToMetaDataType(contents->BackpackItemList[0]->ObjectType));
}

void PackFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerOpenPack", framework::Hidden | framework::Covering,
              m_LayerOpenPack, [this](ui::VornLayerOpenPack& screen) {
                screen.ShowMessageCallback = [this](const net::BridgeItem& card) {
                  GetHall().Get<ItemToastFeature>().OnShowPopUpMessage(card, 1, 0);
                };
              });
}

}  // namespace hall

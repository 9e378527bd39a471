/*
 * Wires the fitting room, the fashion preview and the separate card screen to the loadout, the
 * inventory and the shop. What the player does on a page goes out as a request through
 * ConnectPage, and the answers come back to the pages through ConnectAnswers. A crafted skin takes
 * its own way, through Present. Connect needs the screens that AddScreens registers, whereas Stop
 * can also run without them.
 */
#include "hall/features/WardrobeFeature.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "hall/features/BackpackFeature.h"
#include "hall/features/GuideFeature.h"
#include "hall/features/ItemToastFeature.h"
#include "hall/features/LoadoutFeature.h"
#include "hall/features/ShopFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "ui/hall/MenuShortcuts.h"
#include "ui/wardrobe/SkinLook.h"
#include "ui/wardrobe/VornAppearance.h"
#include "ui/wardrobe/VornCard.h"
#include "ui/wardrobe/VornHairStyle.h"
#include "ui/wardrobe/VornLayerCard.h"
#include "ui/wardrobe/VornLayerCharacterCustomize.h"
#include "ui/wardrobe/VornLayerFashionPreview.h"
#include "ui/wardrobe/VornUniform.h"

namespace hall {

using economy::LoadoutRequests;
using economy::VornInventoryManager;
using Screen = ui::VornLayerCharacterCustomize;
using Item = ui::IVornInventory::Slot;

REGISTER_CLASS(WardrobeFeature, "Zarn.Vorn.Hall.WardrobeFeature");

Screen& WardrobeFeature::Room() const {
  return *m_LayerCharacterCustomize;
}

ui::VornLayerFashionPreview& WardrobeFeature::Preview() const {
  return *m_LayerFashionPreview;
}

// Cards are shown in two places, so the wiring and the answers loop over this pair to keep both
// alike. Both screens must exist, as each is dereferenced here.
std::array<ui::VornCard*, 2> WardrobeFeature::CardPages() const {
  return {&Room().Card(), &m_LayerCard->Card()};
}

void WardrobeFeature::AddScreens(framework::ScreenSet& screens) {
  using enum framework::ScreenOption;
  screens.Add("CommunityHall/VornLayerCharacterCustomize", Hidden | Blocking,
              m_LayerCharacterCustomize);
  screens.Add("CommunityHall/VornLayerFashionPreview", Hidden | Blocking, m_LayerFashionPreview);
  screens.Add("CommunityHall/VornLayerCard", Hidden | Covering, m_LayerCard);
  screens.Add("CommunityHall/LayerButton/VornLayerCardButton", Hidden, m_CardButton);
}

void WardrobeFeature::Connect() {
  // The callback keeps a reference to the loadout's looks, so these must live as long as the
  // preview can call it.
  m_LayerFashionPreview->GetClassAppearance =
      [&looks = GetHall().Get<LoadoutFeature>().Looks()](int32_t classId) {
        return looks.GetClassAppearance(classId);
      };
  ConnectRoom();
  ConnectAnswers();
  GetHall().Get<SideMenuFeature>().Menu().Claim(ui::MenuButton::FittingRoom,
                                                {&Room(), &Screen::DialogShow});
  GetHall().Hud.Attach(HudElement::PartyShortcuts, *m_CardButton);
  m_CardButton->OnButtonClick = {m_LayerCard.Get(), &ui::VornLayerCard::DialogShow};
}

void WardrobeFeature::ConnectRoom() {
  Hall& hall = GetHall();
  LoadoutFeature& loadout = hall.Get<LoadoutFeature>();
  Room().Init(VornInventoryManager::I(), loadout.Looks());
  Room().OnCloseButton = {&Room(), &Screen::DialogHide};
  Room().OnGuideButton = hall.Get<GuideFeature>().Opener(ui::GuideSubCategory::FittingRoom);
  Room().OnSelectLoadout = {&loadout.Requests(), &LoadoutRequests::OnUserSelectLoadoutRequest};
  m_LayerCard->Init(VornInventoryManager::I(), loadout.Looks());
  hall.Portrait.ShowWith(Room());
  hall.Hud.ShowMoneyWith(Room());
  hall.Portrait.ShowWith(*m_LayerCard);
  hall.Hud.ShowMoneyWith(*m_LayerCard);
  // The type of each page picks the overload: a WornPage gets equipping, unequipping and selling,
  // a SkinPage gets equipping and crafting.
  ConnectPage(Room().Appearance());
  ConnectPage(Room().Uniform());
  ConnectPage(Room().HairStyle());
  for (ui::VornCard* page : CardPages()) {
    ConnectPage(*page);
    page->OnMessage = {&hall.Messages, &HallMessages::ShowMessagePopUp};
  }
  // The capture refers to the feature itself and not to the local name, so it stays valid after
  // this method returns, as long as the feature lives.
  Room().Appearance().m_OnConvertRentalItem = [&loadout](const Item& item,
                                                         net::InventoryType type) {
    loadout.Requests().ConvertRentalRequest(*item, type);
  };
}

void WardrobeFeature::ConnectPage(ui::WornPage& page) {
  LoadoutRequests& requests = GetHall().Get<LoadoutFeature>().Requests();
  // The item is dereferenced for the request, so the page must pass a slot that holds one. The
  // same holds for unequipping.
  page.m_OnEquip = [&requests](const Item& item, int slotId, int classId) {
    requests.EquipItemRequest(*item, slotId, classId);
  };
  page.m_OnUnEquip = [&requests](const Item& item, int classId) {
    requests.UnEquipItemRequest(*item, classId);
  };
  GetHall().Get<BackpackFeature>().LetSell(page);
}

void WardrobeFeature::ConnectPage(ui::SkinPage& page) {
  page.OnEquipSkin = {&GetHall().Get<LoadoutFeature>().Requests(),
                      &LoadoutRequests::OnEquipSkinRequest};
  ShopFeature& shop = GetHall().Get<ShopFeature>();
  page.OnCraft = {&shop, &ShopFeature::Craft};
  // A completed craft is reported to each page wired here, not only to the one that started it, so
  // the page gets the alchemy id along with it.
  shop.Client().OnCraftCompleted.Add(
      &page, [&page](int32_t alchemyId, const auto&) { page.CraftCompleted(alchemyId); });
  page.OnCrafted = {this, &WardrobeFeature::Present};
}

// Shows the new skin twice: on the preview's character and as a toast. The toast needs an item
// record, so a temporary one is filled from the look.
void WardrobeFeature::Present(const ui::SkinLook& look) {
  const int32_t classId = Room().CurrentClassId();
  net::BridgeItem item;
  // A skin "Coat" in the colour "Red" becomes "Coat (Red)" in the toast and in the preview of a
  // hair style. The preview of a uniform builds "Coat Red" instead.
  item.Name = engine::Format("{0} ({1})", look.Skin->Name, look.Color->Name);
  // Only UpperHead counts as hair; any other subtype is displayed as a uniform.
  if (look.Skin->SubType == net::EquipmentSubType::UpperHead) {
    Preview().DisplayHairStyle(look.Skin->Id, look.Color->Id, item.Name, classId);
  } else {
    Preview().DisplayUniform(look.Skin->Id, look.Color->Id,
                             look.Skin->Name + " " + look.Color->Name, classId);
  }
  item.AssetPath = look.Row->AssetPath;
  // In this record BattlePoint carries the skin's rarity as a number.
  item.BattlePoint = int32_t(look.Skin->Rarity);
  GetHall().Get<ItemToastFeature>().OnShowPopUpMessage(item, 1, 0);
}

void WardrobeFeature::ConnectAnswers() {
  LoadoutFeature& loadout = GetHall().Get<LoadoutFeature>();
  LoadoutRequests& requests = loadout.Requests();
  requests.OnAppearanceEquipItem.Add(this,
                                     [this](net::EquipmentPart, const Item&, int32_t classId) {
                                       Room().Appearance().ShowChange();
                                       Room().OnLoadoutChanged(classId);
                                     });
  // Unlike equipping, taking an item off also moves the selection to the first entry.
  requests.OnAppearanceUnequipItem.Add(this, [this](int32_t, int32_t classId) {
    Room().Appearance().ShowChange();
    Room().Appearance().SelectFirst();
    Room().OnLoadoutChanged(classId);
  });
  for (ui::VornCard* page : CardPages()) {
    // Each page subscribes under its own pointer. The lambda copies that pointer, because the loop
    // variable is gone when an answer arrives.
    requests.OnCardEquipItem.Add(
        page, [page](net::EquipmentPart part, const Item&) { page->EquipItem(part); });
    requests.OnCardUnequipItem.Add(page, [page](int32_t, int32_t) {
      // The refresh comes first, so the selection is made on the page's new state.
      page->Refresh();
      page->SelectFirst();
    });
  }
  requests.OnEquipCallback.Add(this, [this] { Room().LoadUserData(); });
  requests.OnConvertRentalItemAfterResponse.Add(
      this, [this](const auto&) { Room().Appearance().Refresh(); });
  requests.OnDressed.Add(&Room(), &Screen::OnDressed);
  loadout.Looks().OnUpdateActorUserAppearance.Add(this, &WardrobeFeature::OnBodyRebuilt);
  VornInventoryManager::I().OnUpdateInventory.Add(this, &WardrobeFeature::OnInventoryChanged);
}

// Runs alike on the first load and on a reconnect, so the room drops what it showed before and
// reads the user data again.
void WardrobeFeature::OnLoaded(bool) {
  Room().LoadUserData();
  Room().OnDressed();
}

void WardrobeFeature::Stop() {
  // None if the player leaves the hall while it loads.
  const auto& room = m_LayerCharacterCustomize;
  // Tests the reference itself, because Room() would dereference an empty one.
  if (room && room->IsVisible()) room->DialogHide();
}

// The effect is for the player's own character while the fitting room is open; other rebuilt
// avatars are passed over.
void WardrobeFeature::OnBodyRebuilt(battle::VornActorCharacter& avatar) {
  if (!Room().IsVisible() || !battle::IsLocalCharacter(avatar)) return;
  const auto effect = presentation::ParticleEffectManager::GetParticleEffect(
      presentation::ParticleEffectType::Effect, "P_Fitting Room_Select_2");
  // Without a loaded effect the new look simply appears with no particles.
  if (effect) effect->Attach(&avatar.GetObject());
}

// Fashion refreshes the appearance page and Card refreshes both card pages; other types change
// nothing here.
void WardrobeFeature::OnInventoryChanged(net::InventoryType type) {
  if (type == net::InventoryType::Fashion) Room().Appearance().Refresh();
  if (type != net::InventoryType::Card) return;
  for (ui::VornCard* page : CardPages()) page->Refresh();
}

}  // namespace hall

/*
 * Creates the pass manager, connects it with the pass screen in both directions, and books the
 * rewards it receives. The menu button asks the manager for the pass, and the manager's events
 * then fill and show the screen. Clothing among the rewards is offered in a second screen, and the
 * pass steps aside while the player wears it. Start has to create the manager and AddScreens has
 * to fill both screens before Connect binds them to each other.
 */
#include <optional>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "economy/inventory/ItemKind.h"
#include "economy/pass/SchoolPassManager.h"
#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "hall/features/ItemToastFeature.h"
#include "hall/features/NewDayFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "ui/progression/pass/VornLayerSchoolPass.h"
#include "ui/wardrobe/VornLayerGetItem.h"

namespace hall {
namespace {

using economy::SchoolPassManager;
using Screen = ui::VornLayerSchoolPass;

// Opens the season pass next to the player's own avatar, and shows the balances above it.
class SchoolPassFeature : public HallFeature {
 public:
  void Start() override {
    // Connect gives the address of this object to the callbacks of the screen, so it has to exist
    // by then and stay in place for as long as they can be called.
    m_Manager.emplace();
    GetHall().Watch(*m_Manager);
  }

  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("CommunityHall/VornLayerSchoolPass", framework::Hidden | framework::Covering,
                m_LayerSchoolPass);
    screens.Add("CommunityHall/VornLayerGetItem", framework::Hidden | framework::Covering,
                m_LayerGetItem);
  }

  void Connect() override {
    Hall& hall = GetHall();
    Screen& screen = *m_LayerSchoolPass;
    // Init comes first so that it runs even if the configuration turns the pass off. If either
    // part is false, the menu button stays claimed but only leads to the message in Open.
    m_IsOpen = screen.Init() && data::GameConfigModel::I().isSchoolPassEnable;
    hall.Get<SideMenuFeature>().Menu().Claim(ui::MenuButton::SchoolPass,
                                             {this, &SchoolPassFeature::Open});
    hall.Portrait.ShowWith(screen);
    hall.Portrait.ShowWith(*m_LayerGetItem);
    hall.Screens.Follow(*m_LayerGetItem, {this, &SchoolPassFeature::MakeWay});
    hall.Hud.ShowMoneyWith(screen);
    screen.OnClaimReward = {&*m_Manager, &SchoolPassManager::ClaimReward};
    screen.OnPurchaseUpgrade = {&*m_Manager, &SchoolPassManager::BuyUpgrade};
    screen.OnPurchaseBoost = {&*m_Manager, &SchoolPassManager::BuyBoost};
    // The close-up camera does not draw the layer of ordinary avatars.
    screen.OnShowCharacter = [](bool isShown) {
      isShown ? CloseUp::ChangeToDefaultLayer() : CloseUp::ChangeToActorLayer();
    };
    m_Manager->OnPass.Add(&screen, &Screen::SetSchoolPass);
    m_Manager->OnOpen.Add(&screen, &Screen::DialogShow);
    // The capture refers to the Hall itself and not to the local name, so it is still valid after
    // Connect has returned.
    m_Manager->OnBought.Add(&hall.Money,
                            [&hall](const auto& balances) { hall.Money.UpdateMoney(balances); });
    m_Manager->OnNoReceipt.Add(&screen, &Screen::HideWindows);
    m_Manager->OnReceived.Add(this, &SchoolPassFeature::OnReceived);
    hall.Get<NewDayFeature>().OnNewDay.Add(this, &SchoolPassFeature::Reload);
  }

  void OnLoaded(bool) override { Reload(); }

 private:
  void Open() { m_IsOpen ? m_Manager->RequestPass() : GetHall().Messages.ShowComingSoon(); }

  // Called after loading and on a new day. A hidden screen is skipped, because Open requests the
  // pass anyway before it is shown again.
  void Reload() {
    if (m_LayerSchoolPass->IsVisible()) m_Manager->Refresh();
  }

  // Books the whole answer first and then goes through the items again to find clothing. If there
  // are several pieces, SetDisplay is called once for each, in the order of the list.
  void OnReceived(const net::SchoolPassClaimRewardResponse& response) {
    GetHall().Goods.Receive({.Inventory = response.Inventory,
                             .Balances = response.CurrencyList,
                             .Announce = economy::Toasts::EachItem,
                             .Shown = economy::ToastAmount::Gain});
    if (response.Inventory && response.Inventory->BackpackItemList) {
      for (const auto& item : response.Inventory->BackpackItemList) {
        // Entries of this list can be null, so each is checked before it is dereferenced.
        if (item) TryOn(*item);
      }
    }
  }

  // Hides the screen while the player wears new clothes, because the character stands behind all
  // screens.
  void MakeWay(bool isWearing) {
    GetHall().Get<ItemToastFeature>().StandAside(isWearing);
    // When the wearing ends, the object is only switched on again if the screen still counts as
    // visible. A pass that was closed in the meantime stays off.
    m_LayerSchoolPass->GetObject().SetActive(!isWearing && m_LayerSchoolPass->IsVisible());
  }

  void TryOn(const net::UserItem& item) const {
    if (economy::GroupOf(item) != net::ItemGroupType::Equipment) return;
    // An id without a row counts as not being clothing, and so does equipment of a type other than
    // Fashion or Skin.
    const auto row = battle::InventoryHelper::GetEquipment(item.ItemId);
    const bool isClothing =
        row && (row->Type == net::EquipmentType::Fashion || row->Type == net::EquipmentType::Skin);
    if (isClothing) m_LayerGetItem->SetDisplay(item.ItemId, item.ColorId);
  }

  std::optional<SchoolPassManager> m_Manager;
  engine::Ref<Screen> m_LayerSchoolPass;
  engine::Ref<ui::VornLayerGetItem> m_LayerGetItem;
  bool m_IsOpen = false;
};

REGISTER_CLASS(SchoolPassFeature, "Zarn.Vorn.Hall.SchoolPassFeature");

}  // namespace
}  // namespace hall

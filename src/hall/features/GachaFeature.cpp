/*
 * Runs the capsule machines: it links the machines in the scene, the gacha screen and the client
 * that talks to the lobby. Choosing a machine moves the camera and requests its pool, and a roll
 * goes from the screen through Roll to the client, whose answer arrives in OnRolled or
 * OnRollFailed. Prizes not yet shown wait in m_Unseen, and closing the screen announces whatever
 * is left there. Start must create the client before Connect subscribes to it.
 */
#include "hall/features/GachaFeature.h"

#include <algorithm>

#include "data/localize/LocalizeSystem.h"
#include "economy/gacha/CapsuleTickets.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "hall/features/GuideFeature.h"
#include "hall/features/ItemToastFeature.h"
#include "hall/features/ShopFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "hall/features/WardrobeFeature.h"
#include "hall/gacha/VornGachaManager.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "presentation/overhead/WorldSpaceUISystem.h"
#include "ui/shop/gacha/GachaUI.h"
#include "ui/shop/gacha/PrizeFacts.h"
#include "ui/shop/gacha/VornLayerGacha.h"
#include "ui/wardrobe/VornLayerFashionPreview.h"

namespace hall {

using data::LocalizeSystem;
using economy::GachaClient;
using presentation::MainCameraFollowTarget;

REGISTER_CLASS(GachaFeature, "Zarn.Vorn.Hall.GachaFeature");

void GachaFeature::Start() {
  m_Client.emplace();
  GetHall().Watch(*m_Client);
}

void GachaFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerGachapon", framework::Hidden | framework::Blocking,
              m_LayerGacha);
}

void GachaFeature::Connect() {
  // The manager of the machines is a component on the hall's host object, so it is looked up
  // rather than created. The wiring below depends on it.
  m_Machines = GetHall().Host.GetObject().GetComponent<VornGachaManager>();
  m_Machines->Initialize(&GetHall().Scene.CameraFollow->GetObject());
  m_Machines->SetLayerGacha(*m_LayerGacha);
  ConnectMachines();
  ConnectScreen();
  m_Client->OnOffered.Add(this,
                          [this](const auto& gacha) { m_LayerGacha->OnGetPoolResponse(*gacha); });
  m_Client->OnRolled.Add(this, &GachaFeature::OnRolled);
  m_Client->OnRollFailed.Add(this, &GachaFeature::OnRollFailed);
}

// The request for the prices may have been lost with the connection.
void GachaFeature::OnLoaded(bool /*isReconnect*/) {
  if (m_LayerGacha->IsVisible()) m_Client->GetGacha(m_LayerGacha->SelectedContainerId);
}

void GachaFeature::ConnectMachines() {
  Hall& hall = GetHall();
  MainCameraFollowTarget& camera = *hall.Scene.CameraFollow;
  m_Machines->OnEnterGachaMode.Add(
      this, [&hall](uint32_t layers) { hall.Portrait.SetCameraMask(layers); });
  m_Machines->OnContainerSelected.Add(&camera, &MainCameraFollowTarget::FixedFocus);
  m_Machines->OnRollAnimationStart.Add(&camera, &MainCameraFollowTarget::GachaSequence);
  m_Machines->OnDialogOpened.Add(&*hall.Scene.WorldSpaceUISystem,
                                 &presentation::WorldSpaceUISystem::SetIsShowUI);
  hall.Selection.OnTapMachine.Add(
      this, [](engine::Object& machine) { machine.GetComponent<ui::GachaUI>()->OnClick(); });
  // The labels of the machines follow the hall's display, appearing and vanishing together with
  // it.
  hall.Hud.OnShown.Add(this, [this] { m_Machines->ShowAllGachaUI(true); });
  hall.Hud.OnHidden.Add(this, [this] { m_Machines->ShowAllGachaUI(false); });
  hall.Get<SideMenuFeature>().Menu().Claim(ui::MenuButton::Gacha,
                                           {&*m_Machines, &VornGachaManager::OpenLatest});
}

void GachaFeature::ConnectScreen() {
  Hall& hall = GetHall();
  m_LayerGacha->Init(hall.Money, m_Machines->GetGachaList());
  m_LayerGacha->OnGuideButton = hall.Get<GuideFeature>().Opener(ui::GuideSubCategory::Gachapon);
  // Serves both the scene and the lobby: the camera turns to the machine at once, while the pool
  // arrives later through OnOffered.
  m_LayerGacha->OnGachaPoolRequest = [this](int32_t machineId) {
    m_Machines->CameraFocusGachaById(machineId);
    m_Client->GetGacha(machineId);
  };
  m_LayerGacha->OnGachaRollRequest = {this, &GachaFeature::Roll};
  m_LayerGacha->OnInsufficientMoney = {this, &GachaFeature::OnInsufficientMoney};
  m_LayerGacha->OnPreview = [&hall](const net::BridgeItem& item) {
    hall.Get<WardrobeFeature>().Preview().DisplayItem(item.Name, {item.Id});
  };
  m_LayerGacha->OnShowResult = [this, &hall](const net::BridgeItem& item, int32_t amount) {
    const bool isMoney = item.SlotType == net::ItemGroupType::Currency;
    // The third argument is the currency's id for a money prize and 0 for any other item: a
    // currency with id 3 passes 3.
    hall.Get<ItemToastFeature>().OnShowPopUpMessage(item, amount, isMoney ? item.Id : 0, false,
                                                    ui::RentalDays(item));
    // Removes one entry per result shown. If a roll gave two items with id 7 and one has been
    // shown, the other stays in the list and is announced on closing.
    const auto seen = std::ranges::find(m_Unseen, item.Id, &net::UserItem::ItemId);
    if (seen != m_Unseen.end()) m_Unseen.erase(seen);
  };
  m_LayerGacha->OnFinishShowingResult = [this] { ShowMoney(true); };
  hall.Hud.ShowMoneyWith(*m_LayerGacha);
  hall.Screens.Follow(*m_LayerGacha, {this, &GachaFeature::OnVisibilityChanged});
}

// However the screen was closed, the hall returns to normal.
void GachaFeature::OnVisibilityChanged(bool isOpen) {
  ItemToastFeature& toasts = GetHall().Get<ItemToastFeature>();
  // On closing, this passes false before the remaining prizes are announced below, so the toasts
  // no longer stand aside when they come.
  toasts.StandAside(isOpen);
  if (isOpen) return;
  // The exchange empties the list as the loop starts, so closing the screen again does not
  // announce the same prizes twice.
  for (const auto& item : std::exchange(m_Unseen, {})) {
    toasts.OnShowPopupItem(*item, item->ReceivedAmount);
  }
  m_Machines->ExitGachaMode();
  GetHall().Scene.CameraFollow->Unfocus();
}

// A ticket that is paid with an item has no price in a currency, so a plain message must do. For
// the others, the shop's check is given the currency and the price to pay.
void GachaFeature::OnInsufficientMoney(const Ticket& offer) {
  if (offer->TicketType() == net::TicketType::Item) {
    return GetHall().Messages.ShowMessagePopUp(LocalizeSystem::Get("NOT_ENOUGH_MONEY"));
  }
  GetHall().Get<ShopFeature>().CanPay(offer->Currency, economy::PriceToPay(*offer));
}

void GachaFeature::Roll(const Ticket& offer) {
  // If the client does not accept the roll, the earlier result and the money bar stay as they are.
  if (!m_Client->Roll(m_LayerGacha->SelectedContainerId, offer)) return;
  m_LayerGacha->HideResult();
  // The bar returns when the results have been shown or the roll has failed.
  ShowMoney(false);
}

// The goods are booked whether or not the player still watches. With the screen open they are
// booked silently, since the results appear one by one; with it closed, each item is announced at
// once and no animation follows.
void GachaFeature::OnRolled(const net::GachaRollResponse& response, const Ticket& ticket) {
  economy::NoteRoll(*ticket);
  const bool isWatching = m_LayerGacha->IsVisible();
  GetHall().Goods.Receive(
      {.Inventory = response.Inventory,
       .Balances = response.CurrencyList,
       .Announce = isWatching ? economy::Toasts::None : economy::Toasts::EachItem});
  if (!isWatching) return;
  if (response.NewItemList) {
    // The empty entries have to go before the copy into m_Unseen, because both the search by item
    // id and the loop on closing dereference every entry.
    std::erase(response.NewItemList.Items(), nullptr);  // sent to the mailbox
    m_Unseen = response.NewItemList.Items();
  }
  m_Machines->ShowRoll(m_LayerGacha->SelectedContainerId, response.NewItemList);
}

void GachaFeature::OnRollFailed() {
  // Roll has hidden the previous result, so a screen that is still open is shown afresh.
  if (m_LayerGacha->IsVisible()) m_LayerGacha->DialogShow();
  ShowMoney(true);
}

void GachaFeature::ShowMoney(bool isShown) const {
  // An answer may arrive after the player has closed the screen, and then the bar is left alone.
  if (m_LayerGacha->IsVisible()) GetHall().Hud.SetShown(HudElement::CurrencyBar, isShown);
}

}  // namespace hall

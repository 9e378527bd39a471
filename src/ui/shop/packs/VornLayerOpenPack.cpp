/*
 * Plays the opening of a pack or loot box. OpenPack and OpenLootbox turn their input into a list
 * of items and choose a page: ShowCards deals cards that the player turns over, and ShowBox opens
 * a box and lists its contents. Each page runs as a routine that reveals its buttons at the end,
 * and Show clears the page before it. m_ShopOpenPackUIs holds the cards still face down and
 * m_Unseen the items not yet revealed, and both shrink as cards are turned.
 */
#include "ui/shop/packs/VornLayerOpenPack.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "economy/inventory/ItemKind.h"
#include "economy/shop/BaseShopItem.h"
#include "engine/animation/Director.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundManager.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "presentation/actors/TimelineAudioCallback.h"
#include "ui/shop/packs/DovelshopShowOpenPackUI.h"
#include "ui/shop/packs/ILootBoxTemplate.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

using battle::InventoryHelper;
using net::ItemGroupType;

// Seconds between two cards when all are opened, so the last of ten starts to turn after about one
// second.
constexpr double CardInterval = 0.1;
constexpr double PageSeconds = 1;    // between the cards and the buttons
constexpr double SpringSeconds = 1;  // until the box's lid flies up

void PlaySound(const engine::Shared<engine::AudioClip>& clip) {
  framework::SoundManager::PlayOneShot(framework::SoundType::SoundEffect, clip);
}

}  // namespace

REGISTER_CLASS(VornLayerOpenPack, "Zarn.Vorn.Layer.VornLayerOpenPack");

void VornLayerOpenPack::OnCreate() {
  ZarnBaseDialog::OnCreate();
  using Sound = presentation::TimelineAudioCallback;
  // Sounds triggered by the timelines take the same path as those this dialog plays itself.
  for (const auto& sound : GetObject().GetComponentsInChildren<Sound>()) {
    sound->Callback = &PlaySound;
  }
}

// A null price means that drawing again is not offered. The flag outlives Clear, so it can be set
// before the pack is opened and is read when the cards are done.
void VornLayerOpenPack::ActivePrice(const engine::Shared<net::ItemPrice>& price) {
  m_IsEnabledDrawAgainButton = bool(price);
  if (!price) return;
  SetText(m_Price, AmountText(economy::PriceToPay(*price)));
  ShowSprite(m_Currency, InventoryHelper::GetCurrencySprite(int32_t(price->CurrencyId)));
}

void VornLayerOpenPack::OpenPack(const std::vector<int32_t>& ids, net::MetadataType kind) {
  const bool isCards = kind == net::MetadataType::Equipment;
  std::vector<Opened> items;
  for (const int32_t id : ids) {
    const auto group = isCards ? ItemGroupType::Equipment : ItemGroupType::Item;
    // Ids without data are skipped, so fewer items than ids may be shown.
    if (const Facts facts = InventoryHelper::GetData(id, group)) items.push_back({facts});
  }
  // Needed before the search for the highest rarity below, which requires at least one item.
  if (items.empty()) return Close();
  const auto rarity = [](const Opened& each) { return each.Item->Rarity; };
  // The box takes the rarity of its best item, so one epic item among common ones gives an epic
  // box.
  isCards ? ShowCards(items) : ShowBox(items, std::ranges::max(items, {}, rarity).Item->Rarity);
}

void VornLayerOpenPack::OpenLootbox(const engine::List<engine::Shared<net::UserItem>>& items,
                                    net::ItemRarity box) {
  std::vector<Opened> opened;
  for (const auto& item : items) {
    const bool isMoney = economy::GroupOf(*item) == ItemGroupType::Currency;
    // For money the amount comes from another field than for other items.
    const int32_t amount = isMoney ? item->Amount : item->ReceivedAmount;
    if (const Facts facts = economy::FactsOf(*item)) opened.push_back({facts, amount});
  }
  // Switches off the button for drawing again, which an earlier pack may have enabled.
  ActivePrice(nullptr);
  const auto isCard = [](const Opened& each) {
    return each.Item->EquipmentType == net::EquipmentType::Card;
  };
  // A single item that is not a card sends everything to the box page. An empty list counts as all
  // cards, and the card page then runs through without any.
  std::ranges::all_of(opened, isCard) ? ShowCards(opened) : ShowBox(opened, box);
}

void VornLayerOpenPack::Show(const engine::Ref<engine::Object>& page) {
  // Comes first so that the routines of an earlier opening stop before the new page appears.
  Clear();
  DialogShow();
  m_LayerCard->SetActive(page == m_LayerCard);
  m_LayerLootbox->SetActive(page == m_LayerLootbox);
}

void VornLayerOpenPack::ShowCards(const std::vector<Opened>& cards) {
  Show(m_LayerCard);
  m_Unseen = cards;
  StartRoutine(PlayCards(cards));
}

void VornLayerOpenPack::ShowBox(const std::vector<Opened>& items, net::ItemRarity box) {
  Show(m_LayerLootbox);
  m_Unseen = items;
  // Common gives the first box. Lower rarities use it too, and those beyond the last box use the
  // last one: with three boxes, four steps above Common still gives index 2. There must be at
  // least one box.
  const int index = std::max(0, int(box) - int(net::ItemRarity::Common));
  SetShown(m_Boxes.at(std::min(std::size_t(index), m_Boxes.size() - 1)), true);
  StartRoutine(PlayBox(items));
}

// The items are taken by value, because the routine goes on after the caller's list is gone.
engine::Routine VornLayerOpenPack::PlayBox(std::vector<Opened> items) {
  co_await engine::Seconds(SpringSeconds);
  m_LootboxItems->Show<ILootBoxTemplate>(items, [](ILootBoxTemplate& cell, const Opened& each) {
    cell.SetContent(*each.Item, each.Amount);
  });
  // The cells now show the items. Until this point they count as unseen, and TellUnseen would
  // report them.
  m_Unseen.clear();
  co_await engine::Seconds(PageSeconds);
  SetShown(m_CloseButton, true);
}

engine::Routine VornLayerOpenPack::PlayCards(std::vector<Opened> items) {
  m_LayerCardDirector->GetObject().SetActive(true);
  m_LayerCardDirector->Play();
  // The cards are dealt only after the timeline has ended, and its object is then hidden.
  co_await engine::Until([this] { return !m_LayerCardDirector->IsPlaying(); });
  m_LayerCardDirector->GetObject().SetActive(false);
  DealCards(items);
  co_await engine::Seconds(PageSeconds);
  // The player can tap cards during the pause. If none is left face down, the button is not
  // needed.
  SetShown(m_OpenAllButton, !m_IsOpened && !m_ShopOpenPackUIs.empty());
  // OnRevealed takes out each card as it turns over, so this ends whether the cards were tapped
  // one by one or opened together.
  co_await engine::Until([this] { return m_ShopOpenPackUIs.empty(); });
  HideButtons();
  PlaySound(m_DoneSound);
  SetShown(m_Done, true);
  co_await engine::Seconds(PageSeconds);
  ShowDrawAgain();
}

void VornLayerOpenPack::DealCards(const std::vector<Opened>& items) {
  PlaySound(m_DealSound);
  SetShown(m_Dealt, true);
  using Card = DovelshopShowOpenPackUI;
  m_CardObjects->Show<Card>(items, [this](Card& card, const Opened& each) {
    card.Play(each.Item);
    // Set after Play, which clears the card and with it the callback.
    card.ShowMessageCallback = {this, &VornLayerOpenPack::OnRevealed};
    m_ShopOpenPackUIs.emplace_back(&card);
  });
}

void VornLayerOpenPack::OnRevealed(DovelshopShowOpenPackUI& card) {
  PlaySound(m_CardSound);
  // Removing the last card lets PlayCards continue.
  std::erase(m_ShopOpenPackUIs, &card);
  std::erase_if(m_Unseen, [&](const Opened& each) { return each.Item.Get() == &card.Item(); });
  ShowMessageCallback(card.Item(), 1);
}

void VornLayerOpenPack::OpenAllItems() {
  // The list is checked first, so a call without cards does not use up the single permitted run.
  if (m_ShopOpenPackUIs.empty() || std::exchange(m_IsOpened, true)) return;
  HideButtons();
  StartRoutine(DoFlipCard(m_ShopOpenPackUIs));
}

// Works on a copy of the list, because OnRevealed removes cards from m_ShopOpenPackUIs while this
// routine is still waiting between them.
engine::Routine VornLayerOpenPack::DoFlipCard(
    std::vector<engine::Ref<DovelshopShowOpenPackUI>> cards) {
  for (const auto& card : cards) {
    co_await engine::Seconds(CardInterval);
    // Does nothing for a card the player has already tapped, though its interval still passes.
    card->Open();
  }
}

void VornLayerOpenPack::DrawAgain() {
  // Hidden before the callback, so the result's buttons cannot be pressed again while the owner
  // handles the request.
  HideButtons();
  DrawAgainCallback();
}

void VornLayerOpenPack::ShowDrawAgain() {
  SetShown(m_OpenAllButton, false);
  SetShown(m_CloseButton, true);
  SetShown(m_DrawAgainButton, m_IsEnabledDrawAgainButton);
}

void VornLayerOpenPack::Close() {
  Clear();
  DialogHide();
}

void VornLayerOpenPack::TellUnseen() {
  // The list is emptied before the callbacks run, so another call, even from within one, does not
  // report an item twice.
  for (const Opened& each : std::exchange(m_Unseen, {})) {
    ShowMessageCallback(*each.Item, each.Amount);
  }
}

void VornLayerOpenPack::HideButtons() {
  for (const auto& button : {m_OpenAllButton, m_CloseButton, m_DrawAgainButton}) {
    SetShown(button, false);
  }
}

void VornLayerOpenPack::Clear() {
  // Must come first, as a waiting routine could otherwise deal cards or show buttons after the
  // reset.
  StopAllRoutines();
  for (const auto& card :
       m_CardObjects->GetObject().GetComponentsInChildren<DovelshopShowOpenPackUI>(true)) {
    // Drops each card's callback and stops its turning, so an old card can no longer report to
    // OnRevealed.
    card->Clear();
  }
  m_CardObjects->Clear();
  ClearLootBoxResult();
  SetShown(m_Dealt, false);
  SetShown(m_Done, false);
  HideButtons();
  m_ShopOpenPackUIs.clear();
  // Allows OpenAllItems to run once for the next pack.
  m_IsOpened = false;
}

void VornLayerOpenPack::ClearLootBoxResult() {
  m_LootboxItems->Clear();
  for (const auto& box : m_Boxes) SetShown(box, false);
}

}  // namespace ui

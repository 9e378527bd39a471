/*
 * Answers two kinds of opening request by taking an item from the player's profile and giving its
 * contents. Both handlers take first and then draw once per box or pack, while Unpack gives the
 * goods and gathers the gains for the answer. Balances are described last, so that they include
 * whatever the contents changed.
 */
#include "Belongings.h"
#include "Capsules.h"
#include "Catalogue.h"
#include "Describe.h"
#include "LobbyFeature.h"
#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ShopTables.h"
#include "net/protocol/gacha/GachaRecords.h"

namespace peer {
namespace {

using Ids = net::Gacha::MessageId;

constexpr int32_t NotToBeOpened = 2040007;

// Opens boxes that accounts own, and packs and capsules for which they own a ticket.
class Boxes : public LobbyFeature {
 public:
  explicit Boxes(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::GachaSystem) {
    Serve(Ids::OpenLootBoxRequest, &Boxes::OpenBox);
    Serve(Ids::UserOpenPackRequest, &Boxes::OpenPack);
  }

 private:
  net::OpenLootBoxResponse OpenBox(Player& player, const net::OpenLootBoxRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    // The record that was taken, not the request, tells what the box is: it must be a "Reward"
    // that has a row in its table.
    const Profile::Item box = TakeThing(profile, request.BoxId, request.Quantity);
    const auto row = box.ObjectType == "Reward" ? FindRow<data::Reward>(box.ItemId) : nullptr;
    if (!row) throw Refusal{NotToBeOpened};
    net::OpenLootBoxResponse response;
    response.Inventory = net::New<net::UserInventory>();
    for (int32_t i = 0; i < request.Quantity; ++i) {
      // Each box is rolled separately, so three boxes can hold three different things.
      Unpack(profile, Roll(*row), response.Inventory->BackpackItemList);
    }
    response.NewItemList = response.Inventory->BackpackItemList;
    response.CurrencyList = DescribeBalances(profile);
    return response;
  }

  net::UserOpenPackResponse OpenPack(Player& player, const net::UserOpenPackRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const auto offer = FindRow<data::GachaponContainerTicket>(request.TicketId);
    if (!offer || offer->ContainerId != request.PackId) throw Refusal{NotToBeOpened};
    // NetAmount is the price and TicketAmount the number of draws. With 1 and 10, one ticket is
    // taken and ten packs are drawn.
    const Profile::Item ticket = TakeThing(profile, request.ItemUid, offer->NetAmount);
    // The request names the ticket by uid, so the item behind it must be the one that this offer
    // costs.
    if (ticket.ObjectType != offer->ObjectType || ticket.ItemId != offer->ObjectId)
      throw Refusal{NotToBeOpened};
    net::UserOpenPackResponse response;
    response.Inventory = net::New<net::UserInventory>();
    for (int32_t i = 0; i < offer->TicketAmount; ++i) {
      Unpack(profile, Draw(player.UserId, request.PackId), response.Inventory->BackpackItemList);
    }
    response.CurrencyList = DescribeBalances(profile);
    return response;
  }

  std::vector<Profile::Item> Draw(int32_t userId, int32_t containerId) const {
    if (!IsCapsuleMachine(containerId)) return RollPack(containerId);
    // A capsule holds one item and moves the machine's luck count on, whereas RollPack returns one
    // item per slot.
    return {OpenCapsule(m_Lobby.GetBooks().Edit<CapsuleLuck>(userId), containerId)};
  }

  static void Unpack(Profile& profile, const std::vector<Profile::Item>& contents, Gains& gains) {
    for (const Profile::Item& goods : contents) gains.AddRange(Give(profile, goods));
  }
};

LOBBY_FEATURE(Boxes);

}  // namespace
}  // namespace peer

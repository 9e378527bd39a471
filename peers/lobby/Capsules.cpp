/*
 * Draws prizes from the capsule machines and counts, per account and machine, how many capsules
 * went by without a reset. OpenCapsule is the core: it reads the count, narrows the pools if a
 * prize is due, draws, and stores the new count. The feature below describes machines, sells
 * rolls, and handles a newcomer's free capsule, which is first drawn and only given once the
 * player keeps it.
 */
#include "Capsules.h"

#include <algorithm>

#include "Belongings.h"
#include "Describe.h"
#include "LobbyFeature.h"
#include "Pools.h"
#include "Tables.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ShopTables.h"
#include "net/protocol/gacha/GachaRecords.h"

namespace peer {
namespace {

using data::GachaponContainer;
using data::GachaponContainerTicket;
using data::GachaType;

net::Shared<GachaponContainer> MachineOf(int32_t id) {
  const auto row = FindRow<GachaponContainer>(id);
  // IsCapsuleMachine is false for an unknown id, so it must come first: the row is only read if it
  // exists.
  if (!IsCapsuleMachine(id) || row->IsActive == 0) throw Refusal{Refusal::OfferIsOver};
  return row;
}

std::vector<PoolRef> PoolsOf(int32_t machineId) {
  std::vector<PoolRef> pools;
  for (const PoolRef& pool : RowsOf<data::GachaponContainerPool>()) {
    // A capsule is drawn from the first slot alone, unlike a pack, which fills all its slots.
    if (pool->ContainerId == machineId && pool->SlotNumber == 1) pools.push_back(pool);
  }
  return pools;
}

}  // namespace

REGISTER_RECORD(CapsuleLuck);

// A machine without an entry has not been counted yet, which is the same as zero.
int32_t UnluckyCapsules(const CapsuleLuck& luck, int32_t machineId) {
  const int32_t* count = luck.Unlucky.Find(machineId);
  return count == nullptr ? 0 : *count;
}

bool IsGuaranteed(const CapsuleLuck& luck, int32_t machineId) {
  // The machine must exist, as its row is read without a check. A GuaranteeCount of 0 means that
  // the machine guarantees nothing.
  const int32_t patience = FindRow<GachaponContainer>(machineId)->GuaranteeCount;
  return patience > 0 && UnluckyCapsules(luck, machineId) >= patience;
}

bool IsCapsuleMachine(int32_t containerId) {
  const auto row = FindRow<GachaponContainer>(containerId);
  return row && row->GachaType != GachaType::ShopCard && row->GachaType != GachaType::ShopMaterial;
}

Profile::Item OpenCapsule(CapsuleLuck& luck, int32_t machineId) {
  std::vector<PoolRef> pools = PoolsOf(machineId);
  // Has to be asked before the count changes. With a GuaranteeCount of 3, three unlucky capsules
  // bring the count from 0 to 3, and the fourth draws only from the pools marked IsGuaranteeCount.
  if (IsGuaranteed(luck, machineId)) {
    std::erase_if(pools, [](const PoolRef& pool) { return !pool->IsGuaranteeCount; });
  }
  const PoolRef& pool = DrawPool(pools);
  // The drawn pool decides about the reset, so a lucky draw before the guarantee also starts the
  // count again.
  luck.Unlucky.Set(machineId, pool->IsResetCount ? 0 : UnluckyCapsules(luck, machineId) + 1);
  return DrawThing(pool);
}

namespace {

// The capsule machines of the hall.
class Capsules : public LobbyFeature {
 public:
  explicit Capsules(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::GachaSystem) {
    using namespace net::Gacha;
    Serve(MessageId::UserGetGachaRequest, &Capsules::Describe);
    Serve(MessageId::GachaRollRequest, &Capsules::Roll);
    Serve(MessageId::UserOpenRerollGachaRequest, &Capsules::OpenFirst);
    Serve(MessageId::UserConfirmRerollGachaRequest, &Capsules::KeepFirst);
  }

 private:
  CapsuleLuck& LuckOf(const Player& player) const {
    return m_Lobby.GetBooks().Edit<CapsuleLuck>(player.UserId);
  }

  net::UserGetGachaResponse Describe(Player& player, const net::UserGachaRequest& request) {
    const auto machine = MachineOf(request.GachaId);
    const auto gacha = net::New<net::UserGacha>();
    gacha->ContainerId = machine->Id;
    gacha->ContainerName = machine->ContainerName;
    if (machine->GuaranteeCount > 0) {
      // Shows how near the guarantee is: 3 unlucky capsules of 10 give 30 percent. The condition
      // above also prevents a division by zero.
      gacha->GuaranteePercent = 100 * float(UnluckyCapsules(LuckOf(player), machine->Id)) /
                                float(machine->GuaranteeCount);
    }
    gacha->ItemList = gacha->ItemList.New();
    for (const PoolRef& pool : PoolsOf(machine->Id)) {
      for (const auto& prize : ThingsIn(pool)) {
        gacha->ItemList.Add(DescribeGoods(Goods(prize->ObjectType, prize->ObjectId)));
      }
    }
    const Profile& profile = m_Lobby.Read(player.UserId);
    gacha->TicketList = gacha->TicketList.New();
    for (const auto& offer : RowsOf<GachaponContainerTicket>()) {
      if (IsOffered(*offer, machine->Id, profile)) gacha->TicketList.Add(DescribeOffer(*offer));
    }
    net::UserGetGachaResponse response;
    response.GachaData = gacha;
    return response;
  }

  // An offer that costs a ticket is only shown to players who own one.
  static bool IsOffered(const GachaponContainerTicket& offer, int32_t machineId,
                        const Profile& profile) {
    if (offer.ContainerId != machineId || offer.IsActive == 0) return false;
    const auto price = Goods(offer.ObjectType, offer.ObjectId, offer.NetAmount);
    // Only prices of type "Item" depend on what the player owns. Offers in other currencies are
    // listed even if the player cannot pay.
    return offer.ObjectType != "Item" || CountOf(profile, price) >= price.Amount;
  }

  static net::Shared<net::UserGachaTicket> DescribeOffer(const GachaponContainerTicket& offer) {
    const auto record = net::New<net::UserGachaTicket>();
    record->TicketId = offer.Id;
    record->Currency = net::ZarnCurrency(offer.ObjectId);
    record->CurrencyType = offer.ObjectType;
    record->Amount = offer.NetAmount;
    record->RollAmount = offer.TicketAmount;
    return record;
  }

  net::GachaRollResponse Roll(Player& player, const net::GachaRollRequest& request) {
    const auto machine = MachineOf(request.PoolId);
    const auto offer = FindRow<GachaponContainerTicket>(request.TicketId);
    // The ticket row must belong to the requested machine, or the price of one machine would open
    // another.
    const bool isOffered = offer && offer->ContainerId == machine->Id && offer->IsActive != 0;
    if (!isOffered) throw Refusal{Refusal::OfferIsOver};
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    // Comes after the checks, so a refused offer costs nothing.
    Take(profile, offer->ObjectType, offer->ObjectId, offer->NetAmount);
    net::GachaRollResponse response;
    response.NewItemList = Gains::New();
    for (int32_t i = 0; i < offer->TicketAmount; ++i) {
      // The count moves with each capsule, so the guarantee can fall within one roll. With a count
      // of 7 and a GuaranteeCount of 10, the fourth capsule is guaranteed if the first three do
      // not reset it.
      response.NewItemList.AddRange(Give(profile, OpenCapsule(LuckOf(player), machine->Id)));
    }
    response.Inventory = net::New<net::UserInventory>();
    response.Inventory->BackpackItemList = response.NewItemList;
    response.CurrencyList = DescribeBalances(profile);
    return response;
  }

  // A new player opens one capsule for free, and may exchange its contents as often as wanted.
  net::UserOpenRerollGachaResponse OpenFirst(Player& player,
                                             const net::UserOpenRerollGachaRequest& request) {
    CapsuleLuck& luck = LuckOf(player);
    const bool isFirst = request.GachaId == data::GameConfigModel::I().OnboardingRollGachaId;
    // Once an item is kept, KeptUid is no longer 0 and the exchanges end.
    if (!isFirst || luck.KeptUid != 0) throw Refusal{Refusal::OfferIsOver};
    CapsuleLuck fresh;  // the free capsule does not count for the guaranteed prize
    // Replaces the previous prize without giving anything. Only KeepFirst puts the item into the
    // profile.
    luck.FirstPrize = OpenCapsule(fresh, MachineOf(request.GachaId)->Id);
    net::UserOpenRerollGachaResponse response;
    response.ItemData = DescribeGoods(luck.FirstPrize);
    return response;
  }

  // If a game has missed the answer, it asks again and gets the same item.
  net::UserConfirmRerollGachaResponse KeepFirst(Player& player,
                                                const net::UserConfirmRerollGachaRequest&) {
    // KeptUid holds the progress: 0 while nothing is kept, SentByMail, or the uid of the item in
    // the bag. Only the first case gives something, so repeating the request cannot give the prize
    // twice.
    CapsuleLuck& luck = LuckOf(player);
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    net::UserConfirmRerollGachaResponse response;
    if (luck.KeptUid == 0) {
      // An ItemId of 0 means that no free capsule has been opened, so there is nothing to keep.
      if (luck.FirstPrize.ItemId == 0) throw Refusal{Refusal::OfferIsOver};
      response.ItemData = Give(profile, luck.FirstPrize)[0];
      const int32_t uid = response.ItemData->Id;
      // An item without a uid did not reach the bag. Storing the 0 itself would look as if nothing
      // had been kept, and the next request would give the prize again.
      luck.KeptUid = uid != 0 ? uid : CapsuleLuck::SentByMail;
    } else if (luck.KeptUid == CapsuleLuck::SentByMail) {
      response.ItemData = DescribeGoods(luck.FirstPrize);
      response.ItemData->Amount = 0;
    } else if (const Profile::Item* kept = FindThing(profile, luck.KeptUid)) {
      response.ItemData = DescribeGoods(*kept);
    } else {
      throw Refusal{Refusal::OfferIsOver};
    }
    return response;
  }
};

LOBBY_FEATURE(Capsules);

}  // namespace
}  // namespace peer

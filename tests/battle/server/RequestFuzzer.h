#pragma once

#include <algorithm>
#include <map>
#include <span>

#include "../StagedMatch.h"
#include "Requests.h"
#include "data/tables/ItemTables.h"

namespace battle {

// Sends random bytes as requests of registered players during a match, and checks the balance:
// items may only appear if they were dropped or paid for, and money only if something was given in
// return.
class RequestFuzzer {
 public:
  RequestFuzzer() {
    m_Match.RunUntil(net::MatchTimeState::MatchStart);
    m_Match.Server().Shops.AddShopProducts(SnackStand, SnackStand, {50, 50});
    m_Match.Server().Shops.AddShopProducts(LostAndFound, LostAndFound, {50, 50});
    m_Match.Server().Items.OnDrop.Add(this,
                                      [this](const net::SlotData& stack, const net::Position&) {
                                        m_Due[stack.ItemId] += stack.Quantity;
                                        m_Held[stack.ItemId] -= stack.Quantity;
                                      });
    // In sparring nobody gets hurt, so the match never ends.
    for (const int32_t userId : {Ann, Bob, Cho})
      m_Match.Actor(userId).ActorStatistics().IsSpar = true;
  }

  // The first byte chooses the system and the second one the message. Throws if the balance is
  // wrong or if a handler has failed.
  void Send(std::span<const uint8_t> input) {
    using Id = net::VornUdpRakNetSystemId;
    static constexpr net::ZarnUdpRakNetSystemId Systems[] = {
        Id::GamePlaySystem, Id::InventorySystem,  Id::SpawnSystem,
        Id::DropoutSystem,  Id::NavigationSystem, Id::ResultSystem,
        Id::ChatSystem,     Id::PingSystem,       Id::DebugingToolSystem};
    if (input.size() < 2) return;
    std::vector<uint8_t> packet(input.begin(), input.end());
    packet[0] = uint8_t(net::FirstMessageByte + Systems[input[0] % std::size(Systems)].ToInt());
    SendPacket(packet);
  }

  void SendPacket(std::span<const uint8_t> packet) {
    if (m_Requests++ % 50 == 0) Refill();
    m_Match.Client(Ann).SendBytes(packet);
    m_Match.Run(3 * StagedMatch::Frame);
    Audit();
    for (const int32_t userId : {Ann, Bob, Cho}) m_Match.Client(userId).Forget();
    m_Match.Log.clear();
    for (const std::string& error : std::exchange(m_Match.Errors, {})) {
      if (error.find("Malformed") == std::string::npos) throw std::runtime_error(error);
    }
  }

  int Trades = 0;  // how often money was paid

 private:
  using Counts = std::map<int32_t, int32_t>;  // by item id
  static constexpr int32_t Money = -1;

  void Refill() {
    m_Match.PlaceBeside(Ann, Cho);
    m_Match.Give(Ann, Money, net::ItemGroupType::Currency, 200 - m_Match.Inventory(Ann).Currency);
    if (!m_Match.Inventory(Ann).IsBackpackFull()) {
      m_Match.Give(Ann, Milk, net::ItemGroupType::Item, 3);
      m_Match.Give(Ann, OldShirt, net::ItemGroupType::Equipment);
    }
    m_Held = Count();
  }

  Counts Count() {
    Counts counts;
    for (const int32_t userId : {Ann, Bob, Cho}) {
      const net::InventoryData& inventory = m_Match.Inventory(userId);
      counts[Money] += inventory.Currency;
      for (const int32_t id : inventory.GetEquipmentsById()) ++counts[id];
      for (const auto& list :
           {inventory.BackpackList, inventory.BackpackMaterialList, inventory.CartList}) {
        for (const auto& stack : list) counts[stack->ItemId] += stack->Quantity;
      }
    }
    return counts;
  }

  void Audit() {
    Counts now = Count();
    const int32_t income = now[Money] - m_Held[Money];
    Trades += income != 0;
    for (const auto& reply : m_Match.Client(Ann).Received<net::PlayerPurchaseItemResponse>()) {
      if (income < 0) ++m_Due[reply.ProductId];
    }
    int32_t worthGivenUp = 0;
    for (const auto& [id, count] : m_Held) now.try_emplace(id, 0);
    for (const auto& [id, count] : now) {
      const int32_t gain = id == Money ? 0 : count - m_Held[id];
      if (gain < 0) worthGivenUp -= gain * SellPrice(id);
      if (gain > 0 && (m_Due[id] -= gain) < 0) {
        throw std::runtime_error("item " + std::to_string(id) + " came from nowhere");
      }
    }
    // The best class sells for twice the price.
    if (income > 2 * worthGivenUp) throw std::runtime_error("money came from nowhere");
    m_Held = std::move(now);
  }

  static int32_t SellPrice(int32_t id) {
    return std::max(data::Tables().GetMasterData<data::Item>(id)->SellPrice,
                    data::Tables().GetMasterData<data::Equipment>(id)->SellPrice);
  }

  StagedMatch m_Match{
      {.Parties = {{Ann, Bob}, {Cho}},
       .Configure = [](data::GameConfigModel& config) { config.BehaviorIdleTime1 = 1e9F; }}};
  Counts m_Held;  // owned by all players after the last request
  Counts m_Due;   // on the map, or already paid for
  int m_Requests = 0;
};

}  // namespace battle

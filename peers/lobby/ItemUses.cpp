/*
 * Turns items that an account owns into something else: currency when sold, a running booster when
 * used, and materials when salvaged. Each request first takes the item out of the profile with
 * TakeThing and then works on what that returns, looking up prices, effects and recipes in the
 * data tables. Boosters are kept in the profile in two forms, as an end time or as a number of
 * matches. UseBooster extends them, and CountMatch uses up the second form after each match that
 * Progress reports.
 */
#include "../Clock.h"
#include "Belongings.h"
#include "Describe.h"
#include "LobbyFeature.h"
#include "Progress.h"
#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/SkillTables.h"
#include "net/protocol/shop/CraftRecords.h"

namespace peer {
namespace {

using Ids = net::User::MessageId;
using net::BoosterType;
using net::DurationType;

// These codes go into a Refusal like its named ones.
constexpr int32_t NotForSale = 2040004;
constexpr int32_t NotSalvageable = 2040005;
constexpr int32_t NotUsable = 2040006;

bool IsIn(const Profile& profile, const Profile::Item& thing, const std::string& inventory) {
  const auto type = InventoryOf(profile, thing);
  // An item without an inventory belongs to none. The comparison uses text because a salvage
  // request names its inventory as a string, while Sell converts its enum value first.
  return type && engine::EnumText(*type) == inventory;
}

// Returns the price that a player gets for an item. Its amount is 0 if the item cannot be sold.
Profile::Item PriceOf(const Profile::Item& sold) {
  // Serves both tables, as their rows share the names CurrencyId and SellPrice. Three items with a
  // SellPrice of 20 bring 60. A missing row gives an amount of 0, which Sell refuses.
  const auto price = [&](const auto& row) {
    return row ? Goods(net::ZarnCurrency(row->CurrencyId), row->SellPrice * sold.Amount)
               : Profile::Item{.Amount = 0};
  };
  if (sold.ObjectType == "Item") return price(FindRow<data::Item>(sold.ItemId));
  if (sold.ObjectType == "Equipment") return price(FindRow<data::Equipment>(sold.ItemId));
  return {.Amount = 0};
}

void AddProducts(const Profile::Item& salvaged, std::vector<Profile::Item>& products) {
  const auto recipe = std::ranges::find_if(RowsOf<data::AlchemyMain>(), [&](const auto& row) {
    return row->IsActive && row->AlchemyType == data::AlchemyType::Disenchant &&
           row->MaterialType == data::MaterialType::Equipment && row->ItemId == salvaged.ItemId;
  });
  // The recipe is found by id alone, so the type has to be checked as well: an item of another
  // type could have the same id as a piece of equipment.
  if (salvaged.ObjectType != "Equipment" || recipe == RowsOf<data::AlchemyMain>().end()) {
    throw Refusal{NotSalvageable};
  }
  for (const auto& part : RowsOf<data::AlchemyDetail>()) {
    if (part->AlchemyId != (*recipe)->Id) continue;
    const auto product = Goods(part->MaterialType, part->ItemId, part->Quantity * salvaged.Amount);
    const auto known = std::ranges::find_if(products, [&](const Profile::Item& each) {
      return each.ItemId == product.ItemId && each.ObjectType == product.ObjectType;
    });
    // Adds to what earlier lines of the same request have brought. If two lines yield 2 and 3 of
    // the same material, the list holds one entry of 5.
    known == products.end() ? products.push_back(product) : void(known->Amount += product.Amount);
  }
}

// A booster with a duration ends after that time. Any other lasts for a number of matches.
Profile::Booster BoosterOf(const Profile::Item& item) {
  const auto row = item.ObjectType == "Item" ? FindRow<data::Item>(item.ItemId) : nullptr;
  if (!row || row->ItemSubType != net::ItemSubType::Usable) throw Refusal{NotUsable};
  for (const auto& effect : row->Effects) {
    const data::EffectKey key = FindRow<data::Effect>(effect->EffectId)->Key;
    // The first effect that raises experience or the drop rate decides; other kinds of effect are
    // passed over.
    if (key != data::EffectKey::EXP && key != data::EffectKey::DropRate) continue;
    const bool isTimed = effect->Duration > 0;
    // Remaining is a length here, not yet an end time: a span in the unit of the clock if timed,
    // otherwise a number of matches. UseBooster converts it.
    return {.Type = int32_t(key == data::EffectKey::EXP ? BoosterType::Exp : BoosterType::DropRate),
            .DurationType = int32_t(isTimed ? DurationType::Day : DurationType::Match),
            .BonusValue = int32_t(effect->EffectValue),
            .Remaining = int32_t(isTimed ? effect->Duration : effect->RefValue)};
  }
  throw Refusal{NotUsable};
}

// Sells, consumes and salvages items that accounts own.
class ItemUses : public LobbyFeature {
 public:
  explicit ItemUses(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
    Serve(Ids::SellRequest, &ItemUses::Sell);
    Serve(Ids::UseBoosterRequest, &ItemUses::UseBooster);
    Serve(Ids::UserSalvageRequest, &ItemUses::Salvage);
  }

  void Start() override {
    // This waits for Start because Get throws if the wanted feature has not been created yet,
    // which can be the case in a constructor.
    m_Lobby.Get<Progress>().OnMatchPlayed.Add(
        this, [this](const net::UserEndMatchData& result) { CountMatch(result.UserId); });
  }

 private:
  net::SellItemResponse Sell(Player& player, const net::SellItemRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const Profile::Item sold = TakeThing(profile, request.UID, request.Amount);
    const Profile::Item price = PriceOf(sold);
    // An amount below 1 covers unknown rows, other types of goods and a SellPrice of 0. The item
    // must also come from the inventory that the game names, since the answer describes that one.
    if (price.Amount < 1 || !IsIn(profile, sold, engine::EnumText(request.InvetoryType))) {
      throw Refusal{NotForSale};
    }
    Give(profile, price);
    net::SellItemResponse response;
    response.UserInventory = DescribeInventory(profile, request.InvetoryType);
    response.CurrencyList = DescribeBalances(profile);
    return response;
  }

  net::UseBoosterResponse UseBooster(Player& player, const net::UseBoosterRequest& request) {
    if (request.Amount != 1) throw Refusal{Refusal::BadAmount};
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const Profile::Booster used = BoosterOf(TakeThing(profile, request.Id));
    // Only boosters that agree in all three values are extended. One with another bonus runs
    // beside them as its own entry.
    auto running = std::ranges::find_if(profile.Boosters, [&](const Profile::Booster& each) {
      return each.Type == used.Type && each.DurationType == used.DurationType &&
             each.BonusValue == used.BonusValue;
    });
    if (running == profile.Boosters.end()) {
      // Inserting can move the elements, so the iterator has to be taken anew. The entry starts at
      // 0 because the full length is added below, as for one that is already running.
      running = profile.Boosters.insert(running, used);
      running->Remaining = 0;
    }
    const bool isTimed = used.DurationType == int32_t(DurationType::Day);
    const int32_t begin = isTimed ? int32_t(Clock::Now()) : 0;
    // For a timed booster the sum is an end time. At 1000, a length of 3600 turns an end of 1600
    // into 5200, but an end of 400, already past, into 4600. For matches, begin is 0, so 3 left
    // and 5 more make 8.
    running->Remaining = std::max(running->Remaining, begin) + used.Remaining;
    net::UseBoosterResponse response;
    response.Data = DescribeBooster(*running);
    return response;
  }

  net::UserSalvageResponse Salvage(Player& player, const net::UserSalvageRequest& request) {
    if (request.ListItem.IsNoneOrEmpty()) throw Refusal{Refusal::BadAmount};
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    std::vector<Profile::Item> products;
    for (const auto& line : request.ListItem) {
      const Profile::Item salvaged = TakeThing(profile, line->Id, line->Amount);
      if (!IsIn(profile, salvaged, request.InventoryType)) throw Refusal{NotSalvageable};
      AddProducts(salvaged, products);
    }
    net::UserSalvageResponse response;
    response.Inventory = net::New<net::UserInventory>();
    // Products are handed out only after every line has passed its checks, so a refused line means
    // that nothing is given.
    for (const Profile::Item& product : products) {
      response.Inventory->BackpackItemList.AddRange(Give(profile, product));
    }
    return response;
  }

  void CountMatch(int32_t userId) {
    const auto isCounted = [](const Profile::Booster& booster) {
      return booster.DurationType == int32_t(DurationType::Match);
    };
    Profile& profile = m_Lobby.ProfileOf(userId);
    // The bool counts as 1 for boosters that last for matches and as 0 for timed ones, whose
    // Remaining is an end time and must not change.
    for (Profile::Booster& booster : profile.Boosters) booster.Remaining -= isCounted(booster);
    // A booster with 1 match left reaches 0 above and goes now. Timed ones stay in the list even
    // after their end; UseBooster can start them again.
    std::erase_if(profile.Boosters, [&](const Profile::Booster& booster) {
      return isCounted(booster) && booster.Remaining < 1;
    });
  }
};

LOBBY_FEATURE(ItemUses);

}  // namespace
}  // namespace peer

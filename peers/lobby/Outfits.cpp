/*
 * Handles what the classes of an account wear: cards, fashion and skins, each in its own list of
 * uids in a Loadout. The requests find the loadout and the owned item first, and a Refusal thrown
 * there or later becomes the end of the request. A change clears the place, adds the new uid, and
 * then describes the look for both the answer and the broadcast to the hall. Separately, Update
 * looks for expired rentals once a second and removes them from the items and from all loadouts.
 */
#include "../Clock.h"
#include "Belongings.h"
#include "Describe.h"
#include "LobbyFeature.h"
#include "Tables.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/inventory/InventoryData.h"

namespace peer {
namespace {

using Ids = net::User::MessageId;
using net::EquipmentPart;
using net::EquipmentSubType;
using net::EquipmentType;
using Loadout = Profile::Loadout;
using Uids = std::vector<int32_t> Loadout::*;

constexpr int32_t NotWearable = 2040001;
constexpr int32_t SlotLocked = 2040002;
constexpr int32_t NotConvertible = 2040003;
// In seconds, like the expiry dates that it is compared with.
constexpr int32_t Year = 365 * 24 * 3600;

// The reference points into the profile, so changes to it are changes to the account. A class
// without a loadout is refused.
Loadout& LoadoutOf(Profile& profile, int32_t classId) {
  const auto found = std::ranges::find(profile.Loadouts, classId, &Loadout::ClassId);
  if (found == profile.Loadouts.end()) throw Refusal{NotWearable};
  return *found;
}

// None if the item has left the tables.
engine::Shared<data::Equipment> RowOf(const Profile::Item& thing) {
  return FindRow<data::Equipment>(thing.ItemId);
}

// Besides ownership, this makes sure that the item still has a row. Callers rely on it when they
// use RowOf of the result without a check.
Profile::Item& OwnedOf(Profile& profile, int32_t uid) {
  Profile::Item* thing = FindThing(profile, uid);
  const bool isWearable = thing != nullptr && thing->ObjectType == "Equipment" && RowOf(*thing);
  if (!isWearable) throw Refusal{NotWearable};
  return *thing;
}

// One kind of card can fit several slots: an Arm card fits all four arm slots, but a LowerBody
// card only the waist. Kinds that are not listed fit nowhere.
bool Fits(EquipmentSubType card, EquipmentPart slot) {
  using enum EquipmentPart;
  switch (card) {
    case EquipmentSubType::UpperHead:
      return slot == Head_1 || slot == Head_2;
    case EquipmentSubType::Arm:
      return slot == ArmL_1 || slot == ArmL_2 || slot == ArmR_1 || slot == ArmR_2;
    case EquipmentSubType::UpperBody:
      return slot == Chest;
    case EquipmentSubType::LowerBody:
      return slot == Waist;
    case EquipmentSubType::Leg:
      return slot == LegL_1 || slot == LegL_2 || slot == LegR_1 || slot == LegR_2;
    default:
      return false;
  }
}

// Takes off what the class already wears in this place.
void Clear(Profile& profile, std::vector<int32_t>& worn,
           const std::function<bool(const Profile::Item&)>& isThere) {
  // Also drops uids whose item is gone or has no row any more. These tests must come before
  // isThere, because the conditions passed in may read the row without a check.
  std::erase_if(worn, [&](int32_t uid) {
    const Profile::Item* thing = FindThing(profile, uid);
    return thing == nullptr || !RowOf(*thing) || isThere(*thing);
  });
}

// Changes what the classes of an account wear, and removes rented items when they have expired and
// the player can be told.
class Outfits : public LobbyFeature {
 public:
  explicit Outfits(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
    Serve(Ids::EquipRequest, &Outfits::Equip);
    Serve(Ids::UnequipRequest, &Outfits::Unequip);
    Serve(Ids::EquipSkinRequest, &Outfits::EquipSkin);
    Serve(Ids::UserSelectLoadoutRequest, &Outfits::SelectLoadout);
    Serve(Ids::ConvertRentalRequest, &Outfits::Convert);
  }

  void Update() override {
    const double now = engine::Time::UnscaledNow();
    if (now < m_NextLook) return;
    m_NextLook = now + 1;
    for (auto& [userId, player] : m_Lobby.Players()) {
      // Rentals of a player who is not listening stay until a later look, so that the message
      // about the expiry is not lost.
      if (player.IsListening) CollectRentals(player);
    }
  }

 private:
  net::HallEquipItemResponse Equip(Player& player, const net::HallEquipItemRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    Loadout& loadout = LoadoutOf(profile, request.ClassId);
    Profile::Item& thing = OwnedOf(profile, request.UID);
    const EquipmentType type = RowOf(thing)->Type;
    // If the game has missed the answer, it asks again, and the item is already worn.
    std::erase(loadout.FashionUids, thing.Id);
    // Removing the uid from both lists keeps a repeated request from being refused by the next
    // check. It also lets a card move to another slot of the same loadout without being listed
    // twice.
    std::erase(loadout.CardUids, thing.Id);
    if (IsWorn(profile, thing.Id)) throw Refusal{NotWearable};
    if (type == EquipmentType::Card) {
      PutCard(profile, loadout, thing, request.SlotId);
    } else if (type == EquipmentType::Fashion) {
      PutFashion(profile, loadout, thing);
    } else {
      throw Refusal{NotWearable};
    }
    net::HallEquipItemResponse response;
    response.UserItem = DescribeGoods(thing);
    response.UserAppearance = DescribeLook(profile);
    TellOthers<net::HallEquipItemBroadcast>(player, Ids::EquipBroadcast, response.UserAppearance);
    return response;
  }

  static void PutCard(Profile& profile, Loadout& loadout, Profile::Item& card, int32_t slotId) {
    // The slots for cards are numbered from ArmL_1, so that slot becomes place 0. The range must
    // be checked before the place is used as an index, since a smaller SlotId gives a negative
    // one.
    const int32_t place = slotId - int32_t(EquipmentPart::ArmL_1);
    const auto& parts = net::InventoryData::EquipmentCardDictType;
    const bool isSlot = place >= 0 && place < std::ssize(parts);
    if (!isSlot || !Fits(RowOf(card)->SubType, parts[std::size_t(place)])) {
      throw Refusal{NotWearable};
    }
    // CardSlot is the number of open slots, counted from the first. If it is 3, places 0 to 2 can
    // be used and place 3 is locked.
    if (place >= DescribeProfile(profile)->UnlockedSlot->CardSlot) throw Refusal{SlotLocked};
    // The slot is stored in the item and not in the loadout, so the card to be replaced is found
    // by its own SlotId.
    Clear(profile, loadout.CardUids, [&](const auto& worn) { return worn.SlotId == slotId; });
    card.SlotId = slotId;
    loadout.CardUids.push_back(card.Id);
  }

  static void PutFashion(Profile& profile, Loadout& loadout, Profile::Item& thing) {
    const EquipmentSubType part = RowOf(thing)->SubType;
    // Only one piece for each part can be worn, so a new one replaces the old one instead of being
    // refused.
    Clear(profile, loadout.FashionUids,
          [&](const auto& worn) { return RowOf(worn)->SubType == part; });
    // The slot follows from the part. The SlotId of the request matters only for cards.
    thing.SlotId = int32_t(net::InventoryData::GetEquipmentPartFashion(part));
    loadout.FashionUids.push_back(thing.Id);
  }

  net::HallUnequipItemResponse Unequip(Player& player, const net::HallUnequipItemRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    Loadout& loadout = LoadoutOf(profile, request.ClassId);
    // The list of cards is searched only if the item was not among the fashion, since Equip puts
    // an item into just one of them.
    const bool isWorn = std::erase(loadout.FashionUids, request.UID) > 0 ||
                        std::erase(loadout.CardUids, request.UID) > 0;
    // Unlike Equip, a repeated request is refused, because the item is no longer worn. Skins are
    // not searched here, so they can only be replaced, not taken off.
    if (!isWorn) throw Refusal{NotWearable};
    net::HallUnequipItemResponse response;
    response.UserItem = DescribeGoods(OwnedOf(profile, request.UID));
    response.UserAppearance = DescribeLook(profile);
    TellOthers<net::HallUnequipItemBroadcast>(player, Ids::UnequipBroadcast,
                                              response.UserAppearance);
    return response;
  }

  net::EquipSkinResponse EquipSkin(Player& player, const net::EquipSkinRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    Loadout& loadout = LoadoutOf(profile, request.ClassId);
    const auto skin = RowOf(OwnedOf(profile, request.ItemUID));
    // A class of 0 in the row means that the skin suits every class.
    const bool isForClass =
        skin->CharacterClassId == 0 || skin->CharacterClassId == request.ClassId;
    if (skin->Type != EquipmentType::Skin || !isForClass) throw Refusal{NotWearable};
    // Skins share one list, and the subtype tells which of them the new one replaces. Choosing the
    // same skin again therefore removes and adds it, without a duplicate.
    Clear(profile, loadout.SkinUids,
          [&](const auto& worn) { return RowOf(worn)->SubType == skin->SubType; });
    loadout.SkinUids.push_back(request.ItemUID);

    net::EquipSkinResponse response;
    // Must come after the change, since the records are made from the profile. The answer carries
    // only the loadout of the requested class.
    for (const auto& record : DescribeLoadouts(profile)) {
      if (record->ClassId == request.ClassId) response.UserLoadout = record;
    }
    response.UserAppearance = DescribeLook(profile);
    TellOthers<net::EquipSkinBroadcast>(player, Ids::EquipSkinBroadcast, response.UserAppearance);
    return response;
  }

  net::UserSelectLoadoutResponse SelectLoadout(Player& player,
                                               const net::UserSelectLoadoutRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    // LoadoutOf throws before the assignment if the class has no loadout, so the selected class
    // always has one.
    profile.ClassId = LoadoutOf(profile, request.ClassId).ClassId;
    net::UserSelectLoadoutResponse response;
    response.UserAppearance = DescribeLook(profile);
    TellOthers<net::UserSelectLoadoutBroadcast>(player, Ids::UserSelectLoadoutBroadcast,
                                                response.UserAppearance);
    return response;
  }

  // An item that is rented for a year or longer can be converted into a permanent one.
  net::UserConvertRentalItemResponse Convert(Player& player,
                                             const net::UserConvertRentalItemRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    Profile::Item& thing = OwnedOf(profile, request.ItemUId);
    // What counts is the time left, not the original length: an item rented for 365 days has less
    // than a year left one day later and is refused. A permanent item has the date 0 and is
    // refused too.
    if (thing.ExpireDate - Clock::Now() < Year) throw Refusal{NotConvertible};
    thing.ExpireDate = 0;
    net::UserConvertRentalItemResponse response;
    response.Inventory = DescribeInventory(profile, *InventoryOf(profile, thing));
    return response;
  }

  void CollectRentals(const Player& player) {
    const auto isOver = [now = Clock::Now()](const Profile::Item& thing) {
      return thing.ExpireDate != 0 && thing.ExpireDate <= now;
    };
    // The uids are collected first, because TakeBack erases from the same list of items and would
    // upset a loop over it.
    std::vector<int32_t> over;
    for (const Profile::Item& thing : m_Lobby.Read(player.UserId).Items) {
      if (isOver(thing)) over.push_back(thing.Id);
    }
    for (const int32_t uid : over) TakeBack(player, uid);
  }

  void TakeBack(const Player& player, int32_t uid) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    net::ItemExpireBroadcast broadcast;
    broadcast.UID = uid;
    // Has to be asked before the loadouts are cleaned below, or the item would no longer count as
    // worn.
    broadcast.ItemType = IsWorn(profile, uid) ? "Equipment" : "Inventory";
    // The same item may be listed for several classes, for example as a skin, so every loadout is
    // searched.
    for (Loadout& loadout : profile.Loadouts) {
      for (const Uids uids : {&Loadout::SkinUids, &Loadout::FashionUids, &Loadout::CardUids}) {
        std::erase(loadout.*uids, uid);
      }
    }
    std::erase_if(profile.Items, [uid](const Profile::Item& thing) { return thing.Id == uid; });
    // Described only now, so that the look no longer shows the item.
    broadcast.Appearance = DescribeLook(profile);
    Tell(player.UserId, Ids::ItemExpireBroadcast, broadcast);
    TellOthers<net::HallUnequipItemBroadcast>(player, Ids::UnequipBroadcast, broadcast.Appearance);
  }

  // Works for any broadcast that has a UserId and a UserAppearance.
  template <class Broadcast>
  void TellOthers(const Player& player, Id id, const net::Shared<net::UserAppearance>& look) {
    Broadcast broadcast;
    broadcast.UserId = player.UserId;
    broadcast.UserAppearance = look;
    TellHall(player.Channel, id, broadcast, player.UserId);
  }

  double m_NextLook = 0;
};

LOBBY_FEATURE(Outfits);

}  // namespace
}  // namespace peer

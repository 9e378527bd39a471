/*
 * Finds the pictures of items, currencies, tickets, classes and ranks in assets that are loaded by
 * path. Requests with a callback typically pass through AnswerSoonest, which gets the item asset,
 * lets a small picking function choose the sprite and hands it to Answer, where a missing sprite
 * becomes the error icon. Functions that return a picture may give none instead, so their callers
 * have to check. Rarity frames come from the item's own rarity object or else from a shared one,
 * which is kept once it has loaded.
 */
#include "battle/actors/inventory/ItemPictures.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/actors/inventory/RarityColors.h"
#include "data/catalogue/VornActorEquipmentSubTypeObject.h"
#include "data/catalogue/VornLeaderBoardObject.h"
#include "data/masterdata/Rows.h"
#include "engine/core/Log.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "net/protocol/player/Currency.h"

namespace battle {
namespace {

using data::ItemFrameType;
using data::VornActorItemObject;
using data::VornActorItemRarityObject;
using data::VornLeaderBoardObject;
using engine::Shared;
using OnSprite = ItemPictures::OnSprite;
using SpriteRef = ItemPictures::SpriteRef;
using ItemAsset = Shared<VornActorItemObject>;

constexpr const char* ErrorIconPath = "2D/UI/Icon/error";
constexpr const char* RarityObjectPath = "scriptableobject/rarity/itemrarity";
constexpr const char* EQUIPMENT_SUBTYPE_OBJECT_PATH =
    "ScriptableObject/Equipment/EquipmentSubTypeObject";

// Dereferences the resource system without a check, so that system must exist before a picture is
// requested.
framework::ZarnBaseResourceAccess& Loader() {
  return *framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->Loader();
}

// An empty path gives none without asking the loader, so rows without a picture need no check by
// the caller.
template <class T>
Shared<T> Load(const std::string& path) {
  return path.empty() ? nullptr : Loader().LoadAssetBundleAsset<T>(path, true);
}

// An asset that exists only once. It is kept after it was found.
template <class T>
Shared<T> Common(const char* path) {
  struct Kept {
    Shared<T> Asset;
  };
  // Kept is a separate type for each T, so there is one stored asset per asset type, not per path.
  // Two paths with the same T would share whichever asset was loaded first.
  Shared<T>& asset = engine::Local<Kept>().Asset;
  // A failed load stores nothing, so the next call tries again.
  return asset ? asset : asset = Load<T>(path);
}

// An item can bring its own rarity pictures. Without an item, or if it has none, the shared object
// is used.
Shared<VornActorItemRarityObject> RaritiesOf(const ItemAsset& item) {
  if (item && item->RarityObject) return item->RarityObject;
  return Common<VornActorItemRarityObject>(RarityObjectPath);
}

SpriteRef FrameOf(const ItemAsset& item, net::ItemRarity rarity, ItemFrameType frame) {
  const auto rarities = RaritiesOf(item);
  return rarities ? rarities->GetRaritySprite(rarity, frame) : nullptr;
}

SpriteRef SpriteAt(const std::vector<SpriteRef>& sprites, int32_t index) {
  // The cast turns a negative index into a huge number, so this one comparison rejects both ends.
  // With 5 sprites, -1 and 5 give none and 4 gives the last one.
  return std::size_t(index) < sprites.size() ? sprites[std::size_t(index)] : nullptr;
}

// Turns a missing sprite into the error icon, so the picking functions may simply return none.
// Without a callback the icon is not even loaded.
void Answer(const OnSprite& callback, SpriteRef sprite) {
  if (callback) callback(sprite ? sprite : ItemPictures::ErrorSprite());
}

using Pick = std::function<SpriteRef(const ItemAsset&)>;

// Calls back at once if the asset is already loaded, and otherwise later.
void AnswerSoonest(const std::string& assetPath, OnSprite callback, Pick pick) {
  if (assetPath.empty()) return Answer(callback, nullptr);
  if (const ItemAsset item = Load<VornActorItemObject>(assetPath))
    return Answer(callback, pick(item));
  // The callback and pick move into the lambda because they must outlive this call. Pick runs only
  // with an asset that was found, so it may dereference the item; a failed load is answered with
  // the error icon.
  Loader().StartLoadAssetBundleAssetAsync<VornActorItemObject>(
      assetPath, true, [callback = std::move(callback), pick = std::move(pick)](ItemAsset item) {
        Answer(callback, item ? pick(item) : nullptr);
      });
}

void AnswerWithFrame(const std::string& assetPath, OnSprite callback, net::ItemRarity rarity,
                     ItemFrameType frame) {
  // Rarity and frame are captured by copy, since the lambda may run after this function has
  // returned.
  AnswerSoonest(assetPath, std::move(callback),
                [=](const ItemAsset& item) { return FrameOf(item, rarity, frame); });
}

// Accepts none, because GetCurrencySprite passes on the result of GetCurrencyObj unchecked.
SpriteRef IconOf(const ItemAsset& item) {
  return item ? item->ItemSprite : nullptr;
}

// The pointer to member chooses the field, and Member takes its type, which lets the same code
// return sprites and the rank effect. Without an asset the result is none.
template <class Member>
Member RankArt(const std::string& assetPath, Member VornLeaderBoardObject::*member) {
  const auto tier = Load<VornLeaderBoardObject>(assetPath);
  return tier ? (*tier).*member : nullptr;
}

}  // namespace

ItemAsset ItemPictures::GetItemObject(const std::string& assetPath) {
  const ItemAsset item = Load<VornActorItemObject>(assetPath);
  if (!item) engine::LogError("Can't find item object from path: " + assetPath);
  return item;
}

void ItemPictures::GetItemObjectAsync(const std::string& assetPath,
                                      std::function<void(ItemAsset)> callback) {
  Loader().StartLoadAssetBundleAssetAsync<VornActorItemObject>(
      assetPath, true, [callback = std::move(callback)](ItemAsset item) {
        // Calls back on success only. A caller that waits for the answer hears nothing about a
        // failed load.
        if (item && callback) callback(item);
      });
}

ItemAsset ItemPictures::GetCurrencyObj(int32_t currencyId) {
  const auto currency = net::ZarnCurrency(currencyId);
  // Ids outside the range from Gildo to Ticket have no asset. Within it, the name of the enum
  // value is the last part of the path, so renaming a value means renaming its asset.
  if (currency < net::ZarnCurrency::Gildo || currency > net::ZarnCurrency::Ticket) return nullptr;
  return Load<VornActorItemObject>("ScriptableObject/VirtualCurrency/" +
                                   engine::EnumText(currency));
}

SpriteRef ItemPictures::ErrorSprite() {
  return Loader().LoadAssetImmediate<engine::Sprite>(ErrorIconPath);
}

SpriteRef ItemPictures::LoadSprite(const std::string& path) {
  const SpriteRef sprite = Loader().LoadAssetImmediate<engine::Sprite>(path);
  return sprite ? sprite : ErrorSprite();
}

SpriteRef ItemPictures::GetCurrencySprite(int32_t currencyId) {
  return IconOf(GetCurrencyObj(currencyId));
}

SpriteRef ItemPictures::GetEquipmentSubTypeSprite(net::EquipmentSubType subType) {
  // The number of the sub type is the index, so the order of the sprites must match the enum. A
  // sub type beyond the array gives none, not the error icon.
  const auto icons = Common<data::VornActorEquipmentSubTypeObject>(EQUIPMENT_SUBTYPE_OBJECT_PATH);
  return icons ? SpriteAt(icons->SubTypeSpriteArray, int32_t(subType)) : nullptr;
}

void ItemPictures::GetItemSprite(const std::string& assetPath, OnSprite callback) {
  AnswerSoonest(assetPath, std::move(callback), IconOf);
}

// Takes the same path as GetItemSprite, so the callback may already run before this returns.
void ItemPictures::GetItemSpriteAsync(const std::string& assetPath, OnSprite callback) {
  AnswerSoonest(assetPath, std::move(callback), IconOf);
}

void ItemPictures::GetItemSpriteByGender(const std::string& assetPath, net::CharacterGender gender,
                                         OnSprite callback) {
  // Reads the item without a check, which holds because AnswerSoonest never calls a picking
  // function without one.
  AnswerSoonest(assetPath, std::move(callback),
                [gender](const ItemAsset& item) { return item->GetItemSpriteByGender(gender); });
}

// The ticket type decides whether currencyId is a currency or the id of an item. An item without a
// row leads to an empty path and so to the error icon, whereas other ticket types are answered
// with none, so that no icon appears.
void ItemPictures::GetTicketSprite(net::TicketType ticketType, int32_t currencyId,
                                   OnSprite callback) {
  if (ticketType == net::TicketType::VirtualCurrency) {
    Answer(callback, GetCurrencySprite(currencyId));
  } else if (ticketType == net::TicketType::Item) {
    const auto item = InventoryHelper::GetItem(currencyId);
    GetItemSprite(item ? item->AssetPath : "", std::move(callback));
  } else if (callback) {
    callback(nullptr);
  }
}

// A currency is named by the text of its enum value, an item by its row. Other ticket types and
// missing items give an empty name.
std::string ItemPictures::GetTicketName(net::TicketType ticketType, int32_t currencyId) {
  if (ticketType == net::TicketType::VirtualCurrency) {
    return engine::EnumText(net::ZarnCurrency(currencyId));
  }
  const auto item =
      ticketType == net::TicketType::Item ? InventoryHelper::GetItem(currencyId) : nullptr;
  return item ? item->Name : "";
}

// Returns the sprite and also passes it to the callback, both before the call ends. If the class,
// its asset or the sub class is missing, the result is none and the callback is not called.
SpriteRef ItemPictures::GetItemSubClassSpriteByClassId(int32_t classId, int32_t subClassId,
                                                       OnSprite callback) {
  const auto row = data::FindRow<data::CharacterClass>(classId);
  const auto asset = row ? Load<data::VornActorCharacterObject>(row->AssetPath) : nullptr;
  if (!asset) return nullptr;
  const auto icon =
      std::ranges::find(asset->SubClassIconList, subClassId, &data::SubClassIcon::SubClassId);
  if (icon == asset->SubClassIconList.end()) return nullptr;
  if (callback) callback(icon->SubClassSprite);
  return icon->SubClassSprite;
}

SpriteRef ItemPictures::GetItemSubClassSpriteByEquipmentId(int32_t equipmentId, OnSprite callback) {
  const auto row = data::FindRow<data::Equipment>(equipmentId);
  if (!row) return nullptr;
  return GetItemSubClassSpriteByClassId(row->CharacterClassId, row->SubClass, std::move(callback));
}

engine::Color ColorOf(net::ItemRarity rarity) {
  const auto rarities = RaritiesOf(nullptr);
  // Without the shared rarity object the color is black.
  return rarities ? rarities->GetRaritySprite(rarity).Color : engine::Color::Black;
}

SpriteRef ItemPictures::GetItemRaritySprite(net::ItemRarity rarity) {
  return FrameOf(nullptr, rarity, ItemFrameType::Normal);
}

// Loads the asset on the spot and calls back before it returns, unlike the other frame functions,
// which may answer later.
void ItemPictures::GetItemRaritySprite(const std::string& assetPath, OnSprite callback,
                                       net::ItemRarity rarity) {
  const ItemAsset item = Load<VornActorItemObject>(assetPath);
  Answer(callback, item ? FrameOf(item, rarity, ItemFrameType::Normal) : nullptr);
}

void ItemPictures::GetItemLargeRaritySprite(const std::string& assetPath, OnSprite callback,
                                            net::ItemRarity rarity) {
  AnswerWithFrame(assetPath, std::move(callback), rarity, ItemFrameType::Large);
}

void ItemPictures::GetItemRarityQuickSlotSprite(const std::string& assetPath, OnSprite callback,
                                                net::ItemRarity rarity) {
  AnswerWithFrame(assetPath, std::move(callback), rarity, ItemFrameType::QuickSlot);
}

void ItemPictures::GetCardDetailRaritySprite(const std::string& assetPath, OnSprite callback,
                                             net::ItemRarity rarity) {
  AnswerWithFrame(assetPath, std::move(callback), rarity, ItemFrameType::CardDetail);
}

void ItemPictures::GetCardRaritySprite(const std::string& assetPath, OnSprite callback,
                                       net::ItemRarity rarity) {
  AnswerWithFrame(assetPath, std::move(callback), rarity, ItemFrameType::Card);
}

void ItemPictures::GetCardPartSprite(const std::string& assetPath, OnSprite callback,
                                     net::EquipmentSubType equipmentSubType) {
  // The tab is the index of the part sprite. An Arm gives 3 and so the fourth sprite; a weapon
  // gives -1, which SpriteAt rejects, and the callback receives the error icon.
  const int32_t part = InventoryHelper::GetEquipmentSubTypeToTab(equipmentSubType);
  AnswerSoonest(assetPath, std::move(callback), [part](const ItemAsset& item) {
    const auto rarities = RaritiesOf(item);
    return rarities ? SpriteAt(rarities->CardPartSprites, part) : nullptr;
  });
}

SpriteRef ItemPictures::GetRankIcon(const std::string& assetPath) {
  return RankArt(assetPath, &VornLeaderBoardObject::RankIcon);
}

SpriteRef ItemPictures::GetLeaderboardSprite(const std::string& assetPath) {
  return GetRankIcon(assetPath);
}

SpriteRef ItemPictures::GetRankMiniIcon(const std::string& assetPath) {
  return RankArt(assetPath, &VornLeaderBoardObject::RankMiniIcon);
}

SpriteRef ItemPictures::GetRankFrame(const std::string& assetPath) {
  return RankArt(assetPath, &VornLeaderBoardObject::RankFrame);
}

SpriteRef ItemPictures::GetRankedLevel(const std::string& assetPath) {
  const SpriteRef level = RankArt(assetPath, &VornLeaderBoardObject::RankLevel);
  // A rank without a level picture shows its ordinary icon, and the result is none only if that is
  // missing as well.
  return level ? level : GetRankIcon(assetPath);
}

engine::Ref<engine::Object> ItemPictures::GetRankedEffect(const std::string& assetPath) {
  return RankArt(assetPath, &VornLeaderBoardObject::RankEffect);
}

}  // namespace battle

#pragma once

#include <functional>
#include <string>

#include "data/catalogue/VornActorObjects.h"
#include "net/protocol/appearance/EquipmentType.h"

namespace net {
enum class TicketType : int32_t;
}

namespace battle {

// The icons and frames of items, currencies, classes and ranks, loaded when they are asked for.
class ItemPictures {
 public:
  template <class T>
  using Shared = engine::Shared<T>;
  using SpriteRef = Shared<engine::Sprite>;
  // Called exactly once, at once or later, with the error icon where the picture is missing.
  using OnSprite = std::function<void(SpriteRef)>;

  // Catalogue assets.
  static Shared<data::VornActorItemObject> GetItemObject(const std::string& assetPath);
  // Calls back only when there is one.
  static void GetItemObjectAsync(const std::string& assetPath,
                                 std::function<void(Shared<data::VornActorItemObject>)> callback);
  static Shared<data::VornActorItemObject> GetCurrencyObj(int32_t currencyId);

  // Icons.
  static SpriteRef ErrorSprite();
  static SpriteRef LoadSprite(const std::string& path);
  static SpriteRef GetCurrencySprite(int32_t currencyId);
  static SpriteRef GetEquipmentSubTypeSprite(net::EquipmentSubType subType);
  static void GetItemSprite(const std::string& assetPath, OnSprite callback);
  static void GetItemSpriteAsync(const std::string& assetPath, OnSprite callback);
  static void GetItemSpriteByGender(const std::string& assetPath, net::CharacterGender gender,
                                    OnSprite callback);
  // The id is a currency's or an item's, by the ticket's type.
  static void GetTicketSprite(net::TicketType ticketType, int32_t currencyId, OnSprite callback);
  static std::string GetTicketName(net::TicketType ticketType, int32_t currencyId);
  // None, without a call, for a class or sub class that has no icon.
  static SpriteRef GetItemSubClassSpriteByClassId(int32_t classId, int32_t subClassId,
                                                  OnSprite callback = nullptr);
  static SpriteRef GetItemSubClassSpriteByEquipmentId(int32_t equipmentId,
                                                      OnSprite callback = nullptr);

  // Frames, from the item's own rarity catalogue or else the common one.
  static SpriteRef GetItemRaritySprite(net::ItemRarity rarity);
  static void GetItemRaritySprite(const std::string& assetPath, OnSprite callback,
                                  net::ItemRarity rarity);
  static void GetItemLargeRaritySprite(const std::string& assetPath, OnSprite callback,
                                       net::ItemRarity rarity);
  static void GetItemRarityQuickSlotSprite(const std::string& assetPath, OnSprite callback,
                                           net::ItemRarity rarity);
  static void GetCardDetailRaritySprite(const std::string& assetPath, OnSprite callback,
                                        net::ItemRarity rarity);
  static void GetCardRaritySprite(const std::string& assetPath, OnSprite callback,
                                  net::ItemRarity rarity);
  static void GetCardPartSprite(const std::string& assetPath, OnSprite callback,
                                net::EquipmentSubType equipmentSubType);

  // The art of a rank tier; none where its asset is missing.
  static SpriteRef GetRankIcon(const std::string& assetPath);
  static SpriteRef GetLeaderboardSprite(const std::string& assetPath);
  static SpriteRef GetRankMiniIcon(const std::string& assetPath);
  static SpriteRef GetRankFrame(const std::string& assetPath);
  static SpriteRef GetRankedLevel(const std::string& assetPath);
  static engine::Ref<engine::Object> GetRankedEffect(const std::string& assetPath);
};

}  // namespace battle

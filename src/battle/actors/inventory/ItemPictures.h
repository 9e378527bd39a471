#pragma once

#include <functional>
#include <string>

#include "data/catalogue/VornActorObjects.h"
#include "net/protocol/appearance/EquipmentType.h"

namespace net {
enum class TicketType : int32_t;
}

namespace battle {

// The icons and frames of items, currencies, classes and ranks, loaded on demand.
class ItemPictures {
 public:
  template <class T>
  using Shared = engine::Shared<T>;
  using SpriteRef = Shared<engine::Sprite>;
  // Called exactly once, either immediately or later. If the picture is missing, it gets the error
  // icon.
  using OnSprite = std::function<void(SpriteRef)>;

  // Catalogue assets.
  static Shared<data::VornActorItemObject> GetItemObject(const std::string& assetPath);
  // Calls back only if the object exists.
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
  // The id is that of a currency or of an item, depending on the ticket's type.
  static void GetTicketSprite(net::TicketType ticketType, int32_t currencyId, OnSprite callback);
  static std::string GetTicketName(net::TicketType ticketType, int32_t currencyId);
  // None for a class or sub class that has no icon; the callback is then not called.
  static SpriteRef GetItemSubClassSpriteByClassId(int32_t classId, int32_t subClassId,
                                                  OnSprite callback = nullptr);
  static SpriteRef GetItemSubClassSpriteByEquipmentId(int32_t equipmentId,
                                                      OnSprite callback = nullptr);

  // Frames, from the item's own catalogue of rarities or else from the common one.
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

  // The art of a rank tier; none if its asset is missing.
  static SpriteRef GetRankIcon(const std::string& assetPath);
  static SpriteRef GetLeaderboardSprite(const std::string& assetPath);
  static SpriteRef GetRankMiniIcon(const std::string& assetPath);
  static SpriteRef GetRankFrame(const std::string& assetPath);
  static SpriteRef GetRankedLevel(const std::string& assetPath);
  static engine::Ref<engine::Object> GetRankedEffect(const std::string& assetPath);
};

}  // namespace battle

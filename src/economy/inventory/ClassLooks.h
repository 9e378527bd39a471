#pragma once

#include <unordered_map>

#include "battle/actors/BattleTypes.h"
#include "economy/inventory/HallInventory.h"
#include "engine/core/Event.h"

namespace battle {
class AppearanceEditor;
}
namespace net {
struct UserFullDetail;
}

namespace economy {

// Dresses avatars in the hall for the player's classes. A preview changes only the body and not the
// avatar's record, so ReturnAll can restore the real look. Operations with a user id do nothing if
// the user has no avatar.
class ClassLooks {
 public:
  engine::Event<battle::VornActorCharacter&> OnUpdateActorUserAppearance;

  ClassLooks(const HallInventory& inventory, battle::AppearanceEditor& editor)
      : m_Inventory(inventory), m_Editor(editor) {}

  // Changes only the parts that differ from the present look. With the flag, it also updates the
  // avatar's record.
  void UpdateActorUserAppearance(battle::VornActorCharacter& actor, const net::UserAppearance& look,
                                 bool isStore);
  // Parts that the class does not wear are 0.
  engine::Shared<net::UserAppearance> GetClassAppearance(int32_t classId) const;
  void ReviewClassFashion(battle::VornActorCharacter& actor, int32_t classId);
  void ReturnAll(int32_t userId);

  // Previews the class in another uniform.
  void SetUniform(int32_t userId, int32_t uniformId, int32_t colorId, int32_t classId);
  void SetHairStyle(int32_t userId, int32_t equipmentId, int32_t colorId);
  // The id is a row of ObjectColor.
  void SetHairStyle(int32_t userId, int32_t hairId);
  void SetUniform(int32_t userId, int32_t uniformId);
  void SetWeapon(int32_t userId, int32_t classId);
  void SetBody(int32_t userId, int32_t bodyId);

 private:
  struct Drawn {
    engine::Shared<net::UserFullDetail> Wearer;  // a pooled body may belong to another user by now
    net::ClassAppearance Look;
  };

  net::ClassAppearance& DrawnOn(battle::VornActorCharacter& actor);
  void RebuildBody(battle::VornActorCharacter& actor, const net::ClassAppearance& look);

  const HallInventory& m_Inventory;
  battle::AppearanceEditor& m_Editor;
  std::unordered_map<battle::CharacterRef, Drawn> m_Drawn;
};

}  // namespace economy

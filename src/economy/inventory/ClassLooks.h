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

// Dresses hall avatars in the looks of the player's class loadouts. A preview changes the body and
// not the avatar's record, so that ReturnAll can bring the real look back. Operations that take a
// user id do nothing for a user without an avatar.
class ClassLooks {
 public:
  engine::Event<battle::VornActorCharacter&> OnUpdateActorUserAppearance;

  ClassLooks(const HallInventory& inventory, battle::AppearanceEditor& editor)
      : m_Inventory(inventory), m_Editor(editor) {}

  // Rebuilds the parts that differ from what the body shows. With the flag, the avatar's record
  // takes the look too.
  void UpdateActorUserAppearance(battle::VornActorCharacter& actor, const net::UserAppearance& look,
                                 bool isStore);
  // What the class has nothing for is 0.
  engine::Shared<net::UserAppearance> GetClassAppearance(int32_t classId) const;
  void ReviewClassFashion(battle::VornActorCharacter& actor, int32_t classId);
  void ReturnAll(int32_t userId);

  // Previews the class in another uniform.
  void SetUniform(int32_t userId, int32_t uniformId, int32_t colorId, int32_t classId);
  void SetHairStyle(int32_t userId, int32_t equipmentId, int32_t colorId);
  // These two take a row of ObjectColor.
  void SetHairStyle(int32_t userId, int32_t hairId);
  void SetUniform(int32_t userId, int32_t uniformId);
  void SetWeapon(int32_t userId, int32_t classId);
  void SetBody(int32_t userId, int32_t bodyId);

 private:
  struct Drawn {
    engine::Shared<net::UserFullDetail> Wearer;  // a pooled body may have another by now
    net::ClassAppearance Look;
  };

  net::ClassAppearance& DrawnOn(battle::VornActorCharacter& actor);
  void RebuildBody(battle::VornActorCharacter& actor, const net::ClassAppearance& look);

  const HallInventory& m_Inventory;
  battle::AppearanceEditor& m_Editor;
  std::unordered_map<battle::CharacterRef, Drawn> m_Drawn;
};

}  // namespace economy

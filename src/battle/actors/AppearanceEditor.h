#pragma once

#include "battle/actors/BattleTypes.h"

namespace battle {

// Changes single parts of a character that is already dressed, for wardrobes and shops. The parts
// change before the call returns.
class AppearanceEditor {
 public:
  // The next two only log errors, and BakeTexture must follow before the result shows. An item id
  // below 1 means the default part, or no part.
  // UpdateShape changes the hair (UpperHead) or the body (UpperBody).
  virtual void UpdateShape(VornActorBase& actor, net::EquipmentSubType subType, int32_t itemId,
                           int32_t genderId, int32_t colorId) = 0;
  // What is worn on the head, at the eyes, in the mouth, on the back or as a tail.
  virtual void ModiflyActorShapeIfNeeds(VornActorBase& actor, net::EquipmentSubType subType,
                                        int32_t itemId, int32_t genderId) = 0;
  // Merges the parts that the body has now into one mesh.
  virtual void BakeTexture(VornActorBase& actor) = 0;

  // The setters below show their result at once, and throw if the tables lack the row.
  // The hair id is a row of ObjectColor; 0 is the default hair and -1 is no hair.
  virtual void SetHairStyle(VornActorBase& actor, int32_t hairId) = 0;
  // A row of ObjectColor.
  virtual void SetUniform(VornActorBase& actor, int32_t uniformId) = 0;
  // A row of Equipment.
  virtual void SetBody(VornActorBase& actor, int32_t bodyId) = 0;
  virtual void SetWeapon(VornActorBase& actor, int32_t classId) = 0;
  // The class of its weapon; -1 without one.
  virtual int32_t GetClassID(VornActorCharacter& actor) = 0;

 protected:
  ~AppearanceEditor() = default;
};

}  // namespace battle

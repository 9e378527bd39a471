/*
 * Declares the edits that change one part of a dressed actor at a time, using a catalogue to find
 * the models and a baker to merge them.
 */
#pragma once

#include "battle/actors/AppearanceEditor.h"

namespace presentation {

class BodyBaker;
class LookCatalogue;

// Implements the appearance editor. It loads everything before a call returns, and does not use the
// queue of bodies.
class LiveEdits final : public battle::AppearanceEditor {
 public:
  LiveEdits(LookCatalogue& catalogue, BodyBaker& baker) : m_Catalogue(catalogue), m_Baker(baker) {}

  // Changes the hair for UpperHead and the clothes for UpperBody. The caller merges afterwards
  // with BakeTexture.
  void UpdateShape(battle::VornActorBase& actor, net::EquipmentSubType subType, int32_t itemId,
                   int32_t genderId, int32_t colorId) override;
  // Changes hats, other accessories and tails. An item id below 1 takes the present one off.
  void ModiflyActorShapeIfNeeds(battle::VornActorBase& actor, net::EquipmentSubType subType,
                                int32_t itemId, int32_t genderId) override;
  // Does nothing while the actor has no body.
  void BakeTexture(battle::VornActorBase& actor) override;
  void SetHairStyle(battle::VornActorBase& actor, int32_t hairId) override;
  void SetUniform(battle::VornActorBase& actor, int32_t uniformId) override;
  void SetBody(battle::VornActorBase& actor, int32_t bodyId) override;
  void SetWeapon(battle::VornActorBase& actor, int32_t classId) override;
  // Returns -1 if no class is found.
  int32_t GetClassID(battle::VornActorCharacter& actor) override;

 private:
  void UpdateHair(battle::VornActorBase& actor, int32_t itemId, int32_t colorId);
  void UpdateBody(battle::VornActorBase& actor, int32_t itemId, int32_t genderId, int32_t colorId);

  // Both are only referred to, so they must outlive this object.
  LookCatalogue& m_Catalogue;
  BodyBaker& m_Baker;
};

}  // namespace presentation

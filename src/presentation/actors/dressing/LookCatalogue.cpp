/*
 * Finds rows in the data tables, loads the item assets that belong to them, and picks from an
 * asset the model names for a gender and a place on the body.
 */
#include "presentation/actors/dressing/LookCatalogue.h"

#include "data/catalogue/CatalogAssetManager.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace presentation {

using engine::Shared;
using framework::ZarnFramework;

namespace {

// The functions below return references, so the empty result has to live longer than a call.
const net::CharacterModel NoModel;

}  // namespace

const net::CharacterModel& GenderModel(const data::VornActorBaseObject& asset, int32_t genderId) {
  for (const net::CharacterModel& model : asset.CharacterModelList) {
    // Compares the stored gender, so the order of the list does not matter here, unlike in
    // ModelOf.
    if (int32_t(model.Gender) == genderId) return model;
  }
  return NoModel;
}

const std::string& ModelOf(const data::VornActorItemObject& item, eAttachDummy attachPart,
                           int32_t genderId) {
  using enum eAttachDummy;
  const auto& models = item.CharacterModelList;
  if (models.empty()) return item.ObjectName;
  // The gender is a position that counts from 1, so gender 2 reads index 1. Gender 0 gives -1,
  // which becomes a huge unsigned number, fails the range test and ends at the empty model.
  const auto index = std::size_t(genderId - 1);
  const net::CharacterModel& model = index < models.size() ? models[index] : NoModel;
  // Items worn on the head keep their model in ModelHair; those for the body, back and tail use
  // ModelBody.
  const bool isOnHead =
      attachPart == C_Head_Skt || attachPart == C_Eye_Skt || attachPart == C_Mouth_Skt;
  return isOnHead ? model.ModelHair : model.ModelBody;
}

Shared<data::ObjectColor> LookCatalogue::FindColor(int32_t objectId, int32_t colorId) const {
  return data::FindRowWhere<data::ObjectColor>([=](const data::ObjectColor& row) {
    return row.ObjectId == objectId && row.ColorId == colorId;
  });
}

Shared<data::ClassEquipment> LookCatalogue::FindByClass(int32_t classId) const {
  return data::FindRowWhere<data::ClassEquipment>(
      [=](const data::ClassEquipment& row) { return row.CharacterClassId == classId; });
}

Shared<data::ClassEquipment> LookCatalogue::FindByWeapon(int32_t weaponId) const {
  return data::FindRowWhere<data::ClassEquipment>(
      [=](const data::ClassEquipment& row) { return row.EquipmentId == weaponId; });
}

ItemAsset LookCatalogue::LoadItem(int32_t equipmentId) {
  return data::CatalogAssetManager::Get<data::Equipment, data::VornActorItemObject>(equipmentId);
}

ItemAsset LookCatalogue::LoadVariant(const data::ObjectColor& row) {
  if (row.AssetPath.empty()) return nullptr;
  return ZarnFramework::GetSystem<framework::ZarnResourceSystem>()
      ->Loader()
      ->LoadAssetBundleAsset<data::VornActorItemObject>(row.AssetPath, true);
}

}  // namespace presentation

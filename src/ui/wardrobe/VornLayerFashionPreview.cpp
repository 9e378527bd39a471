/*
 * Builds a look with the offered item on it and shows it on a preview character. The three display
 * functions differ in the look they start from: fashion goes on a copy of the character's cached
 * appearance, while hair styles and uniforms go on the look that GetClassAppearance supplies for a
 * class. All of them end in Show, which opens the dialog, writes the title and creates the
 * character.
 */
#include "ui/wardrobe/VornLayerFashionPreview.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/ServerTime.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/ItemTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "ui/widgets/CharacterPreview.h"
#include "ui/widgets/Elements.h"

namespace ui {

using Class = net::ClassAppearance;

REGISTER_CLASS(VornLayerFashionPreview, "Zarn.Vorn.Layer.VornLayerFashionPreview");

void VornLayerFashionPreview::DisplayItem(const std::string& name,
                                          const engine::List<int32_t>& itemIds,
                                          int32_t expireDate) {
  const auto look = engine::New<net::UserAppearance>();
  // The copy keeps ChangeByType from altering the cached appearance.
  look->Copy(data::UserCache()->CurrentCharacterFullData()->Data->Appearance);
  for (const int32_t itemId : itemIds) {
    const auto row = battle::InventoryHelper::GetEquipment(itemId);
    // An id without an equipment row is skipped, and the other items are still shown.
    if (row) look->ChangeByType(row->Type, row->SubType, itemId);
  }
  Show(name, expireDate, look);
  // Only a single item decides which side is shown, since several may be worn on different sides.
  // The count is tested before itemIds[0] is read, so an empty list is fine. This has to follow
  // Show, which creates the character.
  const auto only =
      itemIds.Count() == 1 ? battle::InventoryHelper::GetEquipment(itemIds[0]) : nullptr;
  if (only) m_PreviewCharacter->ShowPart(only->SubType);
}

void VornLayerFashionPreview::DisplayHairStyle(int32_t hairStyleId, int32_t hairColorId,
                                               const std::string& name, int32_t classId,
                                               int32_t expireDate) {
  // An unset GetClassAppearance makes this call throw std::bad_function_call.
  const Look look = GetClassAppearance(classId);
  look->Set(&Class::HairStyleId, hairStyleId);
  look->Set(&Class::HairColorId, hairColorId);
  Show(name, expireDate, look);
}

void VornLayerFashionPreview::DisplayUniform(int32_t uniformId, int32_t uniformColorId,
                                             const std::string& name, int32_t classId,
                                             int32_t expireDate) {
  const Look look = GetClassAppearance(classId);
  look->Set(&Class::BodyId, 0);  // a costume would hide the uniform
  look->Set(&Class::UniformId, uniformId);
  look->Set(&Class::UniformColorId, uniformColorId);
  Show(name, expireDate, look);
}

void VornLayerFashionPreview::Show(const std::string& name, int32_t expireDate, const Look& look) {
  DialogShow();
  const bool isRental = expireDate > 0;
  // A lambda, so that the date is only converted and formatted for a rental. With expireDate 0 the
  // title is the bare name.
  const auto until = [&] {
    return engine::Format(data::LocalizeSystem::Get("CHARACTER_PREVIEW_RENTAL_UNTIL"),
                          data::LocalTime(expireDate).ToText("dd/MM/yyyy HH:mm"));
  };
  SetText(m_ItemFashionShopName, isRental ? name + " " + until() : name);
  SetShown(m_RentalImage, isRental);
  m_PreviewCharacter->CreateCharacter(data::UserCache()->CurrentCharacterFullData()->Data->Gender,
                                      look);
}

}  // namespace ui

/*
 * Fills cards with the sub-classes of a class. ShowAll looks up the row of the class and gives
 * each sub-class the card at the same position.
 */
#include "ui/wardrobe/classroom/SubClassCard.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/wardrobe/classroom/ClassCatalogue.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(SubClassCard, "Zarn.Vorn.Layer.Classroom.SubClassCard");

void SubClassCard::Show(const data::CharacterSubClass& subClass, const ClassCatalogue& classes) {
  if (const auto icon = classes.IconOf(subClass)) Icon->Sprite = icon;
  SetText(NameText, subClass.Name);
  SetText(InfoText, subClass.Description);
}

void SubClassCard::ShowAll(const std::vector<engine::Ref<SubClassCard>>& cards, int32_t classId,
                           const ClassCatalogue& classes) {
  const auto row = classes.GetCharacterClassData(classId);
  // A missing row counts as no sub-classes, so every card is hidden. With 2 sub-classes and 3
  // cards, only the third is hidden.
  const int count = row ? row->CharacterSubclassList.Count() : 0;
  for (int i = 0; i < std::ssize(cards); ++i) {
    SetShown(cards[i], i < count);
    if (i < count) cards[i]->Show(*row->CharacterSubclassList[i], classes);
  }
}

}  // namespace ui

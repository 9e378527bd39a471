#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace data {
struct CharacterSubClass;
}
namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

class ClassCatalogue;

// A sub-class with its icon and name.
class SubClassCard : public engine::Component {
 public:
  engine::Callback<> OnPress;

  void Show(const data::CharacterSubClass& subClass, const ClassCatalogue& classes);
  void OnClick() { OnPress(); }

  // Shows the sub-classes of a class, and hides the remaining cards.
  static void ShowAll(const std::vector<engine::Ref<SubClassCard>>& cards, int32_t classId,
                      const ClassCatalogue& classes);

  FIELDS(Icon, NameText, InfoText)
  OPERATIONS(&SubClassCard::OnClick)

 private:
  engine::Ref<engine::Image> Icon;
  engine::Ref<engine::Label> NameText;
  engine::Ref<engine::Label> InfoText;  // optional
};

}  // namespace ui

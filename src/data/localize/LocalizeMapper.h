#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace data {

// The elements that show a text of the current language. Elements that are none are skipped.
struct KeyMapper {
  std::string Key;
  std::vector<std::string> Keys;  // keys for the options of a dropdown
  engine::Ref<engine::Label> PlainText;
  engine::Ref<engine::Label> RichText;
  engine::Ref<engine::Dropdown> PlainDropdown;
  engine::Ref<engine::Dropdown> RichDropdown;
  engine::Ref<engine::Image> TargetImage;
  // Shows the two texts below instead of the key's text. For screens that appear before the texts
  // are loaded.
  bool ByPass = false;
  std::string Eng;
  std::string Thai;
  FIELDS(Key, Keys, PlainText, RichText, PlainDropdown, RichDropdown, TargetImage, ByPass, Eng,
         Thai)
};

// Sets the texts and pictures of a screen when it is created.
class LocalizeMapper : public engine::Component {
 public:
  std::vector<KeyMapper> LocalizeField;
  FIELDS(LocalizeField)

  void OnCreate() override;
};

}  // namespace data

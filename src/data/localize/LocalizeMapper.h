#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace data {

// Where a text of the current language goes; what is none is left out.
struct KeyMapper {
  std::string Key;
  std::vector<std::string> Keys;  // The texts of the dropdowns' options.
  engine::Ref<engine::Label> PlainText;
  engine::Ref<engine::Label> RichText;
  engine::Ref<engine::Dropdown> PlainDropdown;
  engine::Ref<engine::Dropdown> RichDropdown;
  engine::Ref<engine::Image> TargetImage;
  // Shows these two instead of the key's text: for screens that come before the texts.
  bool ByPass = false;
  std::string Eng;
  std::string Thai;
  FIELDS(Key, Keys, PlainText, RichText, PlainDropdown, RichDropdown, TargetImage, ByPass, Eng,
         Thai)
};

// Fills a screen's texts and pictures when it is created.
class LocalizeMapper : public engine::Component {
 public:
  std::vector<KeyMapper> LocalizeField;
  FIELDS(LocalizeField)

  void OnCreate() override;
};

}  // namespace data

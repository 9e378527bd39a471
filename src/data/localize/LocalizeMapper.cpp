#include "data/localize/LocalizeMapper.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"

namespace data {

REGISTER_RECORD(KeyMapper);
REGISTER_CLASS(LocalizeMapper, "Zarn.Vorn.Localize.LocalizeMapper");

void LocalizeMapper::OnCreate() {
  for (const KeyMapper& field : LocalizeField) {
    const std::string text = !field.ByPass                        ? LocalizeSystem::Get(field.Key)
                             : LocalizeSystem::Language() == "th" ? field.Thai
                                                                  : field.Eng;
    if (field.PlainText) field.PlainText->Text = text;
    if (field.RichText) field.RichText->Text = text;

    std::vector<std::string> options;
    for (const std::string& key : field.Keys) options.push_back(LocalizeSystem::Get(key));
    for (const auto& dropdown : {field.PlainDropdown, field.RichDropdown}) {
      if (!dropdown) continue;
      dropdown->ClearOptions();
      dropdown->AddOptions(options);
    }
    if (field.TargetImage) field.TargetImage->Sprite = LocalizeSystem::GetSprite(field.Key);
  }
}

}  // namespace data

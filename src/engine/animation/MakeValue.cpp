/*
 * Creates a value of a type known only at run time and fills it from text, either by loading an
 * asset or by parsing.
 */
#include "engine/animation/MakeValue.h"

#include "engine/content/Assets.h"
#include "engine/content/ValueText.h"
#include "engine/core/Log.h"
#include "engine/reflect/ValueType.h"

namespace engine {

std::shared_ptr<void> MakeValue(const ValueType& type, std::string_view text) {
  if (type.New == nullptr) return nullptr;
  std::shared_ptr<void> value = type.New();
  if (type.Kind == ValueKind::AssetOf) {
    if (text.empty()) return value;
    std::string problem;
    type.SetAsset(value.get(), Assets::Current().Load(text, *type.Type, problem));
    // A failed load is logged here and the value is still returned, so callers see null only for
    // types that cannot be created or text that cannot be parsed.
    if (!problem.empty()) LogError(problem);
    return value;
  }
  return ReadValueText(type, value.get(), text) ? value : nullptr;
}

}  // namespace engine

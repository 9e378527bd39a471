#include "engine/text/InstalledFonts.h"

#include <fontconfig/fontconfig.h>

#include <memory>

namespace engine {
namespace {

template <auto Free>
struct Freer {
  template <class T>
  void operator()(T* thing) const {
    Free(thing);
  }
};
using CharSet = std::unique_ptr<FcCharSet, Freer<FcCharSetDestroy>>;
using Pattern = std::unique_ptr<FcPattern, Freer<FcPatternDestroy>>;

}  // namespace

std::optional<InstalledFont> FindInstalledFont(char32_t character) {
  const CharSet wanted(FcCharSetCreate());
  FcCharSetAddChar(wanted.get(), character);
  const Pattern question(FcPatternCreate());
  FcPatternAddCharSet(question.get(), FC_CHARSET, wanted.get());
  FcPatternAddBool(question.get(), FC_SCALABLE, FcTrue);
  FcPatternAddBool(question.get(), FC_COLOR, FcFalse);
  FcPatternAddInteger(question.get(), FC_WEIGHT, FC_WEIGHT_MEDIUM);
  FcConfigSubstitute(nullptr, question.get(), FcMatchPattern);
  FcDefaultSubstitute(question.get());

  // The best match may still lack the character.
  FcResult result = FcResultNoMatch;
  const Pattern found(FcFontMatch(nullptr, question.get(), &result));
  FcCharSet* characters = nullptr;
  FcBool isScalable = FcFalse;
  FcChar8* file = nullptr;
  int index = 0;
  if (!found || FcPatternGetCharSet(found.get(), FC_CHARSET, 0, &characters) != FcResultMatch ||
      !FcCharSetHasChar(characters, character) ||
      FcPatternGetBool(found.get(), FC_SCALABLE, 0, &isScalable) != FcResultMatch || !isScalable ||
      FcPatternGetString(found.get(), FC_FILE, 0, &file) != FcResultMatch) {
    return std::nullopt;
  }
  FcPatternGetInteger(found.get(), FC_INDEX, 0, &index);
  return InstalledFont{reinterpret_cast<const char*>(file), index};
}

}  // namespace engine

/*
 * Asks fontconfig for a system font that can draw a character. FindInstalledFont decides whether
 * to try coloured or plain fonts first, and Find runs one query and checks its answer. The second
 * query only runs if the first finds nothing usable.
 */
#include "engine/text/InstalledFonts.h"

#include <fontconfig/fontconfig.h>

#include <memory>

namespace engine {
namespace {

// Lets unique_ptr release fontconfig objects with their own function, on every way out of Find.
template <auto Free>
struct Freer {
  template <class T>
  void operator()(T* thing) const {
    Free(thing);
  }
};
using CharSet = std::unique_ptr<FcCharSet, Freer<FcCharSetDestroy>>;
using Pattern = std::unique_ptr<FcPattern, Freer<FcPatternDestroy>>;

std::optional<InstalledFont> Find(char32_t character, bool isColored) {
  const CharSet wanted(FcCharSetCreate());
  FcCharSetAddChar(wanted.get(), character);
  const Pattern question(FcPatternCreate());
  FcPatternAddCharSet(question.get(), FC_CHARSET, wanted.get());
  FcPatternAddBool(question.get(), FC_SCALABLE, FcTrue);
  // This is a wish and not a filter, so the colour of the font found is read again below.
  FcPatternAddBool(question.get(), FC_COLOR, isColored ? FcTrue : FcFalse);
  FcPatternAddInteger(question.get(), FC_WEIGHT, FC_WEIGHT_MEDIUM);
  // Both substitutions must come before FcFontMatch, which expects a completed pattern.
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
  FcBool hasColors = FcFalse;
  FcPatternGetBool(found.get(), FC_COLOR, 0, &hasColors);
  // The file name belongs to the pattern found, so it is copied into the result before that is
  // freed.
  return InstalledFont{reinterpret_cast<const char*>(file), index, hasColors == FcTrue};
}

}  // namespace

std::optional<InstalledFont> FindInstalledFont(char32_t character) {
  constexpr char32_t FirstEmoji = 0x1F000;
  // U+1F600 tries coloured fonts first. U+2764 is below the limit and tries plain ones first.
  const bool isEmoji = character >= FirstEmoji;
  const auto preferred = Find(character, isEmoji);
  return preferred ? preferred : Find(character, !isEmoji);
}

}  // namespace engine

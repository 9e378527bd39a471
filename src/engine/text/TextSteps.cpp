/*
 * Finds the byte positions to which a caret steps by character, by letter with its marks, or by
 * word. Letter steps build on character steps and LetterLength, while word steps first mark the
 * possible word starts of the whole text and then search from the given place.
 */
#include "engine/text/TextSteps.h"

#include <algorithm>
#include <cstdint>
#include <vector>

#include "engine/text/LineBreaks.h"
#include "engine/text/TextLayout.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

std::vector<uint8_t> FindWords(std::string_view text) {
  std::vector<uint8_t> begins;
  FindLineBreaks(text, begins);
  for (std::size_t i = 1; i < text.size(); ++i) begins[i] |= text[i - 1] == '\n';
  return begins;
}

}  // namespace

std::size_t CharacterBefore(std::string_view text, std::size_t place) {
  // Bytes of the form 10xxxxxx continue a character, so the loop goes on to its first byte. At
  // place 0 it stays there.
  while (place > 0 && (text[--place] & 0xC0) == 0x80) {
  }
  return place;
}

std::size_t CharacterAfter(std::string_view text, std::size_t place) {
  std::string_view rest = text.substr(place);
  if (!rest.empty()) TakeCharacter(rest);
  return text.size() - rest.size();
}

std::size_t LetterBefore(std::string_view text, std::size_t place) {
  std::size_t begin = CharacterBefore(text, place);
  // A mark alone is shorter than together with its letter.
  while (begin > 0) {
    const std::size_t earlier = CharacterBefore(text, begin);
    // For "e" with a two-byte accent, place 3 first gives 1; the letter from 0 ends at 3, so the
    // result becomes 0.
    if (LetterAfter(text, earlier) < place) break;
    begin = earlier;
  }
  return begin;
}

std::size_t LetterAfter(std::string_view text, std::size_t place) {
  return place + LetterLength(text.substr(place));
}

std::size_t WordBefore(std::string_view text, std::size_t place) {
  const std::vector<uint8_t> begins = FindWords(text);
  while (place > 0 && !begins[--place]) {
  }
  return place;
}

std::size_t WordAfter(std::string_view text, std::size_t place) {
  const std::vector<uint8_t> begins = FindWords(text);
  while (place < text.size() && ++place < text.size() && !begins[place]) {
  }
  return place;
}

std::pair<std::size_t, std::size_t> WordAt(std::string_view text, std::size_t place) {
  // WordBefore steps back before it looks, so one byte more lets it return place itself when a
  // word starts there.
  const std::size_t begin = WordBefore(text, std::min(place + 1, text.size()));
  std::size_t end = WordAfter(text, begin);
  while (end > begin && (text[end - 1] == ' ' || text[end - 1] == '\n')) --end;
  return {begin, end};
}

}  // namespace engine

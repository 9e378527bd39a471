/*
 * Marks the bytes at which a new line may begin. FindLineBreaks walks through the characters and
 * decides most places from a character and the one before it. Thai letters are collected together
 * with their byte positions, and EndThai passes each finished run to libthai, which finds the
 * words. The run is cleared afterwards, ready for the next one.
 */
#include "engine/text/LineBreaks.h"

#include <thai/thbrk.h>
#include <thai/thwbrk.h>

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

constexpr bool IsThai(char32_t c) {
  return c >= 0x0E01 && c <= 0x0E5B;
}

// Scripts without blanks, in which a line can start with every character.
constexpr bool IsIdeograph(char32_t c) {
  return (c >= 0x2E80 && c <= 0x9FFF && !(c >= 0x3001 && c <= 0x3002)) ||
         (c >= 0xAC00 && c <= 0xD7AF) || (c >= 0x20000 && c <= 0x3FFFF);
}

// Finds the words in a piece of Thai text. The dictionary is read on first use.
class ThaiWords {
 public:
  ThaiWords() : m_Breaker(th_brk_new(nullptr)) {}
  ~ThaiWords() {
    if (m_Breaker != nullptr) th_brk_delete(m_Breaker);
  }

  void Mark(const std::vector<std::size_t>& places, std::vector<uint8_t>& mayBegin) {
    // Without a dictionary, Thai text only gets the breaks that FindLineBreaks finds itself.
    if (m_Breaker == nullptr) return;
    // The text for libthai must end with a zero. It has no entry in places, which is why the
    // results are checked against that size.
    Letters.push_back(0);
    m_Breaks.resize(Letters.size());
    const int count =
        th_brk_wc_find_breaks(m_Breaker, Letters.data(), m_Breaks.data(), m_Breaks.size());
    for (int i = 0; i < count; ++i) {
      if (std::size_t(m_Breaks[std::size_t(i)]) < places.size()) {
        // Results count letters, while marks count bytes. A Thai letter has three bytes, so in a
        // run starting at byte 2, a break at letter 4 marks byte 14.
        mayBegin[places[std::size_t(m_Breaks[std::size_t(i)])]] = 1;
      }
    }
  }

  std::vector<thwchar_t> Letters;
  std::vector<std::size_t> Places;

 private:
  ThBrk* m_Breaker;
  std::vector<int> m_Breaks;
};

void EndThai(ThaiWords& words, std::vector<uint8_t>& mayBegin) {
  if (!words.Letters.empty()) words.Mark(words.Places, mayBegin);
  words.Letters.clear();
  words.Places.clear();
}

}  // namespace

void FindLineBreaks(std::string_view text, std::vector<uint8_t>& mayBegin) {
  mayBegin.assign(text.size(), 0);
  ThaiWords* thai = nullptr;
  char32_t before = 0;
  std::string_view rest = text;
  while (!rest.empty()) {
    // The position must be taken before TakeCharacter shortens rest.
    const std::size_t place = text.size() - rest.size();
    const char32_t c = TakeCharacter(rest);
    const bool isBlank = c == ' ' || c == '\t' || c == 0x200B;
    const bool followsBlank = before == ' ' || before == '\t' || before == 0x200B;
    // In "well-known" the k is marked, but "-5" and "--" stay together because digits and hyphens
    // come before 'A'.
    const bool followsHyphen = before == '-' && c >= 'A';
    // Blanks are not marked themselves, so they stay at the end of the line: in "a  b" only the b
    // is marked.
    if (!isBlank && (followsBlank || followsHyphen || IsIdeograph(c) || IsIdeograph(before))) {
      mayBegin[place] = 1;
    }
    if (IsThai(c)) {
      if (thai == nullptr) thai = &Local<ThaiWords>();
      thai->Letters.push_back(thwchar_t(c));
      thai->Places.push_back(place);
    } else if (thai != nullptr) {
      EndThai(*thai, mayBegin);
    }
    before = c;
  }
  // A text that ends in Thai has no further character to finish the run.
  if (thai != nullptr) EndThai(*thai, mayBegin);
}

}  // namespace engine

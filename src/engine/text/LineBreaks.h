#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

// Finds the places where a line may be broken: marks each byte with which a new line may begin. It
// knows blanks, hyphens, the words of Thai, which has no blanks between them, and scripts in which
// every letter is a word.
void FindLineBreaks(std::string_view text, std::vector<uint8_t>& mayBegin);

}  // namespace engine

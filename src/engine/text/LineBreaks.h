#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

// Where a line may end: marks, for each byte of the text, that a new line may begin with it. Knows
// blanks, hyphens, the words of Thai, which stand without blanks, and letters that each are a word.
void FindLineBreaks(std::string_view text, std::vector<uint8_t>& mayBegin);

}  // namespace engine

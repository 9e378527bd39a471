#pragma once

#include <cstddef>
#include <string_view>
#include <utility>

// Moves a caret through a text. Positions are bytes before which the caret can be.
namespace engine {

std::size_t CharacterBefore(std::string_view text, std::size_t place);
std::size_t CharacterAfter(std::string_view text, std::size_t place);
// A letter and its marks count as one step.
std::size_t LetterBefore(std::string_view text, std::size_t place);
std::size_t LetterAfter(std::string_view text, std::size_t place);
// These stop at the beginnings of words and at both ends of the text.
std::size_t WordBefore(std::string_view text, std::size_t place);
std::size_t WordAfter(std::string_view text, std::size_t place);
// The start and end of the word at this position, without the blanks after it.
std::pair<std::size_t, std::size_t> WordAt(std::string_view text, std::size_t place);

}  // namespace engine

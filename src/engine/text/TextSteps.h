#pragma once

#include <cstddef>
#include <string_view>
#include <utility>

// How a caret goes through a text. Places are bytes before which it may stand.
namespace engine {

std::size_t CharacterBefore(std::string_view text, std::size_t place);
std::size_t CharacterAfter(std::string_view text, std::size_t place);
// A letter has its marks with it.
std::size_t LetterBefore(std::string_view text, std::size_t place);
std::size_t LetterAfter(std::string_view text, std::size_t place);
// The beginnings of words, or an end of the text.
std::size_t WordBefore(std::string_view text, std::size_t place);
std::size_t WordAfter(std::string_view text, std::size_t place);
// Begin and end of the word at a place, without the blanks behind it.
std::pair<std::size_t, std::size_t> WordAt(std::string_view text, std::size_t place);

}  // namespace engine

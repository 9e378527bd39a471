#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Color.h"

namespace engine {

// The style of a part of the text, according to its tags.
struct TextRun {
  uint32_t End = 0;  // end in the plain text, in bytes
  float Size = 0;    // in units; 0: size of the text times Scale
  float Scale = 1;
  float FirstIndent = 0;  // indent of a paragraph's first line, in letter heights
  int Link = -1;
  engine::Color Color;
  bool HasColor = false;
  bool IsBold = false;
  bool IsItalic = false;
  bool IsStruck = false;
  bool IsUnderlined = false;
};

// A text separated into plain text and styles. The tags are <color=#RRGGBB(AA)>, <color=red>,
// <#RRGGBB>, <size=20>, <size=120%>, <b>, <i>, <s>, <u>, <br>, <line-indent=0.5em> and <link=id>.
// Values may be in quotes. Tags may be nested, and need not be closed. Everything else is text.
struct RichText {
  std::string Plain;
  std::vector<TextRun> Runs;  // in order; not empty after Read
  std::vector<std::string> Links;

  void Read(std::string_view text, bool hasTags);
};

// Escapes text from other players for use in rich text.
std::string EscapeMarkup(std::string_view text);

}  // namespace engine

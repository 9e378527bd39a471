#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Color.h"

namespace engine {

// How a stretch of text looks, as its tags say.
struct TextRun {
  uint32_t End = 0;  // byte of the plain text behind its last one
  float Size = 0;    // in units; 0: the text's own size times Scale
  float Scale = 1;
  float FirstIndent = 0;  // Indents a paragraph's first line, in letter heights.
  int Link = -1;
  engine::Color Color;
  bool HasColor = false;
  bool IsBold = false;
  bool IsItalic = false;
  bool IsStruck = false;
  bool IsUnderlined = false;
};

// A text taken apart into what is read and how it looks. Known tags: <color=#RRGGBB(AA)>,
// <color=red>, <#RRGGBB>, <size=20>, <size=120%>, <b>, <i>, <s>, <u>, <br>, <line-indent=0.5em>,
// <link=id>. Values may stand in quotation marks, tags may be nested or stay open to the end. What
// is no such tag is text.
struct RichText {
  std::string Plain;
  std::vector<TextRun> Runs;  // in order; never empty once something was read
  std::vector<std::string> Links;

  void Read(std::string_view text, bool hasTags);
};

// Makes a text that others wrote stand for itself inside rich text.
std::string EscapeMarkup(std::string_view text);

}  // namespace engine

/*
 * Separates tagged text into plain text, runs of equal style and links. RichText::Read walks the
 * text once and offers what stands between brackets to a TagReader, which keeps a list of the open
 * tags. When a tag opens or closes, the run before it ends first, and its style is rebuilt by
 * applying the open tags in order. The list holds views into the source text, so that text must
 * stay unchanged until Read returns.
 */
#include "engine/text/RichText.h"

#include <algorithm>

#include "engine/text/Strings.h"

namespace engine {
namespace {

// Replaces "<" in escaped text. This character of the private-use area cannot be typed.
constexpr std::string_view LiteralBracket = "\xEE\x80\xBC";

std::string_view Unquoted(std::string_view value) {
  value = Trim(value);
  // A single quote character would be both front and back, so at least two are needed. Blanks
  // inside the quotes stay.
  const bool isQuoted = value.size() >= 2 && (value.front() == '"' || value.front() == '\'') &&
                        value.back() == value.front();
  return isQuoted ? value.substr(1, value.size() - 2) : value;
}

// Apply serves twice: Open tries it on a spare run to check the value, and EndRun repeats it on
// the real one.
struct Tag {
  std::string_view Name;
  // Returns false if the value is invalid for this tag.
  bool (*Apply)(std::string_view value, TextRun& run);
};

bool ApplyColor(std::string_view value, TextRun& run) {
  const auto color = Color::TryParseHtml(value);
  if (color) run.Color = *color;
  return run.HasColor = color.has_value();
}

bool ApplySize(std::string_view value, TextRun& run) {
  const bool isShare = value.ends_with('%');
  if (isShare) value.remove_suffix(1);
  const auto number = TryParseFloat(value);
  if (!number || *number <= 0) return false;
  // Both fields are set, so that the innermost size tag wins: "50%" inside "20" gives Size 0 and
  // Scale 0.5, which is half of the text's size and not 10.
  run.Size = isShare ? 0 : *number;
  run.Scale = isShare ? *number / 100 : 1;
  return true;
}

bool ApplyIndent(std::string_view value, TextRun& run) {
  if (value.ends_with("em")) value.remove_suffix(2);
  const auto number = TryParseFloat(value);
  run.FirstIndent = number.value_or(0);
  return number.has_value();
}

// The colour must stay first, because TagReader uses Tags[0] for the short form. Tags without a
// value refuse one, so "<b=1>" remains text.
constexpr Tag Tags[] = {
    {"color", ApplyColor},
    {"size", ApplySize},
    {"line-indent", ApplyIndent},
    {"link", [](std::string_view value, TextRun&) { return !value.empty(); }},
    {"b", [](std::string_view value, TextRun& run) { return run.IsBold = value.empty(); }},
    {"i", [](std::string_view value, TextRun& run) { return run.IsItalic = value.empty(); }},
    {"s", [](std::string_view value, TextRun& run) { return run.IsStruck = value.empty(); }},
    {"u", [](std::string_view value, TextRun& run) { return run.IsUnderlined = value.empty(); }},
};

const Tag* FindTag(std::string_view name) {
  const auto found = std::find_if(std::begin(Tags), std::end(Tags),
                                  [&](const Tag& tag) { return EqualsIgnoreCase(tag.Name, name); });
  return found == std::end(Tags) ? nullptr : found;
}

class TagReader {
 public:
  explicit TagReader(RichText& text) : m_Text(text) {}

  // False if the text in the brackets is not a tag.
  bool Read(std::string_view inside) {
    if (inside.starts_with('/')) return Close(FindTag(Trim(inside.substr(1))));
    if (inside.starts_with('#')) return Open(&Tags[0], inside);
    const std::size_t equals = std::min(inside.find('='), inside.size());
    const std::string_view name = Trim(inside.substr(0, equals));
    if (EqualsIgnoreCase(name, "br") || EqualsIgnoreCase(name, "br/")) {
      m_Text.Plain += '\n';
      return true;
    }
    // Without an equals sign the value is empty. The limit is needed because substr throws if it
    // starts beyond the end.
    return Open(FindTag(name), Unquoted(inside.substr(std::min(equals + 1, inside.size()))));
  }

  // Ends the present run, because the style changes.
  void EndRun() {
    TextRun run;
    for (const OpenTag& open : m_Open) {
      open.Kind->Apply(open.Value, run);
      if (open.Link >= 0) run.Link = open.Link;
    }
    run.End = uint32_t(m_Text.Plain.size());
    // Two tags in a row would give a run without text, which is dropped. An empty text still gets
    // one run, as users of Runs rely on it.
    if (m_Text.Runs.empty() || run.End > m_Text.Runs.back().End) m_Text.Runs.push_back(run);
  }

 private:
  struct OpenTag {
    const Tag* Kind;
    std::string_view Value;
    int Link;
  };

  bool Open(const Tag* tag, std::string_view value) {
    TextRun ignored;
    if (tag == nullptr || !tag->Apply(value, ignored)) return false;
    // This must happen before the tag is added, or the text so far would get the new style.
    if (!m_Text.Plain.empty()) EndRun();
    const bool isLink = tag->Name == "link";
    if (isLink) m_Text.Links.emplace_back(value);
    m_Open.push_back({tag, value, isLink ? int(m_Text.Links.size()) - 1 : -1});
    return true;
  }

  // Removes the innermost open tag of this kind, even if others were opened after it: "<b><i></b>"
  // leaves italic on. A known closing tag with no partner disappears without effect.
  bool Close(const Tag* tag) {
    if (tag == nullptr) return false;
    for (std::size_t i = m_Open.size(); i-- > 0;) {
      if (m_Open[i].Kind != tag) continue;
      if (!m_Text.Plain.empty()) EndRun();
      m_Open.erase(m_Open.begin() + std::ptrdiff_t(i));
      break;
    }
    return true;
  }

  RichText& m_Text;
  std::vector<OpenTag> m_Open;
};

}  // namespace

void RichText::Read(std::string_view text, bool hasTags) {
  Plain.clear();
  Runs.clear();
  Links.clear();
  TagReader tags(*this);
  while (!text.empty()) {
    if (hasTags && text.front() == '<') {
      // If another "<" comes before the ">", this one is text: in "1 < 2 <b>" only the second
      // begins a tag.
      const std::size_t end = text.find_first_of("<>", 1);
      const bool isClosed = end != std::string_view::npos && text[end] == '>';
      if (isClosed && tags.Read(text.substr(1, end - 1))) {
        text.remove_prefix(end + 1);
        continue;
      }
      Plain += '<';
      text.remove_prefix(1);
    } else if (text.starts_with(LiteralBracket)) {
      Plain += '<';
      text.remove_prefix(LiteralBracket.size());
    } else {
      // The search begins at the second byte, so at least one byte is copied and the loop ends.
      // 0xEE only occurs as the first byte of a UTF-8 character, so no character is split.
      const std::size_t next = text.find_first_of(hasTags ? "<\xEE" : "\xEE", 1);
      Plain += text.substr(0, next);
      text.remove_prefix(std::min(next, text.size()));
    }
  }
  // Covers the text after the last tag, with the tags that are still open.
  tags.EndRun();
}

// Without "<" no tag can begin, so ">" may stay. Read turns the replacement back into "<".
std::string EscapeMarkup(std::string_view text) {
  return Replace(text, "<", LiteralBracket);
}

}  // namespace engine

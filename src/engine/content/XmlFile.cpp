/*
 * Parses the text into a pugixml tree on construction and later logs complaints about its
 * elements. Report and a failing constructor both use ReportAt, which turns a byte offset into a
 * line number. The text is only viewed, so it must outlive the last report.
 */
#include "engine/content/XmlFile.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr std::size_t MaxBytes = 64 << 20;
constexpr int MaxDepth = 100;
constexpr int MaxReports = 100;

}  // namespace

XmlFile::XmlFile(std::string_view name, std::string_view text) : m_Name(name), m_Text(text) {
  if (text.size() > MaxBytes) {
    ReportAt(0, "is too big to be read");
    return;
  }
  const pugi::xml_parse_result result = m_Document.load_buffer(
      text.data(), text.size(), pugi::parse_default | pugi::parse_trim_pcdata, pugi::encoding_utf8);
  if (result) return;
  ReportAt(result.offset, result.description());
  // Drops what was parsed before the error, so that Root finds nothing.
  m_Document.reset();
}

void XmlFile::Report(pugi::xml_node where, std::string_view what) {
  ReportAt(where.offset_debug(), what);
}

void XmlFile::ReportAt(std::ptrdiff_t offset, std::string_view what) {
  if (++m_Reports > MaxReports) return;
  const auto end = m_Text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, m_Text.size());
  const auto line = 1 + std::count(m_Text.begin(), end, '\n');
  LogError(m_Name + ":" + std::to_string(line) + ": " + std::string(what));
}

bool XmlFile::IsTooDeep(pugi::xml_node element) {
  int depth = 0;
  // The document node counts too, so the root element has depth 2.
  for (; element; element = element.parent()) ++depth;
  return depth > MaxDepth;
}

}  // namespace engine

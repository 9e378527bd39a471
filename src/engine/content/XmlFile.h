#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace engine {

// An XML file that people write by hand: its elements, and log lines that say where in it something
// is wrong.
class XmlFile {
 public:
  // What is no XML is logged and has no root.
  XmlFile(std::string_view name, std::string_view text);

  const std::string& Name() const { return m_Name; }
  pugi::xml_node Root() const { return m_Document.document_element(); }
  void Report(pugi::xml_node where, std::string_view what);
  // Deeper elements are not read, so that no file can exhaust the stack.
  bool IsTooDeep(pugi::xml_node element);

 private:
  void ReportAt(std::ptrdiff_t offset, std::string_view what);

  std::string m_Name;
  std::string_view m_Text;
  pugi::xml_document m_Document;
  int m_Reports = 0;
};

}  // namespace engine

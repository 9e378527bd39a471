#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace engine {

// An XML file that people write by hand. Errors are logged with their line.
class XmlFile {
 public:
  // If the text is no XML, that is logged and there is no root.
  XmlFile(std::string_view name, std::string_view text);

  const std::string& Name() const { return m_Name; }
  pugi::xml_node Root() const { return m_Document.document_element(); }
  void Report(pugi::xml_node where, std::string_view what);
  // Elements below this depth are not read, because they could exhaust the stack.
  bool IsTooDeep(pugi::xml_node element);

 private:
  void ReportAt(std::ptrdiff_t offset, std::string_view what);

  std::string m_Name;
  std::string_view m_Text;
  pugi::xml_document m_Document;
  int m_Reports = 0;
};

}  // namespace engine

#pragma once

#include <pugixml.hpp>
#include <string>
#include <vector>

// Files below content/ as the asset tools read and change them. Paths have no ending.
namespace tools {

// Returns the paths of all files with an ending below a folder, sorted.
std::vector<std::string> ListFiles(const std::string& folder, const std::string& ending);
// Takes the folder and the ending off a file's name as a shell completes it.
std::string ContentPath(std::string file);
std::string NameOf(const std::string& path);
// Whether both names contain their prefixes and go on alike behind them.
bool HaveSameKey(const std::string& a, const std::string& prefixOfA, const std::string& b,
                 const std::string& prefixOfB);

// A template that can be changed and saved with its comments and line breaks.
class Template {
 public:
  explicit Template(const std::string& path);
  explicit operator bool() const { return bool(m_Document.document_element()); }
  // Returns all components of one class, or of any whose name ends so.
  std::vector<pugi::xml_node> Components(const std::string& className) const;
  // Returns all objects of one name, in any letter case.
  std::vector<pugi::xml_node> Objects(const std::string& name) const;
  // The scene's or template's outermost element.
  pugi::xml_node Root() const { return m_Document.document_element(); }
  void Save() const;

 private:
  std::string m_File;
  pugi::xml_document m_Document;
};

void SetMember(pugi::xml_node component, const char* name, const std::string& value);

// Copies the second texture coordinates of one OBJ file to another. Returns false, and changes
// nothing, unless the source has them and both have equally many.
bool CopySecondUvs(const std::string& source, const std::string& target);

}  // namespace tools

#pragma once

#include <pugixml.hpp>
#include <string>
#include <vector>

// Reads and changes files below content/. Paths have no ending.
namespace tools {

// Returns the sorted paths of all files with this ending below a folder.
std::vector<std::string> ListFiles(const std::string& folder, const std::string& ending);
// Removes the folder and the ending from a file name, which a shell's completion may have added.
std::string ContentPath(std::string file);
std::string NameOf(const std::string& path);
// Returns whether both names contain their prefix and have the same text after it.
bool HaveSameKey(const std::string& a, const std::string& prefixOfA, const std::string& b,
                 const std::string& prefixOfB);

// A template file. Saving it keeps its comments and line breaks.
class Template {
 public:
  explicit Template(const std::string& path);
  explicit operator bool() const { return bool(m_Document.document_element()); }
  // Returns all components of a class. The name may also be only the end of the class name.
  std::vector<pugi::xml_node> Components(const std::string& className) const;
  // Returns all objects with this name. The letter case is ignored.
  std::vector<pugi::xml_node> Objects(const std::string& name) const;
  // The scene's or template's outermost element.
  pugi::xml_node Root() const { return m_Document.document_element(); }
  void Save() const;

 private:
  std::string m_File;
  pugi::xml_document m_Document;
};

void SetMember(pugi::xml_node component, const char* name, const std::string& value);

// Copies the second texture coordinates, "vt u v u2 v2", from one OBJ file to another. The game
// ignores them. If the source has none, or if the numbers differ, this changes nothing and returns
// false.
bool CopySecondUvs(const std::string& source, const std::string& target);

}  // namespace tools

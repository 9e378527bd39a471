/*
 * Finds, reads and changes the XML templates and OBJ meshes below content/. Callers pass and
 * receive paths relative to that folder and without an ending, and the code adds both when it
 * opens a file, so the program has to run in the folder that holds content/. A Template loads its
 * file on construction and hands out pugixml nodes that point into its document. SetMember changes
 * such a node in place, and nothing reaches the disk before Save. The Template must therefore
 * outlive its nodes.
 */
#include "Content.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "engine/device/Files.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace tools {

namespace fs = std::filesystem;
using std::string;

std::vector<string> ListFiles(const string& folder, const string& ending) {
  std::vector<string> paths;
  std::error_code missing;
  // With the error code, a missing folder gives an empty list instead of an exception.
  for (const auto& entry : fs::recursive_directory_iterator("content/" + folder, missing)) {
    // The ending includes its dot, as extension() returns ".xml" and not "xml".
    if (entry.path().extension() != ending) continue;
    paths.push_back(entry.path().lexically_relative("content").replace_extension());
  }
  std::ranges::sort(paths);
  return paths;
}

string ContentPath(string file) {
  constexpr std::string_view folder = "content/";
  if (file.starts_with(folder)) file.erase(0, folder.size());
  // Cuts at the first dot, so a lone dot left by a completion goes too: "content/UI/Shop." becomes
  // "UI/Shop".
  return file.substr(0, file.find('.'));
}

string NameOf(const string& path) {
  return fs::path(path).filename();
}

bool HaveSameKey(const string& a, const string& prefixOfA, const string& b,
                 const string& prefixOfB) {
  const std::size_t inA = a.find(prefixOfA), inB = b.find(prefixOfB);
  // With the prefixes "Icon" and "P_", "IconStun" and "P_Stun" match, as "Stun" follows in both.
  return inA != string::npos && inB != string::npos &&
         a.substr(inA + prefixOfA.size()) == b.substr(inB + prefixOfB.size());
}

// Keeping comments and whitespace is what lets Save reproduce the layout. A failed load can leave
// half a tree, so it is emptied and the Template tests as false.
Template::Template(const string& path) : m_File("content/" + path + ".xml") {
  if (!m_Document.load_file(m_File.c_str(), pugi::parse_default | pugi::parse_comments |
                                                pugi::parse_ws_pcdata | pugi::parse_fragment))
    m_Document.reset();
}

std::vector<pugi::xml_node> Template::Components(const string& className) const {
  std::vector<pugi::xml_node> found;
  for (const pugi::xpath_node& element : m_Document.select_nodes("//object/*")) {
    if (std::string_view(element.node().name()).ends_with(className))
      found.push_back(element.node());
  }
  return found;
}

std::vector<pugi::xml_node> Template::Objects(const string& name) const {
  std::vector<pugi::xml_node> found;
  for (const pugi::xpath_node& element : m_Document.select_nodes("//object")) {
    if (engine::ToLower(element.node().attribute("name").value()) == engine::ToLower(name))
      found.push_back(element.node());
  }
  return found;
}

void Template::Save() const {
  // The raw format adds no indentation, since the document still holds the file's own whitespace.
  if (!m_Document.save_file(m_File.c_str(), "", pugi::format_raw | pugi::format_no_declaration)) {
    throw std::runtime_error("cannot write " + m_File);
  }
}

void SetMember(pugi::xml_node component, const char* name, const string& value) {
  (component.attribute(name) ? component.attribute(name) : component.append_attribute(name))
      .set_value(value.c_str());
}

bool CopySecondUvs(const string& source, const string& target) {
  const string targetFile = "content/" + target + ".obj";
  const string from = engine::ReadWholeFile("content/" + source + ".obj").value_or("");
  const string to = engine::ReadWholeFile(targetFile).value_or("");
  const auto wordsOf = [](std::string_view line) {
    auto words = engine::Split(engine::Trim(line), " ");
    std::erase(words, "");
    return words;
  };
  std::vector<string> seconds;
  for (const std::string_view line : engine::Split(from, "\n")) {
    const auto words = wordsOf(line);
    if (words.size() >= 5 && words[0] == "vt")
      seconds.push_back(engine::Format("{0} {1}", words[3], words[4]));
  }
  string result;
  std::size_t count = 0;
  for (const std::string_view line : engine::Split(engine::Trim(to), "\n")) {
    const auto words = wordsOf(line);
    const bool isUv = words.size() >= 3 && words[0] == "vt";
    // Lines are paired by their order, and here the target has more than the source. Nothing has
    // been written yet.
    if (isUv && count == seconds.size()) return false;
    // Keeps only u and v of the target, so second coordinates from an earlier copy are replaced.
    result += (isUv ? engine::Format("vt {0} {1} {2}", words[1], words[2], seconds[count++])
                    : string(line)) +
              "\n";
  }
  return count > 0 && count == seconds.size() && engine::ReplaceFile(targetFile, result);
}

}  // namespace tools

#pragma once

#include <map>
#include <string>

#include "engine/device/Files.h"

namespace engine {

// Texts by key, stored in one file. Changes are written by Save() and when the store is destroyed.
class TextStore {
 public:
  explicit TextStore(std::string file, FileAccess access = FileAccess::Everybody);
  ~TextStore() { Save(); }
  TextStore(const TextStore&) = delete;

  bool Has(const std::string& key) const { return m_Texts.contains(key); }
  // Empty if there is none.
  std::string Get(const std::string& key) const;
  void Set(const std::string& key, std::string text);
  void Delete(const std::string& key);
  void DeleteAll();
  bool IsSaved() const { return !m_HasChanged; }
  bool Save();  // false if writing fails

 private:
  void Load();

  std::string m_File;
  FileAccess m_Access;
  std::map<std::string, std::string> m_Texts;
  bool m_HasChanged = false;
};

}  // namespace engine

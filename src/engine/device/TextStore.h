#pragma once

#include <map>
#include <string>

#include "engine/device/Files.h"

namespace engine {

// Texts by key in one file. Changes reach the disk with Save() and when the store ends.
class TextStore {
 public:
  explicit TextStore(std::string file, FileAccess access = FileAccess::Everybody);
  ~TextStore() { Save(); }
  TextStore(const TextStore&) = delete;

  bool Has(const std::string& key) const { return m_Texts.contains(key); }
  // Empty where there is none.
  std::string Get(const std::string& key) const;
  void Set(const std::string& key, std::string text);
  void Delete(const std::string& key);
  void DeleteAll();
  // False, and logged, when the disk does not take it.
  bool Save();

 private:
  void Load();

  std::string m_File;
  FileAccess m_Access;
  std::map<std::string, std::string> m_Texts;
  bool m_HasChanged = false;
};

}  // namespace engine

#pragma once

#include <optional>
#include <string>

#include "engine/device/Cipher.h"
#include "engine/device/TextStore.h"

namespace engine {

// Passwords and tokens, encrypted on the disk under a key that only this user may read. What
// cannot be decrypted, because the key was lost or somebody changed the file, reads as absent.
// Nothing in here is ever logged.
class ProtectedStore {
 public:
  // Stores of different names know nothing of each other's texts.
  explicit ProtectedStore(std::string name = "accounts");
  ~ProtectedStore();
  static ProtectedStore& Current();

  bool Has(const std::string& key) const { return Find(key).has_value(); }
  // Empty where there is none.
  std::string Get(const std::string& key) const { return Find(key).value_or(""); }
  void Set(const std::string& key, const std::string& text);
  void Delete(const std::string& key) { m_Texts.Delete(key); }
  void DeleteAll() { m_Texts.DeleteAll(); }
  bool Save() { return m_Texts.Save(); }

 private:
  std::optional<std::string> Find(const std::string& key) const;
  std::string FullName(const std::string& key) const { return m_Name + "/" + key; }

  std::string m_Name;
  CipherKey m_Key;
  TextStore m_Texts;
};

}  // namespace engine

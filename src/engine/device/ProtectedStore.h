#pragma once

#include <optional>
#include <string>

#include "engine/device/Cipher.h"
#include "engine/device/TextStore.h"

namespace engine {

// Stores passwords and tokens. They are encrypted with a key that only the present user of the
// system can read. If something cannot be decrypted, because the key was lost or the file was
// changed, it reads as missing. Nothing from here is ever logged.
class ProtectedStore {
 public:
  // Each name has its own separate store, which must live as long as the application.
  explicit ProtectedStore(std::string name = "accounts");
  ~ProtectedStore();
  static ProtectedStore& Current();

  bool Has(const std::string& key) const { return Find(key).has_value(); }
  // Empty if there is none.
  std::string Get(const std::string& key) const { return Find(key).value_or(""); }
  void Set(const std::string& key, const std::string& text);
  void DeleteAll() { m_Texts.DeleteAll(); }
  // False if the disk is full or cannot be written. The store then tries again by itself.
  bool Save();

 private:
  std::optional<std::string> Find(const std::string& key) const;
  std::string FullName(const std::string& key) const { return m_Name + "/" + key; }

  std::string m_Name;
  TextStore m_Texts;
  std::optional<double> m_NextTry;  // if something could not be written
};

}  // namespace engine

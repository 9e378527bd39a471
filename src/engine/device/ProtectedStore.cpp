#include "engine/device/ProtectedStore.h"

#include <openssl/crypto.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/text/Base64.h"

namespace engine {
namespace {

// Only the present user can open this folder.
std::string Folder() {
  const std::string folder = Application::Current().PersistentFolder() + "/protected";
  std::filesystem::create_directories(folder);
  std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
  return folder;
}

// The key of this device, created on first use.
CipherKey ReadKey() {
  const std::string file = Folder() + "/key";
  std::string bytes = ReadWholeFile(file).value_or("");
  CipherKey key;
  if (bytes.size() != key.size()) {
    bytes = RandomBytes(key.size());
    if (!ReplaceFile(file, bytes, FileAccess::OwnerOnly)) LogError("cannot write " + file);
  }
  std::copy(bytes.begin(), bytes.end(), key.begin());
  OPENSSL_cleanse(bytes.data(), bytes.size());
  return key;
}

}  // namespace

ProtectedStore::ProtectedStore(std::string name)
    : m_Name(std::move(name)),
      m_Key(ReadKey()),
      m_Texts(Folder() + "/" + m_Name + ".json", FileAccess::OwnerOnly) {}

ProtectedStore::~ProtectedStore() {
  OPENSSL_cleanse(m_Key.data(), m_Key.size());
}

ProtectedStore& ProtectedStore::Current() {
  return Local<ProtectedStore>();
}

void ProtectedStore::Set(const std::string& key, const std::string& text) {
  m_Texts.Set(key, EncodeBase64(Encrypt(m_Key, FullName(key), text)));
}

std::optional<std::string> ProtectedStore::Find(const std::string& key) const {
  const std::optional<std::string> encrypted = DecodeBase64(m_Texts.Get(key));
  return encrypted ? Decrypt(m_Key, FullName(key), *encrypted) : std::nullopt;
}

}  // namespace engine

/*
 * Encrypts each text with one device key and keeps the result as Base64 in a TextStore. Set
 * changes only memory; Save writes the key first and then the texts, and after a failure a step at
 * the end of the frame calls it again.
 */
#include "engine/device/ProtectedStore.h"

#include <openssl/crypto.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/text/Base64.h"

namespace engine {
namespace {

constexpr double SecondsBetweenTries = 5;

std::string Folder() {
  return Application::Current().PersistentFolder() + "/protected";
}

// The key of this device, which all stores share. It is created on first use.
class DeviceKey {
 public:
  DeviceKey() {
    std::string bytes = ReadWholeFile(m_File).value_or("");
    // A missing key file or one of the wrong size leads to a new random key, and texts encrypted
    // with the old one then read as missing.
    m_IsWritten = bytes.size() == m_Key.size();
    if (!m_IsWritten) bytes = RandomBytes(m_Key.size());
    std::copy(bytes.begin(), bytes.end(), m_Key.begin());
    // The key must not stay behind in freed memory.
    OPENSSL_cleanse(bytes.data(), bytes.size());
  }
  ~DeviceKey() { OPENSSL_cleanse(m_Key.data(), m_Key.size()); }

  operator const CipherKey&() const { return m_Key; }
  bool Save() {
    if (m_IsWritten) return true;
    // Only the present user can open the folder.
    std::error_code ignored;
    std::filesystem::create_directories(Folder(), ignored);
    std::filesystem::permissions(Folder(), std::filesystem::perms::owner_all, ignored);
    const std::string_view bytes(reinterpret_cast<const char*>(m_Key.data()), m_Key.size());
    m_IsWritten = ReplaceFile(m_File, bytes, FileAccess::OwnerOnly);
    return m_IsWritten;
  }

 private:
  const std::string m_File = Folder() + "/key";
  CipherKey m_Key;
  bool m_IsWritten;
};

}  // namespace

ProtectedStore::ProtectedStore(std::string name)
    : m_Name(std::move(name)), m_Texts(Folder() + "/" + m_Name + ".json", FileAccess::OwnerOnly) {
  Local<DeviceKey>();  // is needed until this store is gone
  Application::Current().AddStep(Phase::EndOfFrame, [this] {
    if (m_NextTry && Time::UnscaledNow() >= *m_NextTry) Save();
  });
}

ProtectedStore::~ProtectedStore() {
  Save();
}

ProtectedStore& ProtectedStore::Current() {
  return Local<ProtectedStore>();
}

void ProtectedStore::Set(const std::string& key, const std::string& text) {
  // Find must pass the same full name to Decrypt as Set passes to Encrypt.
  m_Texts.Set(key, EncodeBase64(Encrypt(Local<DeviceKey>(), FullName(key), text)));
}

std::optional<std::string> ProtectedStore::Find(const std::string& key) const {
  const std::optional<std::string> encrypted = DecodeBase64(m_Texts.Get(key));
  return encrypted ? Decrypt(Local<DeviceKey>(), FullName(key), *encrypted) : std::nullopt;
}

bool ProtectedStore::Save() {
  // Without a stored key the texts could not be read in the next run, so they are written only
  // after the key.
  const bool isSaved = m_Texts.IsSaved() || (Local<DeviceKey>().Save() && m_Texts.Save());
  // m_NextTry is still empty at the first failure, so repeated tries do not fill the log.
  if (!isSaved && !m_NextTry) LogError("cannot write the store " + m_Name + " to " + Folder());
  m_NextTry = isSaved ? std::nullopt : std::optional(Time::UnscaledNow() + SecondsBetweenTries);
  return isSaved;
}

}  // namespace engine

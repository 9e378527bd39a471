#include "Accounts.h"

#include <openssl/evp.h>

#include <algorithm>
#include <stdexcept>

#include "../GameServer.h"
#include "engine/content/Json.h"
#include "engine/device/Cipher.h"
#include "engine/device/Files.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Base64.h"

namespace peer {
namespace {

constexpr int Rounds = 20'000;  // what one guess at a password costs

// Random ids need no salt.
std::string Hash(const std::string& text, const std::string& salt = "", int rounds = 1) {
  std::string hash(32, '\0');
  if (PKCS5_PBKDF2_HMAC(text.data(), int(text.size()),
                        reinterpret_cast<const unsigned char*>(salt.data()), int(salt.size()),
                        rounds, EVP_sha256(), int(hash.size()),
                        reinterpret_cast<unsigned char*>(hash.data())) != 1) {
    throw std::runtime_error("the hash function does not work");
  }
  return engine::EncodeBase64(hash);
}

std::string Person(const std::string& token) {
  const std::string name = token.substr(0, token.find('.'));
  if (name.empty()) throw Refusal{Refusal::NotSignedIn};
  return Hash(name);
}

}  // namespace

REGISTER_RECORD(Accounts::Account);

Accounts::Accounts(std::string file) : m_File(std::move(file)) {
  const auto text = m_File.empty() ? std::nullopt : engine::ReadWholeFile(m_File);
  if (text) engine::ReadJson(*text, m_Accounts);
}

int32_t Accounts::SignInDevice(const std::string& deviceId) {
  if (deviceId.empty()) throw Refusal{Refusal::NotSignedIn};
  return FindOrAdd(&Account::Device, Hash(deviceId)).UserId;
}

int32_t Accounts::SignInPassword(const std::string& name, const std::string& password) {
  if (name.empty() || password.empty()) throw Refusal{Refusal::WrongPassword};
  Account& account = FindOrAdd(&Account::Name, name);
  if (account.Password.empty()) {
    account.Salt = engine::EncodeBase64(engine::RandomBytes(16));
    account.Password = Hash(password, account.Salt, Rounds);
    Save();
  }
  if (Hash(password, account.Salt, Rounds) != account.Password) {
    throw Refusal{Refusal::WrongPassword};
  }
  return account.UserId;
}

int32_t Accounts::SignInSocial(uint8_t social, const std::string& token) {
  return FindOrAdd(KeyOf(social), Person(token)).UserId;
}

void Accounts::Link(int32_t userId, uint8_t social, const std::string& token) {
  const std::string person = Person(token);
  const Account* owner = Find(KeyOf(social), person);
  if (owner != nullptr && owner->UserId != userId) throw Refusal{Refusal::LinkedToAnother};
  m_Accounts.at(userId - 1).*KeyOf(social) = person;
  Save();
}

void Accounts::Unlink(int32_t userId, uint8_t social) {
  (m_Accounts.at(userId - 1).*KeyOf(social)).clear();
  Save();
}

bool Accounts::IsLinked(int32_t userId, uint8_t social) const {
  if (userId < 1 || userId > int32_t(m_Accounts.size())) return false;
  return !(m_Accounts[userId - 1].*KeyOf(social)).empty();
}

std::string Accounts::NewToken(int32_t userId) {
  std::erase_if(m_Tokens, [&](const auto& entry) { return entry.second == userId; });
  const std::string token = engine::EncodeBase64(engine::RandomBytes(32));
  m_Tokens[token] = userId;
  OnLogin(userId);
  return token;
}

int32_t Accounts::FindToken(const std::string& token) const {
  const auto found = m_Tokens.find(token);
  if (found == m_Tokens.end()) throw Refusal{Refusal::NotSignedIn};
  return found->second;
}

Accounts::Key Accounts::KeyOf(uint8_t social) {
  if (social == Facebook) return &Account::Facebook;
  if (social == Google) return &Account::Google;
  throw Refusal{Refusal::NotSignedIn};
}

Accounts::Account* Accounts::Find(Key key, const std::string& value) {
  const auto found = std::find_if(m_Accounts.begin(), m_Accounts.end(),
                                  [&](const Account& account) { return account.*key == value; });
  return found == m_Accounts.end() ? nullptr : &*found;
}

Accounts::Account& Accounts::FindOrAdd(Key key, const std::string& value) {
  if (Account* account = Find(key, value)) return *account;
  Account& account = m_Accounts.emplace_back();
  account.UserId = int32_t(m_Accounts.size());
  account.*key = value;
  Save();
  return account;
}

void Accounts::Save() const {
  if (m_File.empty()) return;
  engine::ReplaceFile(m_File, engine::WriteJson(m_Accounts), engine::FileAccess::OwnerOnly);
}

}  // namespace peer

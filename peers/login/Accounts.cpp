/*
 * Signs players in by device, password or social token and issues the tokens that stand for a
 * login. Each way to sign in is a string member of Account, so a single search that is given a
 * pointer to the member serves them all, and an unknown value gets a new account. The accounts are
 * kept in the Books, but the issued tokens only in this object, so they do not survive a restart.
 * Failures leave as a thrown Refusal.
 */
#include "Accounts.h"

#include <openssl/evp.h>

#include <algorithm>
#include <stdexcept>

#include "../GameServer.h"
#include "engine/device/Cipher.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Base64.h"

namespace peer {
namespace {

// The number is not stored with the account, so changing it would make the existing passwords
// fail.
constexpr int Rounds = 20'000;            // makes guessing passwords slow
constexpr std::size_t LongestName = 256;  // in bytes; the game's input field takes 64 characters

// Random ids need no salt, because they cannot be guessed.
std::string Hash(const std::string& text, const std::string& salt = "", int rounds = 1) {
  // This is the length of a SHA-256 result. A longer one would cost another full run of the rounds
  // for each further block.
  std::string hash(32, '\0');
  if (PKCS5_PBKDF2_HMAC(text.data(), int(text.size()),
                        reinterpret_cast<const unsigned char*>(salt.data()), int(salt.size()),
                        rounds, EVP_sha256(), int(hash.size()),
                        reinterpret_cast<unsigned char*>(hash.data())) != 1) {
    throw std::runtime_error("the hash function does not work");
  }
  return engine::EncodeBase64(hash);
}

// Without a '.', find returns npos and substr takes the whole token. A token such as ".2" has no
// name and is refused.
std::string Person(const std::string& token) {
  const std::string name = token.substr(0, token.find('.'));
  if (name.empty()) throw Refusal{Refusal::NotSignedIn};
  return Hash(name);
}

}  // namespace

REGISTER_RECORD(Accounts::Account);

int32_t Accounts::SignInDevice(const std::string& deviceId) {
  // The hash of an empty id would look like any other, and all devices without an id would share
  // one account.
  if (deviceId.empty()) throw Refusal{Refusal::NotSignedIn};
  return FindOrAdd(&Account::Device, Hash(deviceId));
}

int32_t Accounts::SignInPassword(const std::string& name, const std::string& password) {
  if (name.empty() || password.empty()) throw Refusal{Refusal::WrongPassword};
  // Checked before FindOrAdd, so that a refused name leaves no account behind.
  if (name.size() > LongestName) throw Refusal{Refusal::BadName};
  Account& account = m_Books.Edit<Account>(FindOrAdd(&Account::Name, name));
  // An account that has just been added has no password, and the first one given becomes its own.
  // The comparison below then succeeds.
  if (account.Password.empty()) {
    account.Salt = engine::EncodeBase64(engine::RandomBytes(16));
    account.Password = Hash(password, account.Salt, Rounds);
  }
  if (Hash(password, account.Salt, Rounds) != account.Password) {
    throw Refusal{Refusal::WrongPassword};
  }
  return account.UserId;
}

int32_t Accounts::SignInSocial(uint8_t social, const std::string& token) {
  return FindOrAdd(KeyOf(social), Person(token));
}

void Accounts::Link(int32_t userId, uint8_t social, const std::string& token) {
  const std::string person = Person(token);
  const int32_t owner = Find(KeyOf(social), person);
  // 0 means that nobody has this person yet. Linking the same person to the same account again
  // changes nothing.
  if (owner != 0 && owner != userId) throw Refusal{Refusal::LinkedToAnother};
  m_Books.Edit<Account>(userId).*KeyOf(social) = person;
}

void Accounts::Unlink(int32_t userId, uint8_t social) {
  Account& account = m_Books.Edit<Account>(userId);
  (account.*KeyOf(social)).clear();
  // The link has been cleared already, so this looks at what remains. If Google was the only
  // entry, all four are empty and the removal is refused.
  const Key keys[] = {&Account::Device, &Account::Name, &Account::Facebook, &Account::Google};
  if (std::ranges::all_of(keys, [&](Key key) { return (account.*key).empty(); })) {
    throw Refusal{Refusal::LastSignIn};
  }
}

bool Accounts::IsLinked(int32_t userId, uint8_t social) const {
  const auto& accounts = m_Books.All<Account>();
  const auto found = accounts.find(userId);
  return found != accounts.end() && !(found->second.*KeyOf(social)).empty();
}

std::string Accounts::NewToken(int32_t userId) {
  // Removes the account's earlier token, so that each account has at most one.
  std::erase_if(m_Tokens, [&](const auto& entry) { return entry.second == userId; });
  const std::string token = engine::EncodeBase64(engine::RandomBytes(32));
  m_Tokens[token] = userId;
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

// Searches all accounts. An empty value would match the first account that lacks this key, so
// callers must not pass one.
int32_t Accounts::Find(Key key, const std::string& value) const {
  for (const auto& [userId, account] : m_Books.All<Account>()) {
    if (account.*key == value) return userId;
  }
  return 0;
}

int32_t Accounts::FindOrAdd(Key key, const std::string& value) {
  if (const int32_t userId = Find(key, value)) return userId;
  const auto& accounts = m_Books.All<Account>();
  // Relies on the accounts being sorted by id: after 1, 2 and 5 comes 6. Ids start at 1, because
  // Find returns 0 for nobody.
  const int32_t userId = accounts.empty() ? 1 : accounts.rbegin()->first + 1;
  Account& account = m_Books.Edit<Account>(userId);
  account.UserId = userId;
  account.*key = value;
  return userId;
}

}  // namespace peer

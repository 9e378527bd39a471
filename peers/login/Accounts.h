#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "../Books.h"
#include "engine/reflect/Fields.h"

namespace peer {

// The accounts of the players. Anybody may play, and a new player gets an account automatically.
// Passwords, device ids and tokens are only stored as hashes.
class Accounts {
 public:
  // The numbers that the protocol uses.
  enum Social : uint8_t { Facebook = 1, Google = 2 };

  struct Account {
    static constexpr const char* KeptAs = "Accounts";

    int32_t UserId = 0;
    std::string Device;
    std::string Name;
    std::string Salt;
    std::string Password;
    std::string Facebook;
    std::string Google;
    FIELDS(UserId, Device, Name, Salt, Password, Facebook, Google)
  };

  explicit Accounts(Books& books) : m_Books(books) {}

  // The SignIn functions return the user id and throw a Refusal if the login fails.
  int32_t SignInDevice(const std::string& deviceId);
  int32_t SignInPassword(const std::string& name, const std::string& password);
  // The part of the token before the first '.' names the person: "anna" and "anna.2" are the same.
  int32_t SignInSocial(uint8_t social, const std::string& token);

  void Link(int32_t userId, uint8_t social, const std::string& token);
  // Refuses to remove the only way to sign in.
  void Unlink(int32_t userId, uint8_t social);
  bool IsLinked(int32_t userId, uint8_t social) const;

  // Creates the token for the lobby. It is valid until the account's next login.
  std::string NewToken(int32_t userId);
  int32_t FindToken(const std::string& token) const;

 private:
  using Key = std::string Account::*;

  static Key KeyOf(uint8_t social);
  // Returns the user id, or 0 if there is none.
  int32_t Find(Key key, const std::string& value) const;
  int32_t FindOrAdd(Key key, const std::string& value);

  Books& m_Books;
  std::map<std::string, int32_t> m_Tokens;
};

}  // namespace peer

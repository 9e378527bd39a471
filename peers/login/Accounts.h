#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "../Books.h"
#include "engine/core/Event.h"
#include "engine/reflect/Fields.h"

namespace peer {

// Who may play: everybody. Whoever is new gets an account. What opens an account is kept as a hash.
class Accounts {
 public:
  // As the protocol numbers them.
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

  engine::Event<int32_t> OnLogin;  // with the user id

  explicit Accounts(Books& books) : m_Books(books) {}

  // The user id of whoever signs in. They throw a Refusal.
  int32_t SignInDevice(const std::string& deviceId);
  int32_t SignInPassword(const std::string& name, const std::string& password);
  // A token stands for the person that it names before its first '.': "anna", "anna.2".
  int32_t SignInSocial(uint8_t social, const std::string& token);

  void Link(int32_t userId, uint8_t social, const std::string& token);
  void Unlink(int32_t userId, uint8_t social);
  bool IsLinked(int32_t userId, uint8_t social) const;

  // Opens the lobby until the account's next login.
  std::string NewToken(int32_t userId);
  int32_t FindToken(const std::string& token) const;

 private:
  using Key = std::string Account::*;

  static Key KeyOf(uint8_t social);
  // The user id; 0 for nobody.
  int32_t Find(Key key, const std::string& value) const;
  int32_t FindOrAdd(Key key, const std::string& value);

  Books& m_Books;
  std::map<std::string, int32_t> m_Tokens;
};

}  // namespace peer

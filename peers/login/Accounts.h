#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/reflect/Fields.h"

namespace peer {

// Who may play: everybody. Whoever is new gets an account. What opens an account is kept as a hash.
class Accounts {
 public:
  // As the protocol numbers them.
  enum Social : uint8_t { Facebook = 1, Google = 2 };

  struct Account {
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

  // In the file from run to run; without a name, in memory.
  explicit Accounts(std::string file = "");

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
  Account* Find(Key key, const std::string& value);
  Account& FindOrAdd(Key key, const std::string& value);
  void Save() const;

  std::string m_File;
  std::vector<Account> m_Accounts;  // the user id is the place, from 1
  std::map<std::string, int32_t> m_Tokens;
};

}  // namespace peer

#pragma once

#include <map>
#include <string>

#include "engine/core/Callback.h"

namespace engine {

enum class PermissionAnswer { Granted, Denied, DeniedForGood };

// The permissions that the player has granted to the program, by the system's names
// ("android.permission.RECORD_AUDIO"). A desktop grants all of them.
class Permissions {
 public:
  static Permissions& Current();

  bool IsGranted(const std::string& permission) const;
  // The callback runs in a later frame.
  void Ask(const std::string& permission, Callback<PermissionAnswer> done);
  // Sets the answer for systems that ask nobody, and for tests.
  void Decide(const std::string& permission, PermissionAnswer answer);

 private:
  PermissionAnswer AnswerTo(const std::string& permission) const;

  std::map<std::string, PermissionAnswer> m_Answers;
};

}  // namespace engine

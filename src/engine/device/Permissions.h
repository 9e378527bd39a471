#pragma once

#include <map>
#include <string>

#include "engine/core/Callback.h"

namespace engine {

enum class PermissionAnswer { Granted, Denied, DeniedForGood };

// What the player lets the program use, by the system's names ("android.permission.RECORD_AUDIO").
// A desktop grants everything.
class Permissions {
 public:
  static Permissions& Current();

  bool IsGranted(const std::string& permission) const;
  // The answer comes in a later frame.
  void Ask(const std::string& permission, Callback<PermissionAnswer> done);
  // What the player will answer, for where nobody is asked.
  void Decide(const std::string& permission, PermissionAnswer answer);

 private:
  PermissionAnswer AnswerTo(const std::string& permission) const;

  std::map<std::string, PermissionAnswer> m_Answers;
};

}  // namespace engine

/*
 * Keeps decided answers in a map and passes them on through a posted callback.
 */
#include "engine/device/Permissions.h"

#include "engine/core/Application.h"

namespace engine {

Permissions& Permissions::Current() {
  return Local<Permissions>();
}

PermissionAnswer Permissions::AnswerTo(const std::string& permission) const {
  const auto decided = m_Answers.find(permission);
  // Without a decision, the answer is Granted.
  return decided == m_Answers.end() ? PermissionAnswer::Granted : decided->second;
}

bool Permissions::IsGranted(const std::string& permission) const {
  return AnswerTo(permission) == PermissionAnswer::Granted;
}

void Permissions::Ask(const std::string& permission, Callback<PermissionAnswer> done) {
  // The answer is looked up when the callback runs, so a Decide between Ask and then still counts.
  Application::Current().Post([permission, done] { done(Current().AnswerTo(permission)); });
}

void Permissions::Decide(const std::string& permission, PermissionAnswer answer) {
  m_Answers[permission] = answer;
}

}  // namespace engine

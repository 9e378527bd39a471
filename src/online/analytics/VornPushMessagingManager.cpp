/*
 * Connects the push platform to analytics, but only after its dependency check has succeeded. From
 * then on, tokens go to Uninstall, and messages count only if their notification opened the
 * program.
 */
#include "online/analytics/VornPushMessagingManager.h"

#include "engine/reflect/Describe.h"
#include "online/analytics/PushPlatform.h"
#include "online/analytics/VornGameAnalytics.h"

namespace online {

REGISTER_CLASS(VornPushMessagingManager, "Zarn.Vorn.Analytic.VornPushMessagingManager");

void VornPushMessagingManager::OnStart() {
  PushPlatform::Current().CheckDependencies({this, &VornPushMessagingManager::OnChecked});
}

void VornPushMessagingManager::OnChecked(bool isAvailable) {
  // The fallback platform answers false, so builds without the SDK subscribe to nothing.
  if (!isAvailable) return;
  PushPlatform& platform = PushPlatform::Current();
  platform.CollectCrashReports();
  // Subscribed only here, after the check, so OnStart itself adds no handlers.
  platform.TokenReceived.Add(this, &VornPushMessagingManager::OnTokenReceived);
  platform.MessageReceived.Add(this, &VornPushMessagingManager::OnMessageReceived);
}

void VornPushMessagingManager::OnTokenReceived(const std::string& token) {
  VornGameAnalytics::Uninstall(token);
}

void VornPushMessagingManager::OnMessageReceived(bool hasOpenedProgram) {
  if (hasOpenedProgram) VornGameAnalytics::OpenedFromPushNotification();
}

}  // namespace online

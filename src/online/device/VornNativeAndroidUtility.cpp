#include "online/device/VornNativeAndroidUtility.h"

#include <utility>

#include "engine/device/Permissions.h"
#include "engine/device/Window.h"

namespace online {
namespace {

void Ask(const char* permission, engine::Callback<bool> callback) {
  // The screen is kept awake, because the player may take a while to answer the system's prompt.
  engine::Window::Current().SetSleepTimeout(-1);
  if (engine::Permissions::Current().IsGranted(permission)) {
    callback(true);
    return;
  }
  engine::Permissions::Current().Ask(
      permission, [callback = std::move(callback)](engine::PermissionAnswer answer) {
        callback(answer == engine::PermissionAnswer::Granted);
      });
}

}  // namespace

bool VornNativeAndroidUtility::IsAndroidRecordAudioPermission() {
  return engine::Permissions::Current().IsGranted(RECORD_AUDIO_PERMISSION);
}

void VornNativeAndroidUtility::AskForAndroidRecordAudioPermission(engine::Callback<bool> callback) {
  Ask(RECORD_AUDIO_PERMISSION, std::move(callback));
}

bool VornNativeAndroidUtility::IsAndroidWriteExternalStoragePermission() {
  return engine::Permissions::Current().IsGranted(WRITE_EXTERNAL_STORAGE_PERMISSION);
}

void VornNativeAndroidUtility::AskForAndroidWriteExternalStoragePermission(
    engine::Callback<bool> callback) {
  Ask(WRITE_EXTERNAL_STORAGE_PERMISSION, std::move(callback));
}

}  // namespace online

#pragma once

#include "engine/core/Callback.h"

namespace online {

// Requests Android permissions. The callback gets true at once if the permission is granted
// already. "Deny" and "never ask again" both give false.
class VornNativeAndroidUtility {
 public:
  static constexpr const char* RECORD_AUDIO_PERMISSION = "android.permission.RECORD_AUDIO";
  static constexpr const char* WRITE_EXTERNAL_STORAGE_PERMISSION =
      "android.permission.WRITE_EXTERNAL_STORAGE";

  static bool IsAndroidRecordAudioPermission();
  static void AskForAndroidRecordAudioPermission(engine::Callback<bool> callback);
  static bool IsAndroidWriteExternalStoragePermission();
  static void AskForAndroidWriteExternalStoragePermission(engine::Callback<bool> callback);
};

}  // namespace online

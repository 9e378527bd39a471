#pragma once

#include "engine/core/Callback.h"

namespace online {

// Asks the player for what the phone keeps back. The answer is true where it was given already; a
// later "no" and a "never" are the same.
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

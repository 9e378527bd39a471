#pragma once

#include <cstdint>
#include <string>

namespace online {

// The progress of a patch, for the screens that show it. Create a new one for each operation.
struct ZarnPatcherDownload {
  bool error = false;  // the files could not be compared with the patch host's
  std::string errorMsg;
  int32_t errorCount = 0;  // files that could not be downloaded
  bool Downloading = false;
  std::string DownloadVersion;
  std::string DownloadMesssage;
  float DownloadedPercent = 0;  // from 0 to 1
  double DownloadedAmount = 0;  // bytes that are to be downloaded
  double DownloadedByte = 0;
};

}  // namespace online

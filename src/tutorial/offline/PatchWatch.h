#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"

namespace online {
struct ZarnPatcherDownload;
}

// Downloads a patch during an offline game. Errors are logged and never interrupt the game. Both
// routines call back in every frame of the download.
namespace tutorial {

using ShowDownload = engine::Callback<const online::ZarnPatcherDownload&>;

// Follows a download that is already running. If it fails, this determines what is still missing.
// It never starts a download.
engine::Routine WatchPatch(ShowDownload show);

// Follows the running download or starts one. After an error it tries again, with longer and longer
// pauses, until the content is up to date.
engine::Routine DownloadPatch(ShowDownload show);

}  // namespace tutorial

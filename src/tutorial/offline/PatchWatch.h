#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"

namespace online {
struct ZarnPatcherDownload;
}

// A patch that is downloaded behind an offline game. Failures are logged and never interrupt it.
// Both routines call back every frame while files are on their way.
namespace tutorial {

using ShowDownload = engine::Callback<const online::ZarnPatcherDownload&>;

// Follows a download that is running already, and finds out what is still missing when it fails.
// It never starts one.
engine::Routine WatchPatch(ShowDownload show);

// Takes over the running download or starts one, and tries again with growing pauses until the
// content is up to date.
engine::Routine DownloadPatch(ShowDownload show);

}  // namespace tutorial

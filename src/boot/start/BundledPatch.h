#pragma once

#include <string>

#include "engine/core/Routine.h"

namespace boot {

// A build may include an archive of the patches that existed at the time. This unpacks it into the
// persistent folder, so that the first start has less to download. It does nothing if a patch
// manifest exists already, unless an earlier unpacking was interrupted.
engine::Routine UnpackBundledPatch(std::string manifest);

}  // namespace boot

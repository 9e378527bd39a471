#pragma once

#include <string>

#include "engine/core/Routine.h"

namespace boot {

// The program may bring an archive with what patches had brought when it was built. Unpacks it into
// the persistent folder, so that the first start has less to download. Does nothing where there is
// a manifest of patches already, unless an earlier unpacking has been interrupted.
engine::Routine UnpackBundledPatch(std::string manifest);

}  // namespace boot

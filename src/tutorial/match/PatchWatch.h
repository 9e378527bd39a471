#pragma once

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

namespace ui {
class VornLayerDownload;
}

namespace tutorial {

// Shows a patch that is being downloaded behind the tutorial, and finds out what is still missing
// when the download fails. It never starts one: the patch screen does that after the tutorial.
engine::Routine WatchPatch(engine::Ref<ui::VornLayerDownload> screen);

}  // namespace tutorial

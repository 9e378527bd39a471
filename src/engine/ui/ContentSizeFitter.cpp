/*
 * Registers the fitter's class; its behaviour is inline in the header.
 */
#include "engine/ui/ContentSizeFitter.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(ContentSizeFitter, "Engine.ContentSizeFitter");

}  // namespace engine

/*
 * Registers the class by name; painter and touch search apply its values.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(CanvasGroup, "Engine.CanvasGroup");

}  // namespace engine

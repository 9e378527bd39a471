/*
 * Writes the object's position to one global shader value on each update, so among several such
 * objects the last to update counts.
 */
#include "presentation/actors/uv/ShaderPosition.h"

#include "engine/core/Object.h"
#include "engine/graphics/GlobalShaderValues.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(ShaderPosition, "Zarn.Vorn.Actor.ShaderPosition");

void ShaderPosition::OnUpdate() {
  engine::SetGlobalShaderVector("_Position", engine::Vector4(GetObject().Position(), 0));
}

}  // namespace presentation

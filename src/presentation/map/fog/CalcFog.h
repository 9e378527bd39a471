#pragma once

#include "presentation/map/fog/FogField.h"

namespace presentation {

// Marks the cells within a radius in metres.
void SimpleCalcFog(FogField& field, const engine::Vector3& pos, float radius);
// Marks the cells within a radius, counted in cells, that no blocking cell hides. A blocking cell
// itself can be seen.
void AdvanceCalcFog(FogField& field, const engine::Vector3& pos, float radius);

}  // namespace presentation

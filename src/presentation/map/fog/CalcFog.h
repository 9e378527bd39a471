#pragma once

#include "presentation/map/fog/FogField.h"

namespace presentation {

// Marks the cells within a radius in metres.
void SimpleCalcFog(FogField& field, const engine::Vector3& pos, float radius);
// Marks the visible cells within a radius, which is given in cells. Cells behind a blocking cell
// are not visible, but the blocking cell itself is.
void AdvanceCalcFog(FogField& field, const engine::Vector3& pos, float radius);

}  // namespace presentation

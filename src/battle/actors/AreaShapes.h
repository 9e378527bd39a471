#pragma once

#include "engine/math/Vector3.h"

// Whether a point lies in the shape of a skill's area. Edges count as inside unless said otherwise.
namespace battle {

// Seen from above: a rectangle that runs from the start along a direction of length 1.
bool IsObjectInRect(engine::Vector3 targetPosition, engine::Vector3 direction,
                    engine::Vector3 startPosition, float width, float height);
// From startRange to endRange, or to range where endRange is not the greater. The angle is the
// whole opening in degrees, and its sides are outside.
bool IsObjectInCone(engine::Vector3 targetPosition, engine::Vector3 direction,
                    engine::Vector3 startPosition, float range, float angle, float startRange,
                    float endRange);
bool PointInTriangle(engine::Vector2 a, engine::Vector2 b, engine::Vector2 c, engine::Vector2 p);
// The corners follow each other round the rectangle.
bool PointInRectangle(engine::Vector2 x, engine::Vector2 y, engine::Vector2 z, engine::Vector2 w,
                      engine::Vector2 p);

}  // namespace battle

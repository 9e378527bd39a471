#pragma once

#include "engine/math/Vector3.h"

// Tests whether a point lies in the area of a skill. Points on the edge count as inside unless
// stated otherwise.
namespace battle {

// Seen from above: a rectangle that runs from the start along a direction of length 1.
bool IsObjectInRect(engine::Vector3 targetPosition, engine::Vector3 direction,
                    engine::Vector3 startPosition, float width, float height);
// The cone reaches from startRange to endRange, or to range if endRange is not greater than
// startRange. The angle is the whole opening in degrees. Points on its sides are outside.
bool IsObjectInCone(engine::Vector3 targetPosition, engine::Vector3 direction,
                    engine::Vector3 startPosition, float range, float angle, float startRange,
                    float endRange);
bool PointInTriangle(engine::Vector2 a, engine::Vector2 b, engine::Vector2 c, engine::Vector2 p);
// The corners must be given in order around the rectangle.
bool PointInRectangle(engine::Vector2 x, engine::Vector2 y, engine::Vector2 z, engine::Vector2 w,
                      engine::Vector2 p);

}  // namespace battle

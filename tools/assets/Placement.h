#pragma once

#include <pugixml.hpp>

namespace tools {

// Moves an object below another element, which may be in another file. Its position, rotation and
// scale in the world stay the same. If a rotated parent has unequal scales, that is only possible
// approximately.
void MoveBelow(pugi::xml_node object, pugi::xml_node parent);
// Returns one coordinate of the object's position in the world. Axis 0 is x, 1 is y and 2 is z.
float WorldPosition(pugi::xml_node object, int axis);

}  // namespace tools

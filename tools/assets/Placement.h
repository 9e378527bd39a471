#pragma once

#include <pugixml.hpp>

namespace tools {

// Puts an object below another element of the same file or another one. Where it stands in the
// world does not change; unequal scales of turned parents cannot be kept exactly.
void MoveBelow(pugi::xml_node object, pugi::xml_node parent);
// Where an object stands in the world: one coordinate, "x", "y" or "z" being 0 to 2.
float WorldPosition(pugi::xml_node object, int axis);

}  // namespace tools

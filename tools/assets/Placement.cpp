/*
 * Computes where an object stands in the world from the nested position, rotation and scale
 * attributes, and uses this to move it to another parent without a visible change. WorldPlacement
 * goes up to the outermost object and combines the placements on the way back down. MoveBelow
 * reverses that calculation for the new parent.
 */
#include "Placement.h"

#include <string>
#include <string_view>

#include "engine/math/Quaternion.h"
#include "engine/math/Vector3.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace tools {
namespace {

using engine::Quaternion;
using engine::Vector3;

struct Placement {
  Vector3 Position;
  Quaternion Rotation = Quaternion::Identity;
  Vector3 Scale = Vector3::One;
};

// A single number counts for all three coordinates.
Vector3 ReadVector(const pugi::xml_attribute& attribute, Vector3 otherwise) {
  if (!attribute) return otherwise;
  const auto words = engine::Split(attribute.value(), ",");
  const auto number = [&](std::size_t i) {
    // "2" gives (2, 2, 2), and text that is not a number counts as 0.
    return engine::TryParseFloat(engine::Trim(words[words.size() == 3 ? i : 0])).value_or(0);
  };
  return {number(0), number(1), number(2)};
}

Vector3 Multiply(Vector3 a, Vector3 b) {
  return {a.x * b.x, a.y * b.y, a.z * b.z};
}

Placement WorldPlacement(pugi::xml_node node) {
  // The recursion ends at the first ancestor that is not an object, which counts as the world's
  // origin.
  if (!node || std::string_view(node.name()) != "object") return {};
  const Placement parent = WorldPlacement(node.parent());
  const Vector3 position = ReadVector(node.attribute("position"), Vector3::Zero);
  // Scale applies first, then rotation, then the shift: below an unrotated parent at x = 10 with
  // scale 2, a child at x = 1 is at 12.
  return {parent.Position + parent.Rotation * Multiply(parent.Scale, position),
          parent.Rotation * Quaternion::Euler(ReadVector(node.attribute("rotation"), {})),
          Multiply(parent.Scale, ReadVector(node.attribute("scale"), Vector3::One))};
}

void Write(pugi::xml_node object, const char* name, Vector3 value, Vector3 usual) {
  object.remove_attribute(name);
  // A usual value needs no attribute, because ReadVector assumes it when there is none.
  if (ApproximatelyEqual(value, usual)) return;
  object.append_attribute(name) =
      engine::Format("{0:0.####},{1:0.####},{2:0.####}", value.x, value.y, value.z).c_str();
}

}  // namespace

float WorldPosition(pugi::xml_node object, int axis) {
  const Vector3 position = WorldPlacement(object).Position;
  return axis == 0 ? position.x : axis == 1 ? position.y : position.z;
}

void MoveBelow(pugi::xml_node object, pugi::xml_node parent) {
  const Placement world = WorldPlacement(object);
  const Placement above = WorldPlacement(parent);
  const Quaternion back = above.Rotation.Inverse();
  const auto divide = [&](Vector3 value) {
    return Vector3(value.x / above.Scale.x, value.y / above.Scale.y, value.z / above.Scale.z);
  };
  pugi::xml_node moved = parent.append_copy(object);
  // Removing the node destroys it, so the copy has to come first. The caller's handle is invalid
  // from here on.
  object.parent().remove_child(object);
  Write(moved, "position", divide(back * (world.Position - above.Position)), Vector3::Zero);
  Write(moved, "rotation", (back * world.Rotation).EulerAngles(), Vector3::Zero);
  Write(moved, "scale", divide(world.Scale), Vector3::One);
}

}  // namespace tools

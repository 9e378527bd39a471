/*
 * Builds the default parts of widgets and holds small helpers for bars, graphics and the back key.
 * Labels, ticks and arrows each get a child object from AddPart, while AddShape puts its image on
 * an existing object.
 */
#include "engine/ui/WidgetParts.h"

#include <cmath>

#include "engine/input/Input.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Polyline.h"
#include "engine/ui/RectTransform.h"

namespace engine {

RectTransform& AddPart(Object& parent, std::string name) {
  const Ref<Object> object = Object::Create(std::move(name), &parent);
  object->SetLayer(parent.Layer());
  return RectOf(*object);
}

Image& AddShape(Object& object, std::string shape) {
  Image& image = *object.AddComponent<Image>();
  image.Shape = std::move(shape);
  return image;
}

Label& AddLabel(Object& parent, std::string name, std::string text) {
  Label& label = *AddPart(parent, std::move(name)).GetObject().AddComponent<Label>();
  label.Text = std::move(text);
  return label;
}

// Centres a square in the parent. The points are fractions of it with y upwards, and the line
// scales along: a size of 24 gives a thickness of 4.8.
static Polyline& AddDrawing(Object& parent, std::string name, float size,
                            std::vector<Vector2> points) {
  RectTransform& rect = AddPart(parent, std::move(name));
  rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  rect.SetSize({size, size});
  Polyline& line = *rect.GetObject().AddComponent<Polyline>();
  line.IsRelative = true;
  line.Points = std::move(points);
  line.Thickness = size * 0.2f;
  return line;
}

Polyline& AddTick(Object& parent, std::string name, float size) {
  return AddDrawing(parent, std::move(name), size, {{0.08f, 0.5f}, {0.38f, 0.18f}, {0.92f, 0.8f}});
}

Polyline& AddArrow(Object& parent, std::string name, float size) {
  return AddDrawing(parent, std::move(name), size, {{0.1f, 0.7f}, {0.5f, 0.3f}, {0.9f, 0.7f}});
}

float InWholePixels(const RectTransform& bar, float share, int axis) {
  const Vector2 size = bar.Size();
  const Matrix4& world = bar.GetObject().LocalToWorld();
  // The length of the matrix column is the scale along this axis, even if the bar is rotated.
  const float scale = Vector3(world.At(0, axis), world.At(1, axis), world.At(2, axis)).Length();
  // Bars that are small because they are far away or just opening grow by units instead.
  const float steps = std::round((axis == 0 ? size.x : size.y) * std::max(scale, 1.0f));
  // A width of 100 at scale 2 gives 200 steps, so a share of 0.333 becomes 67 / 200 = 0.335. Below
  // one step the share stays as it is, which also avoids a division by zero.
  return steps < 1 ? share : std::round(share * steps) / steps;
}

bool HasGraphic(const Object& object) {
  return bool(object.GetComponentInChildren<Graphic>(true));
}

// Uses up one key per call. If both went down, Escape is taken and Back is left for the next call.
bool TakeBackKey() {
  Input& input = Input::Current();
  for (Key key : {Key::Escape, Key::Back}) {
    if (!input.WentDown(key)) continue;
    input.UseUp(key);
    return true;
  }
  return false;
}

}  // namespace engine

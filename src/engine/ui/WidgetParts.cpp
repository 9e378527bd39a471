#include "engine/ui/WidgetParts.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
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

bool HasGraphic(const Object& object) {
  return bool(object.GetComponentInChildren<Graphic>(true));
}

}  // namespace engine

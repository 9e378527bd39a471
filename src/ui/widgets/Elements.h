#pragma once

#include <string_view>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace ui {

// Activates or deactivates an object, or the object of a component. Ignored if the template omits
// the element.
inline void SetShown(const engine::Ref<engine::Object>& object, bool isShown) {
  if (object) object->SetActive(isShown);
}

template <class Part>
void SetShown(const engine::Ref<Part>& part, bool isShown) {
  if (part) part->GetObject().SetActive(isShown);
}

void SetText(const engine::Ref<engine::Label>& label, std::string_view text);

// Hides the image if there is no sprite, because it would be a plain rectangle.
void ShowSprite(const engine::Ref<engine::Image>& image,
                const engine::Shared<engine::Sprite>& sprite);

// For bars whose horizontal scale is their value, from 0 to 1.
void SetBarRatio(const engine::Ref<engine::Object>& bar, float ratio);

// None if the index is out of range.
template <class Element>
Element ElementAt(const std::vector<Element>& list, int index) {
  return index >= 0 && index < int(list.size()) ? list[std::size_t(index)] : Element();
}

}  // namespace ui

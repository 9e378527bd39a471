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

// Switches an object, or a component's object, on or off. An element that a template leaves out is
// skipped.
inline void SetShown(const engine::Ref<engine::Object>& object, bool isShown) {
  if (object) object->SetActive(isShown);
}

template <class Part>
void SetShown(const engine::Ref<Part>& part, bool isShown) {
  if (part) part->GetObject().SetActive(isShown);
}

void SetText(const engine::Ref<engine::Label>& label, std::string_view text);

// An image without a picture is hidden, where it would otherwise be a plain rectangle.
void ShowSprite(const engine::Ref<engine::Image>& image,
                const engine::Shared<engine::Sprite>& sprite);

// For bars that show a ratio, 0..1, by their horizontal scale.
void SetBarRatio(const engine::Ref<engine::Object>& bar, float ratio);

// None for an index outside the list.
template <class Element>
Element ElementAt(const std::vector<Element>& list, int index) {
  return index >= 0 && index < int(list.size()) ? list[std::size_t(index)] : Element();
}

}  // namespace ui

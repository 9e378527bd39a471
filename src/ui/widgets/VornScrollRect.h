#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class RectTransform;
}

namespace ui {

// Prepares the scroll view on the same object for a list of items, and stores its rows.
class VornScrollRect : public engine::Component {
 public:
  using Item = engine::Ref<engine::RectTransform>;

  bool InitByUser = false;  // the owner must call Init
  FIELDS(InitByUser)

  void Init();
  void AddItem(Item rect) { items.push_back(rect); }
  void Remove(Item rect) { std::erase(items, rect); }
  void Clear() { items.clear(); }
  const std::vector<Item>& Items() const { return items; }

  void OnCreate() override;

 private:
  std::vector<Item> items;
};

}  // namespace ui

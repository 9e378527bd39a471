#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace ui {

// A few elements in a row, each with a key. The caller owns the elements.
class ContainerUI : public engine::Component {
 public:
  bool IsContainsKey(std::string_view key) const;
  // An earlier element with this key is no longer managed, and keeps its position.
  void AddItem(std::string_view key, engine::Ref<engine::Object> item, int order);
  // A negative order means the end.
  void UpdateOrder(std::string_view key, int order);
  // None if the key is unknown.
  engine::Ref<engine::Object> RemoveItem(std::string_view key);
  void RemoveAll(const std::function<void(engine::Ref<engine::Object>)>& callbackItem = nullptr);

  engine::Ref<engine::Object> m_ContainerRect;
  FIELDS(m_ContainerRect)

 private:
  struct Item {
    std::string Key;
    engine::Ref<engine::Object> Element;
  };
  std::vector<Item> m_ItemDict;
};

}  // namespace ui

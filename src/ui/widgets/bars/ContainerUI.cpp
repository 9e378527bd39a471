/*
 * Keeps objects under one parent, each with its own key. AddItem drops an earlier entry with the
 * same key, then attaches the object, resets its transform and orders it. Removing only forgets
 * the entry and leaves the object attached, so the caller decides what happens to it.
 */
#include "ui/widgets/bars/ContainerUI.h"

#include <algorithm>
#include <climits>

#include "engine/reflect/Describe.h"

namespace ui {

using engine::Object;
using engine::Ref;

REGISTER_CLASS(ContainerUI, "Zarn.Vorn.Common.UI.ContainerUI");

bool ContainerUI::IsContainsKey(std::string_view key) const {
  return std::ranges::find(m_ItemDict, key, &Item::Key) != m_ItemDict.end();
}

void ContainerUI::AddItem(std::string_view key, Ref<Object> item, int order) {
  RemoveItem(key);
  m_ItemDict.push_back({std::string(key), item});
  item->SetParent(m_ContainerRect, false);
  item->SetLocalPosition({});
  item->SetLocalRotation({});
  item->SetLocalScale(engine::Vector3::One);
  UpdateOrder(key, order);
}

void ContainerUI::UpdateOrder(std::string_view key, int order) {
  const auto item = std::ranges::find(m_ItemDict, key, &Item::Key);
  // A negative order asks for the last place.
  if (item != m_ItemDict.end()) item->Element->SetSiblingIndex(order < 0 ? INT_MAX : order);
}

Ref<Object> ContainerUI::RemoveItem(std::string_view key) {
  const auto item = std::ranges::find(m_ItemDict, key, &Item::Key);
  if (item == m_ItemDict.end()) return nullptr;
  const Ref<Object> element = item->Element;
  m_ItemDict.erase(item);
  return element;
}

void ContainerUI::RemoveAll(const std::function<void(Ref<Object>)>& callbackItem) {
  // Loops by index, because a callback that adds an item can reallocate the vector and invalidate
  // iterators.
  for (std::size_t i = 0; callbackItem && i < m_ItemDict.size(); ++i) {
    callbackItem(m_ItemDict[i].Element);
  }
  m_ItemDict.clear();
}

}  // namespace ui

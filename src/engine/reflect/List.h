#pragma once

#include <algorithm>
#include <deque>
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/NoneError.h"

namespace engine {

// A list that is used by reference, as in records. Assigning shares it, and Clone() copies it. A
// List can be none, which is not the same as empty. Using none throws. For lists that are not
// shared, use std::vector.
template <class T>
class List {
 public:
  using Element = T;
  // Elements need an address, which those of std::vector<bool> do not have.
  using Storage = std::conditional_t<std::is_same_v<T, bool>, std::deque<T>, std::vector<T>>;

  List() = default;  // none
  List(std::nullptr_t) {}
  List(std::initializer_list<T> elements) : m_Items(std::make_shared<Storage>(elements)) {}
  explicit List(Storage items) : m_Items(std::make_shared<Storage>(std::move(items))) {}
  static List New() {
    List list;
    list.m_Items = std::make_shared<Storage>();
    return list;
  }
  List Clone() const { return m_Items ? List(*m_Items) : List(); }

  explicit operator bool() const { return m_Items != nullptr; }
  Storage& Items() const {
    if (!m_Items) ThrowNone(typeid(List));
    return *m_Items;
  }
  int Count() const { return int(Items().size()); }
  bool IsEmpty() const { return Items().empty(); }
  // For code that treats none like an empty list.
  bool IsNoneOrEmpty() const { return !m_Items || m_Items->empty(); }
  decltype(auto) operator[](int index) const { return Items().at(std::size_t(index)); }
  void Add(T element) const { Items().push_back(std::move(element)); }
  void AddRange(const List& other) const {
    const Storage added = other.Items();
    Items().insert(Items().end(), added.begin(), added.end());
  }
  void Insert(int index, T element) const {
    if (index < 0 || index > Count()) throw std::out_of_range("List::Insert");
    Items().insert(Items().begin() + index, std::move(element));
  }
  void RemoveAt(int index) const {
    Items().at(std::size_t(index));
    Items().erase(Items().begin() + index);
  }
  // Removes the first element that is equal. False if there is none.
  bool Remove(const T& element) const {
    const int index = IndexOf(element);
    if (index >= 0) RemoveAt(index);
    return index >= 0;
  }
  void Clear() const { Items().clear(); }
  int IndexOf(const T& element) const {
    const auto found = std::find(Items().begin(), Items().end(), element);
    return found == Items().end() ? -1 : int(found - Items().begin());
  }
  bool Contains(const T& element) const { return IndexOf(element) >= 0; }

  auto begin() const { return Items().begin(); }
  auto end() const { return Items().end(); }

  // True for the same list, not for equal contents.
  friend bool operator==(const List& a, const List& b) { return a.m_Items == b.m_Items; }
  friend bool operator==(const List& a, std::nullptr_t) { return !a.m_Items; }

 private:
  std::shared_ptr<Storage> m_Items;
};

}  // namespace engine

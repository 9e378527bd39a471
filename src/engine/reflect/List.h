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

// A list held by reference, as records share them: assigning shares, Clone() copies, none differs
// from empty, using none throws. Code that nobody shares with uses std::vector.
template <class T>
class List {
 public:
  using Element = T;
  // Elements must have addresses, which std::vector<bool> denies them.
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
  // None counts as empty here, for the many places that accept both.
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
  // The first equal one; false if there was none.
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

  // The same list, not equal contents.
  friend bool operator==(const List& a, const List& b) { return a.m_Items == b.m_Items; }
  friend bool operator==(const List& a, std::nullptr_t) { return !a.m_Items; }

 private:
  std::shared_ptr<Storage> m_Items;
};

}  // namespace engine

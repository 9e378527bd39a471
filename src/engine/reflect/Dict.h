#pragma once

#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/NoneError.h"
#include "engine/reflect/OrderedMap.h"

namespace engine {

// A dictionary that is used by reference and keeps the order in which keys were added. Assigning
// shares it, and Clone() copies it. A Dict can be none, which is not the same as empty. Using none
// throws, and so does reading a missing key.
template <class K, class V>
class Dict {
 public:
  using Key = K;
  using Value = V;
  using Map = OrderedMap<K, V>;

  Dict() = default;  // none
  Dict(std::nullptr_t) {}
  Dict(std::initializer_list<std::pair<K, V>> entries) : m_Map(std::make_shared<Map>()) {
    for (const auto& [key, value] : entries) m_Map->Set(key, value);
  }
  static Dict New() {
    Dict dict;
    dict.m_Map = std::make_shared<Map>();
    return dict;
  }
  Dict Clone() const {
    Dict copy;
    if (m_Map) copy.m_Map = std::make_shared<Map>(*m_Map);
    return copy;
  }

  explicit operator bool() const { return m_Map != nullptr; }
  Map& Items() const {
    if (!m_Map) ThrowNone(typeid(Dict));
    return *m_Map;
  }
  int Count() const { return Items().Count(); }
  bool IsEmpty() const { return Count() == 0; }
  bool IsNoneOrEmpty() const { return !m_Map || m_Map->Count() == 0; }
  bool Contains(const K& key) const { return Items().Find(key) != nullptr; }
  // A null pointer if the key is missing.
  V* Find(const K& key) const { return Items().Find(key); }
  V& operator[](const K& key) const { return Items().At(key); }  // throws std::out_of_range
  // A new key is added at the end. An existing one keeps its position.
  void Set(const K& key, V value) const { Items().Set(key, std::move(value)); }
  // False if the key exists already; its value is then unchanged.
  bool Add(const K& key, V value) const { return Items().Add(key, std::move(value)); }
  bool Remove(const K& key) const { return Items().Remove(key); }
  void Clear() const { Items().Clear(); }

  // Pairs of key and value, in the order in which they were added.
  auto begin() const { return Items().begin(); }
  auto end() const { return Items().end(); }

  friend bool operator==(const Dict& a, const Dict& b) { return a.m_Map == b.m_Map; }
  friend bool operator==(const Dict& a, std::nullptr_t) { return !a.m_Map; }

 private:
  std::shared_ptr<Map> m_Map;
};

}  // namespace engine

/*
 * Keeps entries in a vector, in the order of adding, and a hash map from each key to its index
 * there. Lookups go through the hash map and iteration through the vector, so every change must
 * keep the two in step.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

// A hash map that keeps the order in which entries were added. Removing an entry changes the
// addresses of others.
template <class K, class V>
class OrderedMap {
 public:
  int Count() const { return int(m_Entries.size()); }
  // The pointer holds until an entry is added or removed, since the vector may then move its
  // entries.
  V* Find(const K& key) {
    const auto found = m_Places.find(key);
    return found == m_Places.end() ? nullptr : &m_Entries[found->second].second;
  }
  const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  V& At(const K& key) {
    V* value = Find(key);
    if (value == nullptr) throw std::out_of_range("the map has no such key");
    return *value;
  }
  bool Add(const K& key, V value) {
    // The size before adding is the index of the new entry.
    if (!m_Places.emplace(key, uint32_t(m_Entries.size())).second) return false;
    m_Entries.emplace_back(key, std::move(value));
    return true;
  }
  V& Set(const K& key, V value) {
    if (V* known = Find(key)) return *known = std::move(value);
    Add(key, std::move(value));
    return m_Entries.back().second;
  }
  bool Remove(const K& key) {
    const auto found = m_Places.find(key);
    if (found == m_Places.end()) return false;
    // Copied first, because erasing makes the iterator invalid.
    const uint32_t place = found->second;
    m_Places.erase(found);
    m_Entries.erase(m_Entries.begin() + place);
    // Later entries have moved down by one: after removing B from A, B, C, the index of C goes
    // from 2 to 1. The cost grows with the number of entries behind.
    for (uint32_t i = place; i < m_Entries.size(); ++i) m_Places[m_Entries[i].first] = i;
    return true;
  }
  void Clear() {
    m_Entries.clear();
    m_Places.clear();
  }

  // Values may be changed through these iterators, but keys must not be: m_Places would still hold
  // the old key.
  auto begin() { return m_Entries.begin(); }
  auto end() { return m_Entries.end(); }
  auto begin() const { return m_Entries.begin(); }
  auto end() const { return m_Entries.end(); }

 private:
  std::vector<std::pair<K, V>> m_Entries;
  std::unordered_map<K, uint32_t, std::hash<K>> m_Places;
};

}  // namespace engine

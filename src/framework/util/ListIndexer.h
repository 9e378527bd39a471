#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <unordered_map>
#include <utility>

#include "engine/reflect/List.h"

namespace framework {

// Indexes a list that it does not own by key. Change the list through the indexer or a copy of it,
// or refresh the indexer afterwards. A duplicate key throws.
template <class K, class V>
class ListIndexer {
 public:
  ListIndexer(engine::List<V> list, std::function<K(const V&)> createKey)
      : m_TargetList(std::move(list)), m_CreateKeySolution(std::move(createKey)) {
    RefreshIndexer();
  }

  bool ContainsKey(const K& key) const { return m_Indexer->contains(key); }
  V& operator[](const K& key) const { return m_TargetList[m_Indexer->at(key)]; }
  void Add(V item) {
    Index(m_CreateKeySolution(item), m_TargetList.Count());
    m_TargetList.Add(std::move(item));
  }
  void RefreshIndexer() {
    m_Indexer->clear();
    for (int i = 0; i < m_TargetList.Count(); ++i) Index(m_CreateKeySolution(m_TargetList[i]), i);
  }

 private:
  void Index(const K& key, int position) {
    if (!m_Indexer->emplace(key, position).second) {
      throw std::invalid_argument("the list has two items of one key");
    }
  }

  engine::List<V> m_TargetList;
  std::function<K(const V&)> m_CreateKeySolution;
  std::shared_ptr<std::unordered_map<K, int>> m_Indexer =
      std::make_shared<std::unordered_map<K, int>>();
};

}  // namespace framework

#pragma once

#include <utility>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Application.h"

namespace battle {

// An empty vector for use within one function call. Its memory is reused by later calls. A member
// list would not do: hits and skills nest, so an inner call would clear the list while the outer
// one still reads it.
template <class T>
class Scratch : public std::vector<T> {
 public:
  Scratch() : m_Pool(&engine::Local<Pool>()) {
    std::vector<std::vector<T>>& spare = m_Pool->Spare;
    if (spare.empty()) return;
    this->swap(spare.back());
    spare.pop_back();
  }
  template <class Range>
  explicit Scratch(const Range& elements) : Scratch() {
    this->assign(elements.begin(), elements.end());
  }
  Scratch(Scratch&& other)
      : std::vector<T>(std::move(other)), m_Pool(std::exchange(other.m_Pool, nullptr)) {}
  ~Scratch() {
    this->clear();
    if (Pool* pool = m_Pool.Get()) pool->Spare.push_back(std::move(*this));
  }

 private:
  struct Pool : engine::Tracked {
    std::vector<std::vector<T>> Spare;
  };

  Ref<Pool> m_Pool;
};

// The effects of an item, a department or a monster reward, converted to plain skill effects.
template <class Row>
Scratch<Shared<data::SkillEffect>> AsSkillEffects(const engine::List<Shared<Row>>& rows) {
  return Scratch<Shared<data::SkillEffect>>(rows);
}

}  // namespace battle

#pragma once

#include <vector>

#include "engine/core/Application.h"
#include "engine/core/Object.h"

namespace presentation {

// Base of a component T that keeps a pool of its own copies. Set Pool().Template first.
template <class T>
class Returnable : public engine::Component {
 public:
  struct State {
    std::vector<engine::Ref<T>> Free;
    engine::Ref<engine::Object> Template;
    engine::Ref<engine::Object> Parent;  // Returned copies wait below it.
  };
  static State& Pool() { return engine::Local<State>(); }

  static engine::Ref<T> Create() {
    return engine::Object::Copy(Pool().Template)->template GetComponent<T>();
  }
  static engine::Ref<T> Get() {
    auto& free = Pool().Free;
    std::erase(free, nullptr);
    if (free.empty()) return Create();
    const engine::Ref<T> last = free.back();
    free.pop_back();
    last->GetObject().SetActive(true);
    return last;
  }
  static void Return(engine::Ref<T> copy) {
    copy->GetObject().SetActive(false);
    copy->GetObject().SetParent(Pool().Parent);
    Pool().Free.push_back(copy);
  }
  static void Reserve(int count) {
    while (count-- > 0) Return(Create());
  }
};

}  // namespace presentation

#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace framework {

// Idle copies of one template, for the rows of a list or the markers of a map. Whoever takes a copy
// gives it back once. GetObject is the pool's own here: its place in the scene is Component's.
class VornObjectPool : public engine::Component {
 public:
  bool m_IsSelfInit = true;
  int32_t m_InitialPoolSize = 10;
  engine::Ref<engine::Object> m_Template;
  std::string m_PoolName;
  FIELDS(m_IsSelfInit, m_InitialPoolSize, m_Template, m_PoolName)

  void Init(engine::Ref<engine::Object> parent);
  void Init(int initialPoolSize, engine::Ref<engine::Object> original, std::string name,
            engine::Ref<engine::Object> parent);
  const std::string& Name() const { return m_PoolName; }

  // The copy that came back first, or a new one, active at the top level of the scene.
  engine::Ref<engine::Object> GetObject();
  // The same where it is, a new one beside the template; whatever the flag.
  engine::Ref<engine::Object> GetObject(bool isParent);
  template <class T>
  engine::Ref<T> GetObject() {
    return PartOf<T>(GetObject());
  }
  template <class T>
  engine::Ref<T> GetObject(bool isParent) {
    return PartOf<T>(GetObject(isParent));
  }
  // Takes a copy back below the pool's own object; with a flag, or many at once, where they are.
  void Pool(engine::Ref<engine::Object> object);
  void Pool(engine::Ref<engine::Object> object, bool isParent);
  void Pool(const std::vector<engine::Ref<engine::Object>>& objects);

  // Destroys idle copies.
  void Remove(engine::Ref<engine::Object> item);
  void Remove(const std::vector<engine::Ref<engine::Object>>& items);
  void ClearPool();
  // Forgets the idle copies and leaves them where they are.
  void ResetPool() { m_Pool.clear(); }

  void OnStart() override;

 private:
  template <class T>
  static engine::Ref<T> PartOf(const engine::Ref<engine::Object>& object) {
    return object ? object->GetComponent<T>() : nullptr;
  }
  // None where there is no idle copy.
  engine::Ref<engine::Object> TakeIdle();
  engine::Ref<engine::Object> CreateNewObject(engine::Ref<engine::Object> parent);

  std::deque<engine::Ref<engine::Object>> m_Pool;  // the oldest first
  int32_t m_Current = 0;                           // how many copies have ever been made
};

}  // namespace framework

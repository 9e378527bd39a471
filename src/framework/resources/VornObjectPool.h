#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace framework {

// A pool of copies of one template, such as list rows or map markers. Return each copy only once.
// GetObject hides the function of Component; call Component::GetObject for the pool's own object.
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

  // Activates the oldest idle copy, or a new one, and moves it to the root of the scene. It keeps
  // the scale and position of its template, whatever the scale of the canvas is.
  engine::Ref<engine::Object> GetObject();
  // Activates a copy without moving it; a new one is created beside the template. The flag is
  // ignored.
  engine::Ref<engine::Object> GetObject(bool isParent);
  template <class T>
  engine::Ref<T> GetObject() {
    return PartOf<T>(GetObject());
  }
  template <class T>
  engine::Ref<T> GetObject(bool isParent) {
    return PartOf<T>(GetObject(isParent));
  }
  // Returns a copy and moves it below the pool's object. The other overloads leave copies in place.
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
  // Returns none if there is no idle copy.
  engine::Ref<engine::Object> TakeIdle();
  engine::Ref<engine::Object> CreateNewObject(engine::Ref<engine::Object> parent);

  std::deque<engine::Ref<engine::Object>> m_Pool;  // the oldest first
  int32_t m_Current = 0;                           // how many copies have ever been made
};

}  // namespace framework

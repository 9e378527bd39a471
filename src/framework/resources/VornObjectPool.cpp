/*
 * Keeps idle copies of one template in a queue and hands them out for reuse. Init fills the queue,
 * GetObject takes from its front or makes a new copy if it is empty, and Pool deactivates a copy
 * and puts it at the back. A copy that has been handed out is not tracked, so ClearPool does not
 * reach it.
 */
#include "framework/resources/VornObjectPool.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"

namespace framework {

using engine::Object;
using engine::Ref;

REGISTER_CLASS(VornObjectPool, "Zarn.Vorn.Resource.VornObjectPool");

void VornObjectPool::OnStart() {
  if (m_IsSelfInit) Init(&Component::GetObject());
}

void VornObjectPool::Init(Ref<Object> parent) {
  // Adds to what is already in the queue, so a second call makes as many copies again.
  for (int i = 0; i < m_InitialPoolSize; ++i) {
    const Ref<Object> copy = CreateNewObject(nullptr);
    if (!copy) continue;
    if (parent) copy->SetParent(parent, false);
    m_Pool.push_back(copy);
  }
}

void VornObjectPool::Init(int initialPoolSize, Ref<Object> original, std::string name,
                          Ref<Object> parent) {
  m_InitialPoolSize = initialPoolSize;
  m_Template = original;
  m_PoolName = std::move(name);
  Init(parent);
}

Ref<Object> VornObjectPool::CreateNewObject(Ref<Object> parent) {
  if (!m_Template) {
    engine::LogError("Cannot create new object.");
    return nullptr;
  }
  const Ref<Object> copy = Object::Copy(m_Template, parent);
  // Copies of a template named Row are called Row 0, Row 1 and so on. Numbers are not reused after
  // a copy is destroyed.
  copy->SetName(m_Template->Name() + " " + std::to_string(m_Current++));
  copy->SetActive(false);
  return copy;
}

Ref<Object> VornObjectPool::TakeIdle() {
  while (!m_Pool.empty()) {
    const Ref<Object> first = m_Pool.front();
    m_Pool.pop_front();
    // Copies that were destroyed while idle are dropped here, and the search goes on.
    if (first && !first->IsDestroyed()) return first;
  }
  return nullptr;
}

Ref<Object> VornObjectPool::GetObject() {
  Ref<Object> copy = TakeIdle();
  if (!copy) copy = CreateNewObject(nullptr);
  if (!copy) return nullptr;
  copy->SetParent(nullptr, false);
  copy->SetActive(true);
  return copy;
}

Ref<Object> VornObjectPool::GetObject(bool /*isParent*/) {
  Ref<Object> copy = TakeIdle();
  if (!copy) copy = CreateNewObject(m_Template ? m_Template->Parent() : nullptr);
  if (copy) copy->SetActive(true);
  return copy;
}

void VornObjectPool::Pool(Ref<Object> object) {
  object->SetParent(&Component::GetObject(), false);
  Pool(object, true);
}

void VornObjectPool::Pool(Ref<Object> object, bool /*isParent*/) {
  object->SetActive(false);
  m_Pool.push_back(object);
}

void VornObjectPool::Pool(const std::vector<Ref<Object>>& objects) {
  for (const Ref<Object>& object : objects) Pool(object, true);
}

void VornObjectPool::Remove(Ref<Object> item) {
  const auto found = std::find(m_Pool.begin(), m_Pool.end(), item);
  if (found != m_Pool.end()) m_Pool.erase(found);
  if (item) item->Destroy();
}

void VornObjectPool::Remove(const std::vector<Ref<Object>>& items) {
  for (const Ref<Object>& item : items) Remove(item);
}

void VornObjectPool::ClearPool() {
  // The queue is emptied before the first Destroy, so code that runs during it finds no copy that
  // is about to go.
  for (const Ref<Object>& copy : std::exchange(m_Pool, {})) {
    if (copy) copy->Destroy();
  }
}

}  // namespace framework

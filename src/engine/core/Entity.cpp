#include "engine/core/Entity.h"

#include "engine/core/Object.h"

namespace engine {
namespace {

// A component keeps its object's memory, because a function that is still running inside it may use
// the object.
void Free(Entity* entity) {
  const Component* component = dynamic_cast<Component*>(entity);
  Object* object = component != nullptr ? &component->GetObject() : nullptr;
  delete entity;
  if (object != nullptr) object->Unpin();
}

}  // namespace

void Entity::Unpin() {
  if (--m_Pins == 0 && m_Discarded) Free(this);
}

void Entity::Discard() {
  Vanish();
  m_Discarded = true;
  if (m_Pins == 0) Free(this);
}

}  // namespace engine

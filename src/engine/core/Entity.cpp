#include "engine/core/Entity.h"

namespace engine {

void Entity::Unpin() {
  if (--m_Pins == 0 && m_Discarded) delete this;
}

void Entity::Discard() {
  Vanish();
  m_Discarded = true;
  if (m_Pins == 0) delete this;
}

}  // namespace engine

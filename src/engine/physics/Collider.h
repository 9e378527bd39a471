#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Transform.h"
#include "engine/physics/Shape.h"
#include "engine/reflect/Fields.h"

namespace engine {

// The body of an object, for queries and triggers. A trigger tells the components beside it, and
// those beside the other collider, who enters, stays and leaves: in the fixed step, except that a
// collider that is switched off or destroyed leaves at once.
class Collider : public Component, private PlacementWatcher {
 public:
  bool IsTrigger() const { return m_IsTrigger; }
  void SetTrigger(bool isTrigger);
  // In the object's own axes, as are all sizes.
  const Vector3& Center() const { return m_Center; }
  void SetCenter(const Vector3& center);

  // Where it stands in the world now.
  virtual Shape GetShape() const = 0;
  Bounds GetBounds() const { return GetShape().GetBounds(); }

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(m_IsTrigger, m_Center)

 protected:
  void ShapeChanged();
  // How much the world stretches each of the object's axes, which it turns to the shape's.
  Vector3 PlaceAxes(Shape& shape) const;

 private:
  friend class ColliderGrid;
  friend class ColliderWorld;
  friend class Physics;

  struct Contact {
    Collider* Other = nullptr;
    // The youngest component beside this collider that knows of the other; 0: none does.
    uint64_t LastTold = 0;
  };
  Contact* FindContact(const Collider& other);
  void OnPlacementChanged() override { ShapeChanged(); }

  bool m_IsTrigger = false;
  Vector3 m_Center;

  // As the collider world last saw it.
  Shape m_Shape;
  Bounds m_Bounds;
  // Which of its lists it is in.
  bool m_IsActive = false;
  bool m_IsStale = false;
  bool m_HasMoved = false;
  bool m_HasNews = false;
  uint32_t m_Search = 0;
  std::vector<Contact> m_Contacts;
};

}  // namespace engine

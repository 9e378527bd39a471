#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Transform.h"
#include "engine/physics/Shape.h"
#include "engine/reflect/Fields.h"

namespace engine {

// The shape of an object for physics queries and triggers. When a trigger and another collider
// overlap, the components on both objects are informed: that they enter, stay and exit. This
// happens in the fixed step. A collider that is disabled or destroyed exits at once.
class Collider : public Component, private PlacementWatcher {
 public:
  bool IsTrigger() const { return m_IsTrigger; }
  void SetTrigger(bool isTrigger);
  // Positions and sizes are relative to the object.
  const Vector3& Center() const { return m_Center; }
  void SetCenter(const Vector3& center);

  // The present shape in the world.
  virtual Shape GetShape() const = 0;
  Bounds GetBounds() const { return GetShape().GetBounds(); }

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(m_IsTrigger, m_Center)

 protected:
  void ShapeChanged();
  // Sets the shape's axes to those of the object, and returns the object's scale along each of
  // them.
  Vector3 PlaceAxes(Shape& shape) const;

 private:
  friend class ColliderGrid;
  friend class ColliderWorld;
  friend class Physics;

  struct Contact {
    Collider* Other = nullptr;
    // Serial number of the last component on this object that was informed of the other collider; 0
    // for none.
    uint64_t LastTold = 0;
  };
  Contact* FindContact(const Collider& other);
  void OnPlacementChanged() override { ShapeChanged(); }

  bool m_IsTrigger = false;
  Vector3 m_Center;

  // The shape at the last update of the collider world.
  Shape m_Shape;
  Bounds m_Bounds;
  // Which lists of the collider world contain it.
  bool m_IsActive = false;
  bool m_IsStale = false;
  bool m_HasMoved = false;
  bool m_HasNews = false;
  uint32_t m_Search = 0;
  std::vector<Contact> m_Contacts;
};

}  // namespace engine

#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Fields.h"

namespace engine {

// A box that blocks the navigation mesh while the component is enabled. It stays where it was when
// it was enabled, even if its object moves.
class NavObstacle : public Component {
 public:
  const Vector3& Center() const { return m_Center; }
  const Vector3& Size() const { return m_Size; }
  void SetBox(const Vector3& center, const Vector3& size);

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(m_Center, m_Size)

 private:
  Vector3 m_Center;
  Vector3 m_Size = Vector3::One;
};

}  // namespace engine

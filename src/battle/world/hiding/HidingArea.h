#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace battle {

class VornActorBase;

// A bush or the like, beside a trigger collider on the layer "HidingArea". Actors inside are
// hidden, but the own party sees the enemies who share the place with one of them.
class HidingArea : public engine::Component {
 public:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnDisable() override;

 private:
  struct Visitor {
    engine::Ref<VornActorBase> Actor;
    bool IsEnemy = false;
    bool IsAlly = false;  // monsters are neither
  };

  bool HasAlly() const;
  void SetEnemiesHiding(bool isHiding);

  std::vector<Visitor> m_Visitors;
};

}  // namespace battle

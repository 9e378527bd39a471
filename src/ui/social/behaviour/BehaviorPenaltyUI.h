#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace data {
struct BehaviorPenalty;
}
namespace engine {
class Label;
}

namespace ui {

// One kind of behaviour and its effect on the behaviour rating.
class BehaviorPenaltyUI : public engine::Component {
 public:
  void Init(const data::BehaviorPenalty& penalty);

  FIELDS(m_Description, m_PointChange)

 private:
  engine::Ref<engine::Label> m_Description;
  engine::Ref<engine::Label> m_PointChange;
};

}  // namespace ui

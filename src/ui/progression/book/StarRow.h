#pragma once

#include "engine/core/Component.h"
#include "ui/progression/book/Topic.h"

namespace engine {
class Sprite;
}

namespace ui {

class CellList;

namespace book {

// The stars of a topic, one for each step. Completed ones are bright.
class StarRow : public engine::Component {
 public:
  void Show(const Topic& topic) const;

  FIELDS(m_StarPool, m_StarSprites)

 private:
  engine::Ref<CellList> m_StarPool;
  std::vector<engine::Shared<engine::Sprite>> m_StarSprites;  // not reached, reached
};

}  // namespace book
}  // namespace ui

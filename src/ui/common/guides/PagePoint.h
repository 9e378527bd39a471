#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace framework {
class VornObjectPool;
}

namespace ui {

// A row of dots, one for each page. The dot of the present page is highlighted.
class PagePoint : public engine::Component {
 public:
  // Call it before adding the first dot. Repeated calls do nothing.
  void Init();
  void AddPoint();
  // An index outside the dots is ignored.
  void SelectPoint(int index);
  void RemovePoint();
  void ClearPoint();

  FIELDS(m_ParentPoint, m_Point, m_PointSprites)

 private:
  void ShowPoint(engine::Image& point, bool isCurrent) const;

  engine::Ref<engine::Object> m_ParentPoint;
  engine::Ref<engine::Image> m_Point;  // template of a dot
  std::vector<engine::Shared<engine::Sprite>>
      m_PointSprites;  // for another page, and for the present page
  std::vector<engine::Ref<engine::Image>> m_PointList;
  engine::Ref<framework::VornObjectPool> m_VornObjectPool;
};

}  // namespace ui

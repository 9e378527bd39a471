/*
 * Draws a row of dots from a pool, where the place in the list is the page number, and marks one
 * page by giving the dots one of two sprites.
 */
#include "ui/common/guides/PagePoint.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "framework/resources/VornObjectPool.h"

namespace ui {

REGISTER_CLASS(PagePoint, "Zarn.Vorn.Layer.PopupBanner.PagePoint");

void PagePoint::Init() {
  if (m_VornObjectPool) return;
  m_VornObjectPool = GetObject().AddComponent<framework::VornObjectPool>();
  m_VornObjectPool->m_IsSelfInit = false;
  m_VornObjectPool->Init(1, &m_Point->GetObject(), "PagePoint", &GetObject());
}

void PagePoint::AddPoint() {
  const auto point = m_VornObjectPool->GetObject<engine::Image>();
  point->GetObject().SetParent(m_ParentPoint, false);
  // A dot from the pool may still have the sprite of a present page.
  ShowPoint(*point, false);
  m_PointList.push_back(point);
}

void PagePoint::SelectPoint(int index) {
  if (index < 0 || index >= int(m_PointList.size())) return;
  // Redraws the whole row, so the earlier mark need not be known: with three dots and index 1,
  // they get sprites 0, 1 and 0.
  for (int page = 0; const auto& point : m_PointList) ShowPoint(*point, page++ == index);
}

void PagePoint::RemovePoint() {
  if (m_PointList.empty()) return;
  m_VornObjectPool->Pool(&m_PointList.back()->GetObject());
  m_PointList.pop_back();
}

void PagePoint::ClearPoint() {
  while (!m_PointList.empty()) RemovePoint();
}

void PagePoint::ShowPoint(engine::Image& point, bool isCurrent) const {
  point.Sprite = m_PointSprites.at(isCurrent ? 1 : 0);
  point.SetNaturalSize();
}

}  // namespace ui

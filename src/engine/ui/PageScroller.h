#pragma once

#include <vector>

#include "engine/reflect/Binding.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/ScrollRect.h"

namespace engine {

// Makes the scroll view on the same object stop at whole pages, which are next to each other. Each
// page has the size of the visible area.
class PageScroller : public Component {
 public:
  float Seconds = 0.25f;      // for moving by one page
  BoundEvent<> OnSwipeBegin;  // the pages have started to move
  BoundEvent<int> OnPageChange;
  BoundEvent<int> OnSwipeEnd;  // the pages have stopped at this one

  void AddPage(Ref<Object> page);
  // Only removes the pages from the scroller, without destroying the objects.
  void RemoveAllPages();
  int PageCount() const;
  int Page() const { return m_Page; }
  void GoToPage(int page, bool isAnimated = true);
  void Next() { GoToPage(m_Page + 1); }
  void Previous() { GoToPage(m_Page - 1); }

  void OnCreate() override;
  void OnLateUpdate() override;
  void OnDisable() override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDrag(PointerEvent&) override {}
  void OnDragEnd(PointerEvent& event) override;

  FIELDS(Seconds, OnSwipeBegin, OnPageChange, OnSwipeEnd)
  OPERATIONS(&PageScroller::Next, &PageScroller::Previous)

 private:
  RectTransform& Content() const;
  float PlaceOf(int page) const;
  void Release();
  void PlacePages();

  Ref<ScrollRect> m_View;
  int m_Page = 0;
  bool m_IsMoving = false;
  float m_From = 0;
  float m_Time = 0;
  float m_Width = 0;
  int m_Finger = -1;  // finger that drags; -1: none
};

}  // namespace engine

#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Binding.h"
#include "engine/reflect/Fields.h"

namespace engine {
class RectTransform;
class ScrollRect;
class Toggle;
}  // namespace engine

namespace ui {

// Pages next to each other in a scroll view, with a tab for each. A swipe or a tab changes the
// page, and dragging up or down scrolls it. Add the component to the object of the scroll view.
class ChatCategorySwitcher : public engine::Component {
 public:
  engine::BoundEvent<> OnClick;  // a tap without dragging

  int32_t CurrentPage() const { return m_CurrentPage; }
  // Indexes outside the range mean the first or the last page.
  void LerpToPage(int32_t aPageIndex);
  void SetPage(int32_t aPageIndex);
  void NextScreen() { LerpToPage(m_CurrentPage + 1); }
  void PreviousScreen() { LerpToPage(m_CurrentPage - 1); }
  // Turns the page's tab on.
  void SetPageSelection(int32_t aPageIndex);
  void OnCategoryToggle(engine::Toggle& toggle);

  void OnStart() override;
  void OnUpdate() override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnDragBegin(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnDragEnd(engine::PointerEvent& event) override;

  FIELDS(CategoryContentSizeFitter, ScrollRect, OnClick, DecelerationRate, m_CategoryToggles,
         m_CurrentPage, m_StopLerping)
  using Self = ChatCategorySwitcher;
  OPERATIONS(&Self::LerpToPage, &Self::SetPage, &Self::NextScreen, &Self::PreviousScreen)

 private:
  int32_t GetNearestPage() const;
  // Sets the height of all other pages to 0, because they would make the scroll view longer.
  void FitCurrentPage();

  engine::Ref<engine::Object> CategoryContentSizeFitter;  // parent of the tabs
  engine::Ref<engine::ScrollRect> ScrollRect;
  float DecelerationRate = 10;
  std::vector<engine::Ref<engine::Toggle>> m_CategoryToggles;
  int32_t m_CurrentPage = 0;
  float m_StopLerping = 0.25F;  // squared distance at which the movement ends
  engine::Ref<engine::RectTransform> m_Container;
  std::vector<engine::Ref<engine::RectTransform>> m_PageRectTransforms;
  std::vector<engine::Vector2> m_PagePositions;  // position of the container for each page
  engine::Vector2 m_LerpTo;
  bool m_Lerp = false;
  bool m_Dragging = false;
};

}  // namespace ui

/*
 * Moves a container of pages so that the chosen one is in view, and keeps the tabs in step with
 * it. A tab, a call or the end of a sideways drag leads to LerpToPage(), which sets a target that
 * OnUpdate() approaches frame by frame. During a drag the tab follows the nearest page, but the
 * container is left to the finger. OnStart() must have recorded the page positions before any
 * movement can begin.
 */
#include "ui/social/chat/ChatCategorySwitcher.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Toggle.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::PointerEvent;
using engine::Vector2;

REGISTER_CLASS(ChatCategorySwitcher, "Zarn.Vorn.Chat.ChatCategorySwitcher");

void ChatCategorySwitcher::OnStart() {
  m_Container = ScrollRect->Content;
  // The positions of the pages are read below, so the layout has to be up to date first.
  engine::RebuildLayout(*m_Container);
  if (m_CategoryToggles.empty() && CategoryContentSizeFitter) {
    m_CategoryToggles = CategoryContentSizeFitter->GetComponentsInChildren<engine::Toggle>();
  }
  for (const auto& toggle : m_CategoryToggles) {
    toggle->OnChange.Add(this, [this, toggle](bool) { OnCategoryToggle(*toggle); });
  }
  for (engine::Object* page : m_Container->GetObject().Children()) {
    engine::RectTransform& rect = engine::RectOf(*page);
    m_PageRectTransforms.push_back(&rect);
    // Moving the container by the opposite of a page's position brings that page into view: a page
    // at x = 800 needs the container at -800.
    m_PagePositions.push_back(-rect.AnchoredPosition());
  }
  SetPageSelection(m_CurrentPage);
}

void ChatCategorySwitcher::LerpToPage(int32_t aPageIndex) {
  if (m_PagePositions.empty()) {  // not started yet
    // The page is only remembered here, and OnStart() selects its tab later.
    m_CurrentPage = aPageIndex;
    return;
  }
  m_CurrentPage = std::clamp(aPageIndex, 0, int32_t(m_PagePositions.size()) - 1);
  m_LerpTo = ElementAt(m_PagePositions, m_CurrentPage);
  m_Lerp = true;
  SetPageSelection(m_CurrentPage);
}

void ChatCategorySwitcher::SetPage(int32_t aPageIndex) {
  LerpToPage(aPageIndex);
  // Takes back the movement that LerpToPage() has just requested and jumps to its target. Before
  // the start there is no request, so the container, which is not set yet, is left alone.
  if (std::exchange(m_Lerp, false)) m_Container->SetAnchoredPosition(m_LerpTo);
}

void ChatCategorySwitcher::SetPageSelection(int32_t aPageIndex) {
  if (const auto toggle = ElementAt(m_CategoryToggles, aPageIndex)) toggle->SetOn(true);
}

void ChatCategorySwitcher::OnCategoryToggle(engine::Toggle& toggle) {
  // The tab that goes off reports a change too, and only the one that goes on matters.
  if (!toggle.IsOn()) return;
  const auto found = std::ranges::find(m_CategoryToggles, engine::Ref(&toggle));
  m_CurrentPage = int32_t(found - m_CategoryToggles.begin());
  FitCurrentPage();
  // In a drag the finger moves the container, and OnDragEnd() starts the movement to the page.
  if (!m_Dragging) LerpToPage(m_CurrentPage);
}

void ChatCategorySwitcher::FitCurrentPage() {
  const auto current = ElementAt(m_PageRectTransforms, m_CurrentPage);
  for (const auto& page : m_PageRectTransforms) {
    const auto fitter = page->GetObject().GetComponent<engine::ContentSizeFitter>();
    if (!fitter) continue;
    // The fitter of a hidden page is switched off, or it would undo the height of 0. The current
    // page gets its height back from the rebuild below.
    fitter->SetEnabled(page == current);
    page->SetHeight(0);
  }
  if (current) engine::RebuildLayout(*current);
}

int32_t ChatCategorySwitcher::GetNearestPage() const {
  if (m_PagePositions.empty()) return m_CurrentPage;
  const auto nearest = std::ranges::min_element(m_PagePositions, {}, [this](Vector2 place) {
    return (place - m_Container->AnchoredPosition()).LengthSquared();
  });
  return int32_t(nearest - m_PagePositions.begin());
}

void ChatCategorySwitcher::OnUpdate() {
  if (!m_Lerp) return;
  const Vector2 from = m_Container->AnchoredPosition();
  // At a rate of 10 and a frame of 0.02 s, each step covers a fifth of what is left: from 0
  // towards 100 it reaches 20, then 36. The cap at 1 keeps a long frame from overshooting.
  const Vector2 to =
      from + (m_LerpTo - from) * std::min(DecelerationRate * engine::Time::Delta(), 1.0F);
  // Only the horizontal distance counts, because the vertical position is set below.
  m_Lerp = std::pow(to.x - m_LerpTo.x, 2.0F) >= m_StopLerping;
  // With the default limit of 0.25, the movement ends when less than 0.5 is left, and the
  // container is put exactly on the target.
  m_Container->SetAnchoredPosition(m_Lerp ? to : m_LerpTo);
  if (!m_Lerp) ScrollRect->StopMovement();
  const auto page = ElementAt(m_PageRectTransforms, GetNearestPage());
  ScrollRect->SetVerticalPosition(page->Height() < m_Container->Height() ? 1 : 0);
}

void ChatCategorySwitcher::OnPointerDown(PointerEvent&) {
  m_Lerp = m_Dragging = false;
}

void ChatCategorySwitcher::OnPointerUp(PointerEvent&) {
  if (!std::exchange(m_Dragging, false)) OnClick();
}

void ChatCategorySwitcher::OnDragBegin(PointerEvent& event) {
  // If the drag began on a button, only its direction tells whether the player wants to scroll or
  // to change the page.
  const Vector2 way = event.Position - event.PressPosition;
  m_Lerp = false;
  // The drag keeps one axis until it ends. A way of (30, 10) changes the page, while equal
  // distances count as scrolling.
  ScrollRect->IsHorizontal = std::abs(way.x) > std::abs(way.y);
  ScrollRect->IsVertical = !ScrollRect->IsHorizontal;
  m_Dragging = true;
}

void ChatCategorySwitcher::OnDrag(PointerEvent&) {
  if (ScrollRect->IsHorizontal) SetPageSelection(GetNearestPage());
}

void ChatCategorySwitcher::OnDragEnd(PointerEvent&) {
  m_Dragging = false;
  if (ScrollRect->IsHorizontal) LerpToPage(GetNearestPage());
}

}  // namespace ui

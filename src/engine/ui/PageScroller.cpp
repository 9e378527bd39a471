/*
 * Moves the content of a ScrollRect so that it comes to rest at whole pages, where page n is at x
 * = -n times the page width. GoToPage and OnDragEnd choose m_Page and report it at once.
 * OnLateUpdate then moves the content there and reports the end of the swipe. m_IsMoving covers
 * both the drag and the movement after it. PlacePages runs every frame and keeps m_Width current,
 * which the other calculations rely on.
 */
#include "engine/ui/PageScroller.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/WidgetParts.h"

namespace engine {

REGISTER_CLASS(PageScroller, "Engine.PageScroller");

namespace {

// Units per second; a faster swipe changes the page even over a short distance.
constexpr float QuickSwipe = 300;

}  // namespace

void PageScroller::OnCreate() {
  m_View = GetObject().GetOrAddComponent<ScrollRect>();
  m_View->IsHorizontal = true;
  m_View->IsVertical = false;
  if (m_View->Content) return;
  const Ref<Object> content = GetObject().Find("Content");
  m_View->Content = content ? &RectOf(*content) : &AddPart(GetObject(), "Content");
}

RectTransform& PageScroller::Content() const {
  return *m_View->Content;
}

int PageScroller::PageCount() const {
  return m_View && m_View->Content ? int(Content().GetObject().ChildCount()) : 0;
}

void PageScroller::AddPage(Ref<Object> page) {
  page->SetParent(&Content().GetObject(), false);
  PlacePages();
}

void PageScroller::RemoveAllPages() {
  while (PageCount() > 0) Content().GetObject().Children().back()->SetParent(nullptr, false);
  m_Page = 0;
  // With the movement ended and page 0 set, PlacePages puts the content back to its start.
  m_IsMoving = false;
  PlacePages();
}

void PageScroller::GoToPage(int page, bool isAnimated) {
  page = Clamp(page, 0, std::max(PageCount() - 1, 0));
  // Comes first, because PlaceOf needs the current width.
  PlacePages();
  Release();
  if (isAnimated && m_From != PlaceOf(page)) {
    // A swipe that is already under way is not announced a second time.
    if (!std::exchange(m_IsMoving, true)) OnSwipeBegin();
  } else {
    m_IsMoving = false;
    Content().SetAnchoredPosition({PlaceOf(page), 0});
  }
  if (page == m_Page) return;
  m_Page = page;
  OnPageChange(page);
}

void PageScroller::OnDragBegin(PointerEvent& event) {
  // If the view does not want the drag, m_Finger stays unset and OnDragEnd ignores the event.
  if (!m_View->IsEnabled() || !m_View->Wants(event)) return;
  m_Finger = event.FingerId;
  if (!std::exchange(m_IsMoving, true)) OnSwipeBegin();
}

void PageScroller::OnDragEnd(PointerEvent& event) {
  if (event.FingerId != m_Finger) return;
  const float speed = m_View->SpeedAt(event.Time).x;
  m_View->StopMovement();
  const float place = m_Width > 0 ? -Content().AnchoredPosition().x / m_Width : 0;
  int page = int(std::round(place));
  // A swipe to the left has a negative speed and leads to the next page. On page 1 with width 500,
  // x = -600 rounds to page 1, but a speed of -400 makes it 2.
  if (page == m_Page && std::fabs(speed) > QuickSwipe) page += speed < 0 ? 1 : -1;
  Release();
  // One swipe changes the page by one at most, however far it went.
  page = Clamp(page, m_Page - 1, m_Page + 1);
  page = Clamp(page, 0, std::max(PageCount() - 1, 0));
  // Without a page change the content still glides back, because m_IsMoving stays set and Release
  // has restarted the time.
  if (page == m_Page) return;
  m_Page = page;
  OnPageChange(page);
}

void PageScroller::OnDisable() {
  if (m_Finger >= 0) Release();
}

void PageScroller::Release() {
  m_Finger = -1;
  // The movement starts where the content is now.
  m_From = Content().AnchoredPosition().x;
  m_Time = 0;
}

void PageScroller::OnLateUpdate() {
  PlacePages();
  if (!m_IsMoving || m_Finger >= 0) return;
  m_View->StopMovement();
  m_Time += Time::UnscaledDelta();
  const float share = Seconds > 0 ? Clamp01(m_Time / Seconds) : 1;
  // Fast at first and then slower: after half the time, three quarters of the way are done. The
  // goal is calculated anew each frame, so it follows a change of width.
  const float place = Lerp(m_From, PlaceOf(m_Page), 1 - (1 - share) * (1 - share));
  Content().SetAnchoredPosition({place, 0});
  if (share < 1) return;
  // Cleared before the event, so that a handler can start the next swipe with GoToPage.
  m_IsMoving = false;
  OnSwipeEnd(m_Page);
}

float PageScroller::PlaceOf(int page) const {
  return -float(page) * m_Width;
}

void PageScroller::PlacePages() {
  const RectTransform& opening = m_View->Viewport ? *m_View->Viewport : RectOf(m_View->GetObject());
  const std::vector<Object*>& pages = Content().GetObject().Children();
  m_Width = opening.Width();
  m_Page = Clamp(m_Page, 0, std::max(int(pages.size()) - 1, 0));
  RectTransform& content = Content();
  content.SetAnchors({0, 0}, {0, 1});
  content.SetPivot({0, 0.5f});
  // Without pages the content is still one page wide. Three pages of 400 make 1200, with their
  // centers at 200, 600 and 1000.
  content.SetSizeDelta({m_Width * float(std::max<std::size_t>(pages.size(), 1)), 0});
  for (std::size_t i = 0; i < pages.size(); ++i) {
    RectTransform& page = RectOf(*pages[i]);
    page.SetAnchors({0, 0}, {0, 1});
    page.SetPivot({0.5f, 0.5f});
    page.SetSizeDelta({m_Width, 0});
    page.SetAnchoredPosition({(float(i) + 0.5f) * m_Width, 0});
  }
  // At rest the content follows the page when the width changes. During a swipe its position is
  // left alone.
  if (!m_IsMoving) content.SetAnchoredPosition({PlaceOf(m_Page), 0});
}

}  // namespace engine

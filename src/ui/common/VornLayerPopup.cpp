/*
 * Shows either a short text or rows of news on one screen. Show starts a timed routine that fades
 * the text and finally hides the whole screen, unless the text is forced to stay. ShowNotification
 * takes its rows from a pool, and Destroy gives them back. The handle m_PopupTimer ties both
 * together: each stops the running routine before its own content is shown.
 */
#include "ui/common/VornLayerPopup.h"

#include "engine/animation/Animator.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "framework/resources/VornObjectPool.h"
#include "ui/common/PopupObject.h"

namespace ui {

REGISTER_CLASS(VornLayerPopup, "Zarn.Vorn.Layer.VornLayerPopup");

namespace {
// For appearing and staying together, and the same for disappearing.
constexpr double PhaseSeconds = 1.33;
}  // namespace

void VornLayerPopup::Show(const std::string& text, bool forcePopup) {
  DialogShow();
  // ShowNotification may have switched this object off.
  m_Popup->SetActive(true);
  m_PopupText->Text = text;
  // Comes after the text is set, because the width is measured from it.
  Place();
  // Otherwise the routine of the previous text would hide this one too early.
  m_PopupTimer.Stop();
  if (forcePopup) {
    m_PopupAnimatior->Play("FadeIn");
  } else {
    m_PopupTimer = StartRoutine(FadeInAndOut());
  }
}

void VornLayerPopup::SetLow(bool isLow) {
  // Kept for later texts too, since Show places each one by this flag.
  m_IsLow = isLow;
  Place();
}

void VornLayerPopup::ShowNotification(const std::string& text,
                                      const engine::Shared<engine::Sprite>& playerIcon,
                                      const engine::Shared<engine::Sprite>& targetIcon,
                                      const engine::Color& color) {
  const engine::Ref<PopupObject> row = m_NotificationPool->GetObject<PopupObject>();
  row->GetObject().SetParent(m_NotificationParent, false);
  // A row from the pool may have been used before, so it is moved to the end, behind the older
  // news.
  row->GetObject().SetAsLastSibling();
  row->DestroyCallback = {this, &VornLayerPopup::Destroy};
  row->SetContent(playerIcon, targetIcon, text);
  row->SetColor(color);
  // The end of the text would hide the news as well.
  m_PopupTimer.Stop();
  m_Popup->SetActive(false);
  DialogShow();
}

void VornLayerPopup::Destroy(engine::Ref<engine::Object> destroyObject) {
  m_NotificationPool->Pool(destroyObject);
}

void VornLayerPopup::Place() const {
  const engine::RectTransform& place = m_IsLow ? *m_LowPlace : *m_HighPlace;
  engine::RectTransform& toast = engine::RectOf(*m_Popup);
  toast.SetAnchors(place.AnchorMin(), place.AnchorMax());
  toast.SetPivot(place.Pivot());
  toast.SetAnchoredPosition(place.AnchoredPosition());
  // Only a wider text is limited: with a place of 600, a text of 900 gets the width 600, and one
  // of 400 gets -1, so no width is forced on it.
  const float widest = place.Size().x;
  m_PopupText->GetObject().GetComponent<engine::LayoutElement>()->PreferredWidth =
      m_PopupText->PreferredSize(0) > widest ? widest : -1;
}

engine::Routine VornLayerPopup::FadeInAndOut() {
  m_PopupAnimatior->Play("FadeIn");
  co_await engine::Seconds(PhaseSeconds);
  m_PopupAnimatior->Play("FadeOut");
  co_await engine::Seconds(PhaseSeconds);
  // Reached 2.66 seconds after the start, if no later call has stopped the routine.
  DialogHide();
}

}  // namespace ui

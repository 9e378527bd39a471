/*
 * Keeps the bar, its pointer, the percentage and the message of the start screen in step.
 * UpdateProgress works from the two public counters, so a caller sets them first.
 */
#include "boot/start/StartProgress.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"

namespace boot {

REGISTER_CLASS(StartProgress, "Zarn.Vorn.Controller.StartProgress");

void StartProgress::SetMessage(const std::string& message) {
  m_Message->Text = message;
}

void StartProgress::ShowWaiting(const std::string& message) {
  m_DownloadBar->SetActive(true);
  m_Message->Text = message;
  ShowFill(0);
  // This must follow ShowFill, which has just written a percentage.
  m_DownloadText->Text = "";
}

void StartProgress::UpdateProgress(const std::string& message) {
  if (ItemLoad < 1) {
    m_Message->Text = message;
    ShowFill(1);
    return;
  }
  m_Message->Text = engine::Format("{0}/{1} {2}", currentContentDownload, ItemLoad, message);
  // With 12 of 48 tables, the message begins with "12/48" and the bar is filled to 0.25, shown as
  // 25%.
  ShowFill(float(currentContentDownload) / float(ItemLoad));
}

void StartProgress::ShowFill(float ratio) {
  m_LoadingBar->SetFillAmount(ratio);
  m_DownloadText->Text = engine::Format("{0:N0}%", ratio * 100);
  const float width = m_LoadingBar->GetRectTransform().Width();
  engine::RectTransform& pointer = engine::RectOf(*m_Pointer);
  // On a bar 400 wide, a ratio of 0.25 puts the pointer at x = 100; its height stays unchanged.
  pointer.SetAnchoredPosition({ratio * width, pointer.AnchoredPosition().y});
}

}  // namespace boot

#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

class AnchorToFillAmount;

// The progress of a download. A template may omit the texts and the pointer.
class VornLayerDownload : public framework::ZarnBaseDialog {
 public:
  int32_t TotalAmount = 0;

  void SetCurrentPercent(float fraction);  // 0..1
  void SetCurrentAmount(int32_t amount);   // counts up to TotalAmount
  void SetText(const std::string& text);
  void SetDownLoadText(const std::string& text);  // replaces the percentage
  void SetIsShowing(bool isShowing);              // shows the bar with its texts, not the screen

  FIELDS(BASE(ZarnBaseDialog), m_DownloadText, m_DownloadPanel, m_Message, m_DownloadBar, m_Pointer,
         TotalAmount)

 private:
  engine::Ref<engine::Label> m_DownloadText;
  engine::Ref<engine::Object> m_DownloadPanel;
  engine::Ref<engine::Label> m_Message;
  engine::Ref<engine::Image> m_DownloadBar;
  engine::Ref<AnchorToFillAmount> m_Pointer;
};

}  // namespace ui

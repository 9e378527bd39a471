#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace boot {

// The progress bar of the title screen, with its line of text.
class StartProgress : public engine::Component {
 public:
  int32_t ItemLoad = 0;                // number of tables to download
  int32_t currentContentDownload = 0;  // number of tables that have arrived

  bool IsShown() const { return m_DownloadBar->IsActive(); }
  void SetShown(bool isShown) { m_DownloadBar->SetActive(isShown); }
  void SetMessage(const std::string& message);
  // Shows an empty bar, for work of unknown length.
  void ShowWaiting(const std::string& message);
  // Shows the count of tables; the bar is full when there are none to download.
  void UpdateProgress(const std::string& message);

  FIELDS(m_DownloadBar, m_LoadingBar, m_Pointer, m_DownloadText, m_Message)

 private:
  void ShowFill(float ratio);

  engine::Ref<engine::Object> m_DownloadBar;
  engine::Ref<engine::Image> m_LoadingBar;
  engine::Ref<engine::Object> m_Pointer;
  engine::Ref<engine::Label> m_DownloadText;
  engine::Ref<engine::Label> m_Message;
};

}  // namespace boot

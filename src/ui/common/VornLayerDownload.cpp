/*
 * Writes the progress of a download as a text and as the filled part of a bar. The progress comes
 * in either as a fraction or as an amount. For an amount, TotalAmount must be set first.
 */
#include "ui/common/VornLayerDownload.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/AnchorToFillAmount.h"

namespace ui {

REGISTER_CLASS(VornLayerDownload, "Zarn.Vorn.Layer.VornLayerDownload");

void VornLayerDownload::SetCurrentPercent(float fraction) {
  SetDownLoadText(engine::Format("{0:N2}%", fraction * 100));
  m_DownloadBar->SetFillAmount(fraction);
  if (m_Pointer) m_Pointer->SetFillAmount(fraction);
}

void VornLayerDownload::SetCurrentAmount(int32_t amount) {
  SetDownLoadText(engine::Format("{0} / {1}", amount, TotalAmount));
  // With a TotalAmount of 12, an amount of 3 fills 0.25 of the bar. The casts prevent an integer
  // division, and a total of 0 gives an empty bar instead of dividing by zero.
  m_DownloadBar->SetFillAmount(TotalAmount > 0 ? float(amount) / float(TotalAmount) : 0);
}

void VornLayerDownload::SetText(const std::string& text) {
  if (m_Message) m_Message->Text = text;
}

void VornLayerDownload::SetDownLoadText(const std::string& text) {
  if (m_DownloadText) m_DownloadText->Text = text;
}

void VornLayerDownload::SetIsShowing(bool isShowing) {
  m_DownloadPanel->SetActive(isShowing);
}

}  // namespace ui

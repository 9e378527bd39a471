/*
 * Tracks whether a finger is over the cancel area, swaps the picture to match and tells the
 * callback. The alpha variant hands its threshold to the image once, on creation.
 */
#include "ui/widgets/buttons/CancelWidget.h"

#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

using engine::Image;
using engine::Ref;
using engine::Shared;
using engine::Sprite;

REGISTER_CLASS(CancelWidget, "Zarn.Vorn.Widget.CancelWidget");
REGISTER_CLASS(AlphaCheckCancelWidget, "Zarn.Vorn.Widget.AlphaCheckCancelWidget");

void CancelWidget::SetCanceling(bool isCanceling) {
  // Set before the callback runs, so code that reads the flag from there sees the new state.
  IsCanceling = isCanceling;
  ShowPicture(isCanceling ? m_EnterCancelSprite : m_ExitCancelSprite);
  m_OnEnterCancelCallback(isCanceling);
}

void CancelWidget::ShowPicture(const Shared<Sprite>& sprite) {
  const Ref<Image> image = GetObject().GetComponent<Image>();
  // Without a sprite for this state, the previous picture stays.
  if (image && sprite) image->Sprite = sprite;
}

void AlphaCheckCancelWidget::OnCreate() {
  const Ref<Image> image = GetObject().GetComponent<Image>();
  if (image) image->AlphaThreshold = m_MinimunAlphaValue;
}

}  // namespace ui

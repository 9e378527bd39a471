/*
 * Shows an icon in a dialog and hides it after m_HidingTime.
 */
#include "ui/hud/notices/VornLayerAnnouncementMVP.h"

#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Shared;
using engine::Sprite;

REGISTER_CLASS(VornLayerAnnouncementMVP, "Zarn.Vorn.Layer.BattleGround.VornLayerAnnouncementMVP");

void VornLayerAnnouncementMVP::Play(const Shared<Sprite>& icon) {
  ShowSprite(m_Icon, icon);
  DialogShow();
  // Cancels the hide of an earlier call, which would otherwise close the dialog too soon.
  StopAllRoutines();
  CallAfter(m_HidingTime, [this] { DialogHide(); });
}

}  // namespace ui

/*
 * Covers the display only if it was still visible, and remembers this so that closing undoes only
 * its own covering.
 */
#include "hall/HudCover.h"

#include "hall/HallHud.h"
#include "social/party/PartySetupManager.h"

namespace hall {

void HudCover::Set(HallHud& hud, bool isOpen) {
  if (isOpen && !hud.IsHidden()) {
    m_IsCovering = true;
    hud.Cover();
  } else if (!isOpen && std::exchange(m_IsCovering, false)) {
    hud.Uncover();
    if (social::PartySetupManager::I().HasMatch()) hud.HideForFoundMatch();
  }
}

}  // namespace hall

/*
 * Fills the row of a player who can be reported, and later fades and locks it. PlayerName keeps
 * the name as it came, which the search of the report page compares, while the label gets the
 * result of SafeName.
 */
#include "ui/social/report/ReportPlayerUI.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/player/UserDetail.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(ReportPlayerUI, "Zarn.Vorn.Layer.Report.ReportPlayerUI");

void ReportPlayerUI::Show(const net::UserDetail& user, bool isPartyMember) {
  PlayerID = user.UserId;
  SetName(user.UserName);
  m_PlayerLvl->Text = data::LocalizeSystem::Get("LEVEL") + std::to_string(user.Level);
  // The ids count from 1, so id 1 takes the portrait at index 0.
  ShowSprite(*m_AvatarImg, SpriteAt(m_Portraits, user.GenderId - 1));
  SetShown(m_PartyIndexImg, isPartyMember);
}

void ReportPlayerUI::SetName(std::string name) {
  PlayerName = std::move(name);
  m_PlayerName->Text = engine::SafeName(PlayerName);
}

void ReportPlayerUI::Disable(engine::Color tint) {
  for (const auto& image : {m_AvatarImg, m_FrameImg, m_PartyIndexImg}) {
    if (image) image->Color = tint;
  }
  GetObject().GetComponent<engine::Button>()->IsInteractable = false;
}

}  // namespace ui

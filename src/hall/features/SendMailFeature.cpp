/*
 * Registers the mail screen and passes it to ConnectSendMail together with the friend screen and
 * the player's money. AddScreens has to run before Connect, which dereferences the mail screen.
 */
#include "hall/features/SendMailFeature.h"

#include "engine/reflect/Describe.h"
#include "hall/features/FriendFeature.h"
#include "ui/progression/mail/SendMailWiring.h"

namespace hall {

REGISTER_CLASS(SendMailFeature, "Zarn.Vorn.Hall.SendMailFeature");

void SendMailFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerSendMail", framework::Hidden | framework::Covering,
              m_LayerSendMail);
}

void SendMailFeature::Connect() {
  ui::ConnectSendMail(*m_LayerSendMail, GetHall().Get<FriendFeature>().Screen(), GetHall().Money);
}

}  // namespace hall

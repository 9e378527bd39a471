/*
 * Feeds the quick chat of a match into the HUD: errors of the chat manager become toasts, and its
 * notifications become notices with the sender's portrait. The list of expressions is handed to
 * the action bar, which opens it.
 */
#include "battleground/hud/ExpressionsHud.h"

#include "battle/actors/VornActorCharacter.h"
#include "battleground/hud/ControlsHud.h"
#include "battleground/hud/NoticesHud.h"
#include "framework/layers/ScreenSet.h"
#include "net/protocol/user/UserRecords.h"
#include "net/transport/Channels.h"
#include "social/chat/VornChatMessageManager.h"
#include "ui/hud/controls/VornLayerActionButton.h"
#include "ui/social/chat/VornLayerExpressionBattleGround.h"
#include "ui/widgets/Catalogue.h"

namespace battleground {

using Chat = social::VornChatMessageManager;

namespace {

// UserDetail and its Data must be set, as both are dereferenced here.
Chat::Picture PortraitOf(const battle::VornActorCharacter& character) {
  const net::UserFullDetail& detail = *character.UserDetail;
  return ui::ClassPortrait(detail.WeaponId, net::CharacterGender(detail.Data->GenderId));
}

}  // namespace

ExpressionsHud::ExpressionsHud(ControlsHud& controls, NoticesHud& notices)
    : m_Controls(controls), m_Notices(notices) {
  Chat& chat = Chat::I();
  chat.Listen(net::BattleChannel);
  // Drops what is left from before, ahead of adding the handlers.
  chat.Clear();
  chat.OnError.Add(&notices, &NoticesHud::Toast);
  chat.OnNotification.Add(this, [this](const auto& sender, const auto& key, const auto& picture) {
    m_Notices.Notify(key, PortraitOf(sender), picture);
  });
}

void ExpressionsHud::AddScreens(framework::ScreenSet& screens) {
  screens.Add("BattleGround/VornLayerExpressionBattleGround", framework::Hidden, *this,
              &ExpressionsHud::Bind);
}

void ExpressionsHud::Bind(ui::VornLayerExpressionBattleGround& list) {
  list.ForGameplay();
  list.OnToast = {&m_Notices, &NoticesHud::Toast};
  // The action bar must be bound by now; its own binder set this list to null.
  m_Controls.LayerActionButton()->SetLayer(&list);
}

void ExpressionsHud::Stop() {
  Chat::I().Reset();
}

}  // namespace battleground

/*
 * Keeps the party panel and the broadcast screen, which is shown after the player's own death, in
 * step with the team, and asks the questions about leaving. Show enters each member, OnMemberLeft
 * takes one out, and ShowAfterDeath opens the broadcast. One confirm popup serves all questions
 * through AskToLeave. The screens must be bound before these methods are called, as most uses do
 * not test them.
 */
#include "battleground/hud/PartyHud.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battleground/PlayerRecords.h"
#include "battleground/hud/HudVisibility.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "framework/actor/ZarnCharacterType.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ScreenSet.h"
#include "ui/common/VornLayerConfirmPopup.h"
#include "ui/hud/party/VornLayerPartyBroadcast.h"
#include "ui/hud/party/VornLayerPartyInfo.h"

namespace battleground {

void PartyHud::AddScreens(framework::ScreenSet& screens) {
  screens.Add("BattleGround/VornLayerPartyInfo", framework::Hidden, m_LayerPartyInfo,
              [this](auto& panel) {
                m_Visibility.ShowUnless(panel, NotInControl | Practising | FullMapOpen | HudHidden);
              });
  screens.Add("BattleGround/VornLayerPartyBroadcast", framework::Hidden, *this,
              &PartyHud::BindBroadcast);
  // Must be bound after the broadcast screen, because BindLeaveQuestion reaches that screen
  // through PartyBroadcast().
  screens.Add("Common/VornLayerConfirmPopup", framework::Hidden | framework::Separate, *this,
              &PartyHud::BindLeaveQuestion);
}

void PartyHud::BindBroadcast(ui::VornLayerPartyBroadcast& screen) {
  m_LayerPartyBroadcast = &screen;
  screen.PrepareBroadcast();
  screen.PrepareNextPartyBroadcast(
      [self = engine::Ref(this)](int32_t userId) { self->OnClickChangeTargetMember(userId); });
}

void PartyHud::BindLeaveQuestion(ui::VornLayerConfirmPopup& question) {
  m_LeaveQuestion = &question;
  PartyBroadcast().PrepareShowScoreWhenClickBack({this, &PartyHud::AskToSeeResult});
  m_Visibility.HideOn(question, OutOfMatch);
}

void PartyHud::AskToSeeResult() {
  AskToLeave("HUD_SEE_RESULT_QUESTION", "HUD_SEE_RESULT", "HUD_KEEP_WATCHING",
             [self = engine::Ref(this)] { self->OnTriggerBackWhenDead(); });
}

void PartyHud::AskToLeave(const std::string& question, const std::string& yes,
                          const std::string& no, engine::Callback<> onYes) {
  // The popup is shared, so each question sets all three texts and the action anew; anything left
  // out would remain from the question before. Refusing runs nothing from here.
  m_LeaveQuestion->SetPrimaryText(data::LocalizeSystem::Get(question));
  m_LeaveQuestion->SetConfirmText(data::LocalizeSystem::Get(yes));
  m_LeaveQuestion->SetCancelText(data::LocalizeSystem::Get(no));
  m_LeaveQuestion->OnConfirm = onYes;
  m_LeaveQuestion->DialogShow();
}

void PartyHud::Show(battle::VornActorCharacter& member) {
  // The panel takes whichever character is passed, together with its type, while the broadcast
  // screen below gets allies only.
  PartyInfo().SetMember(&member, member.CharacterType);
  if (member.CharacterType != framework::ZarnCharacterType::Ally) return;
  PartyBroadcast().SetMember(&member);
  PartyBroadcast().SetClassIcon(member.UID(), ClassIconOf(member));
  // After a restart, the own death can be known before the team mates.
  if (m_Visibility.IsAny(Dead)) ShowAfterDeath();
}

void PartyHud::OnMemberLeft(int32_t userId) {
  PartyBroadcast().SetPlayerLeave(userId, data::UserCache()->TimeState);
  PartyInfo().UnsetMember(userId, battle::LocalCharacter());
}

void PartyHud::ShowAfterDeath() {
  // A question from before the death still asks whether to keep playing.
  if (m_LeaveQuestion && !PartyBroadcast().IsVisible()) m_LeaveQuestion->DialogHide();
  const auto& members =
      framework::ZarnFramework::GetSystem<battle::VornMapSystem>()->GetPartyMember(
          data::UserCache()->UserId());
  // The bars appear only if at least one member is found alive. An id without a character counts
  // as not alive: with one member missing and one dead the result is false, and a third who lives
  // makes it true.
  PartyBroadcast().ShowBars(std::ranges::any_of(members, [](int32_t userId) {
    const battle::CharacterRef member = battle::FindCharacter(userId);
    return member && !member->GetIsDead();
  }));
  PartyBroadcast().DialogShow();
}

// Like PartyBroadcast below, this is valid only after the screen is bound.
ui::VornLayerPartyInfo& PartyHud::PartyInfo() const {
  return *m_LayerPartyInfo;
}

ui::VornLayerPartyBroadcast& PartyHud::PartyBroadcast() const {
  return *m_LayerPartyBroadcast;
}

}  // namespace battleground

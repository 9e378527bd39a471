/*
 * Shows the basic data of a player and the time or matches left on two kinds of boosters.
 * OnSetPlayerProfile fills the texts, bar and portrait, and passes on the boosters if there is a
 * list. SetUpBoosterDetail then gives the same list to both indicators, and ShowBoosters picks the
 * entries of each kind.
 */
#include "ui/social/profile/VornLayerPlayerProfileButton.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/player/UserData.h"
#include "ui/social/profile/LevelProgress.h"
#include "ui/widgets/rewards/ProfileBooster.h"

namespace ui {
namespace {

// The values used in BoosterData.
enum BoosterType : uint8_t { Exp = 1, DropRate = 2 };
enum DurationType : uint8_t { Day = 1, Match = 2 };

void ShowBoosters(ProfileBooster& indicator, BoosterType type,
                  const engine::List<engine::Shared<net::BoosterData>>& boosters) {
  // Both values start from zero, so a booster that is no longer in the list disappears from the
  // indicator.
  indicator.SetRemainingTime(0);
  indicator.SetRemainingMatch(0);
  for (const auto& booster : boosters) {
    // Entries may be none. If several entries have the same type and duration type, the last one
    // wins, because the values are set and not added.
    if (!booster || booster->BoosterType != type) continue;
    if (booster->DurationType == Day) indicator.SetRemainingTime(booster->RemainingTime);
    // For a booster that is counted in matches, RemainingTime holds the number of matches.
    if (booster->DurationType == Match) indicator.SetRemainingMatch(booster->RemainingTime);
  }
}

}  // namespace

REGISTER_CLASS(VornLayerPlayerProfileButton, "Zarn.Vorn.Layer.VornLayerPlayerProfileButton");

void VornLayerPlayerProfileButton::OnSetPlayerProfile(const net::UserData& user) {
  m_LvText->Text = data::LocalizeSystem::Get("LEVEL") + std::to_string(user.Level);
  m_NameText->Text = engine::SafeName(user.UserName);
  m_ExpBar->SetFillAmount(LevelProgress::Of(user.Level, user.Exp).Ratio);
  ShowSprite(*imgProfile,
             PortraitOf(spProfiles, user.Gender,
                        "!!VornLayerPlayerProfileButton : out of lenght set image profile."));
  // Without a list, the indicators keep what they showed before.
  if (user.UserBoosterList) SetUpBoosterDetail(user.UserBoosterList);
}

void VornLayerPlayerProfileButton::SetUpBoosterDetail(
    const engine::List<engine::Shared<net::BoosterData>>& boosters) {
  ShowBoosters(*ExpBoosterItem, Exp, boosters);
  ShowBoosters(*DropRateBoosterItem, DropRate, boosters);
}

void VornLayerPlayerProfileButton::SetInteractable(bool isInteractable) {
  m_OpenBtn->IsInteractable = isInteractable;
}

void VornLayerPlayerProfileButton::OpenExpBooster() {
  // The message of the other indicator is hidden first, so that the two messages are not open
  // together. OpenDropRateBooster does the same the other way round.
  DropRateBoosterItem->HideMessage();
  ExpBoosterItem->OnClickItme();
}

void VornLayerPlayerProfileButton::OpenDropRateBooster() {
  ExpBoosterItem->HideMessage();
  DropRateBoosterItem->OnClickItme();
}

}  // namespace ui

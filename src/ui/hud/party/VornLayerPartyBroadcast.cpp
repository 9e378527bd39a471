/*
 * Fills the bars of the watchable team mates from m_Members, and turns the same dialog into the
 * result screen at the end of the match. ShowMembers is the one place that assigns members to
 * bars, so SetMember, SetPlayerLeave and PrepareBroadcast change the list and then call it. For a
 * result, control runs from ShowMatchResult through a delay to a banner, whose callback leads to
 * LoadResultScene and from there to the caller's callback. The tap action must be set before a bar
 * is tapped.
 */
#include "ui/hud/party/VornLayerPartyBroadcast.h"

#include <algorithm>
#include <string>
#include <utility>

#include "battle/actors/VornActorCharacter.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "presentation/actors/AnimationCallback.h"
#include "ui/hud/party/PlayerInfoBroadcast.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Callback;
using engine::Format;
using engine::Ref;
using engine::Shared;
using engine::Sprite;
using engine::ToText;
using engine::Tween;

using data::LocalizeSystem;

REGISTER_CLASS(VornLayerPartyBroadcast, "Zarn.Vorn.Layer.BattleGround.VornLayerPartyBroadcast");

namespace {

constexpr float LastPictureSeconds = 1.2f;

const char* OrdinalSuffix(int number) {
  // The last two digits decide first: 111 leaves 11 and takes "th", while 21 goes on to "st".
  if (number % 100 >= 11 && number % 100 <= 13) return "th";
  constexpr const char* Suffixes[] = {"th", "st", "nd", "rd"};
  // 20 gives index 0 and so "th". Testing for a positive number first keeps a negative remainder
  // from becoming an index.
  return number > 0 && number % 10 <= 3 ? Suffixes[number % 10] : "th";
}

}  // namespace

std::string RankingSentence(int ranking, int partyCount) {
  const bool isThai = LocalizeSystem::Language() == "th";
  const char* color = ranking > 1 ? "<color=#95ecff>"
                      : isThai    ? "<color=#FFEE00>"
                                  : "<color=#efe095>";
  // The color string is an opening tag, closed here after the suffix. The party count gets it too,
  // so both numbers share the colour chosen by the ranking.
  const auto large = [&](int number, const char* suffix) {
    return Format("<size=48>{0}{1}{2}</color></size>", color, number, suffix);
  };
  const std::string toWin = LocalizeSystem::Get("PARTY_TO_WIN");
  const std::string parties = LocalizeSystem::Get("PARTIES");
  // Thai puts words before the rank and gets no ordinal suffix. English starts with the rank, such
  // as 2nd, so its words stand inside the sentence and are put in lower case.
  if (isThai) {
    return Format("{0}{1} {2} {3} {4} {5}", LocalizeSystem::Get("IS"),
                  LocalizeSystem::Get("PARTY_RANK"), large(ranking, ""), toWin,
                  large(partyCount, ""), parties);
  }
  return Format("{0} {1} {2} {3}", large(ranking, OrdinalSuffix(ranking)), engine::ToLower(toWin),
                large(partyCount, ""), engine::ToLower(parties));
}

void VornLayerPartyBroadcast::OnCreate() {
  ZarnBaseDialog::OnCreate();
  for (const auto& bar : PlayerInfoList) {
    bar->PlayerBar->OnClick.Add(this, [this, bar] { OnClickSpectatorBar(*bar); });
  }
  for (const auto& banner : WinOrLoseObject)
    banner->Callback = {this, &VornLayerPartyBroadcast::LoadResultScene};
  PrepareBroadcast();
}

void VornLayerPartyBroadcast::PrepareBroadcast() {
  m_Members.clear();
  // With no members left, this hides the bars and sets their ids to -1.
  ShowMembers();
  for (const auto& bar : PlayerInfoList) bar->UpdateConnection(true);
  for (const auto& banner : WinOrLoseObject) SetShown(banner, false);
}

void VornLayerPartyBroadcast::DialogShow() {
  ZarnBaseDialog::DialogShow();
  OnShown();
  for (const auto& bar : PlayerInfoList) bar->DownloadImage();
}

void VornLayerPartyBroadcast::SetMember(battle::CharacterRef actor) {
  // A user's new character replaces the old one instead of taking a second bar. References that
  // have become empty are skipped.
  const auto known = std::ranges::find_if(
      m_Members, [&](const auto& member) { return member && member->UID() == actor->UID(); });
  if (known == m_Members.end()) {
    m_Members.push_back(actor);
  } else {
    *known = actor;
  }
  ShowMembers();
}

void VornLayerPartyBroadcast::ShowMembers() {
  std::erase_if(m_Members, [](const auto& member) { return !member; });
  // Their characters are created in any order.
  std::ranges::stable_sort(
      m_Members, {}, [](const auto& member) { return member->UserDetail->Data->MemberOrder; });
  for (int i = 0; const auto& bar : PlayerInfoList) {
    const battle::CharacterRef member = ElementAt(m_Members, i++);
    // Cleared first, so that FindBar cannot find a hidden bar by its former user.
    bar->Uid = -1;
    SetShown(bar, bool(member));
    if (!member) continue;
    bar->SetInfo(member);
    // MemberOrder counts from 1: order 3 takes sprite 2, while 0 is raised to 1 and takes sprite
    // 0.
    bar->SetOrder(
        ElementAt(DefaultOrderSpriteList, std::max(member->UserDetail->Data->MemberOrder, 1) - 1));
  }
}

Ref<PlayerInfoBroadcast> VornLayerPartyBroadcast::FindBar(int32_t uid) const {
  const auto found =
      std::ranges::find_if(PlayerInfoList, [&](const auto& bar) { return bar->Uid == uid; });
  return found == PlayerInfoList.end() ? nullptr : *found;
}

void VornLayerPartyBroadcast::SetClassIcon(int32_t uid, const Shared<Sprite>& sprite) {
  if (const auto bar = FindBar(uid)) bar->SetNewWeaponIcon(sprite);
}

void VornLayerPartyBroadcast::SetPlayerLeave(int32_t userId, net::MatchTimeState state) {
  const auto bar = FindBar(userId);
  if (!bar) return;
  if (state > net::MatchTimeState::MatchCountdown) return bar->UpdateConnection(false);
  // The members behind move up by one bar but keep the sprite of their own MemberOrder.
  std::erase(m_Members, bar->Actor());
  ShowMembers();
}

void VornLayerPartyBroadcast::OnClickSpectatorBar(const PlayerInfoBroadcast& bar) {
  m_PlayerAction(bar.Uid);
  SetShown(m_WatchHint, false);
  // Compares addresses, so the tapped bar alone ends up selected.
  for (const auto& other : PlayerInfoList) other->SetSelected(other == &bar);
}

void VornLayerPartyBroadcast::ShowBars(bool isShown) {
  SetShown(hidePanel, isShown);
}

void VornLayerPartyBroadcast::OnClickHidePanel() {
  isDown = !isDown;
  hidePanel->SetInt("States", isDown ? 1 : 0);
}

void VornLayerPartyBroadcast::ShowMatchResult(const net::ResultBroadcast& result,
                                              Shared<engine::Texture> lastPicture,
                                              Callback<> callback) {
  PrepareBroadcast();
  ShowBars(false);
  DialogShow();
  m_ResultCallback = std::move(callback);
  // A party without a record counts as last: of 25 parties it gets rank 25 and the defeat banner.
  const int ranking = result.Data ? result.Data->Ranking : result.PartyCount;
  const bool isVictory = ranking <= 1;
  RankingText->Text = ToText(ranking);
  (isVictory ? m_VictoryText : m_DefeatText)->Text = RankingSentence(ranking, result.PartyCount);
  // Tested before the move below empties lastPicture. For the same reason, the delay looks at the
  // texture in m_LastPicture.
  SetShown(m_LastPicture, bool(lastPicture));
  m_LastPicture->Texture = std::move(lastPicture);
  CallAfter(m_LastPicture->Texture ? LastPictureSeconds : 0, [this, isVictory] {
    // The list must hold the victory banner at 0 and the defeat banner at 1.
    SetShown(WinOrLoseObject.at(isVictory ? 0 : 1), true);
    SetFadeInFadeOut(true, 1);
  });
}

void VornLayerPartyBroadcast::SetFadeInFadeOut(bool isToBlack, float seconds) {
  // Shown before a fade in either direction, and left visible afterwards only if it has gone
  // black.
  SetShown(m_Backdrop, true);
  Tween::StopAll(m_Backdrop);
  Tween::Fade(m_Backdrop, isToBlack ? 1 : 0, seconds).OnDone([this, isToBlack] {
    SetShown(m_Backdrop, isToBlack);
    // The picture stays until the fade is over; then it is hidden and this reference to its
    // texture is released.
    SetShown(m_LastPicture, false);
    m_LastPicture->Texture = nullptr;
  });
}

void VornLayerPartyBroadcast::LoadResultScene() {
  m_ResultCallback.Take()();
}

}  // namespace ui

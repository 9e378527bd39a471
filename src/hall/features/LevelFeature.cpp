/*
 * Asks the lobby for level and rank changes and shows them one after the other. An answer goes to
 * OnAnswer, which shows a rank change first and keeps the answer in m_Pending until that pop-up
 * hides. OnLevelUpCallBack then shows the level. Broadcasts take a separate path through
 * OnProgress, which updates the party panel and the stage for whichever player they name.
 */
#include "hall/features/LevelFeature.h"

#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"
#include "hall/features/PartyFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "net/protocol/VornUdpRakNetSystemId.h"
#include "online/analytics/VornGameAnalytics.h"
#include "ui/progression/VornLayerLevelUp.h"
#include "ui/progression/VornLayerRankedUp.h"
#include "ui/social/party/VornLayerPartyCommunityHall.h"

namespace hall {
namespace {

// Needs a loaded character, since nothing here is checked for null.
net::UserData& Self() {
  return *data::UserCache()->CurrentCharacterFullData()->Data;
}

}  // namespace

REGISTER_CLASS(LevelFeature, "Zarn.Vorn.Hall.LevelFeature");

void LevelFeature::Start() {
  m_Client.emplace();
  m_Client->OnAnswer.Add(this, &LevelFeature::OnAnswer);
}

void LevelFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerRankedUp", framework::Hidden | framework::Covering,
              m_LayerRankedUp);
  screens.Add("CommunityHall/VornLayerLevelUp", framework::Hidden | framework::Covering,
              m_LayerLevelUp);
}

void LevelFeature::Connect() {
  // Another account may have been here before.
  const auto& before = data::UserCache()->PreviousCharacterFullData();
  // The old score is used only if the ids match, or the pop-up would start from another account's
  // score.
  if (before && before->Data->UserId == Self().UserId)
    m_LayerRankedUp->PreviousUserScore = before->Data->UserScore;
  m_LayerRankedUp->OnHide = [self = engine::Ref(this)] {
    if (self) self->OnLevelUpCallBack();
  };
  m_LayerLevelUp->Init();
  m_Client->OnRise.Add(this, [this](const net::LevelUpAPBroadcast& news) {
    TellOfLevel(news.Level, news.UserInventory);
  });
  m_Client->OnProgress.Add(this, &LevelFeature::OnProgress);
  // For the lobby, the request is the sign that the player can see news.
  GetHall().HandOff.OnReleased.Add(&*m_Client, &economy::LevelClient::LevelUpRequest);
}

void LevelFeature::OnEnter() {
  // From now on OnLoaded sends requests too. A load before the entry sends none, because the
  // request below covers it.
  m_IsEntered = true;
  // If a match was found meanwhile, its start would close the pop-up.
  if (!GetHall().HandOff.IsLocked()) m_Client->LevelUpRequest();
  // Registered on entry and not in Connect, so earlier news cannot trigger a request before the
  // player can see the result.
  GetHall().Get<SideMenuFeature>().OnNews.Add(this, [this](net::ZarnUdpRakNetSystemId system) {
    if (system == net::VornUdpRakNetSystemId::UserSystem) m_Client->LevelUpRequest();
  });
}

void LevelFeature::OnLoaded(bool) {
  if (m_IsEntered) m_Client->LevelUpRequest();
}

void LevelFeature::OnAnswer(const engine::Shared<net::LevelUpApResponse>& response) {
  if (response->RankUpOrDown < 1 && response->Level < 1) return;  // an earlier one may be shown
  // Stored before the pop-up opens, because its OnHide handler reads it. A rank change of 1 with
  // level 5 shows the rank and then the level, 0 with level 5 shows the level at once, and 1 with
  // level 0 shows only the rank.
  m_Pending = response;
  if (response->RankUpOrDown < 1) return OnLevelUpCallBack();
  m_LayerRankedUp->DialogShow();
  m_LayerRankedUp->ShowLevelUp(*response);
}

void LevelFeature::OnLevelUpCallBack() {
  // Taking the answer out keeps a second hide from showing and reporting the same level twice.
  const auto response = std::exchange(m_Pending, nullptr);
  if (!response || response->Level <= 0) return;
  online::VornGameAnalytics::AccountLevel(response->Level);
  TellOfLevel(response->Level, response->UserInventory);
  GetHall().Stage.SetLevel(Self().UserId, response->Level);
  OnOwnProgress();
}

void LevelFeature::OnProgress(const net::LevelUpAPBroadcast& news) {
  Hall& hall = GetHall();
  // Rewards and menu locks concern only the player's own account, while the two calls at the end
  // apply to everyone.
  if (news.UserId == Self().UserId) {
    hall.Goods.Receive({.Inventory = news.UserInventory, .Announce = economy::Toasts::EachItem});
    hall.Get<SideMenuFeature>().ApplyLocks();
    OnOwnProgress();
  }
  hall.Get<PartyFeature>().Panel().UpdateLevel(news.UserId, news.Level);
  hall.Stage.SetLevel(news.UserId, news.Level);
}

void LevelFeature::TellOfLevel(int32_t level, const engine::Shared<net::UserInventory>& rewards) {
  m_LayerLevelUp->DialogShow();
  m_LayerLevelUp->ShowLevelUp(level, rewards);
}

}  // namespace hall

#include "hall/features/LevelFeature.h"

#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"
#include "hall/features/PartyFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/requests/Requests.h"
#include "ui/progression/VornLayerLevelUp.h"
#include "ui/progression/VornLayerRankedUp.h"
#include "ui/social/party/VornLayerPartyCommunityHall.h"

namespace hall {
namespace {

using engine::Shared;
using Ids = net::User::MessageId;

net::UserData& Self() {
  return *data::UserCache()->CurrentCharacterFullData()->Data;
}

void TakeSkillPoints(const engine::List<Shared<net::UserSkill>>& granted) {
  if (!granted || !Self().UserSkillList) return;
  for (const auto& skills : granted) {
    for (const auto& own : Self().UserSkillList) {
      if (own->DepartmentId == skills->DepartmentId) own->SkillPoint = skills->SkillPoint;
    }
  }
}

}  // namespace

REGISTER_CLASS(LevelFeature, "Zarn.Vorn.Hall.LevelFeature");

void LevelFeature::Start() {
  const auto& account = data::UserCache()->CurrentCharacterFullData();
  if (account && account->Data) m_ScoreBefore = account->Data->UserScore;
  online::ManagerOf<net::User::Manager>()->SetCallBack(Ids::LevelUpResponse, this,
                                                       &LevelFeature::OnLevelUpResponse);
}

void LevelFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerRankedUp", framework::Hidden, m_LayerRankedUp);
  screens.Add("CommunityHall/VornLayerLevelUp", framework::Hidden, m_LayerLevelUp);
}

void LevelFeature::Connect() {
  HallHud& hud = GetHall().Hud;
  hud.KeepJoystickAwayWhile(
      [this] { return m_LayerRankedUp->IsVisible() || m_LayerLevelUp->IsVisible(); });
  m_LayerRankedUp->PreviousUserScore = m_ScoreBefore;
  m_LayerRankedUp->OnHide = [self = engine::Ref(this)] {
    if (!self) return;
    self->OnLevelUpCallBack();
    self->GetHall().Hud.ShowNavigationController();
  };
  m_LayerLevelUp->Init();
  m_LayerLevelUp->OnCollect = {&hud, &HallHud::ShowNavigationController};
  online::ManagerOf<net::User::Manager>()->SetCallBack(Ids::LevelUpBroadcast, this,
                                                       &LevelFeature::OnLevelUpBroadcast);
}

void LevelFeature::OnLoaded(bool isReconnect) {
  if (isReconnect) LevelUpRequest();
}

void LevelFeature::LevelUpRequest() {
  online::ManagerOf<net::User::Manager>()->SendData(Ids::LevelUpRequest, net::EmptyRequest(),
                                                    net::LobbyChannel);
}

void LevelFeature::OnLevelUpResponse(const Shared<net::LevelUpApResponse>& response) {
  m_Pending = response;
  if (response->RankUpOrDown < 1) return OnLevelUpCallBack();
  GetHall().Hud.HideNavigationController();
  m_LayerRankedUp->DialogShow();
  m_LayerRankedUp->ShowLevelUp(*response);
}

void LevelFeature::OnLevelUpCallBack() {
  const auto response = std::exchange(m_Pending, nullptr);
  if (!response || response->Level <= 0) return;
  online::VornGameAnalytics::AccountLevel(response->Level);
  Self().Level = response->Level;
  TellOfLevel(response->Level, response->UserInventory);
  OnOwnProgress();
}

void LevelFeature::OnLevelUpBroadcast(const Shared<net::LevelUpAPBroadcast>& broadcast) {
  if (broadcast->UserId == Self().UserId) ApplyOwnProgress(*broadcast);
  GetHall().Get<PartyFeature>().Panel().UpdateLevel(broadcast->UserId, broadcast->Level);
  GetHall().Stage.SetLevel(broadcast->UserId, broadcast->Level);
}

void LevelFeature::ApplyOwnProgress(const net::LevelUpAPBroadcast& broadcast) {
  if (Self().Level < broadcast.Level) {
    Self().Level = broadcast.Level;
    if (broadcast.UnlockedSlot) Self().UnlockedSlot = broadcast.UnlockedSlot;
    TakeSkillPoints(broadcast.UserSkillList);
    TellOfLevel(broadcast.Level, broadcast.UserInventory);
  }
  Self().Exp = broadcast.Exp;
  GetHall().Goods.Receive(
      {.Inventory = broadcast.UserInventory, .Announce = economy::Toasts::EachItem});
  GetHall().Get<SideMenuFeature>().ApplyLocks();
  OnOwnProgress();
}

void LevelFeature::TellOfLevel(int32_t level, const Shared<net::UserInventory>& rewards) {
  GetHall().Hud.HideNavigationController();
  m_LayerLevelUp->DialogShow();
  m_LayerLevelUp->ShowLevelUp(level, rewards);
}

}  // namespace hall

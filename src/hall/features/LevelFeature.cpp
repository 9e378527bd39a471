#include "hall/features/LevelFeature.h"

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "hall/features/PartyFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/requests/Requests.h"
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
  online::ManagerOf<net::User::Manager>()->SetCallBack(Ids::LevelUpResponse, this,
                                                       &LevelFeature::OnLevelUpResponse);
}

void LevelFeature::Connect() {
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
  if (response->RankUpOrDown < 1 || !ShowRankUp) return OnLevelUpCallBack();
  ShowRankUp(*response, {this, &LevelFeature::OnLevelUpCallBack});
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
  if (broadcast.UserInventory && broadcast.UserInventory->BackpackItemList) {
    for (const auto& item : broadcast.UserInventory->BackpackItemList) {
      const bool isMoney = item->ObjectType.find("Currency") != std::string::npos;
      if (!isMoney) economy::VornInventoryManager::I().AddItem(item);
      OnReward(*item);
    }
  }
  GetHall().Get<SideMenuFeature>().ApplyLocks();
  OnOwnProgress();
}

void LevelFeature::TellOfLevel(int32_t level, const Shared<net::UserInventory>& rewards) {
  if (ShowLevelUp) return ShowLevelUp(level, rewards);
  GetHall().Messages.ShowMessagePopUp(
      engine::Format(data::LocalizeSystem::Get("LEVEL_REACHED"), level));
}

}  // namespace hall

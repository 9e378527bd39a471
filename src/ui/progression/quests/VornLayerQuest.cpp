/*
 * Distributes the player's quests over two panels and handles what the player does in them.
 * Initialize has to run before LoadUserData, since the panels hand their callbacks on to the rows
 * they fill. A tap to collect is checked and passed to the owner, while a tap to change opens a
 * popup, and only accepting it can lead to OnChangingQuest. PanelOf decides where a quest belongs,
 * both for loading and for updates.
 */
#include "ui/progression/quests/VornLayerQuest.h"

#include "economy/AccountGuard.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Toggle.h"
#include "ui/progression/quests/QuestPopup.h"

namespace ui::quests {

REGISTER_CLASS(VornLayerQuest, "Zarn.Vorn.Layer.Achievements.VornLayerQuest");

void VornLayerQuest::Initialize() {
  for (const auto& panel : {m_NormalQuestScrollViewPanel, m_SpecialQuestScrollViewPanel}) {
    panel->OnCollectingReward = {this, &VornLayerQuest::CheckAndCollectReward};
    panel->OnChangingQuest = {this, &VornLayerQuest::CheckForChangeQuest};
    // This popup is opened without Initialize, so it reports the default id 0, which
    // AcceptVipPopup ignores.
    panel->OnPremium = {&*m_VIPPopup, &QuestPopup::Open};
  }
  m_ChangeQuestPopup->OnAccepted = [this](int32_t id) {
    // The popup closes only if Pays returns true. The id is captured by value, so the request does
    // not depend on this callback still running.
    if (economy::Certainty::Current().Pays([=, this] { OnChangingQuest(id); }))
      m_ChangeQuestPopup->Close();
  };
  m_VIPPopup->OnAccepted = {this, &VornLayerQuest::AcceptVipPopup};
}

void VornLayerQuest::LoadUserData(const std::vector<Record>& userQuests,
                                  const economy::AchievementRows& questDict,
                                  const engine::DateTime& dailyResetTime, bool isRefresh) {
  std::vector<QuestScrollViewPanel::Quest> normal, special;
  for (const Record& quest : userQuests) {
    const economy::AchievementRow* row = questDict.Find(quest->AchievementId);
    const auto* panel = row ? PanelOf(**row) : nullptr;
    // Quests without a row, or with a sub-type that neither panel takes, are left out.
    if (panel == nullptr) continue;
    (panel == m_SpecialQuestScrollViewPanel.Get() ? special : normal).push_back({quest, *row});
  }
  m_NormalQuestScrollViewPanel->Initialize(std::move(normal), dailyResetTime, isRefresh);
  m_SpecialQuestScrollViewPanel->Initialize(std::move(special), dailyResetTime, isRefresh);
}

void VornLayerQuest::Reset() {
  m_DefaultTab->SetOn(true);
  m_ChangeQuestPopup->Close();
  m_VIPPopup->Close();
}

void VornLayerQuest::UpdateQuest(const Record& old, const Record& replacement,
                                 const economy::AchievementRow& row) {
  if (!row || row->Type != data::AchievementType::Quest) return;
  if (const auto panel = PanelOf(*row)) panel->UpdateQuest(old, replacement, row);
}

QuestScrollViewPanel* VornLayerQuest::PanelOf(const data::Achievement& row) const {
  switch (row.SubType) {
    using enum data::AchievementSubType;
    case Normal:
    case Daily:
    case Weekly:
    case Main:
    case Limited:
    case Sub:
      return m_NormalQuestScrollViewPanel.Get();
    case VIP:
    case Bonus:
      return m_SpecialQuestScrollViewPanel.Get();
    default:
      return nullptr;
  }
}

void VornLayerQuest::CheckAndCollectReward(const Record& record) {
  const bool isKnown =
      m_NormalQuestScrollViewPanel->Holds(record) || m_SpecialQuestScrollViewPanel->Holds(record);
  isKnown ? OnCollectingReward(record->AchievementId) : OnQuestNotMatch();
}

void VornLayerQuest::CheckForChangeQuest(const Record& record) {
  // ChangeQuestAmount is read at the tap, so the owner has to keep it up to date; 0 offers the
  // free change.
  m_ChangeQuestPopup->Initialize(record->AchievementId, ChangeQuestAmount);
  m_ChangeQuestPopup->Open();
}

void VornLayerQuest::AcceptVipPopup(int32_t) {
  // The callback comes last, when popup and screen have already been closed.
  m_VIPPopup->Close();
  DialogHide();
  OnAcceptVipPopup();
}

}  // namespace ui::quests

/*
 * Connects the quest screen to the achievement manager, which owns the quests and does the
 * requests. Opening runs as a routine: it asks for a refresh, waits until the data is there, loads
 * it into the screen and then shows it. Later changes arrive through the manager's events, while
 * Reload replaces the whole list only if the screen is visible. A hidden screen can be left as it
 * is because each opening loads the data again.
 */
#include "data/cache/VornPartySetupCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "hall/features/AchievementFeature.h"
#include "hall/features/GuideFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "ui/progression/quests/VornLayerQuest.h"

namespace hall {
namespace {

using Quests = economy::VornAchievementManager;
using Screen = ui::quests::VornLayerQuest;

// Opens the player's quests. The first opening of a day fetches the new ones.
class QuestFeature : public HallFeature {
 public:
  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("Achievement/VornLayerQuest", framework::Hidden | framework::Blocking,
                m_LayerQuest);
  }

  void Connect() override {
    Hall& hall = GetHall();
    Quests& quests = Manager();
    m_LayerQuest->Initialize();
    // This copies the present amount. The handler for OnUpdateChangeQuestAmount below keeps the
    // copy up to date.
    m_LayerQuest->ChangeQuestAmount = quests.ChangeQuestAmount;
    m_LayerQuest->OnGuide = hall.Get<GuideFeature>().Opener(ui::GuideSubCategory::Assignment);
    m_LayerQuest->OnCollectingReward = [&quests](int32_t id) { quests.CollectReward(id); };
    m_LayerQuest->OnChangingQuest = {&quests, &Quests::ChangeQuest};
    m_LayerQuest->OnAcceptVipPopup = [&hall] {
      // The tour, which covers the shop, goes on in the hall.
      const auto tour = framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>();
      // The cache is read when the popup is accepted, so the shop becomes reachable as soon as the
      // tour has ended.
      if (!tour->IsTouring()) hall.Get<SideMenuFeature>().Menu().Press(ui::MenuButton::Shop);
    };
    m_LayerQuest->OnQuestNotMatch = [&hall] {
      hall.Messages.ShowMessagePopUp(data::LocalizeSystem::Get("QUEST_NOT_MATCH"));
    };
    quests.OnUpdatingAchievement.Add(&*m_LayerQuest, &Screen::UpdateQuest);
    // New quests replace the list as a whole, so they need a full load instead of UpdateQuest.
    quests.OnNewQuests.Add(this, &QuestFeature::Reload);
    quests.OnUpdateChangeQuestAmount.Add(&*m_LayerQuest, [screen = m_LayerQuest](int32_t amount) {
      screen->ChangeQuestAmount = amount;
    });
    hall.Get<SideMenuFeature>().Menu().Claim(ui::MenuButton::Assignment,
                                             {this, &QuestFeature::Open});
  }

  void OnLoaded(bool) override { Reload(); }

 private:
  Quests& Manager() const { return GetHall().Get<AchievementFeature>().Manager(); }

  void Open() {
    // A second press while the first is still waiting for data is ignored, so the screen is not
    // loaded and shown twice.
    if (!m_Opening.IsRunning()) m_Opening = GetHall().Host.StartRoutine(DoOpenAssignment());
  }

  engine::Routine DoOpenAssignment() {
    // The result is kept from before the wait, because afterwards the manager no longer says
    // whether this opening caused a refresh. Load passes it on to the screen.
    const bool isRefresh = Manager().RefreshDailyQuests();
    // Also waits for a refresh that something else began, such as the regular check for a new day.
    co_await engine::Until([this] { return !Manager().IsRefreshingData(); });
    Load(isRefresh);
    // Shown only after loading, so the player does not see the old quests first.
    m_LayerQuest->DialogShow();
    m_LayerQuest->Reset();
  }

  void Reload() {
    // Passes true because the quests on display have been replaced under an open screen.
    if (m_LayerQuest->IsVisible()) Load(true);
  }

  void Load(bool isRefresh) {
    // The screen gets the quests, their definitions and the reset time together, so they come from
    // the same state of the manager.
    const Quests& quests = Manager();
    m_LayerQuest->LoadUserData(quests.UserQuests, quests.QuestDict, quests.DailyResetTime,
                               isRefresh);
  }

  engine::Ref<Screen> m_LayerQuest;
  engine::RoutineHandle m_Opening;
};

REGISTER_CLASS(QuestFeature, "Zarn.Vorn.Hall.QuestFeature");

}  // namespace
}  // namespace hall

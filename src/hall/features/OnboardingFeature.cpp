/*
 * Drives the tour by passing answers between the lobby, the tour system and the hall's menus.
 * AskForIndex fetches the checkpoint first, and Begin then either runs the tour or ends it through
 * OnboardingFinish. Domain events open menus and report failure, and a failed tour continues when
 * a quest reward is accepted or ends when the player confirms the warning. After a reload or a
 * cancelled match, StartAnew clears the hall and goes through the lobby back to Begin. m_IsTouring
 * tells whether this visit's tour still runs, while Progress() reads the cached account progress.
 */
#include "hall/features/OnboardingFeature.h"

#include "data/cache/VornPartySetupCache.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "hall/features/AchievementFeature.h"
#include "hall/features/PartyFeature.h"
#include "hall/features/ShopFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "social/party/PartySetupManager.h"
#include "tutorial/flow/VornOnboardingMetaDataManager.h"
#include "tutorial/flow/VornOnboardingSystem.h"
#include "ui/shop/VornLayerDovelShop.h"

namespace hall {

using data::GameConfigModel;
using data::LocalizeSystem;
using framework::ZarnDomainEventSystem;
using tutorial::OnboardingScene;
using tutorial::OnboardingStatus;
using tutorial::VornOnboardingSystem;

REGISTER_CLASS(OnboardingFeature, "Zarn.Vorn.Hall.OnboardingFeature");

namespace {

// Begin looks up the meta ID of this step and gives it to the shop screen.
constexpr int CraftStep = 3;  // the step in which the settings name what is crafted

data::VornOnboardingCache& Progress() {
  return *framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>();
}

}  // namespace

void OnboardingFeature::Start() {
  ZarnDomainEventSystem::RegisterDomainEventHandler(this);
}

void OnboardingFeature::Connect() {
  GetHall().Get<AchievementFeature>().Manager().OnAcceptQuestReward.Add(
      this, &OnboardingFeature::OnAcceptQuestReward);
  // After a reconnection, the answers that the tour waits for will never arrive.
  GetHall().Lobby.OnJoined.Add(this, [this](JoinReason reason) {
    // Rest leaves m_IsTouring set, so OnLoaded can still restart the tour. A mere check does not
    // interrupt it.
    if (m_IsTouring && reason != JoinReason::Check) VornOnboardingSystem::I().Rest();
  });
  // A match that was found can still be cancelled.
  const auto goOn = [this] {
    // Only a tour in the Change status is restarted here; in other states a cancelled match leaves
    // it alone.
    if (m_IsTouring && VornOnboardingSystem::I().Status() == OnboardingStatus::Change) {
      // Two events share this handler. Stopping the earlier wait keeps two restarts from running
      // one after the other.
      m_Return.Stop();
      m_Return = GetHall().Host.StartRoutine(StartAnewAfterMatch());
    }
  };
  social::PartySetupManager::I().OnFindMatchCanceled.Add(this, goOn);
  GetHall().HandOff.OnGivenUp.Add(this, goOn);
}

void OnboardingFeature::OnLoaded(bool) {
  // During a search, the tour only waits, and its checkpoint's buttons are hidden.
  if (m_IsTouring && !social::PartySetupManager::I().IsFindingMatch()) StartAnew();
}

void OnboardingFeature::Stop() {
  ZarnDomainEventSystem::UnregisterDomainEventHandler(this);
  // Existing can give null, in which case there is no tour to rest.
  if (const auto tour = VornOnboardingSystem::Existing()) tour->Rest();
}

engine::Routine OnboardingFeature::AskForIndex() {
  if (!Progress().IsTouring()) co_return;
  // Set before the request goes out, so that even an immediate answer clears it and the loop below
  // ends.
  m_IsWaiting = true;
  VornOnboardingSystem::I().SetOnboardingStep({this, &OnboardingFeature::OnBoardingResponse}, -1);
  while (m_IsWaiting) co_await engine::NextFrame();
}

// Ends the wait in AskForIndex before the check for a tour, because that routine must go on even
// if there is nothing left to unlock. StartAnew and OnUpdateOnboardingStep also use it to unlock
// the features that belong to the new index.
void OnboardingFeature::OnBoardingResponse(bool, int32_t index) {
  m_IsWaiting = false;
  if (!Progress().IsTouring()) return;
  GetHall().Get<SideMenuFeature>().SetUnlockedFeature(
      VornOnboardingSystem::I().GetUnlockFeatureByIndexOnboarding(index));
}

void OnboardingFeature::Begin() {
  // Until this runs, m_IsTouring is false, so an earlier OnLoaded does not restart anything.
  m_IsTouring = Progress().IsTouring();
  if (!m_IsTouring) return OnboardingFinish(false);
  GetHall().Get<ShopFeature>().Screen().SetOnboardingStepCraftId(
      tutorial::VornOnboardingMetaDataManager::GetMetaID(CraftStep));
  VornOnboardingSystem::I().CheckOnboardingStep(OnboardingScene::CommunityHall);
}

void OnboardingFeature::StartAnew() {
  VornOnboardingSystem& tour = VornOnboardingSystem::I();
  // The tour rests before its surroundings are cleared, and continues only when the answer to the
  // request below calls Begin.
  tour.Rest();
  Hall& hall = GetHall();
  hall.Messages.CloseError(m_Warning);
  // A skip request may still hold the busy state, since SendRequestSkipOnboarding sets it and only
  // the answer would release it.
  hall.Busy.Set(this, false);
  hall.Screens.HideCovering();
  OnStartAnew();
  if (hall.Stage.IsOpen()) hall.Get<PartyFeature>().Panel().SwitchUiToCommunityHall();
  // The lobby may not know the player's latest progress yet.
  tour.SetOnboardingStep(
      [self = engine::Ref(this)](bool success, int32_t index) {
        // The answer can arrive after this feature is gone, so the reference is tested before use.
        if (!self) return;
        self->OnBoardingResponse(success, index);
        self->Begin();
      },
      Progress().OnboardingIndex);
}

engine::Routine OnboardingFeature::StartAnewAfterMatch() {
  // Waits a frame, so that the other handlers of this event run first and unlock the hall.
  do co_await engine::NextFrame();
  while (GetHall().HandOff.IsLocked());
  // PartyFeature handles the same two events and releases the hand-off in EndSearch. Restarting
  // before that would start the tour in a hall that is still locked.
  StartAnew();
}

void OnboardingFeature::Handle(const tutorial::OnboardingBaseEvent& evt) {
  if (evt.OnboardingEvent != tutorial::OnboardingEvent::OpenQuest) return;
  GetHall().Get<SideMenuFeature>().Menu().Press(ui::MenuButton::Assignment);
}

void OnboardingFeature::Handle(const tutorial::OnboardingStatusEvent& evt) {
  // Fail does not end the tour: m_IsTouring stays true until the player skips or a quest reward
  // lets it continue.
  if (evt.Status == OnboardingStatus::Fail) WarningOnboarding();
  if (evt.Status == OnboardingStatus::Complete) OnboardingFinish(false);
}

void OnboardingFeature::Handle(const tutorial::OnboardingUnlockFeatureEvent& evt) {
  SideMenuFeature& menu = GetHall().Get<SideMenuFeature>();
  menu.SetUnlockedFeature(evt.UnlockFeatureList);
  menu.Menu().OpenFeatureUI(evt.UnlockFeatureList);
}

void OnboardingFeature::OnAcceptQuestReward(int32_t questId) {
  if (!Progress().IsTouring()) return;
  VornOnboardingSystem& tour = VornOnboardingSystem::I();
  // An accepted reward matters here only while the tour has failed. In any other status the tour
  // is left to continue by itself.
  if (tour.Status() != OnboardingStatus::Fail) return;
  // A negative index means that the quest has no place in the tour, so the warning is shown again.
  const int place = tutorial::VornOnboardingMetaDataManager::GetQuestIndex(questId);
  if (place < 0) return WarningOnboarding();
  tour.SendOnboardingStepQuestAccept({this, &OnboardingFeature::OnUpdateOnboardingStep}, place);
}

void OnboardingFeature::OnUpdateOnboardingStep(bool success, int32_t index) {
  if (!success) return WarningOnboarding();
  OnBoardingResponse(success, index);
  GetHall().Hud.SetInteractButton(true);
  GetHall().Screens.HideCovering();
  // Begin reads the progress again, so it also ends the tour properly if this answer completed it.
  Begin();
}

void OnboardingFeature::WarningOnboarding() {
  const data::VornOnboardingCache& place = Progress();
  // The title carries the position in two-digit groups: index 4, state 2 and step 11 give
  // "(040211)" after the text. The handle is kept so that StartAnew can close the message.
  m_Warning = GetHall().Messages.ShowError(
      engine::Format("{0}({1:00}{2:00}{3:00})", LocalizeSystem::Get("WARNING"),
                     place.OnboardingIndex, place.StateIndex, place.StepIndex),
      LocalizeSystem::Get("WARNING_ONBOARDING"),
      {this, &OnboardingFeature::SendRequestSkipOnboarding});
}

void OnboardingFeature::SendRequestSkipOnboarding() {
  GetHall().Busy.Set(this, true);
  VornOnboardingSystem::I().SetOnboardingStep({this, &OnboardingFeature::OnResponseSkipOnboarding},
                                              GameConfigModel::I().OnboardingCompleteStep);
}

void OnboardingFeature::OnResponseSkipOnboarding(bool success, int32_t index) {
  GetHall().Busy.Set(this, false);
  const int32_t last = GameConfigModel::I().OnboardingCompleteStep;
  // The cache takes the final step whatever the answer was. If the lobby did not confirm it, the
  // next message leads to SkipOnboarding without another request.
  Progress().OnboardingIndex = last;
  if (success && index == last) return SkipOnboarding();
  m_Warning = GetHall().Messages.ShowError(LocalizeSystem::Get("WARNING"),
                                           LocalizeSystem::Get("WARNING_ONBOARDING"),
                                           {this, &OnboardingFeature::SkipOnboarding});
}

void OnboardingFeature::SkipOnboarding() {
  OnboardingFinish(true);
}

// The common end for a missing, completed or skipped tour. m_IsTouring is cleared before OnOver,
// so listeners that cause a reload or a cancelled match do not restart the tour.
void OnboardingFeature::OnboardingFinish(bool hasSkipped) {
  m_IsTouring = false;
  // Takes back the craft ID that Begin may have set.
  GetHall().Get<ShopFeature>().Screen().SetOnboardingStepCraftId(-1);
  GetHall().Get<SideMenuFeature>().SetUnlockedFeature(nullptr);
  OnOver(hasSkipped);
}

}  // namespace hall

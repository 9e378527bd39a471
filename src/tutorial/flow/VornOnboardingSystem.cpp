/*
 * Drives the onboarding tour from the cached progress index. The index is looked up to a starting
 * state and step, RunState asks for the blocker screen, and once that arrives the states go to the
 * manager, whose callbacks come back here. Each step that starts writes its place to the cache, so
 * ContinueOnboarding can resume there, while the index moves on at checkpoints and at the end of
 * the tour. Init must come first, because the runs use the flow asset and the manager that it
 * creates.
 */
#include "tutorial/flow/VornOnboardingSystem.h"

#include "data/cache/VornPartySetupCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/content/Assets.h"
#include "engine/reflect/Describe.h"
#include "framework/events/ZarnDomainEventSystem.h"
#include "framework/layers/RequestScreen.h"
#include "net/protocol/user/OnboardingRecords.h"
#include "online/presence/LobbyPresence.h"
#include "online/requests/Requests.h"
#include "ui/common/guides/InputOverlays.h"

namespace tutorial {

using Ids = net::Onboarding::MessageId;
using Manager = net::Onboarding::Manager;
using framework::ZarnDomainEventSystem;

REGISTER_CLASS(VornOnboardingSystem, "Zarn.Vorn.Controller.Onboarding.VornOnboardingSystem");

namespace {

data::VornOnboardingCache& Progress() {
  return *framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>();
}

int32_t LastIndex() {
  // At least 1, even when the configured step is 0, because the result is the upper bound of a
  // clamp that starts at 1.
  return std::max(1, data::GameConfigModel::I().OnboardingCompleteStep);
}

}  // namespace

void VornOnboardingSystem::Init() {
  // The manager below is a component of the same object, so it also survives a change of scene.
  GetObject().KeepAcrossScenes();
  m_OnboardingStateFlow = engine::Assets::Current().Load<VornOnboardingStateFlow>(
      "ScriptableObject/Onboarding/VornOnboardingStateFlow");
  m_VornOnboardingManager = GetObject().AddComponent<VornOnboardingManager>();
  VornOnboardingManager& manager = *m_VornOnboardingManager;
  manager.OnboardingStepRun = {this, &VornOnboardingSystem::OnStepRun};
  manager.OnboardingStepEnd = {this, &VornOnboardingSystem::OnStepEnd};
  manager.OnboardingStepBlock = {this, &VornOnboardingSystem::Block};
  manager.OnboardingStepFail = [this] { Pause(OnboardingStatus::Fail); };
  manager.OnboardingChangeScene = [this](std::size_t state, std::size_t step) {
    // The place is stored before Pause raises its event, so that a handler that calls
    // ContinueOnboarding already finds it in the cache.
    Progress().StateIndex = int32_t(state);
    Progress().StepIndex = int32_t(step);
    Pause(OnboardingStatus::Change);
  };
}

void VornOnboardingSystem::SetOnboardingStep(Answer callback, int32_t step) {
  // Stored before the guard begins and the request goes out, since both the answer and the
  // fallback below take it from the member.
  m_OnboardingCallback = std::move(callback);
  online::ManagerOf<Manager>()->SetCallBack(Ids::OnboardingStepResponse, this,
                                            &VornOnboardingSystem::OnStepResponse);
  // The fallback passes false and the index in the cache, which the missing answer has not
  // changed.
  m_Guard.BeginQuietly(Ids::OnboardingStepRequest,
                       [this] { m_OnboardingCallback.Take()(false, Progress().OnboardingIndex); });
  net::OnboardingStepRequest request;
  request.OnboardingStep = step;
  online::ManagerOf<Manager>()->SendData(Ids::OnboardingStepRequest, request, net::LobbyChannel);
}

void VornOnboardingSystem::SendOnboardingStepQuestAccept(Answer callback, int questIndex) {
  SetOnboardingStep(std::move(callback), m_OnboardingStateFlow->GetStepQuestAccept(questIndex));
}

void VornOnboardingSystem::OnStepResponse(
    const engine::Shared<net::OnboardingStepResponse>& response) {
  // The lobby also answers the checkpoints that the tour passes, and those answers are ignored
  // here.
  if (!m_Guard.End(Ids::OnboardingStepRequest)) return;
  if (response->Success) {
    // An answer outside the range is pulled into it: with a last index of 10, 0 becomes 1 and 12
    // becomes 10. After a refusal the cache keeps its index, and the callback gets that one.
    Progress().OnboardingIndex = std::clamp(response->OnboardingStep, 1, LastIndex());
  }
  m_OnboardingCallback.Take()(response->Success, Progress().OnboardingIndex);
}

engine::List<int32_t> VornOnboardingSystem::GetUnlockFeatureByIndexOnboarding(int32_t index) const {
  engine::List<int32_t> opened;
  // Works on the given index and leaves the cache alone. An index without a starting place gives
  // an empty list.
  const auto start = m_OnboardingStateFlow->CheckStartSequence(index);
  return start ? m_OnboardingStateFlow->GetUnlockFeature(*start, opened)
               : engine::List<int32_t>::New();
}

void VornOnboardingSystem::CheckOnboardingStep(OnboardingScene scene) {
  const auto start = m_OnboardingStateFlow->CheckStartSequence(Progress().OnboardingIndex);
  if (!start) return OnAllStatesComplete();
  // Cached before the run, because the blocker can arrive later and ContinueOnboarding reads the
  // place from here.
  Progress().StateIndex = start->State;
  Progress().StepIndex = start->Step;
  RunState(scene, *start);
}

void VornOnboardingSystem::ContinueOnboarding(OnboardingScene scene) {
  // Uses the cached place instead of the index, so the tour does not go back to its last
  // checkpoint.
  RunState(scene, {Progress().StateIndex, Progress().StepIndex});
}

void VornOnboardingSystem::Rest() {
  // Makes a blocker that is still being requested stale. If it was requested as run 3 and the
  // count is now 4, it is hidden on arrival and starts nothing.
  ++m_RunCount;
  m_VornOnboardingManager->Reset();
  if (m_LayerBlockUI) m_LayerBlockUI->DialogHide();
}

void VornOnboardingSystem::RunState(OnboardingScene scene, Place place) {
  // The former run stops at once and not only when the new blocker arrives.
  m_VornOnboardingManager->Reset();
  const auto run = [this, scene, place, count = ++m_RunCount](auto blocker) {
    // A later run or Rest has raised the count. The blocker can be none, so it is checked before
    // it is hidden.
    if (count != m_RunCount) return blocker ? blocker->DialogHide() : void();
    m_LayerBlockUI = blocker;
    Block(false);
    VornOnboardingManager& manager = *m_VornOnboardingManager;
    // The scene and the place are set first, because LoadState takes neither of them as an
    // argument.
    manager.OnboardingScene = scene;
    manager.StepIndex = std::size_t(place.Step);
    manager.SetStateIndex(std::size_t(place.State));
    manager.LoadState(m_OnboardingStateFlow->GetStates(), nullptr,
                      {this, &VornOnboardingSystem::OnAllStatesComplete});
  };
  framework::RequestScreen<ui::VornLayerBlockUI>("Common/VornLayerBlockUI", framework::Shown, run);
}

void VornOnboardingSystem::Block(bool isBlocked) {
  if (m_LayerBlockUI) m_LayerBlockUI->SetIsBlock(isBlocked);
}

void VornOnboardingSystem::Pause(OnboardingStatus status) {
  Block(false);
  // Stored before the event, so that a handler that asks Status() gets the new value.
  m_Status = status;
  ZarnDomainEventSystem::Raise(OnboardingStatusEvent{{OnboardingEvent::OnboardingStatus}, status});
}

void VornOnboardingSystem::OnStepRun(std::size_t state, std::size_t step) {
  Block(false);
  Progress().StateIndex = int32_t(state);
  Progress().StepIndex = int32_t(step);
  engine::List<int32_t> opened;
  const auto open = m_OnboardingStateFlow->GetUnlockFeature({int(state), int(step)}, opened);
  // The list that is filled only decides whether this step unlocks something. The event carries
  // the returned list.
  if (opened.IsEmpty()) return;
  ZarnDomainEventSystem::Raise(
      OnboardingUnlockFeatureEvent{{OnboardingEvent::UnlockFeature}, open});
}

void VornOnboardingSystem::OnStepEnd(std::size_t state, std::size_t step) {
  // Input stays blocked between two steps, until OnStepRun, Pause or a new run lifts it.
  Block(true);
  if (m_OnboardingStateFlow->CheckSendUpdate({int(state), int(step)})) {
    // Only a checkpoint moves the index: at index 4 it becomes 5 in the cache and is reported to
    // the lobby.
    Reach(Progress().OnboardingIndex + 1);
  }
}

void VornOnboardingSystem::Reach(int32_t index) const {
  // The cache changes without waiting for the lobby. The report does not go through m_Guard, so a
  // callback that waits for SetOnboardingStep is left alone.
  Progress().OnboardingIndex = index;
  net::OnboardingStepRequest request;
  request.OnboardingStep = index;
  online::LobbyPresence::I().Report<Manager>(Ids::OnboardingStepRequest,
                                             [request] { return request; });
}

void VornOnboardingSystem::OnAllStatesComplete() {
  // The tour can end before the last index is reached. With a last index of 10, a player at 7 is
  // moved to 10, and for a player at 10 nothing is sent.
  if (Progress().OnboardingIndex < LastIndex()) Reach(LastIndex());
  if (m_LayerBlockUI) m_LayerBlockUI->DialogHide();
  Pause(OnboardingStatus::Complete);
}

}  // namespace tutorial

/*
 * Takes the match from the prologue to the epilogue, with each phase leading to the next. Start
 * spawns the party and opens the hall, the end of the prologue's timeline leads to the warp and
 * the landing, and the end of the result animation leads to the epilogue. The setup state, the
 * lessons and the epilogue state all run on the same manager, one load after another. Stop cuts
 * each link by which a later phase could still begin.
 */
#include "tutorial/match/TutorialPhases.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battleground/MatchView.h"
#include "data/config/GameConfigModel.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Describe.h"
#include "framework/sound/SoundManager.h"
#include "online/analytics/VornGameAnalytics.h"
#include "presentation/actors/AnimationCallback.h"
#include "tutorial/match/TutorialStage.h"
#include "tutorial/offline/OfflineSession.h"
#include "ui/common/OpenLayer.h"
#include "ui/widgets/Elements.h"

namespace tutorial {

using engine::Routine;
using framework::ZarnDomainEventSystem;
using online::VornGameAnalytics;

REGISTER_CLASS(TutorialPhases, "Zarn.Vorn.Controller.Tutorial.TutorialPhases");

namespace {

constexpr float SecondsBetweenLandings = 0.1f;

void PlayMusic(const engine::Shared<engine::AudioClip>& music) {
  framework::SoundManager::PlayAudio(framework::SoundType::Background, music, true);
}

}  // namespace

void TutorialPhases::Start(OfflineSession& session) {
  m_Session = &session;
  ZarnDomainEventSystem::RegisterDomainEventHandler(this);
  // The two flags are lifted separately: Loading when the hall is open, Dropping when the party
  // lands.
  session.Visibility.Set(battleground::Loading | battleground::Dropping, true);
  session.View.SetEnabledCamera(false);
  // Each member is a copy, so the weapon id set here does not change the authored array.
  for (SpawnCharacterEvent member : m_SpawnCharacterArray) {
    member.WeaponId = ConfiguredId(data::GameConfigModel::I().TutorialWeaponIdList,
                                   member.GameConfigValueIndex, member.WeaponId);
    ZarnDomainEventSystem::Raise(member);
  }
  StartRoutine(PlayPrologue());
}

void TutorialPhases::Stop() {
  // Unregistering first keeps a timeline that ends now from starting the next phase.
  ZarnDomainEventSystem::UnregisterDomainEventHandler(this);
  StopAllRoutines();
  m_TutorialManager->Reset();
  // Otherwise the result animation could still start the epilogue after the stop.
  m_ResultAnimation->Callback = nullptr;
}

void TutorialPhases::ReportSkip() const {
  // Only the lessons are searched, so nothing is reported between states or during the setup and
  // the epilogue, unless their id is also that of a lesson.
  if (const State state = FindState(m_TutorialManager->CurrentId())) {
    VornGameAnalytics::TutorialSkip(state->Id(), state->Name());
  }
}

Routine TutorialPhases::Shutdown() {
  Stop();
  co_await m_Stage->Strike();
}

void TutorialPhases::Handle(const RunTutorialStepEvent& event) {
  m_TutorialManager->LoadStep(event.Step, [step = event.Step] {
    ZarnDomainEventSystem::Raise(FinishTutorialStepEvent{step});
  });
}

void TutorialPhases::Handle(const FinishPlayingTimelineEvent&) {
  // The flag is cleared at once, so the end of a later timeline does not play the warp again.
  if (std::exchange(m_IsInPrologue, false)) StartRoutine(PlayDropout());
}

Routine TutorialPhases::PlayPrologue() {
  co_await m_Stage->OpenHall(m_Session->Actors.Party(), data::AnimationType::IdleNormal);
  ui::HideLoadingScreen();
  m_Session->Visibility.Set(battleground::Loading, false);
  PlayMusic(m_PrologueBgm);
  // Set before the event, so that the end of the timeline counts even if it comes during that
  // call.
  m_IsInPrologue = true;
  ZarnDomainEventSystem::Raise(StartPrologueEvent{});
}

Routine TutorialPhases::PlayDropout() {
  co_await m_Stage->PlayWarp();
  co_await m_Stage->Strike();
  co_await OnEndDropout();
}

Routine TutorialPhases::OnEndDropout() {
  // Announces all lessons before the first one begins, and leaves out empty entries as the manager
  // does.
  for (const State& lesson : m_TutorialStates) {
    if (lesson) OnLesson(lesson->Id());
  }
  m_Session->View.SetEnabledCamera(true);
  m_Session->Visibility.Set(battleground::Dropping, false);
  // The setup runs while the party lands. The flag lets the routine wait below for whichever takes
  // longer.
  m_TutorialManager->LoadState(m_SetupState, {}, [this] { m_IsSetUp = true; });
  // Loops over a copy, because the party could change while the routine waits between two
  // landings.
  for (const int32_t userId : std::vector(m_Session->Actors.Party())) {
    if (const auto member = battle::FindCharacter(userId)) ShowActorLanding(*member);
    co_await engine::Seconds(SecondsBetweenLandings);
  }
  co_await engine::Until([this] { return m_IsSetUp; });
  OnContinueToTutorial();
}

void TutorialPhases::OnContinueToTutorial() {
  VornGameAnalytics::TutorialStart(m_TutorialManager->CurrentId());
  PlayMusic(m_TutorialBgm);
  // The setup state ran at index 0 and its completion raised the index to 1. Without this line,
  // the first lesson would be skipped.
  m_TutorialManager->SetStateIndex(0);
  m_TutorialManager->LoadState(m_TutorialStates,
                               [this](int32_t id) {
                                 // The id comes from a copy of a state in this same list, so
                                 // FindState has a match.
                                 VornGameAnalytics::TutorialEnd(id, FindState(id)->Name());
                                 OnLessonDone(id);
                               },
                               {this, &TutorialPhases::ShowResult});
}

void TutorialPhases::ShowResult() {
  OnResult();
  battle::CombatSystem::I().IsOnBattle = false;
  m_Session->Visibility.Set(battleground::Ended, true);
  // Set before the animation is shown, so that its end finds the callback.
  m_ResultAnimation->Callback = [this] { StartRoutine(PlayEpilogue()); };
  ui::SetShown(m_ResultBlackBG, true);
  ui::SetShown(m_ResultAnimation, true);
}

Routine TutorialPhases::PlayEpilogue() {
  co_await m_Stage->OpenHall(m_Session->Actors.Party(), data::AnimationType::Emote1);
  m_Session->Map.ReturnRelicIndicator();
  m_Session->View.Freeze();
  PlayMusic(m_EpilogueBgm);
  ZarnDomainEventSystem::Raise(StartEpilogueEvent{});
  // The result stays on screen until the hall is open and the epilogue's event has been raised.
  ui::SetShown(m_ResultAnimation, false);
  ui::SetShown(m_ResultBlackBG, false);
  // The name comes from the member, since FindState covers only the lessons.
  m_TutorialManager->LoadState(
      m_EpilogueState,
      [this](int32_t id) { VornGameAnalytics::TutorialEnd(id, m_EpilogueState->Name()); },
      [this] { OnEnd(); });
}

TutorialPhases::State TutorialPhases::FindState(int32_t id) const {
  for (const State& state : m_TutorialStates) {
    // Gives the authored state and not the running copy. If two lessons share an id, the first one
    // is found.
    if (state && state->Id() == id) return state;
  }
  return nullptr;
}

}  // namespace tutorial

#include "tutorial/match/VornControllerTutorial.h"

#include "battle/client/BattleLink.h"
#include "battleground/MatchView.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/user/OnboardingRecords.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/patches/ZarnPatcherSystem.h"
#include "tutorial/match/PatchWatch.h"
#include "tutorial/offline/OfflineSession.h"
#include "tutorial/steps/MatchStep.h"
#include "ui/common/OpenLayer.h"
#include "ui/common/VornLayerDownload.h"
#include "ui/common/guides/VornLayerNPCDialog.h"
#include "ui/common/guides/VornLayerTutorial.h"
#include "ui/hud/notices/VornLayerMatchInformation.h"

namespace tutorial {

using engine::Routine;
using framework::ZarnFramework;
using online::VornGameAnalytics;

REGISTER_CLASS(VornControllerTutorial, "Zarn.Vorn.Controller.Tutorial.VornControllerTutorial");

namespace {

constexpr const char* PatcherLayer = "Scene/Controller/Patcher/VornControllerPatcher";
constexpr float SecondsToAnswer = 10;  // after which the lobby is not waited for any longer

}  // namespace

VornControllerTutorial::VornControllerTutorial() = default;
VornControllerTutorial::~VornControllerTutorial() = default;

Routine VornControllerTutorial::Initialize() {
  VornGameAnalytics::Scene("Tutorial");
  m_Session = OfflineSession::Begin(*m_View);
  m_Cast.emplace(*m_Session);
  m_Session->Notices.OnQuit.Add(this, &VornControllerTutorial::Skip);
  engine::Local<PlayerBelongings>().Inventory = &m_Session->Inventory;
  m_Session->Screens.Add("NPCDialog/VornLayerNPCDialog", framework::Shown, m_LayerNPCDialog,
                         [](auto& overlay) { overlay.Init(); });
  m_Session->Screens.Add("Tutorial/VornLayerTutorial", framework::Shown, m_LayerTutorial,
                         [this](auto& overlay) {
                           overlay.OnSkipped = {this, &VornControllerTutorial::Skip};
                         });
  m_Session->Screens.Add("Tutorial/VornLayerTutorialPatcherDownload", framework::Hidden,
                         m_LayerDownload);
  const auto& weaponIds = data::GameConfigModel::I().TutorialWeaponIdList;
  co_await m_Session->Load(m_MapAsset, m_MapSize,
                           weaponIds ? weaponIds.Items() : std::vector{m_WeaponId});
  m_View->StartRoutine(WatchPatch(m_LayerDownload));
  m_View->StartRoutine(PostInit());
}

Routine VornControllerTutorial::PostInit() {
  co_await m_Session->Enter({m_WeaponId, m_StartTutorialPoint, m_StartTutorialAngle});
  m_Zone.emplace(m_View->PlayZone());
  // Nobody is counted here, and the skip button stands in its place.
  m_Session->Notices.MatchBar().GetObject().SetLocalScale({});
  ui::HideLoadingScreen();
  m_TutorialManager->LoadState(m_SetupState, {},
                               {this, &VornControllerTutorial::OnContinueToTutorial});
}

void VornControllerTutorial::OnContinueToTutorial() {
  VornGameAnalytics::TutorialStart(m_TutorialManager->CurrentId());
  m_TutorialManager->SetStateIndex(0);
  m_TutorialManager->LoadState(
      m_TutorialStates,
      [this](int32_t id) { VornGameAnalytics::TutorialEnd(id, FindState(id)->Name()); },
      {this, &VornControllerTutorial::PlayEpilogue});
}

void VornControllerTutorial::PlayEpilogue() {
  m_Zone.reset();
  m_Session->Visibility.Set(battleground::Ended, true);
  m_TutorialManager->LoadState(
      m_EpilogueState,
      [this](int32_t id) { VornGameAnalytics::TutorialEnd(id, m_EpilogueState->Name()); },
      {this, &VornControllerTutorial::CompleteTutorial});
}

VornControllerTutorial::State VornControllerTutorial::FindState(int32_t id) const {
  for (const State& state : m_TutorialStates) {
    if (state && state->Id() == id) return state;
  }
  return nullptr;
}

void VornControllerTutorial::Skip() {
  if (const State state = FindState(m_TutorialManager->CurrentId())) {
    VornGameAnalytics::TutorialSkip(state->Id(), state->Name());
  }
  CompleteTutorial();
}

void VornControllerTutorial::CompleteTutorial() {
  if (std::exchange(m_IsCompleted, true)) return;
  m_TutorialManager->Reset();
  int32_t& index =
      framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>()->OnboardingIndex;
  if (index > 0) return GoToNextLayer();
  using net::Onboarding::Manager;
  using Id = net::Onboarding::MessageId;
  net::OnboardingStepRequest request;
  request.OnboardingStep = ++index;
  battle::client::Listen<Manager>(Id::OnboardingStepResponse, this,
                                  &VornControllerTutorial::OnOnboardingStepResponse);
  battle::client::Send<Manager>(Id::OnboardingStepRequest, request, net::LobbyChannel);
  CallAfter(SecondsToAnswer, [this] { GoToNextLayer(); });
}

void VornControllerTutorial::OnOnboardingStepResponse(const net::OnboardingStepResponse&) {
  GoToNextLayer();
}

void VornControllerTutorial::GoToNextLayer() {
  if (std::exchange(m_IsLeaving, true)) return;
  if (!ZarnFramework::GetSystem<online::ZarnPatcherSystem>()->NeedUpdate) {
    return ui::OpenLayer(ui::HallLayer);
  }
  ZarnFramework::GetSystem<framework::VornControllerSystem>()->SetIsAllowAdsLoadingScreen(false);
  ui::OpenLayer(PatcherLayer);
}

bool VornControllerTutorial::EscapeLayer() {
  if (m_LayerTutorial) m_LayerTutorial->Ask();
  return true;
}

void VornControllerTutorial::OnUpdate() {
  if (m_Session) m_Session->Update();
  if (m_Zone) m_Zone->Update();
}

Routine VornControllerTutorial::Shutdown() {
  m_TutorialManager->Reset();
  m_Zone.reset();
  m_Cast.reset();
  if (m_Session) co_await OfflineSession::Shutdown(std::move(m_Session));
}

}  // namespace tutorial

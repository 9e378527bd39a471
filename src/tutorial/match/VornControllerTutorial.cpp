/*
 * Builds the offline session with its screens, enters the match, and leaves for the hall once the
 * phases end or the player skips them. Initialize creates the session and loads its assets, then
 * PostInit enters the match, sets up the zone and starts the phases. Both ways out meet in
 * CompleteTutorial, which reports the onboarding step if needed, and GoToNextLayer performs the
 * change. m_IsCompleted and m_IsLeaving let each of these two act only once. Shutdown takes
 * everything down, with the session last.
 */
#include "tutorial/match/VornControllerTutorial.h"

#include "battle/client/BattleLink.h"
#include "battleground/MatchView.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/user/OnboardingRecords.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/patches/ZarnPatcherSystem.h"
#include "online/presence/LobbyPresence.h"
#include "social/chat/VornChatMessageManager.h"
#include "tutorial/offline/OfflineSession.h"
#include "tutorial/offline/PatchWatch.h"
#include "tutorial/steps/MatchStep.h"
#include "ui/common/OpenLayer.h"
#include "ui/common/VornLayerDownload.h"
#include "ui/common/guides/TutorialQuest.h"
#include "ui/common/guides/VornLayerNPCDialog.h"
#include "ui/common/guides/VornLayerPopupBanner.h"
#include "ui/common/guides/VornLayerTutorial.h"
#include "ui/hud/map/VornLayerMinimap.h"
#include "ui/hud/notices/VornLayerMatchInformation.h"

namespace tutorial {

using engine::Routine;
using online::VornGameAnalytics;

REGISTER_CLASS(VornControllerTutorial, "Zarn.Vorn.Controller.Tutorial.VornControllerTutorial");

namespace {

constexpr float SecondsToAnswer = 10;  // the longest wait for the lobby's answer

}  // namespace

VornControllerTutorial::VornControllerTutorial() = default;
VornControllerTutorial::~VornControllerTutorial() = default;

Routine VornControllerTutorial::Initialize() {
  VornGameAnalytics::Scene("Tutorial");
  m_Session = OfflineSession::Begin(*m_View);
  m_Cast.emplace(*m_Session);
  // The session's quit request takes the same path as EscapeLayer, so it leads to the tutorial
  // layer instead of leaving at once.
  m_Session->Notices.OnQuit.Add(this, [this] { EscapeLayer(); });
  m_Session->Visibility.OnChanged.Add(this, [this] {
    using namespace battleground;
    if (!m_Session || !m_LayerNPCDialog) return;  // the tutorial is just closing
    m_LayerNPCDialog->MakeWay(m_Session->Visibility.IsAny(WindowOpen));
  });
  engine::Local<TutorialMatch>().Session = m_Session.get();
  // As in the hall, characters say their phrases in speech bubbles.
  social::VornChatMessageManager::I().SwitchNetwork(net::LobbyChannel);
  AddScreens();
  const data::GameConfigModel& config = data::GameConfigModel::I();
  std::vector<int32_t> weaponIds = ItemsOf(config.TutorialWeaponIdList);
  // Without configured weapons, the player's own start weapon is the only one to load.
  if (weaponIds.empty()) weaponIds = {m_WeaponId};
  co_await m_Session->Load({m_MapAsset, m_MapSize, weaponIds, ItemsOf(config.TutorialMonsterIdList),
                            ItemsOf(config.TutorialEquipmentIdList)});
  // After a failed load neither routine below starts, so no phase ever runs on an incomplete
  // session.
  if (!m_Session->IsLoaded()) co_return ui::ReportUnloadableLayer();
  // Both routines run on the view side by side, so a patch download doesn't hold up the entrance
  // into the match.
  m_View->StartRoutine(ShowPatch());
  m_View->StartRoutine(PostInit());
}

void VornControllerTutorial::AddScreens() {
  framework::ScreenSet& screens = m_Session->Screens;
  screens.Add("NPCDialog/VornLayerNPCDialog", framework::Shown, m_LayerNPCDialog,
              [](auto& overlay) { overlay.Init(); });
  screens.Add("Tutorial/VornLayerTutorialPopupBanner", framework::Hidden, m_LayerPopupBanner);
  screens.Add("Tutorial/VornLayerTutorial", framework::Hidden, m_LayerTutorial,
              [this](auto& overlay) {
                using namespace battleground;
                overlay.OnSkipped = {this, &VornControllerTutorial::Skip};
                m_Session->Visibility.ShowUnless(overlay, Loading | WindowOpen);
              });
  screens.Add("Tutorial/VornLayerLessons", framework::Hidden, m_LayerLessons,
              [this](auto&) { ListLessons(); });
  screens.Add("Tutorial/VornLayerTutorialPatcherDownload", framework::Hidden, m_LayerDownload);
}

// Fills the lesson list from the phases' events. The id becomes a text key, so lesson 3 is added
// and later completed as TUTORIAL_LESSON_3; both handlers must build the same key for the entry to
// be found.
void VornControllerTutorial::ListLessons() {
  using namespace battleground;
  m_Session->Visibility.ShowUnless(*m_LayerLessons, NotInControl | BackpackOpen | HudHidden);
  const auto list = m_LayerLessons->GetObject().GetComponentInChildren<ui::TutorialQuest>(true);
  const auto keyOf = [](int32_t id) { return engine::Format("TUTORIAL_LESSON_{0}", id); };
  m_Phases->OnLesson.Add(list.Get(), [=](int32_t id) { list->AddQuest(keyOf(id)); });
  m_Phases->OnLessonDone.Add(list.Get(), [=](int32_t id) { list->CompleteQuest(keyOf(id)); });
}

Routine VornControllerTutorial::ShowPatch() {
  co_await WatchPatch([screen = m_LayerDownload](const online::ZarnPatcherDownload& download) {
    screen->DialogShow();
    screen->SetCurrentPercent(download.DownloadedPercent);
    screen->SetText(download.DownloadMesssage);
  });
  // Reached when WatchPatch has ended, so the dialog that each progress report shows doesn't stay
  // open.
  m_LayerDownload->DialogHide();
}

Routine VornControllerTutorial::PostInit() {
  co_await m_Session->Enter({m_WeaponId, m_StartTutorialPoint, m_StartTutorialAngle});
  // The tutorial can be completed by a skip while Enter is still waiting. Starting the phases then
  // would run them after their Stop.
  if (m_IsCompleted) co_return;
  m_Zone.emplace(m_View->PlayZone());
  m_Session->Items.LootByHand();
  m_Session->Map.Minimap().SetAllowSwitchMap(false);
  // The bar counts players, of whom there are none here. Its place is taken by the skip button.
  m_Session->Notices.MatchBar().GetObject().SetLocalScale({});
  // Destroying the zone at the result ends its damage while the phases go on to their end.
  m_Phases->OnResult.Add(this, [this] { m_Zone.reset(); });
  m_Phases->OnEnd.Add(this, &VornControllerTutorial::CompleteTutorial);
  m_Phases->Start(*m_Session);
}

void VornControllerTutorial::Skip() {
  m_Phases->ReportSkip();
  CompleteTutorial();
}

void VornControllerTutorial::CompleteTutorial() {
  // A skip and the regular end can both arrive here; only the first one stops the phases and
  // reports.
  if (std::exchange(m_IsCompleted, true)) return;
  m_Phases->Stop();
  int32_t& index =
      framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>()->OnboardingIndex;
  // An index above 0 means that the step was counted before, so a replay goes straight on. For a
  // new player the index rises from 0 to 1 in the cache, and the request carries that 1.
  if (index > 0) return GoToNextLayer();
  using net::Onboarding::Manager;
  using Id = net::Onboarding::MessageId;
  net::OnboardingStepRequest request;
  request.OnboardingStep = ++index;
  // The handler is registered before the request goes out, so that the answer can't arrive
  // unheard.
  battle::client::Listen<Manager>(Id::OnboardingStepResponse, this,
                                  &VornControllerTutorial::OnOnboardingStepResponse);
  online::LobbyPresence::I().Report<Manager>(Id::OnboardingStepRequest,
                                             [request] { return request; });
  // Leads on even when no answer comes. If the answer arrives after 3 s, the timer still fires at
  // 10 s, and m_IsLeaving turns that second call away.
  CallAfter(SecondsToAnswer, [this] { GoToNextLayer(); });
}

void VornControllerTutorial::OnOnboardingStepResponse(const net::OnboardingStepResponse&) {
  GoToNextLayer();
}

void VornControllerTutorial::GoToNextLayer() {
  if (std::exchange(m_IsLeaving, true)) return;
  if (m_Session) m_Session->Visibility.Set(battleground::Loading, true);
  ui::OpenHallForTheFirstTime();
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
  // The phases work on the session and m_Cast was built from it, so they have to end before it.
  // The session is moved out for its own shutdown, while OnUpdate keeps checking for it.
  co_await m_Phases->Shutdown();
  social::VornChatMessageManager::I().Clear();
  m_Zone.reset();
  m_Cast.reset();
  if (m_Session) co_await OfflineSession::Shutdown(std::move(m_Session));
}

}  // namespace tutorial

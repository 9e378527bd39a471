/*
 * Leads the player through the result screen: the podium, the team table and the player's own
 * page. SetResult must come first, because it stores the data and connects the animation
 * callbacks. Clicks then advance m_Step, and the change to the own page runs as a chain:
 * ShowIndividual, PlayIndividualAnimation, SetIndividualDetail. The podium belongs to a
 * TimeLineManager that may not exist, so each use checks for it. Leaving clears the podium and
 * unloads its scene before OnExit.
 */
#include "ui/hud/result/VornLayerResult.h"

#include <algorithm>
#include <string>
#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "engine/animation/Animator.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "net/protocol/inventory/SlotData.h"
#include "presentation/actors/AnimationCallback.h"
#include "ui/hud/result/IndividualResultPage.h"
#include "ui/hud/result/PlayerResultDetailUI.h"
#include "ui/hud/result/TimeLineManager.h"
#include "ui/social/report/VornLayerReport.h"

namespace ui {

using engine::Format;
using engine::List;
using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Shared;

REGISTER_CLASS(VornLayerResult, "Zarn.Vorn.Layer.Result.VornLayerResult");

void VornLayerResult::SetResult(Shared<net::ResultTeam> result, int32_t userId,
                                List<Shared<net::SlotData>> materials) {
  // A missing result becomes an empty one, so the other methods can use m_ResultTeam without a
  // check.
  m_ResultTeam = result ? std::move(result) : engine::New<net::ResultTeam>();
  m_UserId = userId;
  m_Materials = materials.Clone();
  auto& players = m_ResultTeam->ResultList;
  if (!players) players = List<Shared<net::ResultPlayer>>::New();
  // Must come before the sort, which reads the score through each pointer.
  std::erase(players.Items(), nullptr);
  // Highest score first, and equal scores keep their order. The podium fills its slots from this
  // same list, so the sort also decides who stands there.
  std::ranges::stable_sort(players, std::greater(),
                           [](const auto& player) { return player->GetOverallScore(); });

  m_RankingText->Text = Format("#{0}", m_ResultTeam->Ranking);
  for (const auto& row : std::exchange(m_DetailObjects, {})) row->GetObject().Destroy();
  for (const auto& player : players) {
    const auto row = Object::Copy(m_RowTemplate, m_Rows)->GetComponent<PlayerResultDetailUI>();
    row->SendFriendRequestcallback = [this](int32_t friendId) { OnSendFriendRequest(friendId); };
    row->SetDisplay(*player);
    m_DetailObjects.push_back(row);
  }
  m_AnimationCloseTeamCallback->Callback = {this, &VornLayerResult::PlayIndividualAnimation};
  if (const Ref<TimeLineManager> podium = TimeLineManager::Existing()) {
    podium->AnimationCallback->Callback = {this, &VornLayerResult::SetIndividualDetail};
    podium->SyncPlayerResult(*m_ResultTeam);
  }
}

void VornLayerResult::UpdateFriendButtons() {
  for (const auto& row : m_DetailObjects) row->UpdateFriendButton();
}

void VornLayerResult::OnFriendRequestFailed(int32_t userId) {
  for (const auto& row : m_DetailObjects) row->OnFriendRequestFailed(userId);
}

// Returns null when the user is not in the team's list, and OnClick_Step then goes to the lobby
// instead.
Shared<net::ResultPlayer> VornLayerResult::OwnResult() const {
  for (const auto& player : m_ResultTeam->ResultList) {
    if (player->UserId == m_UserId) return player;
  }
  return nullptr;
}

// Acts at counts 1 and 2; at other counts a click only raises the counter. As the counter keeps
// rising, further clicks do not start a step again.
void VornLayerResult::OnClick_Step() {
  const int step = m_Step++;
  if (step == 1) StartRoutine(ShowTeamStats());
  if (step != 2) return;
  battle::IsObserving() || !OwnResult() ? MainLobbyEvent() : ShowIndividual();
}

Routine VornLayerResult::ShowTeamStats() {
  m_AnimationTeam->SetBool("Play", true);
  // The height of the table is only known after the layout.
  co_await engine::EndOfFrame();
  // Looked up after the wait, because the podium may have gone in the meantime.
  const Ref<TimeLineManager> podium = TimeLineManager::Existing();
  // The table's upper edge, measured from the bottom if its anchor and pivot are there. At
  // position 100 with height 440 in a layer 1080 high, the covered share is 540 / 1080 = 0.5.
  const float top = m_Statistics->AnchoredPosition().y + m_Statistics->Height();
  if (podium) podium->MakeRoomBelow(top / engine::RectOf(GetObject()).Height());
}

void VornLayerResult::ShowIndividual() {
  if (const Ref<TimeLineManager> podium = TimeLineManager::Existing()) {
    // Must come before DisablePlayer, which empties the list of plates that MoveActor goes
    // through.
    podium->MoveActor(m_UserId);
    podium->RemoveActor(m_UserId);
    podium->DisablePlayer();
  }
  m_AnimationTeam->SetBool("Play", false);
}

void VornLayerResult::PlayIndividualAnimation() {
  const Ref<TimeLineManager> podium = TimeLineManager::Existing();
  // Without a podium there is no close-up whose callback could open the page, so it opens
  // directly.
  if (!podium) return SetIndividualDetail();
  podium->FocusCamera->SetActive(true);
  podium->Animation->SetTrigger("isShow");
}

void VornLayerResult::SetIndividualDetail() {
  m_Team->SetActive(false);
  // Needs an own result; OnClick_Step checks for one before it starts the chain that ends here.
  m_Individual->Show(*OwnResult(), m_ResultTeam->MatchType, m_Materials);
}

void VornLayerResult::MainLobbyEvent() {
  // The flag lets the unloading start once, however often the event arrives.
  if (!std::exchange(m_IsLeaving, true)) StartRoutine(UnloadScene());
}

Routine VornLayerResult::UnloadScene() {
  // The bodies hang below slots of the podium, so they go back to their pool before the scene is
  // unloaded.
  if (const Ref<TimeLineManager> podium = TimeLineManager::Existing()) podium->Clear();
  engine::Scenes& scenes = engine::Scenes::Current();
  if (scenes.IsLoaded(PodiumScene)) co_await scenes.Unload(PodiumScene);
  OnExit();
}

}  // namespace ui

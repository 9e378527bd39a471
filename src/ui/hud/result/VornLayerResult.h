#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/common/SharePicture.h"

namespace engine {
class Animator;
class Button;
class Label;
class Object;
class RectTransform;
}  // namespace engine

namespace net {
struct ResultPlayer;
struct ResultTeam;
struct SlotData;
}  // namespace net

namespace presentation {
class AnimationCallback;
}  // namespace presentation

namespace ui {

class IndividualResultPage;
class PlayerResultDetailUI;
class VornLayerReport;

// The screen at the end of a match, in front of the podium's scene. It shows the party, then its
// statistics, then the local player's page.
class VornLayerResult : public framework::ZarnBaseDialog {
 public:
  // Load this scene before SetResult. The screen unloads it.
  static constexpr const char* PodiumScene = "Scene/Cinematic/MatchResult";

  // Raised once, when the podium has been unloaded. The owner must end the match and return to the
  // hall.
  engine::Event<> OnExit;
  engine::Event<int32_t> OnSendFriendRequest;
  engine::Ref<engine::Button> Btn_OpenReport;  // hidden until the owner needs it
  engine::Ref<VornLayerReport> m_LayerReport;  // the owner sets its content

  // The materials are the slots of the match's pouch. They may be none.
  void SetResult(engine::Shared<net::ResultTeam> result, int32_t userId,
                 engine::List<engine::Shared<net::SlotData>> materials = nullptr);
  // Tells the player whether the party is waiting in the next match.
  void ShowPartyMovedOn(bool hasMovedOn) { m_PartyMovedOn->SetActive(hasMovedOn); }
  // Call it after the list of friends has changed.
  void UpdateFriendButtons();
  // Enables the friend button of that player again.
  void OnFriendRequestFailed(int32_t userId);

  void OnClick_Step();
  void SharePersonalResult() { StartRoutine(SharePicture("Personal Result")); }
  void ShareTeamResult() { StartRoutine(SharePicture("Team Result")); }
  void MainLobbyEvent();

  FIELDS(BASE(ZarnBaseDialog), m_Team, m_Individual, m_RankingText, m_Statistics, m_RowTemplate,
         m_Rows, m_AnimationCloseTeamCallback, m_AnimationTeam, Btn_OpenReport, m_LayerReport,
         m_PartyMovedOn)
  OPERATIONS(&VornLayerResult::OnClick_Step, &VornLayerResult::SharePersonalResult,
             &VornLayerResult::ShareTeamResult, &VornLayerResult::MainLobbyEvent)

 private:
  engine::Shared<net::ResultPlayer> OwnResult() const;
  engine::Routine ShowTeamStats();
  void ShowIndividual();
  void PlayIndividualAnimation();
  void SetIndividualDetail();
  engine::Routine UnloadScene();

  engine::Ref<engine::Object> m_Team;
  engine::Ref<IndividualResultPage> m_Individual;
  engine::Ref<engine::Label> m_RankingText;
  engine::Ref<engine::RectTransform> m_Statistics;  // the table, anchored at the bottom
  engine::Ref<engine::Object> m_RowTemplate;
  engine::Ref<engine::Object> m_Rows;
  engine::Ref<presentation::AnimationCallback> m_AnimationCloseTeamCallback;
  engine::Ref<engine::Animator> m_AnimationTeam;
  engine::Ref<engine::Object> m_PartyMovedOn;

  engine::Shared<net::ResultTeam> m_ResultTeam;
  engine::List<engine::Shared<net::SlotData>> m_Materials;
  std::vector<engine::Ref<PlayerResultDetailUI>> m_DetailObjects;
  int32_t m_UserId = 0;
  int m_Step = 1;
  bool m_IsLeaving = false;
};

}  // namespace ui

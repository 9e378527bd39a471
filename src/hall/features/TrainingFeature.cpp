/*
 * Leads the player from the training screen to the tutorial, the practice room or the handbook.
 * The side menu's button opens the screen, and the choice made there comes back to
 * GotoTrainingMode. The first two change the controller through LeaveFor, while the handbook is
 * left to GuideFeature.
 */
#include "hall/features/TrainingFeature.h"

#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "hall/features/GuideFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/common/OpenLayer.h"

namespace hall {
namespace {

constexpr const char* PracticeLayer = "Scene/Controller/OfflineBattle/VornControllerPracticeRoom";

}  // namespace

REGISTER_CLASS(TrainingFeature, "Zarn.Vorn.Hall.TrainingFeature");

void TrainingFeature::GotoTrainingMode(ui::TrainingChoice choice) {
  auto& party = social::PartySetupManager::I();
  auto& rooms = social::CustomModeManager::I();
  switch (choice) {
    case ui::TrainingChoice::Tutorial:
      // The tutorial cannot switch to a match that is found, as the practice room does, so the
      // search ends here.
      party.CancelFindMatch();
      party.SetFindMatchState(
          social::FindMatchState::Idle);  // a party that is searching cannot be left
      if (party.PartyCache().IsInParty()) party.LeaveParty();
      if (rooms.IsLeader()) rooms.ExitCustomRoom();
      return LeaveFor(ui::TutorialLayer, true);
    case ui::TrainingChoice::PracticeRoom:
      // Nothing is cancelled here: the practice room can switch to a match that is found, so the
      // search and the party stay as they are.
      return LeaveFor(PracticeLayer, false);
    case ui::TrainingChoice::Handbook:
      return GetHall().Get<GuideFeature>().OpenHandbook();
  }
}

void TrainingFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerTrainingMode", framework::Hidden | framework::Blocking,
              m_Screen);
}

void TrainingFeature::Connect() {
  m_Screen->TrainingModeCallback = {this, &TrainingFeature::GotoTrainingMode};
  // Takes the plain pointer of the screen, so AddScreens must have filled m_Screen before.
  GetHall().Get<SideMenuFeature>().Menu().Claim(
      ui::MenuButton::PracticeRoom, {m_Screen.Get(), &ui::VornLayerTrainingMode::DialogShow});
}

void TrainingFeature::LeaveFor(const char* layer, bool isSave) {
  framework::ZarnFramework::GetSystem<framework::VornControllerSystem>()->Change(
      layer, false, isSave, [](const auto& opened) {
        // An empty result means that the layer did not open, which is reported instead of passing
        // silently.
        if (!opened) ui::ReportUnloadableLayer();
      });
}

}  // namespace hall

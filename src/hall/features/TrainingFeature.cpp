#include "hall/features/TrainingFeature.h"

#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "hall/features/SideMenuFeature.h"
#include "social/party/PartySetupManager.h"

namespace hall {
namespace {

constexpr const char* TutorialLayer = "Scene/Controller/Tutorial/VornControllerTutorial";
constexpr const char* PracticeLayer = "Scene/Controller/OfflineBattle/VornControllerPracticeRoom";

}  // namespace

REGISTER_CLASS(TrainingFeature, "Zarn.Vorn.Hall.TrainingFeature");

void TrainingFeature::GotoTrainingMode(ui::TrainingChoice choice) {
  switch (choice) {
    case ui::TrainingChoice::Tutorial:
      return LeaveFor(TutorialLayer, true);
    case ui::TrainingChoice::PracticeRoom:
      return LeaveFor(PracticeLayer, false);
    case ui::TrainingChoice::Handbook:
      return OpenHandbook ? OpenHandbook() : StayInHall();
  }
}

void TrainingFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerTrainingMode", framework::Hidden | framework::Blocking,
              m_Screen);
}

void TrainingFeature::Connect() {
  m_Screen->CloseWindowCallback = {&GetHall().Hud, &HallHud::Uncover};
  m_Screen->TrainingModeCallback = {this, &TrainingFeature::GotoTrainingMode};
  GetHall().Get<SideMenuFeature>().Menu().Claim(ui::MenuButton::PracticeRoom,
                                                {this, &TrainingFeature::Open});
}

void TrainingFeature::Open() {
  GetHall().Hud.Cover();
  m_Screen->DialogShow();
}

void TrainingFeature::LeaveFor(const char* layer, bool isSave) {
  auto& party = social::PartySetupManager::I();
  if (party.PartyCache().IsInParty()) party.LeaveParty();
  framework::ZarnFramework::GetSystem<framework::VornControllerSystem>()->Change(
      layer, false, isSave, [self = engine::Ref(this)](const auto& opened) {
        if (!opened && self) self->StayInHall();
      });
}

// For a place that this program does not have.
void TrainingFeature::StayInHall() {
  GetHall().Hud.Uncover();
  GetHall().Messages.ShowComingSoon();
}

}  // namespace hall

#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "hall/HallFeature.h"
#include "hall/features/ProfileFeature.h"
#include "ui/social/behaviour/VornLayerBehaviorRating.h"

namespace hall {
namespace {

using Screen = ui::VornLayerBehaviorRating;

// The screen that explains the behaviour rating. It opens over a player's profile.
class BehaviorFeature : public HallFeature {
 public:
  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("CommunityHall/VornLayerBehaviorRating", framework::Hidden | framework::Blocking,
                m_LayerBehaviorRating, &Screen::Init);
  }

  void Connect() override {
    GetHall().Get<ProfileFeature>().OnOpenBehaviorRating = [screen = m_LayerBehaviorRating] {
      framework::ZarnFramework::GetSystem<framework::ZarnDialogSystem>()->CommandChangeSort(
          screen->DialogType(), screen->DialogSort());
      screen->DialogShow();
    };
  }

 private:
  engine::Ref<Screen> m_LayerBehaviorRating;
};

REGISTER_CLASS(BehaviorFeature, "Zarn.Vorn.Hall.BehaviorFeature");

}  // namespace
}  // namespace hall

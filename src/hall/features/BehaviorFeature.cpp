/*
 * Adds the behaviour rating screen to the hall and gives the profile feature the means to open it.
 */
#include "engine/reflect/Describe.h"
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
    screens.Add("CommunityHall/VornLayerBehaviorRating", framework::Hidden | framework::Covering,
                m_LayerBehaviorRating, &Screen::Init);
  }

  void Connect() override {
    // Takes the screen's plain pointer, so AddScreens must have filled the reference before.
    GetHall().Get<ProfileFeature>().OnOpenBehaviorRating = {m_LayerBehaviorRating.Get(),
                                                            &Screen::Open};
  }

 private:
  engine::Ref<Screen> m_LayerBehaviorRating;
};

// The class is in an unnamed namespace, so other files cannot name it; it is registered under this
// text instead.
REGISTER_CLASS(BehaviorFeature, "Zarn.Vorn.Hall.BehaviorFeature");

}  // namespace
}  // namespace hall

/*
 * Adds a button that is shown from the start and a guide that is hidden at first, then joins them
 * so that a click opens the guide.
 */
#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "ui/hall/guide/VornLayerHowToPlay.h"
#include "ui/hall/guide/VornLayerHowToPlayButton.h"

namespace hall {
namespace {

// The question-mark button and the beginner's guide that it opens.
class HowToPlayFeature : public HallFeature {
 public:
  void AddScreens(framework::ScreenSet& screens) override {
    using enum framework::ScreenOption;
    screens.Add("CommunityHall/LayerButton/VornLayerHowToPlayButton", Shown, m_Button);
    screens.Add("CommunityHall/VornLayerHowToPlay", Hidden | Covering, m_LayerHowtoPlay);
  }

  void Connect() override {
    GetHall().Hud.Attach(HudElement::HowToPlay, *m_Button);
    // The callback takes the guide's pointer now, so AddScreens must have filled both references
    // before Connect runs.
    m_Button->OnOpen = {m_LayerHowtoPlay.Get(), &ui::VornLayerHowToPlay::DialogShow};
  }

 private:
  engine::Ref<ui::VornLayerHowToPlayButton> m_Button;
  engine::Ref<ui::VornLayerHowToPlay> m_LayerHowtoPlay;
};

REGISTER_CLASS(HowToPlayFeature, "Zarn.Vorn.Hall.HowToPlayFeature");

}  // namespace
}  // namespace hall

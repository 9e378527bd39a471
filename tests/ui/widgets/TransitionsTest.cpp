/*
 * Steps an engine application by hand through the animations of panels and compares the values on
 * the way with expected ones. The first test sends seven kinds of transition through the same
 * interrupted entrance, each prepared by a small function that hands back a reader for the
 * animated value. The second lets two slides of a tweener compete and notes in a string which of
 * them reports its end. Time passes only through Run, so whatever is checked before the next Run
 * has happened at once.
 */
#include "ui/widgets/Transitions.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "ui/widgets/PanelTweener.h"

namespace ui {
namespace {

using engine::Object;
using engine::RectOf;

class TransitionsTest : public testing::Test {
 protected:
  void Run(int tenths) {
    for (int i = 0; i < tenths; ++i) m_Application.Step(0.1);
  }
  template <class Kind>
  static Kind& Add(Object& object) {
    Kind& transition = *object.AddComponent<Kind>();
    transition.Duration = 1;
    return transition;
  }

  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
};

TEST_F(TransitionsTest, AnEntranceEndsAsDesignedAlsoWhenItIsBegunAnewHalfWay) {
  // Each case prepares an animation from 0 to the final value 0.8, and returns a function that
  // reads the current value.
  using Value = std::function<float()>;
  const std::function<Value(Object&)> cases[] = {
      [](Object& panel) -> Value {
        panel.SetLocalScale({0.8F, 1, 1});
        Add<DoScaleTarget>(panel);
        return [&] { return panel.LocalScale().x; };
      },
      [](Object& panel) -> Value {
        RectOf(panel).SetAnchoredPosition({0.8F, 0});
        Add<DoAnchorPositionTarget>(panel);
        return [&] { return RectOf(panel).AnchoredPosition().x; };
      },
      [](Object& panel) -> Value {
        RectOf(panel).SetAnchoredPosition({0.8F, 0});
        Add<DoAnchorPositionTargetOnDisable>(panel).Position = {0.8F, 0, 0};
        return [&] { return RectOf(panel).AnchoredPosition().x; };
      },
      [](Object& panel) -> Value {
        panel.SetPosition(Add<DoMove>(panel).Position = {0.8F, 0, 0});
        return [&] { return panel.Position().x; };
      },
      [](Object& panel) -> Value {
        Add<DoFade>(panel);
        // The reader holds a reference to the colour's alpha itself, so it sees later changes
        // although this setup function has returned.
        return [&alpha = panel.AddComponent<engine::Image>()->Color.a = 0.8F] { return alpha; };
      },
      [](Object& panel) -> Value {
        Add<DoFadeRawImage>(panel);
        return [&alpha = panel.AddComponent<engine::RawImage>()->Color.a = 0.8F] { return alpha; };
      },
      [](Object& panel) -> Value {
        Add<DoFadeCanvasGroup>(panel);
        return [&alpha = panel.AddComponent<engine::CanvasGroup>()->Alpha = 0.8F] { return alpha; };
      }};
  for (const auto& setUp : cases) {
    SCOPED_TRACE(&setUp - cases);
    Object& panel = *Object::Create("Panel");
    // The panel is off while it is set up, so its final value and the transition's settings are in
    // place before the first entrance.
    panel.SetActive(false);
    const Value value = setUp(panel);
    for (int showing = 0; showing < 2; ++showing) {
      // In the first round the panel is off already. In the second round this cuts the entrance
      // off near 0.55, which must not become the new final value.
      panel.SetActive(false);
      panel.SetActive(true);
      EXPECT_EQ(value(), 0);
      Run(5);
      // A steady course would be at 0.4 after half of the one-second duration, which is outside
      // the tolerance, so the animation has to start fast.
      EXPECT_NEAR(value(), 0.55, 0.1);
    }
    Run(7);
    EXPECT_FLOAT_EQ(value(), 0.8F);
  }
}

TEST_F(TransitionsTest, ASlideThatIsOvertakenNeverEndsAndOneThatIsSwitchedOffGoesOnLater) {
  Object& holder = *Object::Create("Slider");
  PanelTweener& slider = *holder.AddComponent<PanelTweener>();
  slider.StartPoint = &RectOf(*Object::Create("Start"));
  slider.EndPoint = &RectOf(*Object::Create("End"));
  slider.EndPoint->SetAnchoredPosition({100, 0});
  slider.SetMainPanel(&RectOf(*Object::Create("Panel")));
  std::string ends;
  const auto place = [&] { return slider.MainPanel->AnchoredPosition().x; };

  Run(1);
  slider.ToEndPoint(nullptr, [&] { ends += "end "; });
  Run(1);
  // Overtaking drops the callback of the first slide, so "end" is missing from the list below.
  slider.ToStartPoint(nullptr, [&] { ends += "start "; });
  EXPECT_NEAR(place(), 80, 0.01) << "it sets out from the far marker";
  holder.SetActive(false);
  holder.SetActive(true);
  Run(7);
  EXPECT_EQ(place(), 0);
  EXPECT_EQ(ends, "start ");

  holder.SetActive(false);
  // While the holder is off the slide does not wait for frames: it jumps to its end and calls back
  // before it returns.
  slider.ToEndPoint(nullptr, [&] { ends += "end "; });
  EXPECT_EQ(place(), 100);
  EXPECT_EQ(ends, "start end ");
}

}  // namespace
}  // namespace ui

/*
 * Checks that clips move the members they name, that smooth curves stay within their keys, and
 * that clips can be played and queued by name. Clips are written as XML and loaded through Assets.
 * A Rig lays them on a small tree of objects, while the Animation component plays them as the
 * application steps. Lamp stands at the end of the tree and records what reaches it.
 */
#include "engine/animation/Animation.h"

#include <gmock/gmock.h>

#include "../content/ContentTest.h"
#include "engine/animation/Rig.h"
#include "engine/content/Assets.h"
#include "engine/reflect/Describe.h"

namespace engine {
namespace {

// A component as in the game's interface, whose members are animated.
class Lamp : public Component {
 public:
  // Counted so that a test can tell whether showing an unchanged pose notifies the component
  // again.
  void OnAnimated() override { ++Looks; }
  void Call(const std::string& text) { Calls += text; }
  // Makes Call available to the events of clips, which name it as text.
  OPERATIONS(&Lamp::Call)
  Color Tint;
  // Curves address it as "Lamp.Caption", without the prefix.
  std::string m_Caption;
  Shared<AnimationClip> Picture;
  FIELDS(Tint, m_Caption, Picture)
  int Looks = 0;
  std::string Calls;
};
REGISTER_CLASS(Lamp, "Test.Animation.Lamp");

class AnimationTest : public ContentTest {
 protected:
  // The text continues the opening tag, so it starts with attributes and has to close the tag
  // itself. Refresh comes between writing and loading, so that Assets takes in the new file.
  Shared<AnimationClip> Load(const std::string& name, const std::string& clip) {
    Write(name + ".xml", "<AnimationClip " + clip + "</AnimationClip>");
    Assets::Current().Refresh();
    return Assets::Current().Load<AnimationClip>(name);
  }

  Ref<Object> m_Body = Object::Create("body");
  Ref<Object> m_Arm = Object::Create("arm", Object::Create("hips", m_Body));
  Ref<Lamp> m_Lamp = m_Arm->AddComponent<Lamp>();
};

TEST_F(AnimationTest, CurvesMoveWhatTheyName) {
  // A starting angle for the relative curve, which adds to it: 30 + 10 = 40 at 0.5.
  m_Arm->SetLocalEulerAngles({0, 30, 0});
  Shared<AnimationClip> clip = Load("Move", R"xml(Length="2">
    <Curves>
      <Curve On="hips/arm" Member="position" Keys="0: 0,0,0; 1: 0,8,0; 2: 0,0,4" Between="Linear"/>
      <Curve On="arm" Member="rotation.y" Keys="0: 0; 0.5: 10" IsRelative="true"/>
      <Curve On="hips/arm" Member="Lamp.Tint.a" Keys="0: 1; 1: 0"/>
      <Curve On="hips/arm" Member="Lamp.Caption" Keys="0: off; 1: on"/>
      <Curve On="hips/arm" Member="Lamp.Picture" Keys="0: Move"/>
      <Curve On="hips" Member="active" Keys="0: true; 1.5: false"/>
      <Curve On="hips/leg" Member="scale" Keys="0: 1,1,1"/>
    </Curves>)xml");
  Rig rig(*m_Body);
  // The order matters: Rest returns to the original values, Lay puts the clip over them, and Show
  // applies the result to the objects.
  const auto show = [&](float time) {
    rig.Rest();
    rig.Lay(clip, time);
    rig.Show();
  };
  show(0.5f);
  EXPECT_EQ(m_Arm->LocalPosition(), Vector3(0, 4, 0));
  EXPECT_NEAR(m_Arm->LocalEulerAngles().y, 40, 1e-3);
  EXPECT_EQ(m_Lamp->Tint.a, 0.5f);
  // Text cannot be blended, so it keeps the last key until the next one is reached at 1.
  EXPECT_EQ(m_Lamp->m_Caption, "off");
  EXPECT_EQ(m_Lamp->Picture, clip);
  const int looks = m_Lamp->Looks;
  show(0.5f);
  EXPECT_EQ(m_Lamp->Looks, looks);
  show(1.5f);
  // Halfway from (0,8,0) at 1 to (0,0,4) at 2.
  EXPECT_EQ(m_Arm->LocalPosition(), Vector3(0, 4, 2));
  EXPECT_EQ(m_Lamp->m_Caption, "on");
  EXPECT_FALSE(m_Arm->IsActiveInScene());
  // Members that no clip animates any more return to their original values, here over time.
  rig.BlendFromHere(1);
  rig.PassBlend(0.5);
  rig.Rest();
  rig.Show();
  // Half of the blend has passed, so the arm is midway between (0,4,2) and its original place at
  // zero. Caption and activity switch over without waiting.
  EXPECT_EQ(m_Arm->LocalPosition(), Vector3(0, 2, 1));
  EXPECT_EQ(m_Lamp->m_Caption, "");
  EXPECT_TRUE(m_Arm->IsActiveInScene());
  m_Arm->DestroyNow();
  show(0);
  // One entry although the clip was shown several times, and none for the arm that has just been
  // destroyed.
  EXPECT_THAT(Logged, testing::ElementsAre(testing::HasSubstr("/body has no hips/leg scale")));
}

TEST_F(AnimationTest, SmoothCurvesNeverSwingPastTheirKeysAndCloseTheirLoop) {
  const char* keys = R"xml( Length="1" IsLoop="true"><Curves>
    <Curve Member="position.x" Keys="0: 5; 0.2: 10; 0.4: 10; 0.7: 0; 1: 5"/></Curves>)xml";
  const Shared<AnimationClip> clip = Load("Smooth", keys);
  float last = 5;
  float value = 0;
  for (int i = 0; i <= 100; ++i, last = value) {
    clip->Curves[0].Evaluate(float(i) / 100, &value);
    // The keys span 0 to 10, so the distance from 5 may not exceed 5. A curve that overshoots near
    // the two equal keys at 10 would fail.
    EXPECT_LE(std::fabs(value - 5), 5.001f) << i;
    EXPECT_LT(std::fabs(value - last), 0.7f) << i;
  }
  float before, behind;
  clip->Curves[0].Evaluate(0.99f, &before);
  clip->Curves[0].Evaluate(0.01f, &behind);
  // The steps into and out of the seam at 5 must be nearly equal, or the loop would show a kink.
  EXPECT_NEAR(behind - 5, 5 - before, 0.03f);
}

TEST_F(AnimationTest, PlaysClipsByNameOneAfterTheOther) {
  Ref<Animation> player = m_Arm->AddComponent<Animation>();
  // A null among the clips must not disturb finding or playing the others.
  player->Clips = {Load("Wave", "Events='0.2: Call(w); 0.4: Call(W)'>"),
                   Load("Bow", "Events='0.1: Call(b)'>"), nullptr};
  EXPECT_FALSE(player->Play("Jump"));
  // Play keeps this time, so the first round has already passed the event at 0.2 and calls only W.
  player->Find("Wave")->SetTime(0.3f);
  EXPECT_TRUE(player->Play("Wave"));
  player->PlayQueued("Bow");
  player->PlayQueued("Wave");
  EXPECT_EQ(player->Find("Wave")->Time(), 0.3f);
  for (int i = 0; i < 3; ++i) m_Application.Step(0.1);
  EXPECT_EQ(m_Lamp->Calls, "Wb");
  m_Application.Step(0.1);
  // The queued Wave starts from 0, so this time its first event is heard too.
  EXPECT_EQ(m_Lamp->Calls, "Wbw");
  EXPECT_TRUE(player->IsPlaying());
  m_Application.Step(0.3);
  EXPECT_EQ(m_Lamp->Calls, "WbwW");
  EXPECT_FALSE(player->IsPlaying());
  EXPECT_EQ(player->Find("Wave")->Time(), 0);
}

}  // namespace
}  // namespace engine

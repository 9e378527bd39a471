/*
 * Checks the Animator: calling events on time, changing states by parameters, playing layers side
 * by side and reporting what a controller gets wrong. Add writes a controller as XML, loads it and
 * gives it to an object that also carries an Ear, which writes down each event it hears. The tests
 * then set parameters, step the application and read the current state together with the events.
 * Ear's list is shared by all ears, so Take empties it as it reads.
 */
#include "engine/animation/Animator.h"

#include <gmock/gmock.h>

#include "../content/ContentTest.h"
#include "engine/content/Assets.h"
#include "engine/reflect/Describe.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Events may give a value by name or by number, so Hear(2) arrives as Shout.
ENUM(Noise, uint8_t, None, Step, Shout);

// Its functions are called by the animation events of these tests.
class Ear : public Component {
 public:
  void Hear(Noise noise) { Heard.push_back(EnumText(noise)); }
  void Say(const std::string& text) { Heard.push_back(text); }
  // Destroys the object while its own animator is still calling events.
  void Vanish() { GetObject().DestroyNow(); }
  void Restart() { GetObject().GetComponent<Animator>()->Play("Walk"); }
  OPERATIONS(&Ear::Hear, &Ear::Say, &Ear::Vanish, &Ear::Restart)

  static std::vector<std::string> Take() { return std::exchange(Heard, {}); }
  static inline std::vector<std::string> Heard;
};
REGISTER_CLASS(Ear, "Test.Animation.Ear");

// Sets the animator's "round" to the next number each time the state is entered.
class Counting : public StateBehaviour {
 public:
  int Next = 0;
  FIELDS(Next)
  void OnEnter(Animator& animator) override { animator.SetInt("round", Next++); }
};
REGISTER_CLASS(Counting, "Test.Animation.Counting");

class AnimatorTest : public ContentTest {
 protected:
  AnimatorTest() { Ear::Take(); }

  // The text begins with attributes and closes the opening tag itself, as in Parameters="...">.
  Ref<Animator> Add(const std::string& controller) {
    Write("Test.xml", "<AnimatorController " + controller + "</AnimatorController>");
    Assets::Current().Refresh();
    Ref<Object> object = Object::Create("body");
    object->AddComponent<Ear>();
    Ref<Animator> animator = object->AddComponent<Animator>();
    animator->SetController(Assets::Current().Load<AnimatorController>("Test"));
    return animator;
  }
  void Step(double seconds) { m_Application.Step(seconds); }
};

TEST_F(AnimatorTest, CallsEveryEventOnceHoweverLongTheFrames) {
  // The events are deliberately out of order, and one lies exactly on the end of the loop. At 1
  // the closing event comes before the one at 0 of the next round.
  const char* loop = R"xml(><States><Walk Speed="2">
      <Clip Length="1" IsLoop="true" Events="0.75: Hear(Step); 0: Say(a, b); 1: Hear(2)"/>
    </Walk></States>)xml";
  Ref<Animator> animator = Add(loop);
  Step(0);
  EXPECT_THAT(Ear::Take(), ElementsAre("a, b"));
  // At speed 2 these 1.2 s cover 2.4 rounds, so one frame has to call the events of two rounds in
  // full and the opening of a third.
  Step(1.2);  // at 2.4
  EXPECT_THAT(Ear::Take(), ElementsAre("Step", "Shout", "a, b", "Step", "Shout", "a, b"));
  // The two speeds multiply: 0.5 × 2 = 1. The clip goes from 2.4 to 2.7, just short of the next
  // event at 2.75.
  animator->Speed = 0.5f;
  Step(0.3);
  EXPECT_THAT(Ear::Take(), IsEmpty());
  for (int i = 0; i < 7; ++i) Step(0.1);  // at 3.4
  EXPECT_THAT(Ear::Take(), ElementsAre("Step", "Shout", "a, b"));
}

TEST_F(AnimatorTest, AnEventMayEndOrChangeItsOwnAnimator) {
  // In both states the first event makes the second obsolete. A step of 1 passes both times at
  // once, so the animator has to stop calling once the state has restarted or its object is gone.
  Ref<Animator> animator = Add(R"xml(><States>
      <Walk Name="Walk"><Clip Events="0.1: Restart; 0.2: Say(never)"/></Walk>
      <Die Name="Die"><Clip Events="0.1: Vanish; 0.2: Say(never)"/></Die>
    </States>)xml");
  Step(0);
  Step(1);
  Step(0.05);
  EXPECT_TRUE(animator);
  animator->Play("Die");
  Step(0);
  Step(1);
  EXPECT_FALSE(animator);
  EXPECT_THAT(Ear::Take(), IsEmpty());
}

TEST_F(AnimatorTest, ParametersChooseTheState) {
  // A way without From applies in any state. At="1" waits for the end of the round, and the way
  // from Hit, which has no condition, is taken when its clip is over.
  Ref<Animator> animator =
      Add(R"xml(Parameters="bool running, trigger hit, int hp = 100, float pace = 2">
    <States>
      <Idle Name="Idle"/>
      <Run Name="Run" SpeedBy="pace"><Clip Length="1" IsLoop="true"/></Run>
      <Hit Name="Hit"><Clip Length="0.5" Events="0.5: Say(over)"/></Hit>
      <Down Name="Down"/>
    </States>
    <Transitions>
      <Way To="Down" When="hp below 1"/>
      <Way To="Hit" When="hit"/>
      <Way From="Idle" To="Run" When="running"/>
      <Way From="Run" To="Idle" When="!running" At="1"/>
      <Way From="Hit" To="Idle"/>
    </Transitions>)xml");
  const auto after = [&](double seconds) {
    Step(seconds);
    return animator->CurrentState();
  };
  EXPECT_EQ(after(1), "Idle");
  animator->SetBool("running", true);
  EXPECT_EQ(after(0.1), "Run");
  // The clip of length 1 runs at pace 2.
  EXPECT_EQ(animator->CurrentLength(), 0.5f);
  EXPECT_EQ(after(0.3), "Run");
  animator->SetBool(AnimatorKey("running").Hash, false);
  EXPECT_EQ(after(0.1), "Run");
  // Entering Run used up its own step, so 0.3 + 0.1 + 0.1 s at double pace reach 1.0, where the
  // way back to Idle opens.
  EXPECT_EQ(after(0.1), "Idle");
  animator->SetTrigger("hit");
  EXPECT_EQ(after(0.1), "Hit");
  EXPECT_EQ(after(0.4), "Hit");
  // Restarts Hit from its beginning. Another 0.4 s therefore stays short of the event at 0.5, and
  // "over" is heard once, after the next 0.2 s.
  animator->SetTrigger("hit");
  EXPECT_EQ(after(0), "Hit");
  EXPECT_EQ(after(0.4), "Hit");
  EXPECT_THAT(Ear::Take(), IsEmpty());
  EXPECT_EQ(after(0.2), "Idle");
  EXPECT_THAT(Ear::Take(), ElementsAre("over"));
  animator->SetInt("hp", 0);
  EXPECT_EQ(after(0.1), "Down");
  EXPECT_EQ(after(9), "Down");

  // Unknown names are ignored when set, read as 0 and log nothing.
  animator->SetFloat("unknown", 3);
  animator->SetTrigger("unknown");
  EXPECT_EQ(animator->GetFloat("unknown"), 0);
  EXPECT_FALSE(animator->HasParameter("unknown"));
  EXPECT_THAT(Logged, IsEmpty());
}

TEST_F(AnimatorTest, LayersPlayIndependently) {
  Ref<Animator> animator = Add(R"xml(Parameters="trigger hit">
    <States><Run Name="Run"><Clip Length="1" IsLoop="true" Events="0.5: Say(step)"/></Run></States>
    <Layers><Arms>
      <States><Rest Name="Rest"/><Hit Name="Hit"><Clip Events="0.2: Say(hit)"/></Hit></States>
      <Transitions><Way To="Hit" When="hit"/><Way From="Hit" To="Rest"/></Transitions>
    </Arms></Layers>)xml");
  Step(0);
  animator->SetTrigger("hit");
  Step(0.4);
  EXPECT_EQ(animator->CurrentState(1), "Hit");
  Step(0.3);
  EXPECT_EQ(animator->CurrentState(1), "Rest");
  EXPECT_EQ(animator->CurrentState(), "Run");
  // Layer 0 holds the controller's own states and Arms is layer 1. Asking for a layer that does
  // not exist gives an empty name.
  EXPECT_EQ(animator->CurrentState(2), "");
  // The step that enters Hit does not advance it, so both events fall into the second step, and
  // the base layer's comes first.
  EXPECT_THAT(Ear::Take(), ElementsAre("step", "hit"));
}

TEST_F(AnimatorTest, BeginsAnewWithItsObjectUnlessItKeepsItsState) {
  Ref<Animator> animator = Add(R"xml(Parameters="bool open, int round">
    <States><Shut Name="Shut"/><Open Name="Open"><Behaviours><Counting Next="7"/></Behaviours></Open>
    </States><Transitions><Way From="Shut" To="Open" When="open"/></Transitions>)xml");
  const auto reopen = [&] {
    animator->SetBool("open", true);
    Step(0.1);
    // Switching the object off and on returns the animator to its first state and clears its
    // parameters, unless KeepsState is set.
    animator->GetObject().SetActive(false);
    animator->GetObject().SetActive(true);
    return animator->CurrentState();
  };
  EXPECT_EQ(reopen(), "Shut");
  EXPECT_FALSE(animator->GetBool("open"));
  animator->KeepsState = true;
  EXPECT_EQ(reopen(), "Open");
  // Again 7 and not 8, because the restart above also put the behaviour back to its initial Next.
  EXPECT_EQ(animator->GetFloat("round"), 7);
  animator->Play("Open");
  Step(0.1);
  // Playing the current state again counts as entering it, and now the count goes on from 7.
  EXPECT_EQ(animator->GetFloat("round"), 8);

  animator->SetController(nullptr);
  animator->SetTrigger("open");
  Step(0.1);
  EXPECT_EQ(animator->CurrentLength(), 0);
}

TEST_F(AnimatorTest, ReportsWhatItCannotRead) {
  Add(R"xml(Parameters="bool open, blob x">
    <States><Shut Name="Shut"><Clip Events="soon: Say; 0: Sing"/></Shut></States>
    <Transitions><Way From="Shut" To="Away" When="open"/><Way To="Shut" When="open is 3"/>
    </Transitions>)xml");
  // Stepped twice to show that the event without a receiver is reported once.
  Step(0);
  Step(0);
  // Faults in the text come first, in the order clip, parameter, ways; a way with an unknown
  // target or an unreadable condition is dropped as a whole. The missing receiver of Sing is only
  // noticed when the event is due.
  EXPECT_THAT(
      Logged,
      ElementsAre("Test.xml#Clip: \"soon: Say\" has no time", "Test: \"blob x\" is no parameter",
                  "Test: the way from Shut to Away is left out",
                  "Test: \"open is 3\" is no condition", "Test: the way from * to Shut is left out",
                  "Test.xml#Clip: nothing on /body offers Sing"));
}

}  // namespace
}  // namespace engine

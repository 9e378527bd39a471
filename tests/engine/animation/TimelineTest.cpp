/*
 * Plays timelines and checks in which order their clips are entered and left. A test passes clips
 * as XML to Load, which gives the resulting timeline to the Director, and then advances the
 * application with After. Witness clips create Watching behaviours, which write entries such as "a
 * in1" and "a out" to one shared list. After and Take hand that list over and empty it, so an
 * expectation covers just what happened since the last call.
 */
#include "engine/animation/Director.h"

#include <gmock/gmock.h>

#include "../content/ContentTest.h"
#include "engine/content/Assets.h"
#include "engine/reflect/Describe.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using Names = std::vector<std::string>;

// Records its events, and can make the timeline jump when it is played.
class Witness : public TimelineClip {
 public:
  std::string Name;
  // A negative value means no jump, so 0 remains a possible target.
  float JumpTo = -1;
  bool Pauses = false;
  FIELDS(BASE(TimelineClip), Name, JumpTo, Pauses)

  std::unique_ptr<TimelineBehaviour> CreateBehaviour() const override;
  static Names& Seen() { return Local<Names>(); }
};
REGISTER_CLASS(Witness, "Test.Animation.Witness");

// Keeps a reference to its clip, which must therefore outlive it. The play count belongs to the
// behaviour, so "in2" proves that the same behaviour was entered again and not a new one.
class Watching : public TimelineBehaviour {
 public:
  explicit Watching(const Witness& clip) : m_Clip(clip) {}
  void OnLeave(const TimelineMoment&) override { See("out"); }
  void OnEnter(const TimelineMoment& moment) override {
    See("in" + std::to_string(++m_Plays));
    // Jumps on the first entry alone; otherwise a jump back would repeat without end.
    if (m_Clip.JumpTo >= 0 && m_Plays == 1) moment.Player.SetTime(m_Clip.JumpTo);
    if (m_Clip.Pauses) moment.Player.Pause();
  }

 private:
  void See(const std::string& what) { Witness::Seen().push_back(m_Clip.Name + " " + what); }
  const Witness& m_Clip;
  int m_Plays = 0;
};

std::unique_ptr<TimelineBehaviour> Witness::CreateBehaviour() const {
  return std::make_unique<Watching>(*this);
}

class TimelineTest : public ContentTest {
 protected:
  void Load(const std::string& clips) {
    // The track names its target "stage", which is the name of the child object created below.
    Write("Show.xml", "<Timeline><Tracks><Track On=\"stage\"><Clips>" + clips +
                          "</Clips></Track></Tracks></Timeline>");
    m_Director->Timeline = Assets::Current().Load<Timeline>("Show");
    m_Director->Stopped.Add(this, [this](Director&) { ++m_Stops; });
  }
  Names After(double seconds) {
    m_Application.Step(seconds);
    return Take();
  }
  Names Take() { return std::exchange(Witness::Seen(), {}); }

  // The order of these members matters: the stage and the director are both made from the root.
  Ref<Object> m_Root = Object::Create("cinematic");
  Ref<Object> m_Stage = Object::Create("stage", m_Root);
  Ref<Director> m_Director = m_Root->AddComponent<Director>();
  int m_Stops = 0;
};

TEST_F(TimelineTest, PassesThroughItsClipsInOrder) {
  m_Stage->SetActive(false);
  // Clip b is written first but starts later, so the file order must not decide the order of play.
  Load(R"(<Witness Name="b" Start="1" Duration="2"/><Witness Name="a" Start="0"/>
          <ActivateClip Start="2" Duration="2"/>)");
  m_Director->Play();
  EXPECT_THAT(After(0.5), ElementsAre("a in1"));
  // The time is now 2.5: a has ended, b runs from 1 to 3, and the stage is active from 2 to 4.
  EXPECT_THAT(After(2), ElementsAre("a out", "b in1"));
  EXPECT_TRUE(m_Stage->IsActive());
  m_Director->Pause();
  EXPECT_THAT(After(9), IsEmpty());
  m_Director->Play();
  EXPECT_THAT(After(1), ElementsAre("b out"));
  // At 3.5 both witnesses are over, but the ActivateClip keeps the timeline going until 4.
  EXPECT_TRUE(m_Director->IsPlaying());
  EXPECT_EQ(m_Stops, 0);
  After(0.5);
  EXPECT_FALSE(m_Director->IsPlaying());
  EXPECT_FALSE(m_Stage->IsActive());
  EXPECT_EQ(m_Stops, 1);
  // Stopping a timeline that has already ended is not reported a second time.
  m_Director->Stop();
  EXPECT_EQ(m_Stops, 1);
}

TEST_F(TimelineTest, AJumpBackPlaysAgainWithTheSameBehaviours) {
  Load(R"(<Witness Name="a" Start="1"/><Witness Name="back" Start="3" JumpTo="0.5"/>)");
  m_Director->Play();
  EXPECT_THAT(After(9), ElementsAre("a in1", "a out", "back in1"));
  // The jump ends the step: what was left of the nine seconds is dropped, and the time is exactly
  // the target.
  EXPECT_EQ(m_Director->Time(), 0.5);
  EXPECT_THAT(After(1), ElementsAre("back out", "a in2"));
  EXPECT_THAT(After(9), ElementsAre("a out", "back in2", "back out"));
  EXPECT_EQ(m_Stops, 1);
}

TEST_F(TimelineTest, AClipCanPauseItAndAStopReturnsToTheStart) {
  Load(R"(<Witness Name="a" Start="1"/><Witness Name="wait" Start="3" Pauses="true"/>)");
  m_Director->SetTime(1.5);
  m_Director->Play();
  EXPECT_THAT(After(0.1), ElementsAre("a in1"));
  EXPECT_THAT(After(9), ElementsAre("a out", "wait in1"));
  // A pause from within a clip holds the time at the start of that clip, however long the step
  // was.
  EXPECT_EQ(m_Director->Time(), 3);
  m_Director->Play();
  // Going on after the pause does not enter the clip again.
  EXPECT_THAT(After(0.1), IsEmpty());
  m_Director->StartTime = 1;
  m_Director->Stop();
  EXPECT_THAT(Take(), ElementsAre("wait out"));
  EXPECT_EQ(m_Stops, 1);
  EXPECT_EQ(m_Director->Time(), 1);
  m_Director->Play();
  // Deactivating the object that carries the director counts as a stop.
  m_Root->SetActive(false);
  EXPECT_EQ(m_Stops, 2);
}

}  // namespace
}  // namespace engine

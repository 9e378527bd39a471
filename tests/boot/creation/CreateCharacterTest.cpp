/*
 * Drives the whole program from the start screen through a guest login to character creation,
 * against a lobby that treats the player as a newcomer. SetUp leaves the creation layer open and
 * ready, and the tests then operate it by button names and simulated frames. One test follows a
 * choice of gender and hair to the lobby's profile and the game's own user cache. The other goes
 * through rejected names and a silent lobby, then leaves with the back key. If UI_PICTURES names a
 * folder, screenshots are saved on the way.
 */
#include <gmock/gmock.h>

#include "../../../peers/lobby/Characters.h"
#include "../../../peers/lobby/Onboarding.h"
#include "../ProgramTest.h"
#include "battle/actors/VornActorBase.h"
#include "boot/creation/VornControllerCreateCharacter.h"
#include "data/cache/VornUserCache.h"
#include "engine/graphics/Graphics.h"
#include "ui/common/OpenLayer.h"

namespace boot {
namespace {

constexpr const char* Creation = "Scene/Controller/CreateCharacter/VornControllerCreateCharacter";

class CreateCharacterTest : public ProgramTest {
 protected:
  void SetUp() override {
    m_Servers.Lobby().Get<peer::Characters>().AsksNewcomers = true;
    m_Servers.Lobby().Get<peer::Onboarding>().TeachesNewcomers = true;
    WriteServers({"Only"});
    WriteEmptyLayer(ui::TutorialLayer);
    // The member initializer of m_Pictures has already run here, so the program can be started
    // differently when pictures are wanted.
    Start({}, m_Pictures != nullptr);
    // Frames are not drawn during normal steps. TakePicture switches drawing on just for the
    // frames it needs.
    engine::Graphics::Current().IsDrawing = false;
    for (const char* button :
         {"AgreementPolicyToggle", "Touch2StartButton", "Play as guest", "StandardButton"}) {
      Tap(button);
    }
    // A fatal failure in SetUp keeps the test body from running, so the tests can rely on the
    // creation layer being there.
    ASSERT_TRUE(WaitFor([] { return CurrentLayer() == Creation; })) << m_Log;
    PressBack();  // nobody sees yet what it would leave
    ASSERT_TRUE(WaitFor([] { return IsInReach("Female"); })) << m_Log;
    Pass(1.6);
  }

  // Advances by whole frames and so rounds up: a time shorter than one frame still makes one step.
  void Pass(double seconds) {
    for (double run = 0; run < seconds; run += m_Frame) Step();
  }
  void PressBack() {
    // Press and release get a step of their own, so that the game sees them in separate frames.
    for (const bool isDown : {true, false}) {
      engine::Input::Current().FeedKey(engine::Key::Back, isDown);
      Step();
    }
  }
  void TakePicture(const std::string& name) {
    if (m_Pictures == nullptr) return;
    engine::Graphics::Current().IsDrawing = true;
    Pass(3 * m_Frame);
    engine::Graphics::Current().IsDrawing = false;
    engine::SaveFrame(std::string(m_Pictures) + "/" + name + ".png");
  }
  void Submit(const std::string& name) {
    engine::FindFirst<VornControllerCreateCharacter>()->m_InputfieldName->SetText(name);
    Tap("That's me!");
  }
  bool Says(const std::string& text) {
    return WaitFor([&] { return bool(FindShown(text)); });
  }

  const char* m_Pictures = std::getenv("UI_PICTURES");
};

TEST_F(CreateCharacterTest, SendsTheChoiceThatWasLastMadeForTheGender) {
  TakePicture("creation-boy");
  Tap("Female");
  Pass(1.6);
  const auto hairs = FindShown("HardContentParent")->GetComponentsInChildren<CharacterHairUI>();
  ASSERT_EQ(hairs.size(), 5);
  hairs[2]->OnClickSelectHair();
  Pass(2);
  TakePicture("creation-girl");
  // Goes to the other gender and back. The selection ends at "Female", and the hair picked before
  // the detour has to be in force again.
  for (const char* gender : {"Male", "Female"}) {
    Tap(gender);
    Pass(1.6);
  }
  const int32_t userId = data::UserCache()->UserId();
  // Copied before submitting, because the creation layer gives way to the tutorial and its hair
  // buttons may be gone by the time of the comparison.
  const std::pair chosen(hairs[2]->ObjectId, hairs[2]->ColorId);
  Submit("Ann");
  ASSERT_TRUE(WaitFor([] { return CurrentLayer() == ui::TutorialLayer; })) << m_Log;
  Pass(4);

  const peer::Profile& profile = m_Servers.Lobby().ProfileOf(userId);
  EXPECT_EQ(profile.Name, "Ann");
  EXPECT_EQ(profile.Gender, 2);
  EXPECT_EQ(std::pair(profile.HairStyleId, profile.HairColorId), chosen);
  // The lobby's profile is not enough: the game must also have taken the new look into its own
  // cache.
  const net::UserAppearance& known = *data::UserCache()->UserDataDict.At(userId)->Appearance;
  EXPECT_EQ(std::pair(known.HairStyleId(), known.HairColorId()), chosen);
  EXPECT_FALSE(engine::FindFirst<battle::VornActorBase>()) << "the previews are gone";
}

TEST_F(CreateCharacterTest, StaysAfterEveryRefusalAndCanGoBack) {
  // Gives the name to another user id first, so that the lobby has a reason to refuse it.
  m_Servers.Lobby().ProfileOf(4711).Name = "Bob";
  Submit("Bob");
  EXPECT_TRUE(Says("This name is taken. Please choose another one.")) << m_Log;
  Pass(5);
  // A lobby that does not answer must end in a message instead of an endless wait. The later
  // Make({}) takes the silence away again before the next attempt.
  m_Servers.Lobby().Make({.IsSilent = true});
  Submit("Eve");
  EXPECT_TRUE(Says("This takes too long. Please try again."));
  Pass(5);
  m_Servers.Lobby().Make({});
  // For an empty name the test expects no particular message, just that the layer stays open.
  Submit("");
  Pass(1);
  EXPECT_EQ(CurrentLayer(), Creation);

  // Going back from here also ends the login: the start button returns and the user cache no
  // longer counts as logged in.
  PressBack();
  EXPECT_TRUE(Says("Touch2StartButton")) << m_Log;
  EXPECT_FALSE(data::UserCache()->IsLoggedIn);
}

}  // namespace
}  // namespace boot

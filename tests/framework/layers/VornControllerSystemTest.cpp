/*
 * Checks the change from one layer to the next: the old layer's end, the new one's start, the
 * loading screen, and what happens when a scene is missing or a start fails. The fixture starts
 * the services, which open a first layer by themselves. Layers, change callbacks and the load
 * measurement all write to Story(), so a test can compare the order of events as one string.
 * Nothing moves on until frames are stepped.
 */
#include "framework/layers/VornControllerSystem.h"

#include <gtest/gtest.h>

#include "Program.h"
#include "engine/core/Scene.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"
#include "framework/layers/VornBaseController.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "ui/common/LoadingScreenController.h"

namespace framework {
namespace {

using engine::Ref;
using engine::Routine;

// Each call returns the same string, so layers made from scene content can write to the record
// that the tests read.
std::string& Story() {
  return engine::Local<std::string>();
}

class PlainLayer : public ZarnBaseLayer {
 public:
  Routine Initialize() override { return Tell("start"); }
  Routine Shutdown() override { return Tell("end"); }
  bool EscapeLayer() override {
    Story() += "back ";
    return true;
  }
  FIELDS(BASE(ZarnBaseLayer))

 private:
  // Writes at both ends of a wait of 3 frames, as in "startStart started ". If the new layer began
  // before the old one had ended, their words would interleave. The step is taken by value because
  // the coroutine outlives the call.
  Routine Tell(std::string step) {
    Story() += step + GetObject().Name() + " ";
    co_await engine::Frames(3);
    Story() += step + "ed ";
  }
};
class HallLayer : public VornBaseController {
 public:
  // If false, Initialize throws after one frame, as a layer does that fails on its way up.
  bool StartsWell = true;
  // Tells the system that this layer hides the loading screen itself, so the screen stays up after
  // a good start.
  bool OverrideLoading() const override { return true; }
  Routine Initialize() override {
    co_await engine::NextFrame();
    if (!StartsWell) throw std::runtime_error("on purpose");
  }
  FIELDS(BASE(VornBaseController), StartsWell)
};
REGISTER_CLASS(PlainLayer, "Test.PlainLayer");
REGISTER_CLASS(HallLayer, "Test.HallLayer");

class VornControllerSystemTest : public testing::Test {
 protected:
  VornControllerSystemTest() {
    // The program is a server and a local client at once. The server's start layer must be used.
    ZarnFrameConfig settings;
    settings.m_ServerMode = ZarnServerMode::Server;
    settings.m_TestMode = TestMode::Local;
    m_Program.Start(
        {"Zarn.Core.Resource.ZarnResourceSystem", "Zarn.Vorn.Controller.VornControllerSystem",
         "Zarn.Core.Dialog.ZarnDialogSystem"},
        settings);
    m_Layers = ZarnFramework::GetSystem<VornControllerSystem>();
    m_Layers->LoadMeasured.Add(this, [](const std::string& from, const std::string& to, float) {
      Story() += from + ">" + to + " ";
    });
  }
  // Notes the name with "!" if the callback gets a layer and with "?" if it gets none. The 15
  // frames leave room for the 3 of the ending and the 3 of the starting layer.
  void Change(const std::string& name, bool isSave = false) {
    m_Layers->Change("Scene/" + name, false, isSave,
                     [name](Ref<ZarnBaseLayer> layer) { Story() += name + (layer ? "! " : "? "); });
    m_Program.Step(15);
  }
  bool IsLoading() { return m_Layers->LoadingScreen()->IsActiveLoadingScreen(); }

  Program m_Program;
  Ref<VornControllerSystem> m_Layers;
};

TEST_F(VornControllerSystemTest, StartsTheNewLayerAfterTheOldOneHasEnded) {
  // No frame has passed since the services started: the loading screen is up, but there is no
  // layer yet.
  EXPECT_TRUE(IsLoading());
  EXPECT_EQ(m_Layers->GetLastLayerType(), "");
  m_Program.Step(15);
  EXPECT_FALSE(IsLoading());
  EXPECT_EQ(m_Layers->GetLastLayerType(), "Test.PlainLayer");
  Change("Start", true);
  // The first two words come from the layer opened at startup. The callback is answered last,
  // after the new layer has started.
  EXPECT_EQ(Story(), "startStart started endStart ended startStart started Start! ");
  EXPECT_EQ(engine::FindAll<ZarnBaseLayer>(true).size(), 1u);
  EXPECT_EQ(m_Layers->GetPrevLayer(), "Scene/Start");
  // Going back uses up the saved path at once, before a frame has passed.
  m_Layers->ChangeToPrevLayer(false);
  EXPECT_EQ(m_Layers->GetPrevLayer(), "");
}

TEST_F(VornControllerSystemTest, LeavesTheLoadingScreenToLayersThatHideItThemselves) {
  m_Program.Step(15);
  Change("VornControllerCommunityHall");
  EXPECT_TRUE(IsLoading());
  // A layer that has failed to start would never hide the loading screen.
  Change("VornControllerTutorial");
  EXPECT_FALSE(IsLoading());
  // The failed layer is still handed to the callback. The measurement follows it and uses display
  // names, not scene paths.
  EXPECT_TRUE(Story().ends_with(
      "VornControllerCommunityHall! VornControllerTutorial! Community Hall>Tutorial "))
      << Story();
}

TEST_F(VornControllerSystemTest, KeepsTheLayerWhereTheNextOneCannotBeLoaded) {
  m_Program.Step(15);
  const Ref<ZarnBaseLayer> start = m_Layers->GetLastLayer();
  Change("Missing");
  EXPECT_TRUE(Story().ends_with("Missing? "));
  m_Layers->Change("Scene/Start", true, false);  // the bundle does not exist
  m_Program.Step(15);
  EXPECT_EQ(m_Layers->GetLastLayer(), start);
  EXPECT_TRUE(start->GetObject().IsActiveInScene());
  EXPECT_FALSE(IsLoading());
  // This scene does load but holds no layer. The old layer is therefore gone, and the loading
  // screen is hidden all the same.
  Change("Empty");
  EXPECT_FALSE(start || m_Layers->GetLastLayer() || IsLoading());
}

TEST_F(VornControllerSystemTest, TheLastOfSeveralChangesWins) {
  m_Program.Step(15);
  // This happens when the connection is lost on the way to the hall.
  for (int pause : {0, 1, 4, 8}) {
    m_Layers->Change("Scene/VornControllerCommunityHall", false, false);
    // The pauses let the second change arrive at different stages of the first, from before its
    // first frame to 8 frames into it.
    m_Program.Step(pause);
    Change("Start");
    // Leaves time for the remains of both changes to run through.
    m_Program.Step(15);
    EXPECT_EQ(m_Layers->GetLastLayerType(), "Test.PlainLayer") << pause;
    EXPECT_EQ(engine::FindAll<ZarnBaseLayer>(true).size(), 1u) << pause;
    EXPECT_FALSE(IsLoading()) << pause;
  }
}

TEST_F(VornControllerSystemTest, TheBackKeyReachesTheLayerWhereNoScreenWantsIt) {
  const auto dialogs = ZarnFramework::GetSystem<ZarnDialogSystem>();
  dialogs->CommandCreate("Prefab/Popup", false, true);
  m_Program.Step(15);
  Story().clear();
  const auto press = [this](engine::Key key) {
    engine::Input::Current().FeedKey(key, true);
    engine::Input::Current().FeedKey(key, false);
    m_Program.Step(5);
  };
  const auto cover = ZarnFramework::GetSystem<VornControllerSystem>()->LoadingScreen();
  // While the loading screen covers the popup, the back key must not close it.
  cover->SetIsActiveLoadingScreen(true);
  press(engine::Key::Back);
  EXPECT_TRUE(dialogs->FindTypeFirst("Prefab/Popup")) << "Nobody can see it.";
  cover->SetIsActiveLoadingScreen(false);
  // Emptied again, so that the next check concerns the second press alone.
  Story().clear();
  press(engine::Key::Back);
  EXPECT_FALSE(dialogs->FindTypeFirst("Prefab/Popup"));
  EXPECT_EQ(Story(), "");
  // Escape acts like Back. With the popup gone, the key reaches EscapeLayer.
  press(engine::Key::Escape);
  EXPECT_EQ(Story(), "back ");
}

}  // namespace
}  // namespace framework

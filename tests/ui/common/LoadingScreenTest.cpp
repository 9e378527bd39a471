/*
 * Steps a client through its loading screen while a local web server offers advertisements from a
 * temporary folder. The fixture writes pictures whose widths 1, 2 and 3 identify them, points the
 * client's configuration at ads.json on that server, and waits until the initial loading screen is
 * gone. Offer then rewrites the document for a test, and Wait steps the client until an answer has
 * arrived. The tests check the sequence and closing of the pictures, the reasons given when there
 * is none, and how long the map's streamers keep the screen up.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "../../../peers/web/WebPeer.h"
#include "../../framework/layers/PartOf.h"
#include "../../framework/layers/Program.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/MapTables.h"
#include "engine/graphics/PictureFile.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "framework/layers/SceneStreamer.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "ui/common/LoadingScreenController.h"
#include "ui/common/UILoadingStreamer.h"
#include "ui/common/ads/VornAdsManager.h"
#include "ui/common/ads/VornLayerAds.h"

namespace ui {
namespace {

using engine::Ref;
using framework::ZarnFramework;

// Lets a test set progress and readiness separately, because the loading screen has to wait for
// both.
class TestStreamer : public framework::SceneStreamer {
 public:
  float Progress = 0;
  bool IsReady = true;
  float LoadingProgress() const override { return Progress; }
  bool IsInitialized() const override { return IsReady; }
  FIELDS(BASE(SceneStreamer))
};
REGISTER_CLASS(TestStreamer, "Test.TestStreamer");

// A client with its loading screen, and a web server with the game's real advertisements.
class LoadingScreenTest : public testing::Test {
 protected:
  LoadingScreenTest() {
    std::filesystem::create_directories(m_Folder + "/loading");
    for (int width : {1, 2, 3}) {
      engine::SavePng(engine::Texture(width, 1),
                      engine::Format("{0}/loading/{1}.png", m_Folder, width));
    }
    m_Program.Start({"Zarn.Core.Resource.ZarnResourceSystem", "Zarn.Core.Database.DatabaseSystem",
                     "Zarn.Vorn.Controller.VornControllerSystem",
                     "Zarn.Core.Dialog.ZarnDialogSystem"});
    const auto database = ZarnFramework::GetSystem<data::DatabaseSystem>();
    // Doubled braces become single ones in Format; only {0} is replaced, by the server's address.
    const auto reading =
        database->StartRoutine(database->ReadMasterDataFromString<data::GameConfig>(engine::Format(
            R"([{{"id": 1, "config_key": "IS_ENABLE_ADS", "config_value": "1"}},
                {{"id": 2, "config_key": "ADSPACE_JSON_PATH", "config_value": "{0}/ads.json"}}])",
            m_Web.Address())));
    // The routine advances only while the program is stepped, which Wait does.
    Wait([&] { return !reading.IsRunning(); });
    m_Screen = ZarnFramework::GetSystem<framework::VornControllerSystem>()
                   ->LoadingScreen()
                   .As<LoadingScreenController>();
    Wait([&] { return !m_Screen->IsActiveLoadingScreen(); });
  }
  ~LoadingScreenTest() override { std::filesystem::remove_all(m_Folder); }

  // The keys in the documents may begin with a small or a capital letter.
  void Offer(const std::string& pictures) {
    // The stream is a temporary, so the file is closed and complete when the statement ends. The
    // empty first source has no place and must be passed over.
    std::ofstream(m_Folder + "/ads.json") << engine::Format(
        R"({{"AdsServerPath": "{0}", "ads_sources": [{{}}, {{"Place": "loading",
             "ads_source_names": [{1}], "TimeChange": 5}}]}})",
        m_Web.Address(), pictures);
  }
  template <class Condition>
  void Wait(Condition isTrue) {
    // Stepping alone would use up the attempts before the server has answered, so each one also
    // sleeps for a millisecond of real time.
    for (int i = 0; i < 2000 && !isTrue(); ++i) {
      m_Program.Step(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Makes running out of attempts a failure instead of letting the test go on unnoticed.
    EXPECT_TRUE(isTrue());
  }
  static Ref<VornLayerAds> Ads() {
    return ZarnFramework::GetSystem<framework::ZarnDialogSystem>()
        ->FindTypeFirst("Prefab/Layer/Ads/VornLayerAds")
        .As<VornLayerAds>();
  }
  // Tests for the layer first, since it may not exist yet.
  static bool HasAds() { return Ads() && Ads()->IsVisible(); }
  static float WidthOfPicture() {
    return framework::PartOf<engine::Image>(*Ads(), "AdsImage")->Sprite->Width();
  }

  // mkdtemp replaces the X's in the string itself, hence the local, writable copy. The folder must
  // be declared before m_Web, which receives it during construction.
  std::string m_Folder = [] {
    std::string name = testing::TempDir() + "loading-XXXXXX";
    return std::string(mkdtemp(name.data()));
  }();
  peer::WebPeer m_Web{m_Folder};
  framework::Program m_Program;
  Ref<LoadingScreenController> m_Screen;
};

TEST_F(LoadingScreenTest, ShowsAdvertisementsBehindItsBar) {
  Offer(R"("1.png", "2.png", "3.png")");
  m_Screen->SetIsActiveLoadingScreen(true);
  EXPECT_TRUE(m_Screen->IsActiveBackground());
  Wait([&] { return !m_Screen->IsActiveBackground(); });
  std::string widths;
  for (int i = 0; i < 4; ++i) {
    widths += std::to_string(int(WidthOfPicture()));
    // Just enough steps for one change of picture, so the widths read 1, 2, 3 and 1 again. The
    // last round brings on picture 2, which is why the next loading screen begins with 3.
    m_Program.Step(251);
  }
  EXPECT_EQ(widths, "1231");
  // A request to close under another name must leave the advertisement open.
  VornAdsManager::I().CloseAds("somebody else");
  EXPECT_TRUE(HasAds());
  m_Screen->SetIsActiveLoadingScreen(false);
  EXPECT_FALSE(HasAds());
  m_Screen->SetIsActiveLoadingScreen(true);
  Wait([&] { return !m_Screen->IsActiveBackground(); });
  EXPECT_EQ(WidthOfPicture(), 3) << "each loading screen begins with the next picture";
  m_Screen->SetIsActiveLoadingScreen(false);

  // The ban holds for one loading screen: the loop expects no advertisement the first time and one
  // the second time, although nothing here lifts the ban.
  m_Screen->IsAllowActiveAds = false;
  for (const bool hasAds : {false, true}) {
    m_Screen->SetIsActiveLoadingScreen(true);
    m_Program.Step(5);
    EXPECT_EQ(HasAds(), hasAds);
    m_Screen->SetIsActiveLoadingScreen(false);
  }
  // The loading screen is hidden again before the advertisement has opened.
  m_Screen->SetIsActiveLoadingScreen(true);
  m_Screen->SetIsActiveLoadingScreen(false);
  m_Program.Step(5);
  EXPECT_FALSE(HasAds());
}

TEST_F(LoadingScreenTest, SaysWhyThereIsNoAdvertisement) {
  VornAdsManager& ads = VornAdsManager::I();
  std::string answer;
  ads.OnResponseAds = [&](bool isShown, const std::string& problem) {
    answer = isShown ? "shown" : problem;
  };
  const auto spot = engine::Object::Create("Spot");
  engine::RectOf(*spot).SetSize({300, 200});
  const Ref<engine::RectTransform> mockup = &engine::RectOf(*spot);
  // The first case fails for want of a rectangle, whatever the document says. 4.png is listed but
  // was never written, hence the 404. The last two find no source because Offer names only the
  // place "loading".
  struct {
    std::string Document;
    AdsPlacement Placement;
    Ref<engine::RectTransform> Mockup;
    const char* Answer;
  } cases[] = {
      {"", AdsPlacement::FeatureBanner, nullptr,
       "Request param mockupRect for ads type FeatureBanner"},
      {"<html>", AdsPlacement::LoadingScreen, nullptr, "the list of ads is no JSON"},
      {R"("4.png")", AdsPlacement::LoadingScreen, nullptr, "HTTP status 404"},
      {R"("4.png")", AdsPlacement::FeatureBanner, mockup, "No ads source"},
      {R"("4.png")", AdsPlacement::SchoolPassBannerAds, mockup, "No ads source"},
  };
  for (const auto& test : cases) {
    Offer(test.Document);
    // Offer would wrap the text in JSON, so the file is overwritten as a whole.
    if (test.Document == "<html>") std::ofstream(m_Folder + "/ads.json") << test.Document;
    // Wait stops at any answer that is not empty, so the previous one has to go first.
    answer.clear();
    ads.RequestAds("test", test.Placement, test.Mockup);
    Wait([&] { return !answer.empty(); });
    EXPECT_EQ(answer, test.Answer);
    EXPECT_FALSE(HasAds());
  }
}

TEST_F(LoadingScreenTest, StaysUntilAllOfTheMapIsThere) {
  const auto object = engine::Object::Create("Streaming");
  const auto loading = object->AddComponent<UILoadingStreamer>();
  Ref<TestStreamer> streamers[3];
  for (auto& streamer : streamers) {
    streamer = object->AddComponent<TestStreamer>();
    loading->streamers.push_back(streamer);
  }
  int done = 0;
  loading->onDone.Add(this, [&] { ++done; });
  loading->StartLoading();
  streamers[0]->Progress = streamers[1]->Progress = 1;
  // The bar shows the mean of the three: (1 + 1 + 0.25) / 3 = 0.75.
  streamers[2]->Progress = 0.25f;
  m_Program.Step(1);
  EXPECT_TRUE(m_Screen->IsActiveLoadingScreen());
  EXPECT_FLOAT_EQ(m_Screen->GetObject().GetComponentInChildren<engine::Slider>()->Value(), 0.75f);
  streamers[2]->Progress = 1;
  // Full progress is not enough: even after 200 steps, onDone must not fire while one streamer is
  // not initialized.
  streamers[2]->IsReady = false;
  m_Program.Step(200);
  EXPECT_EQ(done, 0);
  streamers[2]->IsReady = true;
  m_Program.Step(90);
  EXPECT_EQ(done, 1);
  // Shown again with everything ready, the screen still stays for a while: it is there after 90
  // steps and gone after 110, and onDone fires a second time.
  loading->Show();
  m_Program.Step(90);
  EXPECT_TRUE(m_Screen->IsActiveLoadingScreen());
  m_Program.Step(20);
  EXPECT_EQ(done, 2);
  EXPECT_FALSE(m_Screen->IsActiveLoadingScreen() || object->IsActive());
}

}  // namespace
}  // namespace ui

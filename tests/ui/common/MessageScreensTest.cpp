/*
 * Checks the toast, question, error and download screens by what a player would see of them: label
 * texts, visibility, order among siblings and fill amounts. The fixture starts a program, creates
 * screens from their paths and finds their parts by name. A test then calls a screen or clicks a
 * button and lets time pass with Step, so the number of steps between two calls decides the
 * result.
 */
#include <gtest/gtest.h>

#include "../../framework/layers/PartOf.h"
#include "../../framework/layers/Program.h"
#include "engine/core/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "ui/common/VornLayerConfirmPopup.h"
#include "ui/common/VornLayerDownload.h"
#include "ui/common/VornLayerErrorPanel.h"
#include "ui/common/VornLayerPopup.h"
#include "ui/widgets/AnchorToFillAmount.h"

namespace ui {
namespace {

using framework::PartOf;

class MessageScreensTest : public testing::Test {
 protected:
  MessageScreensTest() {
    m_Program.Start({"Zarn.Core.Resource.ZarnResourceSystem", "Zarn.Core.Dialog.ZarnDialogSystem"});
  }
  template <class T>
  engine::Ref<T> Create(const std::string& path) {
    return m_Program.CreateScreen<T>(path, false);
  }
  static std::string TextOf(const framework::ZarnBaseDialog& screen, std::string_view name) {
    return PartOf<engine::Label>(screen, name)->Text;
  }
  static void Tap(const framework::ZarnBaseDialog& screen, std::string_view name) {
    PartOf<engine::Button>(screen, name)->Click();
  }

  framework::Program m_Program;
};

TEST_F(MessageScreensTest, AToastHidesItselfAndANewerOneBeginsAnew) {
  const auto popup = Create<VornLayerPopup>("Common/VornLayerPopup");
  popup->Show("first", false);
  m_Program.Step(100);
  popup->Show("second", false);
  EXPECT_EQ(TextOf(*popup, "PopupText"), "second");
  // The second toast is 130 steps old here, but the first was shown 230 steps ago. As a toast is
  // gone by its 140th step, the popup can only be visible if the second Show restarted the
  // countdown.
  m_Program.Step(130);
  EXPECT_TRUE(popup->IsVisible());
  m_Program.Step(10);
  EXPECT_FALSE(popup->IsVisible());

  popup->Show("third", false);
  popup->Show("stays", true);
  // "third" would have hidden the popup by now, so a lasting message must also drop the countdown
  // that is running.
  m_Program.Step(300);
  EXPECT_TRUE(popup->IsVisible());
}

TEST_F(MessageScreensTest, NewsLeaveInTheOrderInWhichTheyCame) {
  const auto popup = Create<VornLayerPopup>("Common/VornLayerPopup");
  const auto column = popup->GetObject().Find("NotificationParent");
  const auto icon = engine::New<engine::Sprite>();
  popup->Show("a toast, which makes room", false);
  m_Program.Step(10);
  popup->ShowNotification("first", icon, nullptr, engine::Color::White);
  m_Program.Step(50);
  popup->ShowNotification("second", nullptr, icon, engine::Color::White);
  ASSERT_EQ(column->Children().size(), 2u);
  const auto rowIsSeen = [&](int row, const char* part) {
    return column->Children()[std::size_t(row)]->Find(part)->IsActive();
  };
  EXPECT_TRUE(rowIsSeen(0, "player") && !rowIsSeen(0, "target"));
  EXPECT_TRUE(!rowIsSeen(1, "player") && rowIsSeen(1, "target"));
  // "first" came at step 10 and "second" at step 60. At step 140 "first" is 130 steps old and
  // gone, while "second" has had 80. The 100 hidden steps below do not count, so 50 more visible
  // ones bring "second" to 130 too.
  m_Program.Step(80);
  ASSERT_EQ(column->Children().size(), 1u);
  EXPECT_EQ(column->Children()[0]->GetComponentInChildren<engine::Label>()->Text,
            "ERROR KEY \"SECOND\"");
  popup->DialogHide();
  m_Program.Step(100);
  popup->DialogShow();
  EXPECT_EQ(column->Children().size(), 1u) << "their time stands still while nobody sees them";
  m_Program.Step(50);
  EXPECT_TRUE(column->Children().empty());
}

TEST_F(MessageScreensTest, AQuestionAnswersBeforeItHides) {
  const auto popup = Create<VornLayerConfirmPopup>("Common/VornLayerConfirmPopup");
  std::string answers;
  // The callbacks look at the popup while they run; "late" would mean that it was hidden before it
  // answered.
  popup->OnConfirm = [&] { answers += popup->IsVisible() ? "yes " : "late "; };
  popup->OnCancel = [&] { answers += popup->IsVisible() ? "no " : "late "; };
  for (const char* button : {"ConfirmButton", "CancelButton"}) {
    popup->DialogShow();
    Tap(*popup, button);
    EXPECT_FALSE(popup->IsVisible());
  }
  EXPECT_EQ(answers, "yes no ");

  // 1048576 bytes are still written as 1024 kB, and one byte more changes the unit to MB. A float
  // holds both numbers exactly.
  const std::pair<float, const char*> sizes[] = {
      {0, "0.00 kB"}, {1048576, "1,024.00 kB"}, {1048577, "1.00 MB"}, {1572864, "1.50 MB"}};
  for (const auto& [bytes, text] : sizes) {
    popup->SetDownloadAmount(bytes);
    EXPECT_EQ(TextOf(*popup, "DownloadAmountText"), text);
  }
}

TEST_F(MessageScreensTest, AnErrorLiesOverAllAndMayShowAgain) {
  const auto panel = Create<VornLayerErrorPanel>("Common/VornLayerErrorPanel");
  panel->SetMessage("No connection");
  // Shows the panel again from within its own click. If the panel hid itself after this callback,
  // it would undo that.
  panel->OnButtonClicked = [&] { panel->DialogShow(); };
  panel->DialogShow();
  m_Program.Step(3);
  EXPECT_EQ(panel->GetObject().Parent()->Name(), "CanvasFront");
  EXPECT_EQ(TextOf(*panel, "Message"), "No connection");
  Tap(*panel, "AcceptButton");
  EXPECT_TRUE(panel->IsVisible());
}

TEST_F(MessageScreensTest, ALaterErrorLiesInFrontOfAnEarlierOne) {
  for (const char* message : {"earlier", "later"}) {
    VornLayerErrorPanel::Tell("", message);
    m_Program.Step(10);
  }
  const auto panels = framework::ZarnFramework::GetSystem<framework::ZarnDialogSystem>()->FindType(
      "Prefab/Layer/Common/VornLayerErrorPanel");
  ASSERT_EQ(panels.size(), 2U);
  EXPECT_GT(panels[1]->GetObject().SiblingIndex(), panels[0]->GetObject().SiblingIndex());
}

TEST_F(MessageScreensTest, ADownloadShowsHowFarItHasCome) {
  const auto download = Create<VornLayerDownload>("Patcher/VornLayerPatcherDownload");
  const auto bar = PartOf<engine::Image>(*download, "DownloadBar");
  download->SetCurrentPercent(0.4567f);
  EXPECT_EQ(TextOf(*download, "DownloadText"), "45.67%");
  EXPECT_FLOAT_EQ(bar->FillAmount(), 0.4567f);
  const auto pointer = PartOf<AnchorToFillAmount>(*download, "Pointer");
  EXPECT_NEAR(engine::RectOf(pointer->GetObject()).AnchoredPosition().x,
              bar->GetRectTransform().Width() * 0.4567f, 0.1f);
  // No total has been set yet, so the bar must fall back to empty. With a total of 4 the same
  // amount gives 3 / 4 = 0.75, which a float holds exactly.
  download->SetCurrentAmount(3);
  EXPECT_EQ(bar->FillAmount(), 0);
  download->TotalAmount = 4;
  download->SetCurrentAmount(3);
  EXPECT_EQ(TextOf(*download, "DownloadText"), "3 / 4");
  EXPECT_EQ(bar->FillAmount(), 0.75f);
}

}  // namespace
}  // namespace ui

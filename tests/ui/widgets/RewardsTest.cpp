/*
 * Makes single reward widgets from their templates, calls their methods directly and reads their
 * labels and images. The fixture holds a HudScene, whose Run lets time pass for the widgets that
 * load or count down. Most tests use one widget for several cases, so that what an earlier call
 * left behind would show.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "../../framework/layers/PartOf.h"
#include "../hud/HudScene.h"
#include "engine/core/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "net/protocol/user/UserRecords.h"
#include "ui/social/ranking/RewardRanked.h"
#include "ui/widgets/items/PanelPlayerStat.h"
#include "ui/widgets/rewards/ConfirmBuyUI.h"
#include "ui/widgets/rewards/ProfileBooster.h"
#include "ui/widgets/rewards/RewardUI.h"

namespace ui {
namespace {

using data::RewardObject;
using framework::PartOf;

class RewardWidgetsTest : public testing::Test {
 protected:
  // Works on a copy, so a test does not change the loaded template. The template must have the
  // widget on its top object, or there is nothing to return.
  template <class Widget>
  static Widget& Make(const std::string& path) {
    const auto model = engine::Assets::Current().LoadTemplate("Prefab/Ui/" + path);
    return *engine::Object::Copy(model)->GetComponent<Widget>();
  }
  static std::string TextOf(const engine::Component& widget, std::string_view name) {
    return PartOf<engine::Label>(widget, name)->Text;
  }
  static bool Shows(const engine::Component& widget, std::string_view name) {
    return widget.GetObject().Find(name)->IsActiveInScene();
  }

  HudScene m_Scene;
};

TEST_F(RewardWidgetsTest, ASingleThingHasNoAmountUnlessItIsMoney) {
  RewardUI& cell = Make<RewardUI>("Rewards/Reward");
  const std::tuple<RewardObject, int32_t, const char*> cases[] = {
      {RewardObject::Item, 1, ""},
      {RewardObject::Item, 2, "2"},
      {RewardObject::VirtualCurrency, 1, "1"}};
  for (const auto& [kind, amount, text] : cases) {
    const auto detail = engine::New<data::RewardDetail>();
    detail->RewardObject = kind;
    detail->RewardAmount = amount;
    // The same cell is filled again for each case, so the text must be replaced each time.
    cell.Initialize(detail);
    EXPECT_EQ(TextOf(cell, "Amount"), text);
  }
}

TEST_F(RewardWidgetsTest, AnIconThatArrivesLateDoesNotReplaceANewerOne) {
  RewardUI& cell = Make<RewardUI>("Rewards/Reward");
  cell.Initialize("", "ScriptableObject/Item/NotHereYet");
  cell.Initialize("", "ScriptableObject/EXP/AccountEXP");
  const auto icon = PartOf<engine::Image>(cell, "Icon");
  // The sprite is set by hand and compared by identity after a second, so an icon written late by
  // either request would be noticed.
  const auto newer = icon->Sprite = engine::New<engine::Sprite>();
  m_Scene.Run(1);
  EXPECT_EQ(icon->Sprite, newer);
}

TEST_F(RewardWidgetsTest, ThePurchaseBoxReportsBothAnswersAndStays) {
  ConfirmBuyUI& box = Make<ConfirmBuyUI>("Rewards/ConfirmBuy");
  std::vector<bool> answers;
  box.OnConfirm = [&](bool isBought) { answers.push_back(isBought); };
  box.Init("Straw Hat", "Marbles", nullptr, 12500, 40);
  EXPECT_EQ(TextOf(box, "ItemPrice"), "12,500");
  EXPECT_EQ(TextOf(box, "UserCurrency"), "Your Marbles");
  // Both buttons are pressed on the same box, first to cancel and then to confirm. The second
  // answer arrives only if the box is still there after the first.
  for (const char* button : {"CancelButton", "ConfirmButton"})
    PartOf<engine::Button>(box, button)->Click();
  EXPECT_EQ(answers, std::vector({false, true}));
}

TEST_F(RewardWidgetsTest, StatisticsShowTheirChangeInColourAndANameIsNoMarkup) {
  PanelPlayerStat& panel = Make<PanelPlayerStat>("PlayerStat");
  panel.SetAttack(1200, 50);
  panel.SetDodge(10, -5);
  panel.SetASPD(1.5F, 0);
  panel.SetName("<b>Mira", 12);
  // A gain and a loss have different colours, the percent sign is on both numbers of a share, and
  // a change of 0 adds nothing.
  EXPECT_EQ(panel.AttackText->Text, R"(1,200 <color="#74cb2d">(+50)</color>)");
  EXPECT_EQ(panel.DodgeText->Text, R"(10% <color="#fea900">(-5%)</color>)");
  EXPECT_EQ(panel.ASPDText->Text, "150%");
  // The expected name is made by a plain label, so the test does not depend on how a tag is kept
  // from taking effect.
  const auto plain = engine::Object::Create("Plain")->AddComponent<engine::Label>();
  plain->SetPlainText("Lv.12 <b>Mira");
  EXPECT_EQ(panel.NameText->Text, plain->Text);
}

TEST_F(RewardWidgetsTest, ABoosterCountsDownInItsBubbleAndGoesWhenItHasRunOut) {
  // Only the two largest units are named: 90061 seconds are 1 day, 1 hour, 1 minute and 1 second.
  // A second unit of 0 is kept, as in "1d 0h".
  for (const auto& [seconds, text] :
       {std::pair(90061, "1d 1h"), {86400, "1d 0h"}, {3599, "59min 59s"}, {59, "59s"}}) {
    EXPECT_EQ(ProfileBooster::RemainingTimeText(seconds), text);
  }
  ProfileBooster& booster = Make<ProfileBooster>("Rewards/ProfileBooster");
  const auto now = int32_t(engine::Time::UnixSeconds());
  EXPECT_FALSE(booster.SetRemainingTime(now - 1));
  EXPECT_TRUE(booster.SetRemainingTime(now + 8));
  booster.SetRemainingMatch(2);
  booster.OnClickItme();
  // After 1.5 of 8 seconds the text may say 6 or 7, depending on where within a second the clock
  // stood at the start.
  m_Scene.Run(1.5);
  EXPECT_THAT(TextOf(booster, "MessageText"), testing::MatchesRegex(R"([67]s 2 match\(es\))"));
  booster.OnClickItme();
  // The first tap is now 4 seconds old and the second 2.5, so the bubble is still open only
  // because its time began again. After 5 seconds it is closed.
  m_Scene.Run(2.5);
  EXPECT_TRUE(Shows(booster, "MessageObj")) << "a second tap begins anew";
  m_Scene.Run(2.5);
  EXPECT_FALSE(Shows(booster, "MessageObj"));

  booster.SetRemainingMatch(0);
  booster.OnClickItme();
  // Now 9 seconds have passed since 8 were given, and no match is left, so the whole booster
  // disappears and not only its bubble.
  m_Scene.Run(2.5);
  EXPECT_FALSE(booster.GetObject().IsActive());
}

TEST_F(RewardWidgetsTest, ARankedRewardCanBeClaimedOnlyOnceItIsUnlockedAndOnlyOnce) {
  RewardRanked& cell = Make<RewardRanked>("Rewards/RewardRanked");
  // Reads the claim button, the effect and the check mark together, so each step checks all three.
  const auto state = [&] {
    return std::tuple(PartOf<engine::Button>(cell, "ClaimButton")->IsInteractable,
                      Shows(cell, "RankEffect"), Shows(cell, "CheckMark"));
  };
  net::RankReward reward;
  cell.SetFromRewardDetail({}, reward, 3);
  EXPECT_EQ(state(), std::tuple(false, false, false));
  reward.IsUnlocked = true;
  cell.SetFromRewardDetail({}, reward, 3);
  EXPECT_EQ(state(), std::tuple(true, true, false));
  // The claim is shown from the answer alone, without setting the reward again: the button locks
  // and the mark replaces the effect.
  cell.OnClaimCallBack({});
  EXPECT_EQ(state(), std::tuple(false, false, true));
}

}  // namespace
}  // namespace ui

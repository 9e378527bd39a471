/*
 * Drives the classroom screen by touch against the loaded skill tables and compares its labels,
 * its buttons and the request that leaves it. A test calls Enter first, which fills the account
 * and only then opens the screen. Choose and Press tap on it, while LevelOf, Points and CanPress
 * read the draft back. Planned levels stay in the draft until the second confirmation hands them
 * to OnLearnSkill, which keeps them in m_Request for Requested to read.
 */
#include <gmock/gmock.h>

#include "../hud/HudScene.h"
#include "data/classroom/SkillTreeRules.h"
#include "data/tables/CharacterTables.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "net/protocol/player/UserFullData.h"
#include "ui/wardrobe/classroom/SkillTreeButton.h"
#include "ui/wardrobe/classroom/SkillTreePanel.h"
#include "ui/wardrobe/classroom/SkillUpgradePanel.h"
#include "ui/wardrobe/classroom/VornLayerClassroom.h"

namespace ui {
namespace {

using engine::New;
using engine::Shared;
using testing::ElementsAre;
using testing::Pair;

constexpr int32_t Thrust = 101, Lunge = 102, EnGarde = 103, Footwork = 105, Whirl = 2404,
                  Will = 2405;
constexpr uint8_t FencingClub = 1;

class ClassroomTest : public testing::Test, public HudScene {
 protected:
  explicit ClassroomTest(const std::string& language = "en") : HudScene(true, language) {
    Load<data::CharacterSubClass, data::ProgressionBenefit, data::SkillTree>(language);
    const auto account = New<net::UserFullData>();
    account->Data = New<net::UserData>();
    // The account is registered with empty data and Enter fills it in place, so Enter has to come
    // before anything that uses the screen.
    data::UserCache()->SetCurrentCharacterFullData(account);
  }
  // Runs after each test body. Only non-fatal checks are possible in a destructor.
  ~ClassroomTest() override { EXPECT_THAT(Problems, testing::IsEmpty()); }

  // Every account starts with these levels, and with the same number of points in each club.
  void Enter(int32_t accountLevel, int32_t points) {
    net::UserData& account = *data::UserCache()->CurrentCharacterFullData()->Data;
    account.Level = accountLevel;
    account.UserSkillList = engine::List<Shared<net::UserSkill>>::New();
    // The order matters, because the loop over the tree below finds a club by the index
    // DepartmentId - 1: department 1 lies at index 0.
    for (uint8_t department = 1; department <= 7; ++department) {
      const auto club = New<net::UserSkill>();
      club->DepartmentId = department;
      club->SkillPoint = points;
      club->ClassSkillList = engine::List<Shared<net::ClassSkill>>::New();
      account.UserSkillList.Add(club);
    }
    // Only skills with a row in the tree table become known, each at its start level. Level 0, as
    // for Will, means that the skill is not learnt yet.
    data::Tables().ForEachRow<data::SkillTree>([&](const auto& node) {
      const auto skill = data::FindRow<data::Skill>(node->SkillId);
      const auto jobClass = data::FindRow<data::CharacterClass>(int32_t(skill->JobClass));
      const auto known = New<net::ClassSkill>();
      known->ClassId = uint8_t(jobClass->Id);
      known->SkillId = skill->Id;
      known->Level = skill->StartLevel;
      account.UserSkillList[jobClass->DepartmentId - 1]->ClassSkillList.Add(known);
    });
    // The screen opens after the account is filled, so that Init finds the points and levels. Its
    // request is caught in m_Request and goes no further.
    m_Screen = &Open<VornLayerClassroom>("CommunityHall/VornLayerClassroom");
    m_Screen->Init();
    m_Screen->SkillUpgrade().OnLearnSkill = [this](const auto& skills) { m_Request = skills; };
    m_Screen->DialogShow();
    Step();
  }

  void Choose(int32_t skillId) { Tap(NodeOf(skillId).GetObject()); }
  void Press(std::string_view button) { Tap(Find(*m_Screen, button)); }
  bool CanPress(std::string_view button) const {
    return Find(*m_Screen, button).GetComponent<engine::Button>()->CanInteract();
  }
  // Searches the nodes that the screen holds at this moment and throws when none of them carries
  // the skill, so a wrong id ends the test instead of passing unnoticed.
  SkillTreeButton& NodeOf(int32_t skillId) const {
    for (const auto& node : m_Screen->GetObject().GetComponentsInChildren<SkillTreeButton>()) {
      if (node->SkillId() == skillId) return *node;
    }
    throw std::out_of_range("no such skill is shown");
  }
  int32_t LevelOf(int32_t skillId) const { return NodeOf(skillId).CurrentLevel(); }
  std::string Points() const { return TextOf(*m_Screen, "RemainSpText"); }
  // Keeps the order of the request, because the tests check that a needed skill comes before the
  // one that needs it. m_Request must be set, so a test confirms first.
  std::vector<std::pair<int32_t, int32_t>> Requested() const {
    std::vector<std::pair<int32_t, int32_t>> skills;
    for (const auto& skill : m_Request->ClassSkillList)
      skills.emplace_back(skill->SkillId, skill->Level);
    return skills;
  }

  engine::Ref<VornLayerClassroom> m_Screen;
  // Null until OnLearnSkill runs, which tells a mere draft from a request.
  Shared<net::UserSkill> m_Request;
};

TEST_F(ClassroomTest, SkillsAreADraftUntilThePlayerConfirms) {
  Enter(1, 5);
  EXPECT_EQ(TextOf(*m_Screen, "ClassNameText"), "Fencer");
  EXPECT_EQ(Points(), "5/5");
  EXPECT_FALSE(CanPress("ConfirmUpgradeButton") || CanPress("ClearButton") ||
               CanPress("ResetButton"));
  EXPECT_FALSE(NodeOf(Will).IsAvailable()) << "needs more of what comes before it";

  // A skill that requires another one is learnt after it, whatever the order of the choice.
  Choose(Lunge);
  Press("UpgradeButton");
  Choose(Whirl);
  Press("UpgradeButton");
  EXPECT_TRUE(NodeOf(Will).IsAvailable());
  Choose(Will);
  Press("UpgradeButton");
  // Lunge and Whirl rise from 1 to 2 and Will from 0 to 1, which costs all 5 points together.
  EXPECT_EQ(Points(), "0/5");
  EXPECT_FALSE(CanPress("UpgradeButton"));
  TakePicture("classroom-draft");

  // The first confirmation only shows the cost. The request is made by the second button, with the
  // points that are left over.
  Press("ConfirmUpgradeButton");
  TakePicture("classroom-confirm");
  EXPECT_EQ(TextOf(*m_Screen, "UpgradeSpText"), "5");
  EXPECT_FALSE(m_Request);
  Press("UpgradeConfirmButton");
  ASSERT_TRUE(m_Request);
  EXPECT_EQ(m_Request->DepartmentId, FencingClub);
  EXPECT_EQ(m_Request->SkillPoint, 0);
  EXPECT_THAT(Requested(), ElementsAre(Pair(Lunge, 2), Pair(Whirl, 2), Pair(Will, 1)));
}

TEST_F(ClassroomTest, PlannedLevelsStayWhenTheTreeOpensAgain) {
  Enter(1, 5);
  Choose(Thrust);
  EXPECT_THAT(TextOf(*m_Screen, "NextLvInfoText"), testing::EndsWith("\nDeals 88% of your attack"));
  Press("UpgradeButton");
  const std::string points = Points();
  // Builds the tree again directly on the panel. The planned level 2 and the points already spent
  // have to survive this.
  m_Screen->GetObject().GetComponentsInChildren<SkillTreePanel>().front()->GenerateSkillTree(1,
                                                                                             false);
  EXPECT_EQ(LevelOf(Thrust), 2);
  EXPECT_EQ(Points(), points);
}

TEST_F(ClassroomTest, LoweringASkillTakesBackWhatNeedsIt) {
  Enter(1, 9);
  // Each skill comes after what it needs. The first three cost 5 points and Thrust 2, so 2 of the
  // 9 points remain. The number behind the slash is 5 here too, so it does not follow the points
  // held.
  for (const int32_t skill : {Lunge, Whirl, Will, Thrust}) {
    Choose(skill);
    Press("UpgradeButton");
  }
  EXPECT_EQ(Points(), "2/5");
  Choose(Lunge);
  Press("DowngradeButton");
  // Lunge falls back to 1 and takes Whirl and Will to their start levels, which returns 5 points:
  // 2 + 5 = 7.
  EXPECT_EQ(LevelOf(Whirl), 1);
  EXPECT_EQ(LevelOf(Will), 0);
  EXPECT_EQ(LevelOf(Thrust), 2) << "needs no Lunge";
  EXPECT_EQ(Points(), "7/5");
  EXPECT_FALSE(CanPress("DowngradeButton")) << "nobody unlearns what is learnt";

  // Clearing drops what is left of the draft, here Thrust, so 7 + 2 = 9 points are back and
  // nothing remains to confirm.
  Press("ClearButton");
  EXPECT_EQ(LevelOf(Thrust), 1);
  EXPECT_EQ(Points(), "9/5");
  EXPECT_FALSE(CanPress("ConfirmUpgradeButton"));
}

TEST_F(ClassroomTest, ALockedLevelSaysWhatItNeeds) {
  Enter(4, 90);
  Choose(Footwork);
  // Refused for the missing skill and not for the points, of which there are plenty.
  Press("UpgradeButton");
  EXPECT_EQ(LevelOf(Footwork), 1);
  EXPECT_THAT(TextOf(*m_Screen, "NextLvInfoText"),
              testing::HasSubstr("Needs: Lunge Lv. 2\nOr Needs: En Garde Lv. 2\n"));
  // One of the two alternatives is enough: En Garde at level 2 removes both lines, though Lunge
  // was not raised.
  Choose(EnGarde);
  Press("UpgradeButton");
  Choose(Footwork);
  EXPECT_THAT(TextOf(*m_Screen, "NextLvInfoText"), testing::Not(testing::HasSubstr("Needs")));
  Press("UpgradeButton");
  Press("UpgradeButton");
  EXPECT_THAT(TextOf(*m_Screen, "NextLvInfoText"), testing::HasSubstr("Needs: Account level 5\n"));
  EXPECT_FALSE(CanPress("UpgradeButton"));
}

TEST_F(ClassroomTest, ASuggestionSpendsThePointsAlongOneWay) {
  Enter(1, 5);
  Press("QuickUpgradeButton");
  TakePicture("classroom-suggest");
  // The first suggestion spends the 5 points on the same three skills that another test chooses by
  // hand, so the same request is expected.
  Press("SubClassButtonList/First");
  EXPECT_EQ(Points(), "0/5");
  EXPECT_FALSE(CanPress("QuickUpgradeButton")) << "no suggestion is affordable any more";
  Press("ConfirmUpgradeButton");
  Press("UpgradeConfirmButton");
  EXPECT_THAT(Requested(), ElementsAre(Pair(Lunge, 2), Pair(Whirl, 2), Pair(Will, 1)));
}

TEST_F(ClassroomTest, ASuggestionThatIsTooExpensiveCannotBeChosen) {
  Enter(1, 6);
  // These two upgrades use up part of the 6 points. What is left pays for the second suggestion
  // but no longer for the first.
  for (const int32_t skill : {Lunge, Whirl}) {
    Choose(skill);
    Press("UpgradeButton");
  }
  Press("QuickUpgradeButton");
  TakePicture("classroom-one-suggestion");
  EXPECT_FALSE(CanPress("SubClassButtonList/First"));
  EXPECT_TRUE(CanPress("SubClassButtonList/Second"));
}

// Saves pictures for checking by eye: UI_PICTURES=folder ./test Classroom
TEST_F(ClassroomTest, EveryClubShowsItsTreeAndItsWeapons) {
  Enter(12, 41);
  const auto& clubs = Find(*m_Screen, "ClassToggleList").Children();
  // Fatal, so that the loops below do not run over a wrong set of clubs.
  ASSERT_EQ(clubs.size(), 7);
  for (engine::Object* club : clubs) {
    Tap(*club);
    const auto nodes = m_Screen->GetObject().GetComponentsInChildren<SkillTreeButton>();
    EXPECT_GE(nodes.size(), 6) << club->Name();
    Play(0.5);
    TakePicture("classroom-" + club->Name());
  }
  // Switched on once before the loop, so the pictures also show whether the weapons stay open when
  // the club changes.
  Press("WeaponInfoToggle");
  for (engine::Object* club : clubs) {
    Tap(*club);
    TakePicture("classroom-weapons-" + club->Name());
  }
}

}  // namespace
}  // namespace ui

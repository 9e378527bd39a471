/*
 * Plans, learns and resets skills in the classroom screen and checks that the game, the lobby and
 * the next match agree on them. Taps on the skill tree make a plan that stays on the phone; the
 * confirmation sends it to the lobby, whose answer updates the game's copy. Tests compare both
 * copies as a summary of remaining points and learnt levels, and make the lobby refuse, delay or
 * withhold answers in between. A new player has 5 points, and the second level of BigSwing or
 * PaperPlane costs 2.
 */
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Skills.h"
#include "../battleground/BattleTest.h"
#include "HallTest.h"
#include "battle/skills/state/VornActorSkill.h"
#include "economy/inventory/VornInventoryManager.h"
#include "online/requests/Requests.h"
#include "ui/wardrobe/classroom/SkillTreeButton.h"

namespace hall {
namespace {

using testing::ElementsAre;
using testing::Pair;

// The skills of the weapon with which a new player starts a match.
constexpr int32_t RulerTap = 501, BigSwing = 502, PaperPlane = 504;
// Freshmen is compared with DepartmentId; Eraser is the number of the item that pays for a reset.
constexpr int32_t Freshmen = 7, Eraser = 1202;

class HallClassroomTest : public battleground::BattleTest {
 protected:
  static void OpenClassroom(Phone& phone) {
    // The classroom's button may be inside the closed menu or already on show, so the menu is
    // tapped only when needed.
    if (!phone.CanTap("ClassRoomButton")) phone.Tap("SubMenuButton");
    phone.Tap("ClassRoomButton");
    phone.Tap("VornLayerClassroom/Novice");
  }
  void ChooseSkill(Phone& phone, int32_t skillId) {
    Tap<ui::SkillTreeButton>(phone, [=](auto& node) { return node.SkillId() == skillId; });
  }
  // Reads the level on the button, which includes planned but unconfirmed levels. It can show 2
  // while OfGame still reports no learnt skill.
  int32_t ShownLevel(Phone& phone, int32_t skillId) {
    return Shown<ui::SkillTreeButton>(phone, [=](auto& node) { return node.SkillId() == skillId; })
        ->CurrentLevel();
  }
  void TryOut(Phone& phone, int32_t skillId) {
    ChooseSkill(phone, skillId);
    phone.Tap("UpgradeButton");
  }
  // Two confirmations follow the plan: the first opens a popup, the second sends the request.
  void Learn(Phone& phone, int32_t skillId) {
    TryOut(phone, skillId);
    phone.Tap("ConfirmUpgradeButton");
    phone.Tap("UpgradeConfirmButton");
  }

  // The remaining points and the learnt skills of the freshmen's club. Both the lobby and the game
  // have them.
  using Skills = std::pair<int32_t, std::map<int32_t, int32_t>>;
  // Level 1 means not learnt and is left out, so a new player's summary is {5, {}}; with BigSwing
  // learnt it is {3, {{502, 2}}}. A missing club gives {0, {}}.
  static Skills Summary(const net::List<net::Shared<net::UserSkill>>& clubs) {
    for (const auto& club : clubs) {
      if (club->DepartmentId != Freshmen) continue;
      Skills skills{club->SkillPoint, {}};
      for (const auto& skill : club->ClassSkillList) {
        if (skill->Level > 1) skills.second[skill->SkillId] = skill->Level;
      }
      return skills;
    }
    return {};
  }
  Skills OfLobby(int32_t userId = 1) { return Summary(Lobby().Describe(userId)->UserSkillList); }
  static Skills OfGame(Phone& phone) {
    phone.Use();
    return Summary(data::UserCache()->CurrentCharacterFullData()->Data->UserSkillList);
  }
  static int ErasersOf(Phone& phone) {
    phone.Use();
    int count = 0;
    const auto slots =
        economy::VornInventoryManager::I().GetUtilityItemList(data::EffectKey::SkillReset);
    // The item may fill several slots, so quantities are added up rather than slots counted.
    for (const auto& slot : slots) count += slot->Quantity;
    return count;
  }
};

TEST_F(HallClassroomTest, WhatIsLearntCountsInTheNextMatch) {
  Phone& ann = Enter();
  OpenClassroom(ann);
  Picture("hall-classroom");
  Learn(ann, BigSwing);
  EXPECT_TRUE(HallTest::Reads(ann, "UPGRADE_SKILL_SUCCESS"));
  Picture("hall-classroom-learnt");
  EXPECT_EQ(OfLobby(), Skills(3, {{BigSwing, 2}}));
  EXPECT_EQ(OfGame(ann), OfLobby());
  ann.Tap("VornLayerClassroom/CloseButton");

  Play({.Parties = {{&ann}}});
  Server();
  const battle::CharacterRef own = battle::FindCharacter(1);
  const auto powerOf = [&](int32_t skillId) {
    return own->ActorSkill()
        .GetSkillDataFullEnhanceBySkillId(skillId, -1, net::EquipmentSubType::Weapon)
        .Level->PhysicalAttackMultiplier;
  };
  // Taken from the tables, so the expectations follow if the skills are balanced differently.
  const auto rowOf = [](int32_t skillId, int32_t level) {
    return data::FindRow<data::Skill>(skillId)->GetSkillLevelData(level)->PhysicalAttackMultiplier;
  };
  EXPECT_EQ(powerOf(BigSwing), rowOf(BigSwing, 1)) << "nobody begins a match above the first level";
  battle::CombatSystem::I().PerformLevelUp(own, 5);
  EXPECT_EQ(powerOf(BigSwing), rowOf(BigSwing, 2));
  // RulerTap was not learnt, so rising by levels in the match alone does not raise it.
  EXPECT_EQ(powerOf(RulerTap), rowOf(RulerTap, 1));
}

TEST_F(HallClassroomTest, AnEraserGivesAllPointsBack) {
  // Given before the sign-in, so that the phone receives both with its profile.
  Lobby().Do([this] { peer::Give(Lobby().ProfileOf(1), "Item", Eraser, 2); });
  Phone& ann = Enter();
  OpenClassroom(ann);
  Learn(ann, BigSwing);
  ann.Tap("ResetButton");
  ann.Wait(0.5);
  Picture("hall-classroom-reset");
  EXPECT_EQ(ann.TextOf("ResetItemCountText"), "2");
  ann.Tap("ResetConfirmButton");
  EXPECT_TRUE(HallTest::Reads(ann, "RESET_SKILL_SUCCESS"));
  EXPECT_EQ(ShownLevel(ann, BigSwing), 1);
  EXPECT_EQ(OfLobby(), Skills(5, {}));
  EXPECT_EQ(OfGame(ann), OfLobby());
  EXPECT_EQ(ErasersOf(ann), 1);
  EXPECT_EQ(peer::CountOf(Lobby().Read(1), peer::Goods("Item", Eraser)), 1);
}

TEST_F(HallClassroomTest, WhoLacksAnEraserIsLedToOneAlsoInThePartyLobby) {
  Lobby().ProfileOf(1).Crystals = 100;
  Phone& ann = Enter();
  OpenClassroom(ann);
  Learn(ann, BigSwing);
  ann.Tap("ResetButton");
  ann.Wait(0.5);
  Picture("hall-classroom-no-eraser");
  ann.Tap("ResetShopButton");
  ann.Tap("VornLayerDovelShop/CloseButton");

  // The same way again from the party lobby, this time up to the purchase.
  ann.Tap("OpenBtn");
  ann.Tap("VornLayerClassroomButton/OpenBtn");
  ann.Tap("VornLayerClassroom/Novice");
  ann.Tap("ResetButton");
  ann.Tap("ResetShopButton");
  ann.Tap("PromotionPage/Big Eraser");
  ann.Tap("VornLayerDovelShop/ConfirmButton");
  EXPECT_TRUE(HallTest::Reads(ann, "PURCHASED_SUCCESS"));
  EXPECT_EQ(ErasersOf(ann), 1);
}

TEST_F(HallClassroomTest, NothingIsLostOrLearntTwiceWhateverTheLobbyDoes) {
  Phone& ann = Enter();
  OpenClassroom(ann);
  TryOut(ann, BigSwing);
  ann.Tap("ConfirmUpgradeButton");
  // Keeps the place of the button, so that later taps land there even when something has covered
  // or removed it.
  const engine::Vector2 confirm = ann.Reach("UpgradeConfirmButton");

  Lobby().Make({.Status = peer::Refusal::Maintenance});
  ann.TapAt(confirm);
  EXPECT_TRUE(HallTest::Reads(ann, "UPGRADE_SKILL_FAILURE"));
  EXPECT_EQ(ShownLevel(ann, BigSwing), 2) << "it can be tried again";

  // The answer arrives after the time-out.
  Lobby().Make({.Delay = 12});
  ann.Tap("UpgradeConfirmButton");
  // A second tap while the first request is under way must not learn the skill again: the points
  // fall from 5 to 3, not to 1.
  ann.TapAt(confirm);
  EXPECT_TRUE(HallTest::Reads(ann, "TIME_OUT", 11));
  EXPECT_FALSE(ann.Shows("VornLayerLoadingInGame"));
  // At the time-out the game has booked nothing yet; the late answer then counts after all.
  EXPECT_EQ(OfGame(ann), Skills(5, {}));
  EXPECT_TRUE(HallTest::Reads(ann, "UPGRADE_SKILL_SUCCESS"));
  EXPECT_FALSE(ann.Shows("ClassroomPopup"));
  EXPECT_EQ(OfGame(ann), Skills(3, {{BigSwing, 2}}));
  EXPECT_EQ(OfLobby(), OfGame(ann));

  // The connection breaks while the player tries out skills.
  Lobby().Make({});
  TryOut(ann, PaperPlane);
  ann.LoseConnection();
  ann.Wait(1);
  ann.Tap("VornLayerClassroom/CloseButton");
  OpenClassroom(ann);
  EXPECT_EQ(ShownLevel(ann, PaperPlane), 2) << "plans are kept";

  // It breaks before the lobby's answer arrives.
  ann.Tap("ConfirmUpgradeButton");
  // The lobby carries the request out but keeps quiet. The phone learns the result when it
  // connects again, by then with normal answers.
  Lobby().Make({.IsSilent = true});
  ann.Tap("UpgradeConfirmButton");
  ann.Wait(0.5);
  Lobby().Make({});
  ann.LoseConnection();
  ann.Wait(1);
  EXPECT_FALSE(ann.Shows("ClassroomPopup")) << "the skill is learnt";
  EXPECT_EQ(OfGame(ann), Skills(1, {{BigSwing, 2}, {PaperPlane, 2}}));

  // The restart shows that the lobby has stored the skills.
  StartServers();
  EXPECT_EQ(OfLobby(), Skills(1, {{BigSwing, 2}, {PaperPlane, 2}}));
}

// A modified game could send these requests.
TEST_F(HallClassroomTest, TheLobbyTeachesOnlyWhatTheTablesAllow) {
  Phone& ann = Enter();
  // Sends a request past the classroom screen. It claims 99 remaining points, which the lobby must
  // ignore and work out for itself.
  const auto ask = [&](int32_t department, std::vector<std::pair<int32_t, int32_t>> skills) {
    net::UserLearnSkillRequest request;
    request.UserSkill = net::New<net::UserSkill>();
    request.UserSkill->DepartmentId = uint8_t(department);
    request.UserSkill->SkillPoint = 99;
    request.UserSkill->ClassSkillList = net::List<net::Shared<net::ClassSkill>>::New();
    for (const auto& [skillId, level] : skills) {
      const auto skill = net::New<net::ClassSkill>();
      skill->SkillId = skillId;
      skill->Level = level;
      request.UserSkill->ClassSkillList.Add(skill);
    }
    ann.Use();
    online::ManagerOf<net::User::Manager>()->SendData(net::User::MessageId::UserLearnSkillRequest,
                                                      request, net::LobbyChannel);
    ann.Wait(0.5);
  };
  constexpr int32_t Lunge = 102;
  ask(Freshmen, {{BigSwing, 4}});                 // costs too many points
  ask(Freshmen, {{BigSwing, 3}});                 // requires another skill at a higher level
  ask(Freshmen, {{BigSwing, 0}});                 // would return points
  // BigSwing at level 2 is accepted at the end of the test, so here the one bad entry has to void
  // the whole request.
  ask(Freshmen, {{BigSwing, 2}, {Lunge, 2}});     // one of them belongs to another club
  ask(Freshmen, {{BigSwing, 2}, {BigSwing, 1}});  // the same skill twice
  ask(99, {{BigSwing, 2}});
  EXPECT_EQ(OfLobby(), Skills(5, {}));
  ask(Freshmen, {{BigSwing, 2}, {PaperPlane, 2}});
  EXPECT_EQ(OfLobby(), Skills(1, {{BigSwing, 2}, {PaperPlane, 2}}));
}

}  // namespace
}  // namespace hall

/*
 * Checks what floats above the actors: status panels, debuff icons, ammunition, status texts and
 * damage numbers. BodyStage supplies actors and a camera, and the overlay created by the fixture
 * attaches panels to the actors during a step. Afterwards changes reach a panel through calls on
 * its actor, and many of them can be read back without another step. Panels and actors are pooled,
 * so several tests check that nothing of an earlier user remains.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "../BodyStage.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/casting/SkillVisuals.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "presentation/overhead/numbers/DamageUIObject.h"
#include "presentation/overhead/numbers/DamageUISystem.h"
#include "presentation/overhead/numbers/NumberColors.h"
#include "presentation/overhead/numbers/StatusEffectFeedbackUIObject.h"
#include "presentation/overhead/panels/VornActorCharacterStatusUI.h"

namespace presentation {
namespace {

using data::EffectGroup;
using engine::Ref;
using net::eActorType;
using testing::ElementsAre;
using testing::IsEmpty;
using Side = framework::ZarnCharacterType;

constexpr int32_t ChalkBlob = 1, ProfessorOwl = 7, SnackMachine = 8;
constexpr int32_t Thrust = 101;

// Stands in for the visuals of skills and only counts how often a hit effect is requested.
struct HitCounter : battle::SkillVisuals, engine::Tracked {
  int Hits = 0;
  void GetHitEffect(battle::VornActorBase&, battle::VornActorBase*,
                    const battle::VornSkillObject&) override {
    ++Hits;
  }
};

class OverheadTest : public testing::Test, public BodyStage {
 protected:
  // The overlay is a member initialiser, so it already exists when this first step runs.
  OverheadTest() { Step(); }
  // Makes every test of this fixture fail if a problem was noted along the way.
  void TearDown() override { EXPECT_THAT(Problems, IsEmpty()); }

  Ref<VornActorCharacterStatusUI> PanelOf(int32_t id) const {
    return m_Tracker.GetTrackStatusUI(eActorType::Character, id).As<VornActorCharacterStatusUI>();
  }
  static std::string NameOf(const engine::Image& image, const char* atlasPath) {
    const auto atlas = engine::Assets::Current().Load<engine::SpriteAtlas>(atlasPath);
    for (const auto& part : atlas->Parts) {
      // Sprites are compared by their region in the atlas, which is what identifies the part. An
      // image from elsewhere gives "?".
      if (part.Region == image.Sprite->Region) return part.Name;
    }
    return "?";
  }
  // Returns the drawing group of a panel and the style of its hit points, such as "Self/Own". Empty
  // without a panel.
  std::string Look(eActorType type, int32_t id) const {
    const auto panel = m_Tracker.GetTrackStatusUI(type, id).As<VornActorStatusUI>();
    if (!panel) return "";
    // The parent of a panel is its drawing group, so its name tells the layer.
    return panel->GetObject().Parent()->Name() + "/" +
           NameOf(*panel->m_HpUI->m_CurrentUI, "Prefab/Overhead/Sprites");
  }
  template <class T>
  std::vector<Ref<T>> Floating() const {
    return m_Tracker.GetObject().GetComponentsInChildren<T>();
  }
  std::vector<std::string> Numbers() const {
    std::vector<std::string> texts;
    for (const auto& number : Floating<DamageUIObject>())
      texts.push_back(number->m_DamageText->Text);
    return texts;
  }
  static void StartDebuff(battle::VornActorBase& actor, EffectGroup group, float seconds) {
    const auto effect = engine::New<data::Effect>();
    effect->Type = data::EffectType::Debuff;
    effect->Group = group;
    actor.ActorStatusEffect().OnEffectStart(effect, seconds);
  }

  WorldSpaceUISystem& m_Tracker = AddOverlay();
};

TEST_F(OverheadTest, GivesPanelsToThoseWhoAreSeenAndFight) {
  Add({.Id = 1, .Side = Side::Self});
  Add({.Id = 2, .Side = Side::Ally});
  auto& enemy = Add({.Id = 3});
  // Actors 4 and 5 stand outside the picture and actor 6 is invisible, so none of them gets a
  // panel.
  Add({.Id = 4, .At = {30, 0, 0}});
  Add({.Id = 5, .At = {0, 0, -30}});
  Add({.Id = 6}).SetInvisibility(true);
  // This monster is not fighting anybody and gets no panel, unlike the next one.
  AddMonster(1, ChalkBlob, {});
  AddMonster(2, ProfessorOwl, {}).IsTargetting = true;
  // A monster that belongs to a party is listed as a summon and looks like an own one.
  AddMonster(3, SnackMachine, {}).MonsterDetail->MonsterPartyId = 1;
  Step();
  std::vector<std::string> looks;
  for (int32_t id = 1; id <= 6; ++id) looks.push_back(Look(eActorType::Character, id));
  EXPECT_THAT(looks,
              ElementsAre("Self/Own", "CharacterAlly/Ally", "CharacterEnemy/Enemy", "", "", ""));
  EXPECT_EQ(Look(eActorType::Monster, 1), "");
  EXPECT_EQ(Look(eActorType::Monster, 2), "Boss/Monster");
  EXPECT_EQ(Look(eActorType::Summon, 3), "Default/Own");

  // When an actor leaves, its panel is reused for the next one and must ignore the first.
  const auto panel = PanelOf(3);
  enemy.ApplyIncapacitated(true);
  StartDebuff(enemy, EffectGroup::Stun, 5);
  EXPECT_EQ(Look(eActorType::Character, 3), "CharacterEnemy/Down");
  // The old actor leaves the list but the object lives on, so it can still send a hit below. The
  // panel must no longer listen to it.
  data::UserCache()->ActorDict.Remove(3);
  Add({.Id = 7, .Side = Side::Ally}).UserDetail->Data->UserName = "<b>Eve";
  Step();
  enemy.OnHitPoint(0.1f);
  ASSERT_EQ(PanelOf(7), panel);
  EXPECT_EQ(Look(eActorType::Character, 7), "CharacterAlly/Ally");
  EXPECT_EQ(panel->m_HpUI->Current(), 1);
  EXPECT_TRUE(panel->IsActiveName());
  // The name must appear letter by letter. Measured as markup, the tag takes no room, so the shown
  // name has to be wider.
  EXPECT_GT(panel->m_ActorName->PreferredWidth(), panel->m_ActorName->MeasureWidth("<b>Eve"));
}

TEST_F(OverheadTest, FollowsACharacterThatWasReplacedWithinAFrame) {
  auto& before = Add({.Id = 1, .Side = Side::Self});
  Step();
  // There is no step between return and reuse, so the overlay meets the same object with the same
  // id. It must still connect the panel to it anew, or the hit below would be lost.
  Actors().ReturnShapeToPool(&before);
  auto& after = Add({.Id = 1, .Side = Side::Self});
  ASSERT_EQ(&after, &before) << "from the pool";
  Step();
  after.OnHitPoint(0.5F);
  EXPECT_EQ(PanelOf(1)->m_HpUI->Current(), 0.5F);
}

TEST_F(OverheadTest, TellsWhetherAFriendIsHidden) {
  Add({.Id = 1, .Side = Side::Self});
  auto& mate = Add({.Id = 2, .Side = Side::Ally});
  mate.UserDetail->RoomId = 1;
  // Ends with false again to show that the icon also goes away.
  for (const bool isHiding : {false, true, false}) {
    mate.SetHiding(isHiding);
    Step();
    EXPECT_EQ(PanelOf(2)->InvisibleIcon->IsActive(), isHiding);
  }
}

TEST_F(OverheadTest, StacksPanelsInAMeleeWithoutJumps) {
  Add({.Id = 1, .Side = Side::Self});
  Add({.Id = 2, .Side = Side::Ally, .At = {0.4f, 0, 0.3f}});
  auto& passing = Add({.Id = 3, .At = {-0.6f, 0, -0.8f}});
  const auto placeOf = [&](int32_t id) {
    return engine::RectOf(PanelOf(id)->GetObject()).AnchoredPosition();
  };
  Pass(1);
  const engine::Vector2 own = placeOf(1);
  EXPECT_EQ(PanelOf(1)->Lift(), 0);
  float fastest = 0;
  for (int frame = 0; frame < 100; ++frame) {
    const engine::Vector2 before = placeOf(3);
    // Walks 100 * 0.02 = 2 units, from z -0.8 to 1.2, and so passes both others.
    passing.GetObject().SetPosition(passing.Position() + engine::Vector3(0, 0, 0.02f));
    Step();
    fastest = std::max(fastest, Distance(before, placeOf(3)));
  }
  // The panel may change its place in the stack, but has to slide there instead of jumping.
  EXPECT_LT(fastest, 12);
  Pass(1);
  // The own panel does not give way: it is exactly where it was before.
  EXPECT_EQ(placeOf(1), own);
  std::vector<float> heights = {placeOf(1).y, placeOf(2).y, placeOf(3).y};
  std::ranges::sort(heights);
  const float room = PanelOf(1)->Room().y - 0.1f;
  // The heights are sorted, so two gaps between neighbours are enough to prove that no two panels
  // overlap. The 0.1 allows for rounding.
  EXPECT_GE(heights[1] - heights[0], room);
  EXPECT_GE(heights[2] - heights[1], room);
}

TEST_F(OverheadTest, ShowsTheFiveNewestDebuffsAndTheLossOfControl) {
  using enum EffectGroup;
  auto& actor = Add({});
  Step();
  const auto panel = PanelOf(1);
  const auto icons = [&] {
    std::vector<std::string> names;
    for (const auto& icon :
         panel->m_DebuffUI->GetObject().GetComponentsInChildren<engine::Image>()) {
      names.push_back(NameOf(*icon, "2D/UI/Atlas/EffectStatus/Debuff"));
    }
    return names;
  };
  StartDebuff(actor, Burn, 9);
  EXPECT_FALSE(panel->m_CrowdControlUI->ActiveUI());
  EXPECT_FALSE(panel->IsActiveName());
  StartDebuff(actor, Stun, 2);
  for (const EffectGroup group : {Slow, Passive, Duel, Poison, Curse, Blind, Stun}) {
    StartDebuff(actor, group, 1);
  }
  // Newest first. Passive and Duel have no icon, Burn is the sixth and drops out, and the repeated
  // Stun has moved to the front.
  EXPECT_THAT(icons(), ElementsAre("Stun", "Blind", "Curse", "Poison", "Slow"));
  // The second Stun lasts one second but must not shorten the first, which lasts two. This list
  // runs the other way from the icons, with the newest at the back.
  EXPECT_EQ(panel->m_DebuffUI->DebuffList.back().Duration, 2);
  actor.ActorStatusEffect().OnEffectStop(Stun, {});
  // A free place brings back Burn, which was hidden but not forgotten.
  EXPECT_THAT(icons(), ElementsAre("Blind", "Curse", "Poison", "Slow", "Burn"));
  Pass(1);
  // After one of two seconds the bar is half empty, even though Stun itself has been stopped. It
  // closes, and the name returns, once the other debuffs are stopped too.
  EXPECT_NEAR(panel->m_CrowdControlUI->Current(), 0.5, 0.03) << "it is not cut short";
  for (const EffectGroup group : {Burn, Slow, Poison, Curse, Blind}) {
    actor.ActorStatusEffect().OnEffectStop(group, {});
  }
  EXPECT_FALSE(panel->m_CrowdControlUI->ActiveUI());
  EXPECT_TRUE(panel->IsActiveName());
}

TEST_F(OverheadTest, RefillsShotsOneByOne) {
  constexpr int32_t bow = 120, arrow = 401;
  auto& actor = Add({.WeaponId = bow});
  for (const auto& skill : Tables().GetMasterData<data::Equipment>(bow)->Skills) {
    // Changes the loaded table itself, so that level 1 of the skill, the first in the list, holds
    // three shots.
    if (skill->Id == arrow) skill->SkillLevelList[0]->Charge = 3;
  }
  Step();
  const auto learnt = engine::New<net::UserSkill>();
  learnt->DepartmentId = uint8_t(actor.DepartmentId);
  learnt->ClassSkillList = {engine::New<net::ClassSkill>()};
  learnt->ClassSkillList[0]->SkillId = arrow;
  learnt->ClassSkillList[0]->Level = 1;
  actor.UserDetail->UserSkillList.Add(learnt);
  actor.EquipEquipment(bow);
  // Taken only now, because equipping rebuilds the panel and an earlier reference would point to
  // the old one.
  const ActiveTimeBulletUI& pips = *PanelOf(1)->m_Pips->m_AmmoUI;
  ASSERT_EQ(pips.GetCapacity(), 3) << "the new weapon has rebuilt the panel";
  actor.OnUpdateActorBulletBar({.Shots = 2, .SecondsPerShot = 1});
  // Arrives while the first update is still being shown. The half-loaded second shot is in by 0.6
  // seconds. The third needs two more seconds and is still missing at 0.6 + 1.8 = 2.4.
  actor.OnUpdateActorBulletBar({.Shots = 1, .Loaded = 0.5f, .SecondsPerShot = 2});
  Pass(0.6);
  EXPECT_EQ(pips.Current, 2);
  Pass(1.8);
  EXPECT_EQ(pips.Current, 2) << "the second step takes two seconds";
  Pass(5);
  // Much more time has passed, but the count stops at the capacity.
  EXPECT_EQ(pips.Current, 3);
}

TEST_F(OverheadTest, LetsStatusTextsFollowEachOther) {
  auto& actor = Add({});
  Step();
  const auto say = [&](EffectGroup group, const std::string& text) {
    actor.ActorStatusEffect().OnShowTextStatus({group, text, NumberGreen, true, true});
  };
  const auto texts = [&] {
    std::string all;
    for (const auto& text : Floating<StatusEffectFeedbackUIObject>()) all += text->StatusText->Text;
    return all;
  };
  say(EffectGroup::Potion, "a");
  say(EffectGroup::Potion, "b");
  say(EffectGroup::None, "c");
  say(EffectGroup::None, "c");
  std::vector<std::string> seen;
  for (int i = 0; i < 6; ++i, Pass(0.3)) seen.push_back(texts());
  // One sample every 0.3 seconds. The text "b" is dropped because its group already has one, while
  // both texts without a group are shown. Each waits for a moment after the one before, so "c"
  // joins "a" at 0.6 and the second "c" joins at 1.2.
  EXPECT_THAT(seen, ElementsAre("a", "a", "ac", "c", "cc", "c"));

  DamageUISystem::I().SetMainCamera(nullptr);
  say(EffectGroup::Potion, "unseen");
  Step();
  DamageUISystem::I().SetMainCamera(Camera);
  say(EffectGroup::Potion, "d");
  // The text sent without a camera was not kept for later, so "d" appears alone and at once.
  EXPECT_EQ(texts(), "d");
}

TEST_F(OverheadTest, ColoursNumbersByWhatHappened) {
  const struct {
    Side Target;
    battle::Hit Hit;
    engine::Color Color;
  } cases[] = {
      {Side::Enemy, {.Net = 7}, NumberWhite},
      {Side::Ally, {.Net = 7}, NumberRed},
      {Side::Ally, {.Net = 7, .IsCritical = true}, NumberYellow},
      {Side::Ally, {.Net = 7, .IsCritical = true, .IsHeal = true, .HitCount = 3}, NumberGreen}};
  auto& actor = Add({});
  for (const auto& row : cases) {
    actor.CharacterType = row.Target;
    actor.ApplyDamage(row.Hit);
    ASSERT_THAT(Numbers(), ElementsAre("7"));
    const auto number = Floating<DamageUIObject>().front();
    EXPECT_EQ(number->m_DamageText->Color, row.Color);
    EXPECT_EQ(number->m_CritBackground->IsActive(), row.Hit.IsCritical);
    // Numbers fade and are reused, so a new one must start fully visible.
    EXPECT_EQ(number->GetObject().GetComponent<engine::CanvasGroup>()->Alpha, 1);
    Pass(0.9);
    // Damage drifts to the left by more than 50, healing does not.
    EXPECT_EQ(engine::RectOf(number->GetObject()).AnchoredPosition().x < -50, !row.Hit.IsHeal);
    // After 1.6 seconds in all the number is gone, and the next row finds only its own.
    Pass(0.7);
  }
  // Far enough to the side to be outside the picture.
  actor.WarpTo(Middle + engine::Vector3(35, 0, 0), {.KeepTargeting = true});
  HitCounter visuals;
  battle::SkillVisuals::Plug(&visuals);
  actor.ApplyDamage({.Net = 7, .SkillId = Thrust});
  EXPECT_THAT(Numbers(), IsEmpty());
  EXPECT_EQ(visuals.Hits, 1) << "a hit beside the screen can still be heard";
}

TEST_F(OverheadTest, SplitsAHitOfSeveralPartsBelowTheirSum) {
  DamageUISystem::I().ShowDamage({.Amount = 7, .Position = Middle, .HitCount = 3});
  // The first number is the running sum and the others are the parts. Each part is 7 / 3 = 2 in
  // whole numbers, and the last takes the remainder: 2 + 2 + 3 = 7.
  EXPECT_THAT(Numbers(), ElementsAre("2", "2"));
  Pass(0.3);
  EXPECT_THAT(Numbers(), ElementsAre("4", "2", "2"));
  Pass(0.2);
  EXPECT_THAT(Numbers(), ElementsAre("7", "2", "2", "3"));
  // A reset also removes numbers that are still in flight.
  battle::CombatSystem::I().OnReset();
  EXPECT_THAT(Numbers(), IsEmpty());
}

TEST_F(OverheadTest, PictureOfAFight) {
  const int32_t weapons[] = {101, 105, 108, 117, 120, 129, 132};
  for (int32_t id = 0; id < 7; ++id) {
    Add({.Id = id,
         .WeaponId = weapons[id],
         .GenderId = uint8_t(1 + id % 2),
         .Side = Side(std::min(id, 2)),
         .At = {float(id) * 2 - 6, 0, -1}})
        .SetDirection({0.5f, 0, -1});
  }
  const int32_t monsters[] = {ChalkBlob, ProfessorOwl, SnackMachine};
  for (int32_t id = 0; id < 3; ++id) {
    auto& monster = AddMonster(id, monsters[id], {float(id) * 5 - 5, 0, 3});
    monster.IsTargetting = true;
    monster.SetDirection({0, 0, -1});
  }
  ASSERT_TRUE(Dress());
  const auto actor = [](int32_t id) {
    return data::UserCache()->ActorDict.At(id).As<battle::VornActorBase>();
  };
  actor(0)->SetHiding(true);
  actor(1)->ActorSkill().OnCasting(1);
  actor(1)->ActorStatusEffect().OnShowTextStatus(
      {.Text = "Faster", .Color = NumberGreen, .IsShowArrow = true});
  actor(2)->OnActorSelected(true);
  actor(3)->ApplyDamage({.Net = 248, .IsCritical = true});
  actor(5)->ApplyIncapacitated(true);
  actor(6)->ApplyDamage({.Net = 96});
  for (const auto group : {EffectGroup::Burn, EffectGroup::Stun}) StartDebuff(*actor(4), group, 1);
  // Enough frames for numbers and texts to be under way, but few enough that they have not
  // vanished.
  for (int frame = 0; frame < 14; ++frame) Draw();
  if (const char* folder = std::getenv("UI_PICTURES")) {
    engine::SaveFrame(std::string(folder) + "/Overhead.png");
  }
  // The middle of a healthy enemy's bar is red, regardless of the background.
  const engine::Vector3 bar = PanelOf(2)->m_HpUI->m_CurrentUI->GetObject().Position();
  const auto frame = engine::Graphics::Current().ReadFrame();
  // The bar's place is already in pixels. Two rows are subtracted to land inside the bar, and four
  // bytes make a pixel, red first and then green.
  const uint8_t* pixel = &frame->Pixels().at(((int(bar.y) - 2) * frame->Width() + int(bar.x)) * 4);
  EXPECT_GT(pixel[0], pixel[1] + 100);
}

}  // namespace
}  // namespace presentation

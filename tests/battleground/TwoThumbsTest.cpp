/*
 * Feeds the touches of two fingers to one phone and checks which skills are used, what stays
 * aimed, selected or steered, and how smoothly a character walks. The fixture can stand in as the
 * phone's PlayerCommands, so that UseSkill notes the sequence of a skill where a request would go
 * out. The survey collects the controls in the scene once, then touches them in ordered pairs and
 * compares the noted skills with a small model of the rules. The other tests take one such overlap
 * each: a replaced aim that is cancelled, and an attack while walking.
 */
#include <map>

#include "BattleTest.h"
#include "battle/actors/PlayerCommands.h"
#include "battle/client/aiming/SkillAiming.h"
#include "battle/world/movement/NavigationSystem.h"
#include "engine/graphics/Camera.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "ui/hud/controls/VornLayerCombatControl.h"
#include "ui/widgets/buttons/InteractiveSkillComboButton.h"

namespace battleground {
namespace {

using engine::TouchPhase;
using engine::Vector2;

// Lets two thumbs overlap on every pair of controls of a fight. Nothing reaches the server, so each
// pair finds the same situation.
class TwoThumbsSurvey : public BattleTest, public battle::PlayerCommands, public engine::Tracked {
 protected:
  struct Control {
    engine::Ref<engine::Object> Element;  // none for the free stick
    int Sequence = 0;                     // of its skill; 0 for other controls
  };

  void UseSkill(const net::SkillCommandRequest& request) override {
    m_Used.push_back(request.Sequence);
  }

  // Everything that takes touches, except for what hides the controls.
  std::map<std::string, Control> FindControls() {
    ann.Use();
    std::map<std::string, Control> controls{{"Stick", {}}};
    for (engine::Object* root : engine::AllRoots()) {
      for (const auto& component : root->GetComponentsInChildren<engine::Component>()) {
        engine::Object& element = component->GetObject();
        if (!component->Has(engine::HookPointerDown | engine::HookPointerClick) ||
            engine::FindRect(element) == nullptr || !IsInReach({&element}) ||
            element.Name() == "HideInBattle") {
          continue;
        }
        // An object with several touch components turns up several times; the path as key folds
        // them into one control.
        Control& control = controls[element.Path()];
        control.Element = &element;
        if (!element.GetComponent<ui::InteractiveSkillComboButton>()) continue;
        // The buttons for a single kind of target also attack.
        control.Sequence = 1;
        // Slots 1 to 3 hold the sequences 2 to 4. A combo button found in none of them keeps 1,
        // the plain attack.
        for (int slot = 1; slot < 4; ++slot) {
          const auto buttons = Session(ann)->Controls.LayerCombatController();
          if (&buttons->GetButton(slot)->GetObject() == &element) control.Sequence = slot + 1;
        }
      }
    }
    return controls;
  }
  // A control counts as reachable if the hit at its middle belongs to it, so one behind an open
  // window does not. The stick needs the opposite: nothing of the screen may lie over the rival.
  bool IsInReach(const Control& control) {
    if (!control.Element) return !engine::Pointers::Current().FindScreenHit(PlaceOf(control));
    if (!control.Element->IsActiveInScene()) return false;
    const auto hit = engine::Pointers::Current().FindHit(MiddleOf(*control.Element));
    return hit && hit->IsBelow(*control.Element);
  }
  // The free stick is wherever the thumb lands, here on a rival.
  Vector2 PlaceOf(const Control& control) {
    if (control.Element) return MiddleOf(*control.Element);
    const auto& camera = m_Aiming->Targets().Camera;
    return camera->WorldToScreen(battle::FindCharacter(m_Rival)->GetCenter()).XY();
  }
  void Touch(int finger, TouchPhase phase, Vector2 place) {
    ann.Use();
    engine::Input::Current().FeedTouch(finger, phase, place);
    ann.Wait(0.04);
  }

  Phone& ann = Enter();
  Phone& bob = Enter();
  int32_t m_Rival = 0;
  engine::Ref<battle::client::SkillAiming> m_Aiming;
  std::vector<int> m_Used;
};

TEST_F(TwoThumbsSurvey, EachThumbDoesWhatItsOwnControlIsFor) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  Place(bob, 119, 120);
  m_Rival = IdOf(bob);
  ann.Use();
  battle::PlayerCommands::Current() = this;
  framework::Settings()->Data.LockDpadPosition = false;
  m_Aiming = framework::ZarnFramework::GetSystem<battle::client::SkillAiming>();
  const auto& navigation = *framework::ZarnFramework::GetSystem<battle::NavigationSystem>();
  const auto controls = FindControls();
  // With too few controls found, the loops below would pass while testing next to nothing.
  ASSERT_GT(controls.size(), 15u);

  // Changes its sign before each push: the first is -60, the next 60, so the pushes cancel out and
  // ann stays near bob.
  float way = 60;
  for (const auto& [firstName, first] : controls) {
    for (const auto& [secondName, second] : controls) {
      for (const bool isFirstLiftedFirst : {true, false}) {
        if (firstName == secondName) continue;
        SCOPED_TRACE(firstName + ", then " + secondName);
        m_Used.clear();
        std::vector<int> expected;
        int aimed = 0;
        std::map<int, Vector2> places;
        for (const auto& [finger, control] : {std::pair{1, first}, {2, second}}) {
          if (control.Sequence == 1) expected.push_back(1);
          // An attack fires on touching down and ends an aim; another skill begins to aim and
          // fires on lifting. Sequence 2 and then 1 expects just {1}; 1 and then 3 expects {1} at
          // first and {1, 3} once the second finger is up.
          if (control.Sequence != 0) aimed = control.Sequence == 1 ? 0 : control.Sequence;
          places[finger] = PlaceOf(control);
          Touch(finger, TouchPhase::Began, places[finger]);
          if (control.Element) continue;
          places[finger].y += way = -way;
          Touch(finger, TouchPhase::Moved, places[finger]);
          EXPECT_TRUE(navigation.IsSteered());
        }
        for (const int finger : {isFirstLiftedFirst ? 1 : 2, isFirstLiftedFirst ? 2 : 1}) {
          const Control& control = finger == 1 ? first : second;
          // A window that the other finger has opened ends the aim.
          if (aimed != 0 && control.Sequence == aimed && control.Element->IsActiveInScene())
            expected.push_back(aimed);
          Touch(finger, TouchPhase::Ended, places[finger]);
          // Compared after each lift, so a skill that fires with the wrong finger is noticed.
          EXPECT_EQ(m_Used, expected);
        }
        EXPECT_FALSE(m_Aiming->CurrentAim().IsAimSkill);
        EXPECT_FALSE(navigation.IsSteered());
        EXPECT_FALSE(m_Aiming->Targets().SelectedActor());
        const auto isInReach = [&](const auto& entry) { return IsInReach(entry.second); };
        // Closes what the pair has opened, or the next pair would touch covered controls.
        for (int i = 0; i < 4 && !std::ranges::all_of(controls, isInReach); ++i)
          ann.Press(engine::Key::Escape);
      }
    }
  }
}

TEST_F(TwoThumbsSurvey, ASkillThatReplacesTheAimOfAnotherCanBeCancelled) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  const Vector2 first = ann.Reach("Skill2"), second = ann.Reach("Skill1");
  battle::PlayerCommands::Current() = this;
  Touch(1, TouchPhase::Began, first);
  // Replaces the aim of finger 1, whose lifting must then use nothing; finger 2 cancels by lifting
  // over the widget.
  Touch(2, TouchPhase::Began, second);
  const Vector2 cancel = MiddleOf(*ann.Find("CancelWidget"));
  Touch(1, TouchPhase::Ended, first);
  Touch(2, TouchPhase::Moved, cancel);
  Touch(2, TouchPhase::Ended, cancel);
  EXPECT_TRUE(m_Used.empty());
}

TEST_F(TwoThumbsSurvey, AnAttackOnTheWayMakesNobodyJump) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  const int32_t annId = IdOf(ann);
  const Vector2 stick = ann.Reach("ControllerBackground");
  const Vector2 attack = ann.Reach("Attack");
  m_Frame = 0.02;
  for (const double delay : {0.01, 0.12}) {
    m_Network.Weather = {};
    Place(ann, 120, 114);
    Place(bob, 123, 120);
    m_Network.Weather.Delay = delay;
    std::map<Phone*, Vector2> places;
    Touch(1, TouchPhase::Began, stick);
    Touch(1, TouchPhase::Moved, stick + Vector2(0, 60));
    for (int frame = 0; frame < 200; ++frame) {
      if (frame % 60 == 20) Touch(2, TouchPhase::Began, attack);
      if (frame % 60 == 21) Touch(2, TouchPhase::Ended, attack);
      ann.Wait(m_Frame / 2);
      for (Phone* phone : {&ann, &bob}) {
        phone->Use();
        const Vector2 place = battle::FindCharacter(annId)->Position().XZ();
        // Skips the first frames, which have no earlier place, and the two in which Touch itself
        // takes extra time. Attacks begin at frames 20, 80 and 140, and steps are compared from
        // 22, 82 and 142 on.
        if (frame % 60 > 21) EXPECT_LT(Distance(place, places[phone]), 0.15F) << delay;
        places[phone] = place;
      }
    }
    Touch(1, TouchPhase::Ended, stick);
  }
}

}  // namespace
}  // namespace battleground

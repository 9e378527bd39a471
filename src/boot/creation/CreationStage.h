#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/animation/AnimatorController.h"

namespace boot {

// Shows the boy, the girl and the mascot during character creation. The selected figure steps
// forward and sways, or turns as the player drags on this element.
class CreationStage : public engine::Component {
 public:
  // Each routine ends when its figure has loaded or could not be loaded.
  engine::Routine BuildCharacter(net::CharacterGender gender);
  void BuildTumbet();
  void Select(net::CharacterGender gender);
  // The id of a row of ObjectColor.
  void SetHairStyle(net::CharacterGender gender, int32_t hairId);
  void ReturnBodies();

  void OnDrag(engine::PointerEvent& event) override;
  void OnUpdate() override;

  engine::Shared<data::VornActorBaseObject> m_DefaultCharacter;
  engine::Shared<data::VornActorBaseObject> m_DefaultTumbet;
  engine::Shared<engine::AnimatorController> m_DefaultMaleAnimator;
  engine::Shared<engine::AnimatorController> m_DefaultFemaleAnimator;
  engine::Shared<engine::AnimatorController> m_DefaultTumbetAnimator;
  // Where the mascot sits: in the world next to the boy, or on the girl's forearm.
  engine::Vector3 m_OffHandPosition, m_OffHandRotation;
  engine::Vector3 m_OnHandPosition, m_OnHandRotation;
  FIELDS(m_DefaultCharacter, m_DefaultTumbet, m_DefaultMaleAnimator, m_DefaultFemaleAnimator,
         m_DefaultTumbetAnimator, m_OffHandPosition, m_OffHandRotation, m_OnHandPosition,
         m_OnHandRotation)

 private:
  battle::ActorRef& ActorOf(net::CharacterGender gender);
  void PutTumbetOnHand();
  void PutTumbetDown();

  battle::ActorRef m_MaleActor, m_FemaleActor, m_SelectedActor, m_Tumbet;
  engine::Ref<engine::Object> m_TumbetParent;
  engine::RoutineHandle m_HandRoutine;
  float m_DraggedDegrees = 0;
  float m_SelectedFor = 0;  // seconds
};

}  // namespace boot

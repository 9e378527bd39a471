#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Animator;
class AudioSource;
}  // namespace engine

namespace ui {

// A red pulse and a heartbeat while the followed actor has few hit points or is knocked down.
class VornLayerBloodScreen : public framework::ZarnBaseDialog {
 public:
  void OnUpdateHp(float ratio);
  void OnUpdateIncapacitated(battle::ActorRef actor, bool isIncapacitated);
  bool IsLow() const { return m_IsIncapacitated || m_CurrentHp <= MinimumHealthPoint / 100; }

  void OnEnable() override { Show(); }

  FIELDS(BASE(ZarnBaseDialog), Animator, MinimumHealthPoint, m_AudioSource)

 private:
  void Show();

  engine::Ref<engine::Animator> Animator;
  float MinimumHealthPoint = 35;  // percent
  engine::Ref<engine::AudioSource> m_AudioSource;

  float m_CurrentHp = 1;
  bool m_IsIncapacitated = false;
};

}  // namespace ui

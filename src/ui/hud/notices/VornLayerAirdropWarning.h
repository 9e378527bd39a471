#pragma once

#include <optional>

#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Animator;
class Label;
}  // namespace engine

namespace ui {

// The countdown to an airdrop. For monsters there are only the pins on the map.
class VornLayerAirdropWarning : public framework::ZarnBaseDialog {
 public:
  // In seconds. Replaces a running countdown.
  void SetAirdropTime(float duration);
  bool IsShowing() const { return m_EndTime.has_value(); }

  void OnEnable() override;
  void OnUpdate() override;

  FIELDS(BASE(ZarnBaseDialog), AirdropText, AirdropAnimator)

 private:
  engine::Ref<engine::Label> AirdropText;
  engine::Ref<engine::Animator> AirdropAnimator;

  std::optional<double> m_EndTime;
  int m_ShownSeconds = -1;
  double m_AnnounceEndTime = 0;  // time at which the announcer's sentence ends
};

}  // namespace ui

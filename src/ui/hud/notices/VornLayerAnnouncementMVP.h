#pragma once

#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace ui {

// Shows for a moment that a boss has appeared.
class VornLayerAnnouncementMVP : public framework::ZarnBaseDialog {
 public:
  // A second call restarts the time.
  void Play(const engine::Shared<engine::Sprite>& icon);

  FIELDS(BASE(ZarnBaseDialog), m_Icon, m_HidingTime)

 private:
  engine::Ref<engine::Image> m_Icon;
  float m_HidingTime = 2;  // seconds
};

}  // namespace ui

#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/hall/toasts/ItemNotice.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace data {
class VornActorItemRarityObject;
}
namespace engine {
class CanvasGroup;
class Label;
class RectTransform;
}  // namespace engine

namespace ui {

// One toast about an item. After a while it drifts away and fades by itself.
class PopUpMessage : public engine::Component {
 public:
  engine::Callback<engine::Ref<PopUpMessage>> OnReturn;  // it hides
  engine::Ref<engine::RectTransform> PopUpRect;

  void SetPopUp(engine::Vector2 position, const ItemNotice& notice);
  // A toast that is fading ignores both.
  void MoveTo(engine::Vector2 position);
  void FadingOut(float delay);
  void SetShow(bool isActive);

  FIELDS(PopUpRect, m_PrefixText, m_DescriptionText, m_ItemIcon, m_FadingOutDelayTime,
         m_TimeToDestination, m_Distance, m_RarityObject, m_Group)

 private:
  std::string Describe(const ItemNotice& notice) const;
  engine::Routine Move(engine::Vector2 position);
  engine::Routine Fade(float delay);
  // Takes a share of the way that is left; false once there is none.
  bool Approach(engine::Vector2 position, float share);

  engine::Ref<engine::Label> m_PrefixText;
  engine::Ref<engine::Label> m_DescriptionText;
  engine::Ref<engine::Image> m_ItemIcon;
  float m_FadingOutDelayTime = 2.5F;
  float m_TimeToDestination = 1;
  engine::Vector2 m_Distance;  // that it drifts while it fades
  engine::Shared<data::VornActorItemRarityObject> m_RarityObject;
  engine::Ref<engine::CanvasGroup> m_Group;
  bool m_IsFadingOut = false;
  engine::RoutineHandle m_Move;
  engine::RoutineHandle m_Fade;
  LatestIcon m_Icon;
};

}  // namespace ui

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

// A toast about an item. After some time it moves away and fades out.
class PopUpMessage : public engine::Component {
 public:
  engine::Callback<engine::Ref<PopUpMessage>> OnReturn;  // called when it is hidden
  engine::Ref<engine::RectTransform> PopUpRect;

  void SetPopUp(engine::Vector2 position, const ItemNotice& notice);
  // Both are ignored while the toast fades out.
  void MoveTo(engine::Vector2 position);
  void FadingOut(float delay);
  void SetShow(bool isActive);

  FIELDS(PopUpRect, m_PrefixText, m_DescriptionText, m_ItemIcon, m_FadingOutDelayTime,
         m_TimeToDestination, m_Distance, m_RarityObject, m_Group)

 private:
  std::string Describe(const ItemNotice& notice) const;
  engine::Routine Move(engine::Vector2 position);
  engine::Routine Fade(float delay);
  // Moves by a share of the remaining distance. False if it has arrived.
  bool Approach(engine::Vector2 position, float share);

  engine::Ref<engine::Label> m_PrefixText;
  engine::Ref<engine::Label> m_DescriptionText;
  engine::Ref<engine::Image> m_ItemIcon;
  float m_FadingOutDelayTime = 2.5F;
  float m_TimeToDestination = 1;
  engine::Vector2 m_Distance;  // distance that it moves while it fades out
  engine::Shared<data::VornActorItemRarityObject> m_RarityObject;
  engine::Ref<engine::CanvasGroup> m_Group;
  bool m_IsFadingOut = false;
  engine::RoutineHandle m_Move;
  engine::RoutineHandle m_Fade;
  LatestIcon m_Icon;
};

}  // namespace ui

/*
 * Sets the length of progress bars, at once or step by step in a routine. The animated versions
 * move at a fixed speed until they reach or pass the goal, and then set the final value.
 */
#include "framework/behaviours/UpdateUIExtension.h"

#include "engine/core/Time.h"

namespace framework {
namespace {

constexpr float BarsPerSecond = 2;

// A step can jump past the goal, so a test for equality could miss it.
bool HasReached(float value, float goal, float direction) {
  return direction > 0 ? value >= goal : value <= goal;
}

}  // namespace

void UpdateUIExtension::SetImageFillRatio(engine::Image& target, float ratio) {
  target.SetFillAmount(ratio);
  if (target.FillAmount() >= 1) target.SetFillAmount(0);
}

void UpdateUIExtension::SetScaleRatio(engine::Object& target, float ratio) {
  engine::Vector3 scale = target.LocalScale();
  scale.x = ratio > 0 ? ratio : 0;  // NaN also becomes 0.
  target.SetLocalScale(scale);
}

engine::Routine UpdateUIExtension::AdditionImageFill(float ratio,
                                                     engine::Ref<engine::Image> image) {
  const float direction = ratio > image->FillAmount() ? BarsPerSecond : -BarsPerSecond;
  do {
    image->SetFillAmount(image->FillAmount() + engine::Time::Delta() * direction);
    co_await engine::FixedStep();
  } while (!HasReached(image->FillAmount(), ratio, direction));
  SetImageFillRatio(*image, ratio);
}

engine::Routine UpdateUIExtension::UpdateScaleRatio(float ratio, engine::Ref<engine::Object> target,
                                                    bool isInit) {
  if (isInit) {
    // The bar is emptied before it is shown, so its old length does not flash up.
    target->SetLocalScale({0, 1, 1});
    target->SetActive(true);
  }
  // Going from 0.2 to 0.5 takes about 0.3 / 2 = 0.15 s.
  const float direction = ratio > target->LocalScale().x ? BarsPerSecond : -BarsPerSecond;
  do {
    target->SetLocalScale({target->LocalScale().x + engine::Time::Delta() * direction, 1, 1});
    co_await engine::FixedStep();
  } while (!HasReached(target->LocalScale().x, ratio, direction));
  // Removes the overshoot of the last step.
  target->SetLocalScale({ratio, 1, 1});
}

}  // namespace framework

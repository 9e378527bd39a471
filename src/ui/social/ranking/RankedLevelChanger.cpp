/*
 * Puts the effect of a tier on an element and gives it the right emblem. PlaceRankEffect copies
 * the template, looks for a RankedLevelChanger inside the copy and passes the sprite to it.
 */
#include "ui/social/ranking/RankedLevelChanger.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(RankedLevelChanger, "Zarn.Vorn.Leaderboard.RankedLevelChanger");

void RankedLevelChanger::Init(const engine::Shared<engine::Sprite>& sprite) {
  ShowSprite(RankLevelImg, sprite);
}

engine::Ref<engine::Object> PlaceRankEffect(const engine::Ref<engine::Object>& effect,
                                            engine::Object& parent,
                                            const engine::Shared<engine::Sprite>& emblem) {
  if (!effect) return nullptr;
  const auto copy = engine::Object::Copy(effect, &parent);
  // The component is optional. An effect without it is still placed, but gets no emblem.
  if (const auto changer = copy->GetComponentInChildren<RankedLevelChanger>(true)) {
    changer->Init(emblem);
  }
  // The caller has to keep the copy and destroy it before it places another.
  return copy;
}

}  // namespace ui

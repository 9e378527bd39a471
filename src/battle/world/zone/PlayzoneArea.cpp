#include "battle/world/zone/PlayzoneArea.h"

#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"

namespace battle {

REGISTER_CLASS(PlayzoneArea, "Zarn.Vorn.Playzone.PlayzoneArea");

float PlayzoneArea::GetCurrentPlayZoneSize() const {
  return GetObject().LossyScale().x;
}

void PlayzoneArea::CheckCharacterDistance(VornActorCharacter& character, float size) {
  const engine::Vector2 offset = (character.GetObject().Position() - GetObject().Position()).XZ();
  const float half = (size - character.SizeX) * 0.5F;
  if (offset.LengthSquared() > half * half) {
    OnPlayerExitPlayzone(character);
  } else {
    OnPlayerEnterPlayzone(character);
  }
}

void PlayzoneArea::OnUpdate() {
  if (OnPlayerEnterPlayzone.IsEmpty() && OnPlayerExitPlayzone.IsEmpty()) return;
  const data::VornUserCache& cache = *data::UserCache();
  const float size = GetCurrentPlayZoneSize();
  const auto check = [&](const data::ActorRef& actor) {
    if (actor) CheckCharacterDistance(static_cast<VornActorCharacter&>(*actor), size);
  };
  if (IsTutorial) return check(cache.CurrentCharacter);
  for (const auto& [userId, actor] : cache.ActorDict) check(actor);
}

}  // namespace battle

/*
 * Sorts characters into inside and outside of the circle given by this object's position and
 * scale, and raises one of two events for each character it checks. The events repeat the present
 * state on each update, so a subscriber that wants only changes has to remember the last state
 * itself.
 */
#include "battle/world/zone/PlayzoneArea.h"

#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"

namespace battle {

REGISTER_CLASS(PlayzoneArea, "Zarn.Vorn.Playzone.PlayzoneArea");

bool IsInCircle(const VornActorCharacter& character, const engine::Vector3& center,
                float diameter) {
  const engine::Vector2 offset = (character.GetObject().Position() - center).XZ();
  // The character's size comes off the diameter: with a diameter of 10 and a SizeX of 1, its
  // centre may be at most 4.5 away.
  const float half = (diameter - character.SizeX) * 0.5F;
  // Without the first test, squaring a negative half would let characters into a circle smaller
  // than they are.
  return half > 0 && offset.LengthSquared() <= half * half;
}

float PlayzoneArea::GetCurrentPlayZoneSize() const {
  return GetObject().LossyScale().x;
}

void PlayzoneArea::CheckCharacterDistance(VornActorCharacter& character, float size) {
  const bool isInside = IsInCircle(character, GetObject().Position(), size);
  (isInside ? OnPlayerEnterPlayzone : OnPlayerExitPlayzone)(character);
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

/*
 * Looks up an attachment place by a linear search, so the first of several entries with the same
 * name wins.
 */
#include "framework/actor/ZarnActorCacheBone.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_RECORD(ZarnActorCacheBone::Bone);
REGISTER_CLASS(ZarnActorCacheBone, "Zarn.Core.Actor.ZarnActorCacheBone");

engine::Ref<engine::Object> ZarnActorCacheBone::GetCacheAttachTransform(
    std::string_view attachPart) const {
  for (const Bone& bone : m_CacheAttachTransforms) {
    if (bone.AttachPart == attachPart) return bone.BoneTransform;
  }
  return nullptr;
}

}  // namespace framework

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace framework {

// The places on a body where things can be attached, by name.
class ZarnActorCacheBone : public engine::Component {
 public:
  struct Bone {
    std::string AttachPart;
    engine::Ref<engine::Object> BoneTransform;
    FIELDS(AttachPart, BoneTransform)
  };
  std::vector<Bone> m_CacheAttachTransforms;
  FIELDS(m_CacheAttachTransforms)

  // None if the body has no such place.
  engine::Ref<engine::Object> GetCacheAttachTransform(std::string_view attachPart) const;
};

}  // namespace framework

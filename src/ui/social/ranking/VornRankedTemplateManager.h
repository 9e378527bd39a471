#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace data {
struct RankTier;
}

namespace ui {

// Places the art of two tiers for the pop-up that tells of a change from one to the other.
class VornRankedTemplateManager : public engine::Component {
 public:
  // A tier that is none leaves its place empty.
  void Init(const engine::Shared<data::RankTier>& before,
            const engine::Shared<data::RankTier>& after);

  FIELDS(RankedPos)

 private:
  void Place(const engine::Shared<data::RankTier>& tier, engine::Object& anchor);

  std::vector<engine::Ref<engine::Object>> RankedPos;  // before and after; the art fills them
  std::vector<engine::Ref<engine::Object>> m_Placed;
};

}  // namespace ui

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

  // The elements that the art of the old and of the new tier fills.
  std::vector<engine::Ref<engine::Object>> RankedPos;
  std::vector<engine::Ref<engine::Object>> m_Placed;
};

}  // namespace ui

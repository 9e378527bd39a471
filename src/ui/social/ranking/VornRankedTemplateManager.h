#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace data {
struct RankTier;
}

namespace ui {

// Shows the pictures of two tiers in the pop-up about a change of the tier.
class VornRankedTemplateManager : public engine::Component {
 public:
  // If a tier is none, its place stays empty.
  void Init(const engine::Shared<data::RankTier>& before,
            const engine::Shared<data::RankTier>& after);

  FIELDS(RankedPos)

 private:
  void Place(const engine::Shared<data::RankTier>& tier, engine::Object& anchor);

  // The elements for the pictures of the old and of the new tier.
  std::vector<engine::Ref<engine::Object>> RankedPos;
  std::vector<engine::Ref<engine::Object>> m_Placed;
};

}  // namespace ui

#pragma once

#include <vector>

#include "data/tables/SkillTables.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/ui/Image.h"
#include "ui/widgets/bars/ContainerUI.h"

namespace presentation {

// A row with an icon for each group of debuffs, the newest first.
class DebuffUI : public ui::ContainerUI {
 public:
  struct DataDebuff {
    data::EffectGroup effectGroup = {};
    float Duration = 0;
    float Timer = 0;  // the seconds that had passed when it was added
  };
  static constexpr std::size_t MAXIMUM_DEBUFF_DISPLAY = 5;

  // The one that was added last comes last. Those beyond the maximum wait without an icon.
  std::vector<DataDebuff> DebuffList;

  void Init();
  // A listed group only becomes the newest, and keeps its times. One without a sprite is ignored.
  void AddDebuff(data::EffectGroup group, float duration, float timer);
  void RemoveDebuff(data::EffectGroup group);
  bool IsDebuff(data::EffectGroup group) const;
  void Clear();

  engine::Ref<engine::Image> m_Debuff;  // The icons' template.
  FIELDS(BASE(ContainerUI), m_Debuff)

 private:
  void ShowNewest();
  engine::Ref<engine::Object> TakeIcon(const std::string& name);

  engine::Shared<engine::SpriteAtlas> m_DebuffAtlas;
};

}  // namespace presentation

#pragma once

#include <vector>

#include "data/tables/SkillTables.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/ui/Image.h"
#include "ui/widgets/bars/ContainerUI.h"

namespace presentation {

// A row with one icon for each group of debuffs, the newest first.
class DebuffUI : public ui::ContainerUI {
 public:
  struct DataDebuff {
    data::EffectGroup effectGroup = {};
    float Duration = 0;
    float Timer = 0;  // seconds that had already passed when it was added
  };
  static constexpr std::size_t MAXIMUM_DEBUFF_DISPLAY = 5;

  // In the order in which they were added. Those beyond the maximum get an icon later.
  std::vector<DataDebuff> DebuffList;

  void Init();
  // If the group is already listed, it becomes the newest but keeps its times. Ignored if the group
  // has no sprite.
  void AddDebuff(data::EffectGroup group, float duration, float timer);
  void RemoveDebuff(data::EffectGroup group);
  bool IsDebuff(data::EffectGroup group) const;
  void Clear();

  engine::Ref<engine::Image> m_Debuff;  // template of the icons
  FIELDS(BASE(ContainerUI), m_Debuff)

 private:
  void ShowNewest();
  engine::Ref<engine::Object> TakeIcon(const std::string& name);

  engine::Shared<engine::SpriteAtlas> m_DebuffAtlas;
};

}  // namespace presentation

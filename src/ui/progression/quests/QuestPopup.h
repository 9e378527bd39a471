#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui::quests {

// Asks for confirmation before a quest is replaced, or before opening the VIP offer.
class QuestPopup : public engine::Component {
 public:
  engine::Callback<int32_t> OnAccepted;  // the popup stays open

  // The first change on each day is free.
  void Initialize(int32_t achievementId, int32_t changeAmount);
  void Open();
  void Close();
  void Accept() { OnAccepted(m_UserQuestId); }

  FIELDS(m_Price, m_Icon, m_ChangeButton, m_FreeChangeButton)
  OPERATIONS(&QuestPopup::Accept, &QuestPopup::Close)

 private:
  engine::Ref<engine::Label> m_Price;
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Object> m_ChangeButton;
  engine::Ref<engine::Object> m_FreeChangeButton;
  int32_t m_UserQuestId = 0;
};

}  // namespace ui::quests

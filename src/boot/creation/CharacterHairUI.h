/*
 * Represents one choice of hair as a button that knows its ids, shows an icon and passes itself to
 * a callback when clicked. The owner fills it with SetValue, SetIcon and SetSelectHairCallback.
 */
#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace boot {

// The button for one hair style in one colour.
class CharacterHairUI : public engine::Component {
 public:
  int32_t ObjectIndexId = 0;  // id of its row in the ObjectColor table
  int32_t ObjectId = 0;
  int32_t ColorId = 0;

  void SetValue(int32_t objectIndexId, int32_t objectId, int32_t colorId);
  void SetIcon(engine::Shared<engine::Sprite> sprite) { m_Icon->Sprite = std::move(sprite); }
  // Changes just this button's background. The owner has to unselect the button chosen before.
  void Select() { m_Background->Sprite = m_SelectedSprite; }
  void Unselect() { m_Background->Sprite = m_UnselectedSprite; }
  void SetSelectHairCallback(engine::Callback<CharacterHairUI&> callback);
  void OnClickSelectHair() { m_SelectedCallback(*this); }

  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Image> m_Background;
  engine::Shared<engine::Sprite> m_SelectedSprite;
  engine::Shared<engine::Sprite> m_UnselectedSprite;
  // Open to the owner, which locks it while the figures move.
  engine::Ref<engine::Button> SelectButton;
  FIELDS(m_Icon, m_Background, m_SelectedSprite, m_UnselectedSprite, SelectButton)
  OPERATIONS(&CharacterHairUI::OnClickSelectHair)

 private:
  engine::Callback<CharacterHairUI&> m_SelectedCallback;
};

}  // namespace boot

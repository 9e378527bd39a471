#pragma once

#include <functional>
#include <string>

#include "engine/reflect/List.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/appearance/UserAppearance.h"

namespace engine {
class Label;
}

namespace ui {
class CharacterPreview;
}

namespace ui {

// Shows the player's character in something that is for sale or was just crafted. The player can
// rotate it. Each function opens the screen. Rentals have an expiry date.
class VornLayerFashionPreview : public framework::ZarnBaseDialog {
 public:
  using Look = engine::Shared<net::UserAppearance>;

  std::function<Look(int32_t classId)> GetClassAppearance;  // present look of the class

  // Shows fashion together with the look that the player has in the hall.
  void DisplayItem(const std::string& name, const engine::List<int32_t>& itemIds,
                   int32_t expireDate = 0);
  // These two need GetClassAppearance.
  void DisplayHairStyle(int32_t hairStyleId, int32_t hairColorId, const std::string& name,
                        int32_t classId, int32_t expireDate = 0);
  void DisplayUniform(int32_t uniformId, int32_t uniformColorId, const std::string& name,
                      int32_t classId, int32_t expireDate = 0);

  FIELDS(BASE(ZarnBaseDialog), m_ItemFashionShopName, m_RentalImage, m_PreviewCharacter)
  OPERATIONS(&VornLayerFashionPreview::DialogHide)

 private:
  void Show(const std::string& name, int32_t expireDate, const Look& look);

  engine::Ref<engine::Label> m_ItemFashionShopName;
  engine::Ref<engine::Object> m_RentalImage;
  engine::Ref<CharacterPreview> m_PreviewCharacter;
};

}  // namespace ui

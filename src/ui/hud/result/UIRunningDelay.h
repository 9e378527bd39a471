#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/widgets/Elements.h"

namespace engine {
class Animator;
class Button;
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace ui {

// A cell of the result screen that starts after a delay in seconds: a number that counts up, an
// animation, or the experience bar. Rewards and materials use it too.
class UIRunningDelay : public engine::Component {
 public:
  engine::Ref<engine::Object> MessageBoxParent;
  engine::Ref<engine::Button> ImageButton;

  void SetText(const std::string& text);
  void SetImage(const engine::Shared<engine::Sprite>& sprite);
  void SetFrame(const engine::Shared<engine::Sprite>& sprite);
  // Amounts below 2 are not shown.
  void SetAmount(int amount);

  // Counts up to the sum of the scores, which is right at any time if other cells count the single
  // ones. The final number has its sign and the sign's colour, unless isIgnoreOperation is set.
  void StartCount(float countAt, std::vector<int> scores, bool isIgnoreOperation);
  // Without a sprite, the picture stays.
  void StartAnimationTrigger(float countAt, std::string key, engine::Shared<engine::Sprite> sprite);
  void StartAnimationBool(float countAt, std::string key, bool isActive,
                          engine::Shared<engine::Sprite> sprite);
  void StartAddItem(float countAt, engine::Shared<engine::Sprite> sprite);
  // The callback gets each level that the bar reaches.
  void StartEXPBar(float countAt, int currentLevel, int currentExp, int earnExp,
                   engine::Callback<bool, int> levelUpCallback);
  void SetMaxExpBar();

  FIELDS(m_Animation, m_Text, m_Image, m_Frame, m_AmountText, m_Slider, m_Colors, m_Unit, m_StepExp,
         MessageBoxParent, ImageButton)

 private:
  engine::Routine Count(float countAt, std::vector<int> scores, bool isIgnoreOperation);
  engine::Routine FillExpBar(float countAt, int level, int exp, int targetExp,
                             engine::Callback<bool, int> levelUpCallback);

  engine::Ref<engine::Animator> m_Animation;
  engine::Ref<engine::Label> m_Text;
  engine::Ref<engine::Image> m_Image;
  engine::Ref<engine::Image> m_Frame;
  engine::Ref<engine::Label> m_AmountText;
  engine::Ref<engine::Image> m_Slider;
  std::vector<engine::Color> m_Colors;  // for a gain and for a loss
  engine::Ref<engine::Label> m_Unit;
  float m_StepExp = 100;  // experience added in each frame
};

// The number of rows in the table of account levels.
int MaxAccountLevel();

}  // namespace ui

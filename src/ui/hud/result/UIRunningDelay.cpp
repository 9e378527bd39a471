/*
 * Runs the delayed effects of a result cell. Each Start method returns at once: the number and the
 * experience bar run as routines that advance frame by frame, while animations and pictures use a
 * single delayed call. The delay is counted from the call, so a caller can stagger several cells
 * by giving them different delays. The setters change the same elements at once, without a delay.
 */
#include "ui/hud/result/UIRunningDelay.h"

#include <algorithm>
#include <numeric>
#include <string>
#include <utility>

#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/CharacterTables.h"
#include "engine/animation/Animator.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/core/ZarnFramework.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Catalogue.h"

namespace ui {

using engine::Callback;
using engine::Clamp01;
using engine::Format;
using engine::NextFrame;
using engine::Routine;
using engine::Seconds;
using engine::Shared;
using engine::Sprite;
using engine::Time;

REGISTER_CLASS(UIRunningDelay, "Zarn.Vorn.Widget.UIRunningDelay");

namespace {

constexpr float CountSeconds = 3;
constexpr float LevelUpPause = 0.1f;

// Returns the progress from this level to the next, from 0 to 1.
float LevelProgress(int level, int exp) {
  // Xp is the total experience at which a level begins, and XpDiff of the next row is the distance
  // to that level. With Xp 1000, a next XpDiff of 500 and 1250 experience, the result is 0.5.
  const auto row = FindRow<data::AccountProgression>(level);
  const auto next = FindRow<data::AccountProgression>(level + 1);
  // The last level has no next row, so its bar is full. The check on XpDiff also prevents a
  // division by zero.
  if (!row || !next || next->XpDiff <= 0) return 1;
  return Clamp01(float(exp - row->Xp) / float(next->XpDiff));
}

}  // namespace

// The row count equals the highest level as long as the levels run from 1 without gaps.
int MaxAccountLevel() {
  int count = 0;
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<data::AccountProgression>(
      [&](const auto&) { ++count; });
  return count;
}

void UIRunningDelay::SetText(const std::string& text) {
  m_Text->Text = text;
}

void UIRunningDelay::SetImage(const Shared<Sprite>& sprite) {
  ShowSprite(m_Image, sprite);
}

void UIRunningDelay::SetFrame(const Shared<Sprite>& sprite) {
  ShowSprite(m_Frame, sprite);
}

void UIRunningDelay::SetAmount(int amount) {
  m_AmountText->Text = amount < 2 ? "" : AmountText(amount);
}

void UIRunningDelay::StartCount(float countAt, std::vector<int> scores, bool isIgnoreOperation) {
  StartRoutine(Count(countAt, std::move(scores), isIgnoreOperation));
}

// Takes the scores by value, because the routine goes on after the caller's vector may be gone.
Routine UIRunningDelay::Count(float countAt, std::vector<int> scores, bool isIgnoreOperation) {
  co_await Seconds(countAt);
  const int lastScore = std::accumulate(scores.begin(), scores.end(), 0);
  // A sum of zero or less is not counted up; its final text appears right after the delay.
  for (float seconds = 0; lastScore > 0 && seconds < CountSeconds; seconds += Time::Delta()) {
    int64_t counter = 0;
    // Each score is cut to a whole number before adding, so the sum matches the cells that count
    // single scores. For 5 and 5 after one second, this gives 1 + 1 = 2, while the sum counted as
    // one would give 3.
    for (const int score : scores) counter += int64_t(float(score) * seconds / CountSeconds);
    SetText(AmountText(counter));
    co_await NextFrame();
  }
  if (isIgnoreOperation) co_return SetText(AmountText(lastScore));
  // A negative number brings its own minus, so the plus is added for gains and for zero, as in "+
  // 50".
  SetText(Format("{0} {1:n0}", lastScore < 0 ? "" : "+", lastScore));
  m_Text->Color = ElementAt(m_Colors, lastScore < 0 ? 1 : 0);
  if (m_Unit) m_Unit->Color = m_Text->Color;
}

void UIRunningDelay::StartAnimationTrigger(float countAt, std::string key, Shared<Sprite> sprite) {
  // Copies the key and the sprite into the call, because it runs after this method has returned.
  CallAfter(countAt, [=, this] {
    if (sprite) SetImage(sprite);
    m_Animation->SetTrigger(key);
  });
}

void UIRunningDelay::StartAnimationBool(float countAt, std::string key, bool isActive,
                                        Shared<Sprite> sprite) {
  CallAfter(countAt, [=, this] {
    if (sprite) SetImage(sprite);
    m_Animation->SetBool(key, isActive);
  });
}

void UIRunningDelay::StartAddItem(float countAt, Shared<Sprite> sprite) {
  CallAfter(countAt, [=, this] { SetImage(sprite); });
}

void UIRunningDelay::StartEXPBar(float countAt, int currentLevel, int currentExp, int earnExp,
                                 Callback<bool, int> levelUpCallback) {
  StartRoutine(FillExpBar(countAt, currentLevel, currentExp, currentExp + earnExp,
                          std::move(levelUpCallback)));
}

// The experience is a running total and does not restart at a new level. With a step of 100, a
// target of 1200 and a level that ends at 1000, it goes 950, 1050, level up, 1150, 1200; the last
// step is cut to 50.
Routine UIRunningDelay::FillExpBar(float countAt, int level, int exp, int targetExp,
                                   Callback<bool, int> levelUpCallback) {
  const int maxLevel = MaxAccountLevel();
  // Shows the starting progress during the delay already.
  m_Slider->SetFillAmount(LevelProgress(level, exp));
  co_await Seconds(countAt);
  while (level < maxLevel) {
    m_Slider->SetFillAmount(LevelProgress(level, exp));
    if (m_Slider->FillAmount() >= 1) {
      // The level rises first, so the callback gets the new one. At the highest level the loop
      // then ends with the bar still full.
      levelUpCallback(true, ++level);
      co_await Seconds(LevelUpPause);
    } else if (exp < targetExp) {
      // The minimum of 1 keeps the bar moving when m_StepExp is below 1, which would otherwise
      // repeat this loop forever.
      exp += std::min(std::max(int(m_StepExp), 1), targetExp - exp);
      co_await NextFrame();
    } else {
      break;
    }
  }
}

void UIRunningDelay::SetMaxExpBar() {
  m_Slider->SetFillAmount(1);
}

}  // namespace ui

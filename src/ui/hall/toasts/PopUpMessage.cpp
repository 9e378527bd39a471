/*
 * Runs one toast from filling to fading. SetPopUp resets what an earlier use left behind, writes
 * the text and starts the timer for the fade; MoveTo may shift the toast until the fade begins.
 * Both movements go through Approach, once per fixed step. At the end SetShow stops the routines
 * and reports to OnReturn, so the owner can reuse the object.
 */
#include "ui/hall/toasts/PopUpMessage.h"

#include <algorithm>
#include <cmath>

#include "data/catalogue/VornActorItemRarityObject.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "ui/widgets/Amounts.h"

namespace ui {
namespace {

using data::LocalizeSystem;
using engine::Format;
using engine::Vector2;

// For example (1, 0.5, 0) becomes "FF8000": 0.5 * 255 = 127.5 is rounded to 128, which is 80 in
// hex.
std::string HexOf(const engine::Color& color) {
  const auto byte = [](float share) { return int(std::lround(share * 255)); };
  return Format("{0:X2}{1:X2}{2:X2}", byte(color.r), byte(color.g), byte(color.b));
}

}  // namespace

REGISTER_CLASS(PopUpMessage, "Zarn.Vorn.Ui.PopUpMessage");

void PopUpMessage::SetPopUp(Vector2 position, const ItemNotice& notice) {
  m_PrefixText->Text = notice.IsExpire ? "" : LocalizeSystem::Get("TOAST_GET");
  m_DescriptionText->Text = Describe(notice);
  m_Icon.Load(m_ItemIcon, notice.AssetPath);
  m_Group->Alpha = 1;
  PopUpRect->SetAnchoredPosition(position);
  GetObject().SetLocalScale(engine::Vector3::One);
  engine::RebuildLayout(*PopUpRect);
  // Must be cleared before FadingOut, which does nothing while it is set.
  m_IsFadingOut = false;
  FadingOut(m_FadingOutDelayTime);
}

void PopUpMessage::MoveTo(Vector2 position) {
  if (m_IsFadingOut) return;
  StopRoutine(m_Move);
  m_Move = StartRoutine(Move(position));
}

void PopUpMessage::FadingOut(float delay) {
  if (m_IsFadingOut) return;
  // Replaces a running timer, so FadingOut(0) can cut the usual wait short.
  StopRoutine(m_Fade);
  m_Fade = StartRoutine(Fade(delay));
}

void PopUpMessage::SetShow(bool isActive) {
  if (!isActive) {
    StopAllRoutines();
    m_IsFadingOut = false;
    OnReturn(this);
  }
  GetObject().SetActive(isActive);
}

std::string PopUpMessage::Describe(const ItemNotice& notice) const {
  const auto rarity = m_RarityObject->GetRaritySprite(net::ItemRarity(notice.RarityId));
  const auto colored = [&](const std::string& amount) {
    return Format("<color=#{0}>{1}{2}</color>", HexOf(rarity.Color), notice.ItemName, amount);
  };
  if (notice.IsExpire) return colored("") + " " + LocalizeSystem::Get("TOAST_EXPIRED");
  if (notice.RentalDuration >= 1)
    return colored(Format(" {0} {1}", notice.RentalDuration, LocalizeSystem::Get("DAY")));
  return colored(" " +
                 (notice.CurrencyId == 0 ? CountText(notice.Amount) : AmountText(notice.Amount)));
}

engine::Routine PopUpMessage::Move(Vector2 position) {
  for (float t = 0; Approach(position, t / m_TimeToDestination); t += engine::Time::Delta()) {
    co_await engine::FixedStep();
  }
}

engine::Routine PopUpMessage::Fade(float delay) {
  co_await engine::Seconds(delay);
  // Otherwise the move would keep pulling the toast to its old target.
  StopRoutine(m_Move);
  m_IsFadingOut = true;
  const Vector2 destination = PopUpRect->AnchoredPosition() + m_Distance;
  for (float share = 0; Approach(destination, share);) {
    // The factors multiply up: shares of 0, 0.25 and 0.5 leave an alpha of 1, 0.75 and 0.375.
    m_Group->Alpha *= 1 - std::min(share, 1.0F);
    share += engine::Time::Delta() / (m_TimeToDestination / 2);
    co_await engine::FixedStep();
  }
  // Comes last, because it stops all routines, this one included.
  SetShow(false);
}

// With 100 left, a share of 0.25 moves by 25, and the next of 0.5 by half of the remaining 75. A
// share of 1, or a distance of 0.01 or less, jumps to the target.
bool PopUpMessage::Approach(Vector2 position, float share) {
  constexpr float Near = 0.01F;
  const Vector2 way = position - PopUpRect->AnchoredPosition();
  const bool isAway = way.Length() > Near && share < 1;
  PopUpRect->SetAnchoredPosition(isAway ? position - way * (1 - share) : position);
  return isAway;
}

}  // namespace ui

/*
 * Leads the camera around a capsule while keeping it aimed at LookAtPos. GachaPreviewCharacter on
 * the same object does the moving, and OnLateUpdate does the aiming until Stop ends both. Init
 * must supply the camera first.
 */
#include "ui/shop/gacha/GachaCameraManager.h"

#include "engine/reflect/Describe.h"
#include "ui/shop/gacha/GachaPreviewCharacter.h"

namespace ui {

using engine::Object;
using engine::Ref;

REGISTER_CLASS(GachaCameraManager, "Zarn.Vorn.Gacha.GachaCameraManager");

namespace {

constexpr float Calm = 0.02F;
constexpr float Quick = 0.5F;
constexpr double SecondsToAPoint = 2.5;

}  // namespace

void GachaCameraManager::OnRollCameraPos(bool active) {
  // Ends a running round first, or it would keep sending the camera to its own points.
  m_Round.Stop();
  m_IsLooking = true;
  if (active) {
    m_Round = StartRoutine(GoRound());
  } else {
    GoTo(CameraPosList.front(), Quick);
  }
}

void GachaCameraManager::Stop() {
  m_Round.Stop();
  m_IsLooking = false;
  GetObject().GetComponent<GachaPreviewCharacter>()->StopMove();
}

void GachaCameraManager::OnLateUpdate() {
  if (m_IsLooking) m_Camera->LookAt(LookAtPos->Position());
}

engine::Routine GachaCameraManager::GoRound() {
  // Point 0 is left out of the round. With four points the order is 1, 2, 3, 1, since 3 % 3 + 1 =
  // 1. The list needs at least two points.
  for (std::size_t next = 1;; next = next % (CameraPosList.size() - 1) + 1) {
    GoTo(CameraPosList[next], Calm);
    co_await engine::Seconds(SecondsToAPoint);
  }
}

void GachaCameraManager::GoTo(Ref<Object> point, float speed) {
  const auto mover = GetObject().GetComponent<GachaPreviewCharacter>();
  mover->speed = speed;
  mover->StartMove(m_Camera, point);
}

}  // namespace ui

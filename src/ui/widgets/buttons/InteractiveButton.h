#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/widgets/buttons/ButtonCharges.h"
#include "ui/widgets/buttons/CancelWidget.h"
#include "ui/widgets/buttons/InteractiveWidget.h"

namespace engine {
class Image;
class Label;
class Sprite;
struct Color;
}  // namespace engine

namespace ui {

// A skill button. It shows the charges that somebody else counts. Derived classes turn the player's
// gestures into callbacks.
class InteractiveButton : public InteractiveWidget {
 public:
  using AimCallback = engine::Callback<engine::Vector2>;  // the length of the aim is 1 at most

  std::string CooldownParticleName;
  std::string ConfirmParticleName;
  engine::Callback<InteractiveButton&, const std::string&>
      ParticleCallback;  // plays an effect by name
  engine::Ref<CancelWidget> CancellingWidget;

  void SetStartCallback(AimCallback callback) { m_OnStartCallback = std::move(callback); }
  void SetDragCallback(AimCallback callback) { m_OnDragCallback = std::move(callback); }
  void SetConfirmCallback(AimCallback callback) { m_OnConfirmCallback = std::move(callback); }
  void SetCancelCallback(engine::Callback<> callback) { m_OnCancelCallback = std::move(callback); }

  // With none, the picture stays.
  void SetBg(const engine::Shared<engine::Sprite>& sprite);
  void SetIcon(const engine::Shared<engine::Sprite>& sprite);

  bool IsDisable() const { return m_IsDisable; }
  void SetDisable(bool isDisable);
  bool IsCooldown() const { return m_Charges.IsCooldown(); }
  bool IsInteractable() const;
  const ButtonCharges& Charges() const { return m_Charges; }
  // Call it in each frame.
  void Show(const ButtonCharges& charges);
  // Ignores presses for a moment, for example between two uses.
  void Pause(float seconds);

  void OnEnable() override;

  FIELDS(CancellingWidget, ButtonBgImage, ButtonIconImage, NormalBgSprite, ComboBgSprite,
         CooldownText, CooldownImage, StackCooldownDashLineImage, StackCooldownImage, StackBgImage,
         AmmoText)

 protected:
  // The aim after the finger has moved by this distance in pixels.
  engine::Vector2 AimOf(engine::Vector2 dragged, float sensitivity) const;
  void SetColor(const engine::Color& color);
  void OpenCancelArea();
  bool IsOverCancelArea() const;

  AimCallback m_OnStartCallback;
  AimCallback m_OnDragCallback;
  AimCallback m_OnConfirmCallback;
  engine::Callback<> m_OnCancelCallback;
  bool m_IsNormalAttack = false;

  engine::Ref<engine::Image> ButtonBgImage;
  engine::Ref<engine::Image> ButtonIconImage;
  engine::Shared<engine::Sprite> NormalBgSprite;
  engine::Shared<engine::Sprite> ComboBgSprite;

 private:
  float PauseLeft() const;
  void ShowCharges();
  void ShowCooldown(bool isStack);
  void ShowTint();

  engine::Ref<engine::Label> CooldownText;
  engine::Ref<engine::Image> CooldownImage;
  engine::Ref<engine::Image> StackCooldownDashLineImage;
  engine::Ref<engine::Image> StackCooldownImage;
  engine::Ref<engine::Image> StackBgImage;
  engine::Ref<engine::Label> AmmoText;

  ButtonCharges m_Charges;
  double m_PauseEnd = 0;
  float m_Pause = 0;
  bool m_IsWaiting = false;  // a charge is missing, or there is a pause
  bool m_IsDisable = false;
};

}  // namespace ui

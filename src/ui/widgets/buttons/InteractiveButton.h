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

// A skill button. It shows charges and cooldown, which continue while it is hidden. Derived classes
// turn the player's gestures into callbacks.
class InteractiveButton : public InteractiveWidget {
 public:
  using AimCallback = engine::Callback<engine::Vector2>;  // the length of the aim is 1 at most

  std::string CooldownParticleName;
  std::string ConfirmParticleName;
  engine::Callback<InteractiveButton&, const std::string&>
      ParticleCallback;  // plays an effect by name
  engine::Ref<CancelWidget> CancellingWidget;
  bool ForceDisable = false;  // stays disabled after the cooldown

  void SetStartCallback(AimCallback callback) { m_OnStartCallback = std::move(callback); }
  void SetDragCallback(AimCallback callback) { m_OnDragCallback = std::move(callback); }
  void SetConfirmCallback(AimCallback callback) { m_OnConfirmCallback = std::move(callback); }
  void SetCancelCallback(engine::Callback<> callback) { m_OnCancelCallback = std::move(callback); }
  // Called in each frame of a cooldown with the seconds until the next charge.
  void SetCooldownCallback(engine::Callback<float> callback) {
    m_OnCooldownCallback = std::move(callback);
  }

  // With none, the picture stays.
  void SetBg(const engine::Shared<engine::Sprite>& sprite);
  void SetIcon(const engine::Shared<engine::Sprite>& sprite);

  bool IsDisable() const { return m_IsDisable; }
  void SetDisable(bool isDisable);
  bool IsCooldown() const { return m_Charges.IsCooldown(); }
  bool IsInteractable() const;
  const ButtonCharges& Charges() const { return m_Charges; }

  // If reloaded, adds charges. Otherwise, the amount is the new maximum, and all charges are
  // restored.
  void SetAmmo(int amount, bool isReloaded);
  void ReloadAmmo(int amount);
  void UpdateCurrentAmmo(int ammo);
  // An ammo of -1 uses one charge.
  void SetCooldownTimer(float cooldown, float intervalCooldown, int ammo);
  void UpdateCooldownTimer(float cooldown);
  void AddCooldownTimer(float delta);
  void UpdateMaxCooldownTimer(float max);

  void OnEnable() override;
  void OnUpdate() override;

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
  engine::Callback<float> m_OnCooldownCallback;
  bool m_IsNormalAttack = false;

  engine::Ref<engine::Image> ButtonBgImage;
  engine::Ref<engine::Image> ButtonIconImage;
  engine::Shared<engine::Sprite> NormalBgSprite;
  engine::Shared<engine::Sprite> ComboBgSprite;

 private:
  // Updates the charges to the present time, changes them, and shows the result.
  template <class Change>
  void ChangeCharges(Change change);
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
  double m_ChargesTime = 0;  // time of the last update of the charges
  bool m_IsDisable = false;
};

}  // namespace ui

#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "ui/shop/gacha/VornGachaData.h"

namespace net {
struct UserItem;
}
namespace ui {
class GachaEffect;
class VornLayerGacha;
}  // namespace ui

namespace hall {

// The capsule machines of the hall. It places them, and plays the animation between a roll and its
// prizes. The component is on the hall's controller.
// The machines belong to a full screen: the display stays hidden while it is open, and closing the
// screen ends everything here.
class VornGachaManager : public engine::Component {
 public:
  using Items = engine::List<engine::Shared<net::UserItem>>;
  using Vector3 = engine::Vector3;

  // The layers that the hall's camera must draw, and its new position.
  engine::Event<uint32_t> OnEnterGachaMode;
  engine::Event<const Vector3&, const Vector3&> OnContainerSelected;
  // True: without an animation.
  engine::Event<const Vector3&, const Vector3&, bool> OnRollAnimationStart;
  engine::Event<> OnRollAnimationFinished;  // also raised after skipping
  engine::Event<> OnCollected;              // the player has seen the prizes
  engine::Event<bool> OnDialogOpened;       // false while the camera shows the machines
  engine::Event<> OnClose;

  // Gets the camera that shows the machines.
  void Initialize(engine::Ref<engine::Object> camera);
  void SetLayerGacha(ui::VornLayerGacha& layer);
  const std::vector<ui::VornGachaData>& GetGachaList() const { return m_GachaList; }
  // Has no id if there is no machine.
  ui::VornGachaData GetFirstGachaData() const;

  void ShowAllGachaUI(bool isShown) const;  // signs with the names of the machines
  // Opens the screen with this machine, or with the last one.
  void OnOpenDialog(int32_t machineId);
  void OpenLatest();
  // Ignored if there is no such machine.
  void CameraFocusGachaById(int32_t machineId) const;

  // Plays the animation, and then shows the prizes. When the player returns to the machines, the
  // prices are requested again.
  void ShowRoll(int32_t machineId, const Items& won);
  // Plays only the animation.
  void DoGachaSequence(const ui::VornGachaData& machine, bool isWarp);
  void SkipAnimation();
  // Shows the prizes. Without any, they count as collected at once.
  void PreviewRewardItem(int32_t machineId, int32_t ticketId, const Items& items,
                         bool canRollAgain);
  // Replaces the payment for another roll, until it is set to none.
  void SetOnRerolled(engine::Callback<> onRerolled) const;

  void EnterGachaMode();
  void ExitGachaMode();
  void OnLayerClose();
  void OnLayerCollect();

  FIELDS(m_DefaultLayerMask, m_GachaLayerMask, m_GachaOpeningLayerMask, m_GachaPositionData,
         m_EffectTemplate)

 private:
  void ShowMachines(int32_t onlyId = 0) const;
  const ui::VornGachaData* FindMachine(int32_t machineId) const;
  // The level of the effects for the rarest prize; 0 for a common one.
  int RarityStep() const;
  engine::Routine PlayGachaAnimation(engine::Ref<ui::GachaUI> machine);
  void FinishAnimation();
  void ResetEffect() const;

  uint32_t m_DefaultLayerMask = 0;
  uint32_t m_GachaLayerMask = 0;
  uint32_t m_GachaOpeningLayerMask = 0;
  std::vector<ui::VornGachaPositionData> m_GachaPositionData;
  engine::Ref<engine::Object> m_EffectTemplate;

  std::vector<ui::VornGachaData> m_GachaList;  // in the order of their positions
  engine::Ref<ui::VornLayerGacha> m_LayerGacha;
  engine::Ref<ui::GachaEffect> m_Effect;
  engine::RoutineHandle m_AnimationRoutine;
  Items m_UserItemList;      // prizes of the present animation
  bool m_IsRolling = false;  // from the start of the animation until the prizes are shown
};

}  // namespace hall

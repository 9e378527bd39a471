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

// The capsule machines of the hall: places them, and plays the show between a roll and its prizes.
// It stands on the hall's controller.
//
// The show is a screen's affair too: the display stays away for as long as that is open, and
// closing it ends everything here.
class VornGachaManager : public engine::Component {
 public:
  using Items = engine::List<engine::Shared<net::UserItem>>;
  using Vector3 = engine::Vector3;

  // What the hall's camera is to draw, and where it is to go.
  engine::Event<uint32_t> OnEnterGachaMode;
  engine::Event<const Vector3&, const Vector3&> OnContainerSelected;
  engine::Event<const Vector3&, const Vector3&, bool> OnRollAnimationStart;  // true: at once
  engine::Event<> OnRollAnimationFinished;  // also when it was skipped
  engine::Event<> OnCollected;              // the player has seen the prizes
  engine::Event<bool> OnDialogOpened;       // False while the machines have the view.
  engine::Event<> OnClose;

  // With the camera that shows the machines.
  void Initialize(engine::Ref<engine::Object> camera);
  void SetLayerGacha(ui::VornLayerGacha& layer);
  const std::vector<ui::VornGachaData>& GetGachaList() const { return m_GachaList; }
  // Without an id where there is none.
  ui::VornGachaData GetFirstGachaData() const;

  void ShowAllGachaUI(bool isShown) const;  // the boards with their names
  // Opens the screen on a machine, or on the one that was shown last.
  void OnOpenDialog(int32_t machineId);
  void OpenLatest();
  // Ignores a machine that is not there.
  void CameraFocusGachaById(int32_t machineId) const;

  // Plays the show for what was won, and then shows that. Back at the machines, the prices are
  // asked for anew.
  void ShowRoll(int32_t machineId, const Items& won);
  // The show alone.
  void DoGachaSequence(const ui::VornGachaData& machine, bool isWarp);
  void SkipAnimation();
  // Without items there is nothing to see, and they count as collected.
  void PreviewRewardItem(int32_t machineId, int32_t ticketId, const Items& items,
                         bool canRollAgain);
  // Takes the place of paying for another roll, until it is set to none.
  void SetOnRerolled(engine::Callback<> onRerolled) const;

  void EnterGachaMode();
  void ExitGachaMode();
  void OnLayerClose();
  void OnLayerCollect();

  FIELDS(m_DefaultLayerMask, m_GachaLayerMask, m_GachaOpeningLayerMask, m_GachaPositionData,
         m_EffectTemplate)

 private:
  void PlaceMachine(const ui::VornGachaData& machine);
  void ShowMachines(int32_t onlyId = 0) const;
  const ui::VornGachaData* FindMachine(int32_t machineId) const;
  // The effects' number of the rarest thing that was won, 0 for a common one.
  int RarityStep() const;
  engine::Routine PlayGachaAnimation(engine::Ref<ui::GachaUI> machine);
  void FinishAnimation();
  void ResetEffect() const;

  uint32_t m_DefaultLayerMask = 0;
  uint32_t m_GachaLayerMask = 0;
  uint32_t m_GachaOpeningLayerMask = 0;
  std::vector<ui::VornGachaPositionData> m_GachaPositionData;
  engine::Ref<engine::Object> m_EffectTemplate;

  std::vector<ui::VornGachaData> m_GachaList;  // by their place
  engine::Ref<ui::VornLayerGacha> m_LayerGacha;
  engine::Ref<ui::GachaEffect> m_Effect;
  engine::RoutineHandle m_AnimationRoutine;
  Items m_UserItemList;      // what the show is for
  bool m_IsRolling = false;  // A roll is being shown, from its show to its prizes.
};

}  // namespace hall

#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/AnimatorController.h"
#include "engine/animation/Motion.h"
#include "engine/animation/Playhead.h"

namespace engine {

class Rig;
class SkinnedMeshRenderer;

// Plays the clips that its controller chooses on its object and those below. Code sets parameters;
// those that the controller does not declare are ignored and read as 0. Headless, parameters,
// states and clip events work as ever, and nothing is moved.
class Animator : public MovingComponent {
 public:
  float Speed = 1;
  // Whether an object that is switched off and on finds its animator as it left it. Otherwise it
  // begins anew, with all parameters at their start.
  bool KeepsState = false;
  // While no camera draws this skin, states and events go on but nothing is posed. None: always
  // posed.
  Ref<SkinnedMeshRenderer> CulledWith;
  FIELDS(AS("Controller", m_Controller), Speed, KeepsState, CulledWith)

  Animator();
  ~Animator() override;

  bool HasController() const { return m_Controller != nullptr; }
  const Shared<AnimatorController>& Controller() const { return m_Controller; }
  // Begins at the controller's first state.
  void SetController(Shared<AnimatorController> controller);

  void SetTrigger(AnimatorKey key) { Set(key, 1); }
  void ResetTrigger(AnimatorKey key) { Set(key, 0); }
  void SetBool(AnimatorKey key, bool value) { Set(key, value); }
  void SetInt(AnimatorKey key, int value) { Set(key, value); }
  void SetFloat(AnimatorKey key, float value) { Set(key, value); }
  bool GetBool(AnimatorKey key) const { return Get(key) != 0; }
  int GetInt(AnimatorKey key) const { return int(Get(key)); }
  float GetFloat(AnimatorKey key) const { return float(Get(key)); }
  // Those that the controller declares.
  const std::vector<AnimatorParameter>& Parameters() const;
  bool HasParameter(AnimatorKey key) const;

  // The state from its start; nothing happens where the controller has none of that name.
  void Play(std::string_view state, int layer = 0) { CrossFade(state, 0, layer); }
  void CrossFade(std::string_view state, float seconds, int layer = 0);
  // Empty without a controller.
  std::string_view CurrentState(int layer = 0) const;
  // Seconds that the current state's clip takes at the state's speed.
  float CurrentLength(int layer = 0) const;

  void OnDisable() override;

 protected:
  void Advance(float seconds) override;

 private:
  struct Layer {
    int State = 0;
    Playhead Head;
    int64_t EnteredIn = 0;   // the frame
    bool IsGreeted = false;  // by the state's behaviours
  };
  struct OwnBehaviour {
    const StateBehaviour* Original;
    std::shared_ptr<StateBehaviour> Own;
  };

  void Set(AnimatorKey key, double value);
  double Get(AnimatorKey key) const;
  // Every value at its start, every layer in its first state.
  void Begin();
  bool HasBegun() const { return m_Begun == m_Controller.Get(); }
  const AnimatorState* StateOf(int layer) const;
  double SpeedOf(const AnimatorState& state) const;
  void Enter(int layer, int state, float blend);
  // These are false when code that they called has changed the animator.
  bool AdvanceLayer(int layer, double seconds);
  bool Greet(int layer);
  // The way that opens first within some seconds of the clip, and after how many.
  const AnimatorTransition* FindWay(int layer, double within, double& after) const;
  bool IsOpen(const AnimatorTransition& way, int state) const;
  void Pose(float seconds);

  Shared<AnimatorController> m_Controller;
  const AnimatorController* m_Begun = nullptr;  // what the values below belong to
  std::vector<double> m_Values;                 // One for each parameter.
  std::vector<Layer> m_Layers;
  std::vector<OwnBehaviour> m_Behaviours;
  std::unique_ptr<Rig> m_Rig;
  uint32_t m_Changes = 0;  // Counts changes of state or controller, and being disabled.
  uint32_t m_PosedChanges = 0;
  bool m_WasMoving = false;
};

}  // namespace engine

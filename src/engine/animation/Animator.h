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

// Plays the clips that its controller selects, on its object and the children. Code sets the
// parameters. Parameters that the controller does not declare are ignored, and read as 0. In a
// headless program, parameters, states and clip events work as usual, but nothing is posed.
class Animator : public MovingComponent {
 public:
  float Speed = 1;
  // If set, the animator keeps its state while its object is inactive. Otherwise it starts again,
  // with all parameters at their initial values.
  bool KeepsState = false;
  // While no camera draws this renderer, states and events continue but nothing is posed. If it is
  // none, the object is always posed.
  Ref<SkinnedMeshRenderer> CulledWith;
  FIELDS(AS("Controller", m_Controller), Speed, KeepsState, CulledWith)

  Animator();
  ~Animator() override;

  bool HasController() const { return m_Controller != nullptr; }
  const Shared<AnimatorController>& Controller() const { return m_Controller; }
  // Starts with the controller's first state.
  void SetController(Shared<AnimatorController> controller);

  void SetTrigger(AnimatorKey key) { Set(key, 1); }
  void ResetTrigger(AnimatorKey key) { Set(key, 0); }
  void SetBool(AnimatorKey key, bool value) { Set(key, value); }
  void SetInt(AnimatorKey key, int value) { Set(key, value); }
  void SetFloat(AnimatorKey key, float value) { Set(key, value); }
  bool GetBool(AnimatorKey key) const { return Get(key) != 0; }
  float GetFloat(AnimatorKey key) const { return float(Get(key)); }
  // The parameters that the controller declares.
  const std::vector<AnimatorParameter>& Parameters() const;
  bool HasParameter(AnimatorKey key) const;

  // Plays a state from its start. Ignored if the controller has no state with this name.
  void Play(std::string_view state, int layer = 0) { CrossFade(state, 0, layer); }
  void CrossFade(std::string_view state, float seconds, int layer = 0);
  // Shows the last pose of a state, as if it had been played before.
  void PlayEnd(std::string_view state);
  // Empty without a controller.
  std::string_view CurrentState(int layer = 0) const;
  // The duration of the current state's clip in seconds, at the state's speed.
  float CurrentLength(int layer = 0) const;

  void OnDisable() override;

 protected:
  void Advance(float seconds) override;

 private:
  struct Layer {
    int State = 0;
    Playhead Head;
    int64_t EnteredIn = 0;   // frame in which the state was entered
    bool IsGreeted = false;  // the behaviours of the state have been called
  };
  struct OwnBehaviour {
    const StateBehaviour* Original;
    std::shared_ptr<StateBehaviour> Own;
  };

  void Set(AnimatorKey key, double value);
  double Get(AnimatorKey key) const;
  // Resets every parameter to its initial value, and every layer to its first state.
  void Begin();
  bool HasBegun() const { return m_Begun == m_Controller.Get(); }
  const AnimatorState* StateOf(int layer) const;
  double SpeedOf(const AnimatorState& state) const;
  void Enter(int layer, int state, float blend);
  // These return false if code that they called has changed the animator.
  bool AdvanceLayer(int layer, double seconds);
  bool Greet(int layer);
  // The transition that opens first within the given seconds of the clip. `after` becomes the time
  // until then.
  const AnimatorTransition* FindWay(int layer, double within, double& after) const;
  bool IsOpen(const AnimatorTransition& way, int state) const;
  void Pose(float seconds);

  Shared<AnimatorController> m_Controller;
  const AnimatorController* m_Begun = nullptr;  // controller that the values below belong to
  std::vector<double> m_Values;                 // one for each parameter
  std::vector<Layer> m_Layers;
  std::vector<OwnBehaviour> m_Behaviours;
  std::unique_ptr<Rig> m_Rig;
  uint32_t m_Changes = 0;  // increases with each change of state or controller, and when disabled
  uint32_t m_PosedChanges = 0;
  bool m_WasMoving = false;
};

}  // namespace engine

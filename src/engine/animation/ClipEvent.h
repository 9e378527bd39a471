#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace engine {

class Object;
struct Operation;

// A call that a clip makes at a certain time, such as "StartCallback" or "PlayAudio(Hit)". It names
// an operation of the animated object's components and its fixed argument, if it has one.
class ClipEvent {
 public:
  ClipEvent(float time, std::string_view call, std::string_view where);

  float Time() const { return m_Time; }
  // Calls the operation on the first component that has it. If there is none, that is logged once.
  void Raise(Object& object) const;

 private:
  // How components of one class receive the call.
  struct Reception {
    const std::type_info* Type = nullptr;
    const Operation* Call = nullptr;
    std::shared_ptr<void> Argument;
  };
  Reception Prepare(const std::type_info& type) const;

  float m_Time;
  std::string m_Operation;
  std::string m_Argument;
  std::string m_Where;
  mutable std::vector<Reception> m_Receptions;
  mutable bool m_WasMissed = false;
};

}  // namespace engine

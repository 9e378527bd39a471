#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace engine {

class Object;
struct Operation;

// What a clip calls at one moment: an operation that the animated object's components offer, with
// one fixed argument of whatever type that takes: "StartCallback", "PlayAudio(Hit)".
class ClipEvent {
 public:
  ClipEvent(float time, std::string_view call, std::string_view where);

  float Time() const { return m_Time; }
  // Calls the first component that offers the operation. Nothing happens, and is logged once, where
  // none does.
  void Raise(Object& object) const;

 private:
  // How one class of components takes the call.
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

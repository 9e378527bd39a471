/*
 * Splits the text of a clip event into an operation and an argument, and calls that operation on
 * an object. Raise goes through the object's components and stops at the first whose class offers
 * the operation. What Prepare finds out about a class, including that it lacks the operation, is
 * kept in the event, so lookup and argument parsing happen once per class.
 */
#include "engine/animation/ClipEvent.h"

#include <algorithm>

#include "engine/animation/MakeValue.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/reflect/Class.h"
#include "engine/text/Strings.h"

namespace engine {

ClipEvent::ClipEvent(float time, std::string_view call, std::string_view where)
    : m_Time(time), m_Where(where) {
  const std::size_t open = call.find('(');
  m_Operation = Trim(call.substr(0, open));
  if (open == std::string_view::npos) return;
  const std::size_t close = call.rfind(')');
  // For "PlayAudio(Hit)", open is 9 and close is 13, which leaves 3 characters. Without a closing
  // bracket the argument reaches to the end of the text, and a bracket that closes too early gives
  // an empty one.
  m_Argument = Trim(call.substr(open + 1, std::max(close, open + 1) - open - 1));
}

ClipEvent::Reception ClipEvent::Prepare(const std::type_info& type) const {
  const Class* known = Class::Of(type);
  Reception reception{&type, known ? known->FindOperation(m_Operation) : nullptr, nullptr};
  if (reception.Call == nullptr || reception.Call->Argument == nullptr) return reception;
  reception.Argument = MakeValue(*reception.Call->Argument, m_Argument);
  if (reception.Argument == nullptr) {
    LogError(m_Where + ": " + m_Operation + " does not take \"" + m_Argument + "\"");
    // The operation is still called, with a newly created value in place of the unreadable one.
    reception.Argument = reception.Call->Argument->New();
  }
  return reception;
}

void ClipEvent::Raise(Object& object) const {
  for (Component* component : object.Components()) {
    const std::type_info& type = typeid(*component);
    auto known = std::find_if(m_Receptions.begin(), m_Receptions.end(),
                              [&](const Reception& reception) { return *reception.Type == type; });
    if (known == m_Receptions.end()) known = m_Receptions.insert(known, Prepare(type));
    if (known->Call == nullptr) continue;
    const Reception reception = *known;  // a copy, because the call may lead back here
    Guard([&] { reception.Call->Call(*component, reception.Argument.get()); });
    return;
  }
  // The flag belongs to the event, so a miss on a second object is not logged.
  if (!std::exchange(m_WasMissed, true)) {
    LogWarning(m_Where + ": nothing on " + object.Path() + " offers " + m_Operation);
  }
}

}  // namespace engine

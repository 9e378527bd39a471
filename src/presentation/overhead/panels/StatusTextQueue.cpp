/*
 * Queues status texts for one actor and shows them one after another. The entry at the front is
 * the one on display, and Tick removes it when its time is up and shows the next.
 */
#include "presentation/overhead/panels/StatusTextQueue.h"

#include <algorithm>

#include "battle/actors/VornActorBase.h"
#include "presentation/overhead/numbers/DamageUISystem.h"
#include "presentation/overhead/numbers/StatusEffectFeedbackUIObject.h"

namespace presentation {

void StatusTextQueue::Add(battle::VornActorBase& actor, battle::StatusText status) {
  const bool isRepeated =
      status.Group != data::EffectGroup::None &&
      std::ranges::count(m_TextStatusQueue, status.Group, &battle::StatusText::Group) > 0;
  // A second text of a group still waiting or on display is dropped, while texts of group None may
  // repeat.
  if (status.Text.empty() || isRepeated) return;
  m_TextStatusQueue.push_back(std::move(status));
  if (m_TextStatusQueue.size() == 1) ShowFirst(actor);
}

void StatusTextQueue::Tick(battle::VornActorBase& actor, float seconds) {
  if (m_TextStatusQueue.empty() || (m_UntilNext -= seconds) > 0) return;
  m_TextStatusQueue.erase(m_TextStatusQueue.begin());
  if (!m_TextStatusQueue.empty()) ShowFirst(actor);
}

void StatusTextQueue::ShowFirst(battle::VornActorBase& actor) {
  // An actor that is hidden, down or dead loses the whole queue, not just this text.
  if (!actor.Dynamic().IsVisible || actor.GetIsIncapacitated() || actor.GetIsDead()) return Clear();
  const auto numbers = DamageUISystem::Existing();
  const bool isShown =
      numbers && numbers->ShowStatusEffect(&actor.GetObject(), m_TextStatusQueue.front());
  // A text that could not be shown gets no waiting time, so the next Tick drops it and tries the
  // following one.
  m_UntilNext = isShown ? StatusEffectFeedbackUIObject::RisingSeconds : 0;
}

void StatusTextQueue::Clear() {
  m_TextStatusQueue.clear();
}

}  // namespace presentation

/*
 * Tracks requests that change the player's property and decides how far their answers can be
 * relied on. Each request is stamped with the inventory edition that it will affect. BeginSpending
 * opens the one payment shared by all guards, and Answer or a newer inventory closes it. Answer
 * also marks results that the inventory has overtaken while their handler runs.
 */
#include "economy/AccountGuard.h"

#include "engine/core/Time.h"
#include "engine/ui/Pointers.h"

namespace economy {

void Certainty::OnInventory() {
  ++m_Edition;
  m_IsAsked = false;
  // A payment sent at edition 3 is settled by edition 4. If that inventory had already been asked
  // for, the payment carries 4 and stays open, because the inventory may not include it.
  if (m_Payment && m_Payment->Edition < m_Edition) m_Payment.reset();
}

bool Certainty::IsUnclear() const {
  return m_Payment &&
         engine::Time::UnscaledNow() - m_Payment->Time >= online::RequestGuard::Seconds;
}

bool Certainty::Pays(const std::function<void()>& ask) {
  const int before = m_Payments;
  ask();
  return m_Payments != before;
}

bool AccountGuard::BeginSpending(Request id) {
  Certainty& certainty = Certainty::Current();
  if (certainty.IsUnclear()) certainty.OnUnclear(true);
  if (certainty.m_Payment || engine::Pointers::Current().IsHurried()) return false;
  ++certainty.m_Payments;
  certainty.m_Payment = {this, id.ToInt(), certainty.NextEdition(), engine::Time::UnscaledNow()};
  Expect(id);
  return true;
}

bool AccountGuard::IsSpending(Request id) const {
  const auto& payment = Certainty::Current().m_Payment;
  return payment && payment->Payer == this && payment->Request == id.ToInt();
}

void AccountGuard::Answer(Request id, const std::function<void()>& handle) {
  Certainty& certainty = Certainty::Current();
  Sent& sent = m_Sent[id.ToInt()];
  // An answer too many belongs to a request from before the last inventory. It was taken for that
  // of a later request.
  const bool isExtra = sent.Open == 0;
  if (!isExtra) --sent.Open;
  // After a timeout, the first answer ends the waiting even if others are still open.
  if (sent.Open == 0 || sent.IsLate) End(id);
  if (IsSpending(id)) certainty.m_Payment.reset();
  const bool wasOutdated =
      std::exchange(certainty.m_IsOutdated, isExtra || sent.Edition < certainty.m_Edition);
  engine::Guard(handle);
  certainty.m_IsOutdated = wasOutdated;
  if (isExtra) certainty.OnUnclear(false);
}

void AccountGuard::Expect(Request id) {
  Sent& sent = m_Sent[id.ToInt()];
  const int edition = Certainty::Current().NextEdition();
  // A new edition forgets the open requests of the old one, so their answers can later turn up as
  // extra.
  if (sent.Edition != edition) sent = {.Edition = edition};
  ++sent.Open;
}

engine::Callback<> AccountGuard::Late(Request id, engine::Callback<> onTimeOut) {
  return [this, id, onTimeOut = std::move(onTimeOut)] {
    m_Sent[id.ToInt()].IsLate = true;
    onTimeOut();
  };
}

}  // namespace economy

// The tour's step that opens the first capsule, which is free and can be exchanged.

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/core/Scene.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "hall/Hall.h"
#include "hall/VornControllerCommunityHall.h"
#include "hall/features/GachaFeature.h"
#include "hall/features/LoadoutFeature.h"
#include "hall/gacha/VornGachaManager.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "online/requests/Requests.h"
#include "tutorial/flow/VornOnboardingMetaDataManager.h"
#include "tutorial/tour/TourStep.h"

namespace tutorial {
namespace {

using engine::Routine;
using hall::VornGachaManager;
using Ids = net::Gacha::MessageId;

// Returns the capsule machines to the hall when the step ends, for whatever reason.
class CapsuleShow {
 public:
  explicit CapsuleShow(VornGachaManager& machines) : m_Machines(&machines) {}
  CapsuleShow(const CapsuleShow&) = delete;
  CapsuleShow& operator=(const CapsuleShow&) = delete;
  ~CapsuleShow() {
    // The reference is empty if the machines were deleted while the capsule was shown.
    if (!m_Machines) return;
    m_Machines->SetOnRerolled(nullptr);
    m_Machines->OnLayerClose();
  }

 private:
  engine::Ref<VornGachaManager> m_Machines;
};

// Lets the player open capsules until one is kept, and then puts on what was in it.
class VornStepOpenGacha : public TourStep {
 public:
  FIELDS(BASE(TourStep))

 private:
  // Holds for one call of AwaitAnswer, so the roll and the confirmation have three tries each.
  static constexpr int MostRequests = 3;

  // Rolls and shows a capsule until the player keeps one, then confirms it with the lobby. Done is
  // reached only after a confirmed item; the earlier exits end the routine without it.
  Routine Play() override {
    const auto controller = engine::FindFirst<hall::VornControllerCommunityHall>();
    if (!controller || !controller->GetHall()) co_return;
    const engine::Ref machines = &controller->GetHall()->Get<hall::GachaFeature>().Machines();
    m_GachaId = VornOnboardingMetaDataManager::GetMetaID(0);
    m_TicketId = VornOnboardingMetaDataManager::GetMetaID(1);
    // An id of 0 is taken as no capsule data, and the step ends before a request is sent.
    if (machines->GetFirstGachaData().Id == 0) co_return;
    do {
      co_await AwaitAnswer([this] { RequestRollGacha(); });
      if (!m_Item) co_return;
      // Lives for one round of the loop. The machines are therefore closed before the next roll or
      // the confirmation is requested, and also if the routine is destroyed while it waits for the
      // player.
      const CapsuleShow show(*machines);
      ShowCapsule(*machines);
      co_await engine::Frames(2);
      controller->GetHall()->Hud.SetShown(hall::HudElement::CurrencyBar, false);
      while (m_Wish == Wish::None) co_await engine::NextFrame();
    } while (m_Wish == Wish::Another);
    // AwaitAnswer clears m_Item first, so the item put on below is the one from the confirmation,
    // not the one from the roll.
    co_await AwaitAnswer([this] { RequestConfirmRollGacha(); });
    if (!m_Item) co_return;
    // The hall is checked again because it may have gone while the routine was waiting.
    if (controller && controller->GetHall()) PutOn(*controller->GetHall());
    Done();
  }

  void RequestRollGacha() {
    net::UserOpenRerollGachaRequest request;
    request.GachaId = m_GachaId;
    request.RollType = m_TicketId;
    Ask<net::UserOpenRerollGachaResponse>(Ids::UserOpenRerollGachaRequest,
                                          Ids::UserOpenRerollGachaResponse, request);
  }
  void RequestConfirmRollGacha() {
    Ask<net::UserConfirmRerollGachaResponse>(Ids::UserConfirmRerollGachaRequest,
                                             Ids::UserConfirmRerollGachaResponse,
                                             net::UserConfirmRerollGachaRequest());
  }
  template <class Response, class Request>
  void Ask(net::ZarnUdpRakNetMessageId requestId, net::ZarnUdpRakNetMessageId responseId,
           const Request& request) {
    // Counted before sending, so that AwaitAnswer can compare the answers with the requests.
    ++m_Requests;
    const auto requests = online::ManagerOf<net::Gacha::Manager>();
    // The callback is set before the request goes out, so an answer finds it in place. It holds a
    // reference that can become empty, because the answer may come after the step is gone.
    requests->SetCallBack(responseId, engine::Callback<const engine::Shared<Response>&>(
                                          [self = engine::Ref(this)](const auto& response) {
                                            if (!self) return;
                                            ++self->m_Answers;
                                            // A refusal is an answer too. It leaves no item, which
                                            // makes Play stop.
                                            self->m_Item =
                                                response->Success ? response->ItemData : nullptr;
                                          }));
    requests->SendData(requestId, request, net::LobbyChannel);
  }
  // If there is no answer for some time, asks again, but does not hold the player for ever. The
  // last answer counts, because a late one may name an item that the next request has exchanged.
  Routine AwaitAnswer(std::function<void()> ask) {
    OnBlock(true);
    m_Item = nullptr;
    m_Requests = m_Answers = 0;
    // If the first request gets no answer in its time, a second is sent and two answers are
    // awaited. If just one comes, the wait runs to the end of that time and the loop then ends,
    // because m_Answers is 1.
    while (m_Answers == 0 && m_Requests < MostRequests) {
      // Without a connection nothing is sent or counted, so being offline does not use up the
      // tries.
      if (online::IsConnected(net::LobbyChannel)) ask();
      const double end = engine::Time::UnscaledNow() + online::RequestGuard::Seconds;
      // The test for 0 requests matters when offline: 0 answers are not fewer than 0 requests, so
      // without it the outer loop would spin without giving up a frame.
      while ((m_Requests == 0 || m_Answers < m_Requests) && engine::Time::UnscaledNow() < end) {
        co_await engine::NextFrame();
      }
    }
    OnBlock(false);
  }

  void ShowCapsule(VornGachaManager& machines) {
    // Another is still set from the round before and would end the wait in Play at once.
    m_Wish = Wish::None;
    machines.OnRollAnimationFinished.Add(this, [this, &machines] {
      // Each round adds its handlers again, so they are removed when they fire and do not pile up.
      machines.OnRollAnimationFinished.RemoveAll(this);
      machines.OnCollected.Add(this, [this, &machines] {
        machines.OnCollected.RemoveAll(this);
        m_Wish = Wish::Keep;
      });
      machines.SetOnRerolled([self = engine::Ref(this)] {
        if (self) self->m_Wish = Wish::Another;
      });
      machines.PreviewRewardItem(m_GachaId, m_TicketId, {m_Item}, true);
    });
    // Started last, so that the handler is there when the animation ends.
    machines.DoGachaSequence(machines.GetFirstGachaData(), true);
  }

  void PutOn(hall::Hall& hall) const {
    // Comes before the checks below: without a slot or a local character the item is still
    // received, and only the equipping is left out.
    hall.Goods.Receive({.SingleItems = {m_Item}, .Announce = economy::Toasts::EachItem});
    const auto slot = economy::VornInventoryManager::I().GetItemSlot(*m_Item);
    const auto self = battle::LocalCharacter();
    if (!slot || !self) return;
    hall.Get<hall::LoadoutFeature>().Requests().EquipItemRequest(
        *slot, -1, self->UserDetail->UserAppearance->LoadoutClassId);
  }

  enum class Wish { None, Keep, Another };

  int32_t m_GachaId = 0;
  int32_t m_TicketId = 0;
  engine::Shared<net::UserItem> m_Item;  // none if the lobby has refused
  int m_Requests = 0;
  int m_Answers = 0;
  Wish m_Wish = Wish::None;
};
REGISTER_TOUR_STEP(VornStepOpenGacha);

}  // namespace
}  // namespace tutorial

#include "social/chat/VornChatMessageManager.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorControl.h"
#include "data/cache/ServerTime.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/catalogue/ChatObjects.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "data/tables/SkillTables.h"
#include "economy/AccountGuard.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "framework/resources/LoadAsset.h"
#include "net/protocol/user/UserRecords.h"
#include "online/requests/Requests.h"

namespace social {

using data::LocalizeSystem;
using data::UserCache;
using data::ZarnMessageType;
using economy::VornInventoryManager;
using engine::Shared;
using net::ZarnChatCategory;
using Ids = net::Chat::MessageId;

REGISTER_CLASS(VornChatMessageManager, "Zarn.Vorn.Controller.Chat.VornChatMessageManager");

namespace {

constexpr int32_t NoMegaphone = 4050001;
constexpr int32_t NoParty = 4050002;
constexpr int32_t NobodyToTalkTo = 4050003;

engine::Ref<net::Chat::Manager> Connection() {
  return online::ManagerOf<net::Chat::Manager>();
}

auto Megaphone() {
  return VornInventoryManager::I().GetUtilityItem(data::EffectKey::MegaPhone);
}

void FillLocalFields(net::ChatUserBroadcast& user) {
  user.DateTime = data::LocalServerTime().ToText("d");
  user.IsSelf = user.UserId == UserCache()->UserId();
  if (const auto* picture = UserCache()->ActorAvatarDict.Find(user.UserId)) user.Avatar = *picture;
}

}  // namespace

void VornChatMessageManager::Init() {
  GetObject().KeepAcrossScenes();
}

void VornChatMessageManager::Listen(int32_t network) {
  SwitchNetwork(network);
  const auto chat = Connection();
  if (!chat) return;
  chat->SetCallBack(Ids::ExpressionResponse, this, &VornChatMessageManager::OnExpressionResponse);
  chat->SetCallBack(Ids::ExpressionBroadcast, this, &VornChatMessageManager::OnExpressionBroadcast);
  if (network != net::LobbyChannel) return;
  chat->SetCallBack(Ids::ChatBroadcast, this, &VornChatMessageManager::OnChatBroadcast);
  chat->SetCallBack(Ids::ChangeChannelResponse, this,
                    &VornChatMessageManager::OnChangeChannelResponse);
  chat->SetCallBack(Ids::ChatResponse, this, &VornChatMessageManager::OnWarningResponse);
}

void VornChatMessageManager::Reset() {
  Clear();
  m_Guard.Reset();
  const auto chat = Connection();
  if (!chat) return;
  chat->UnsetCallback(Ids::ChatBroadcast);
  chat->UnsetCallback(Ids::ExpressionResponse);
  chat->UnsetCallback(Ids::ExpressionBroadcast);
}

bool VornChatMessageManager::HasNetwork() const {
  return Network == net::LobbyChannel || Network == net::BattleChannel;
}

int32_t VornChatMessageManager::RefusalOfLine() const {
  if (m_Category == ZarnChatCategory::System) return NobodyToTalkTo;
  if (m_Category == ZarnChatCategory::Party) {
    const auto party = framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>();
    return party->IsInParty() ? 0 : NoParty;
  }
  if (m_Category != ZarnChatCategory::World) return 0;
  const auto megaphone = Megaphone();
  return megaphone && megaphone->Quantity > 0 ? 0 : NoMegaphone;
}

bool VornChatMessageManager::Send(const std::string& message) {
  if (const int32_t status = RefusalOfLine()) {
    OnError(data::ErrorMessageSystem::I().Get(status));
    return false;
  }
  net::ChatRequest request;
  request.Message = message;
  request.Channel = m_Category;
  // A message to the whole world costs a megaphone.
  const bool isPaid = m_Category == ZarnChatCategory::World;
  if (isPaid && !m_Guard.BeginSpending(Ids::ChatRequest)) return false;
  // The time-out counts from the first message without an answer. Sending more must not extend it.
  if (!m_Guard.IsWaiting(Ids::ChatRequest)) {
    m_Guard.BeginQuietly(Ids::ChatRequest, [this] {
      if (m_Guard.IsSpending(Ids::ChatRequest)) economy::Certainty::Current().OnUnclear(false);
    });
  }
  if (const auto chat = Connection()) chat->SendData(Ids::ChatRequest, request, net::LobbyChannel);
  return true;
}

void VornChatMessageManager::Send(int32_t id) {
  if (!HasNetwork()) return;
  net::ExpressionRequest request;
  request.MessageId = id;
  if (!m_Guard.IsWaiting(Ids::ExpressionRequest)) m_Guard.BeginQuietly(Ids::ExpressionRequest);
  if (const auto chat = Connection()) chat->SendData(Ids::ExpressionRequest, request, Network);
}

VornChatMessageManager::Row VornChatMessageManager::GetMessage(std::string_view message) const {
  return data::FindRowWhere<data::QuickChatMessage>(
      [&](const auto& row) { return row.Message == message; });
}

void VornChatMessageManager::OnChatBroadcast(const Shared<net::ChatBroadcast>& broadcast) {
  const ZarnChatCategory category = broadcast->Category;
  if (!UserCache()->CurrentCharacter) return;
  if (category < ZarnChatCategory::World || category > ZarnChatCategory::Party) return;
  const Shared<net::ChatUserBroadcast>& user = broadcast->User;
  if (user) FillLocalFields(*user);
  if (user && user->IsSelf) m_Guard.End(Ids::ChatRequest);
  if (category == ZarnChatCategory::System) return OnSystemMessage(broadcast->Message, category);
  if (!user) return;

  if (category == ZarnChatCategory::World && user->IsSelf)
    m_Guard.Answer(Ids::ChatRequest, [this] { SpendMegaphone(); });
  if (category != ZarnChatCategory::Channel) {
    m_Bubbles.ShowDialogMessage(user->UserId, broadcast->Message);
  }
  OnMessage(*broadcast);
}

void VornChatMessageManager::SpendMegaphone() {
  if (const auto slot = Megaphone()) VornInventoryManager::I().DecreaseItemAmount(*slot, 1);
  OnMegaphoneSpent();
}

void VornChatMessageManager::OnWarningResponse(const Shared<net::WarningResponse>& response) {
  m_Guard.End(Ids::ChatRequest);
  if (m_Guard.IsSpending(Ids::ChatRequest)) m_Guard.Answer(Ids::ChatRequest, [] {});
  if (!UserCache()->CurrentCharacter) return;
  // An ordinary answer contains no rating. Its 0 must not be taken for one.
  if (response->SystemMessage.empty()) {
    if (!response->Success) OnError(online::ErrorTextOf(*response));
    return;
  }
  uint8_t& rating = UserCache()->CurrentCharacterFullData()->Data->BehaviorRating;
  const int32_t change = int32_t(response->BehaviorRating) - int32_t(rating);
  rating = response->BehaviorRating;
  OnWarning(engine::Format(LocalizeSystem::Get(response->SystemMessage), change));
}

void VornChatMessageManager::OnExpressionResponse(const Shared<net::ExpressionResponse>& response) {
  m_Guard.End(Ids::ExpressionRequest);
  if (response->Success || !response->ErrorData) return;
  OnError(response->Status() < 1 ? LocalizeSystem::Get("EXPRESS_ID_DOES_NOT_EXIST")
                                 : online::ErrorTextOf(*response));
}

void VornChatMessageManager::OnExpressionBroadcast(
    const Shared<net::ExpressionBroadcast>& broadcast) {
  if (broadcast->UserId == UserCache()->UserId()) m_Guard.End(Ids::ExpressionRequest);
  const Row row = data::FindRow<data::QuickChatMessage>(broadcast->MessageId);
  const battle::CharacterRef sender = battle::FindCharacter(broadcast->UserId);
  if (!row || !sender || !HasNetwork()) return;

  if (row->ChatType == ZarnMessageType::Emote) {
    const auto emote = framework::LoadAsset<data::ChatEmoteObject>(row->AssetPath);
    if (emote && sender->AC) sender->AC->SetTrigger(emote->Key);
  } else if (row->ChatType == ZarnMessageType::Text && Network == net::BattleChannel) {
    const auto preset = framework::LoadAsset<data::ChatPresetObject>(row->AssetPath);
    OnNotification(*sender, row->Message, preset ? preset->Sprite : nullptr);
  } else if (row->ChatType == ZarnMessageType::Text || row->ChatType == ZarnMessageType::Emoticon) {
    m_Bubbles.ShowDialogMessage(broadcast->UserId, *row);
  }
}

void VornChatMessageManager::OnChangeChannelResponse(
    const Shared<net::ChangeChannelResponse>& response) {
  OnChangeChannel(response->ChannelNo);
  if (!response->Success) return;
  OnSystemMessage(
      engine::Format("{0} {1}", LocalizeSystem::Get("CHANGE_CHANNEL"), int(response->ChannelNo)),
      ZarnChatCategory::Channel);
}

}  // namespace social

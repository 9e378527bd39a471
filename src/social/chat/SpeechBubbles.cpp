#include "social/chat/SpeechBubbles.h"

#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "presentation/overhead/ChatUIDialog.h"

namespace social {

using engine::Ref;
using framework::ObjectType;
using presentation::ChatUIDialog;
using Pools = framework::VornObjectPoolingManager;

namespace {

const std::string BubbleName = "Prefab_ChatDialog";

}  // namespace

void SpeechBubbles::ShowDialogMessage(int32_t userId, std::string_view message) {
  if (const Ref<ChatUIDialog> bubble = Open(userId)) bubble->Show(userId, message);
}

void SpeechBubbles::ShowDialogMessage(int32_t userId, const data::QuickChatMessage& message) {
  if (const Ref<ChatUIDialog> bubble = Open(userId)) bubble->Show(userId, message);
}

Ref<ChatUIDialog> SpeechBubbles::Of(int32_t userId) const {
  const auto found = m_PlayerDict.find(userId);
  return found == m_PlayerDict.end() ? nullptr : found->second;
}

void SpeechBubbles::Close(int32_t userId) {
  if (const Ref<ChatUIDialog> bubble = Of(userId)) bubble->Close();
}

void SpeechBubbles::Clear() {
  for (const auto& [userId, bubble] : std::exchange(m_PlayerDict, {})) {
    if (bubble) bubble->Close();
  }
}

Ref<ChatUIDialog> SpeechBubbles::Open(int32_t userId) {
  Close(userId);
  const battle::CharacterRef speaker = battle::FindCharacter(userId);
  if (!speaker || !speaker->GetObject().IsActiveInScene()) return nullptr;
  // The pools are emptied when a scene ends, so the template may have to be added again.
  if (!Pools::Contain(ObjectType::UI, BubbleName)) {
    Pools::Add(ObjectType::UI, "Prefab/Ui/Chat/" + BubbleName);
  }
  const auto bubble = Pools::Get<ChatUIDialog>(ObjectType::UI, BubbleName, &speaker->GetObject());
  if (!bubble) return nullptr;
  bubble->Callback = {this, &SpeechBubbles::CloseDialogCallback};
  return m_PlayerDict[userId] = bubble;
}

void SpeechBubbles::CloseDialogCallback(ChatUIDialog& ui) {
  m_PlayerDict.erase(ui.UserId);
  Pools::Return(ObjectType::UI, &ui.GetObject());
}

}  // namespace social

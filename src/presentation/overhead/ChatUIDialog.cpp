#include "presentation/overhead/ChatUIDialog.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/catalogue/ChatObjects.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/MapTables.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "framework/resources/LoadAsset.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/chat/ChatExpressionUI.h"

namespace presentation {

REGISTER_CLASS(ChatUIDialog, "Zarn.Vorn.Chat.ChatUIDialog");

namespace {

constexpr std::size_t LongestText = 80;  // the chat window shows the rest
constexpr float SpareWidth = 8;          // so that rounding never wraps a text that fits

// How many metres the view is high at a point.
float HeightInView(const engine::Camera& camera, const engine::Vector3& point) {
  const float distance = camera.WorldToViewport(point).z;
  return (camera.ViewportToWorld({0, 1, distance}) - camera.ViewportToWorld({0, 0, distance}))
      .Length();
}

}  // namespace

void ChatUIDialog::Show(int32_t userId, std::string_view message) {
  Begin(userId, true);
  m_MessageText->Text = engine::SafeLine(message, LongestText);
  const float width = m_MessageText->MeasureWidth(m_MessageText->Text) + SpareWidth;
  m_MessageText->GetRectTransform().SetWidth(std::min(width, m_WidestText));
}

void ChatUIDialog::Show(int32_t userId, const data::QuickChatMessage& message) {
  if (message.ChatType == data::ZarnMessageType::Text) {
    return Show(userId, data::LocalizeSystem::Get(message.Message));
  }
  const auto emotion = framework::LoadAsset<data::ChatEmotionObject>(message.AssetPath);
  if (!emotion) return Show(userId, data::LocalizeSystem::Get(message.Message));
  Begin(userId, false);
  m_Emotion->SetupEmotion(message.Id, emotion->Sprites, false, false);
}

void ChatUIDialog::Begin(int32_t userId, bool isText) {
  UserId = userId;
  ui::SetShown(m_Message, isText);
  ui::SetShown(m_Emotion, !isText);
  m_ClosesAt = engine::Time::Now() + m_DefineTime;
  m_IsShow = true;
}

void ChatUIDialog::Close() {
  if (std::exchange(m_IsShow, false)) Callback(*this);
}

// A body that went back to its pool may by now be somebody else's.
bool ChatUIDialog::IsOverItsSpeaker() const {
  const battle::CharacterRef speaker = battle::FindCharacter(UserId);
  return speaker && GetObject().Parent() == &speaker->GetObject();
}

void ChatUIDialog::OnLateUpdate() {
  if (!m_IsShow) return;
  const engine::Ref<engine::Camera> camera = engine::Camera::Main();
  if (!camera || engine::Time::Now() >= m_ClosesAt || !IsOverItsSpeaker()) return Close();
  m_Canvas->SetRotation(camera->GetObject().Rotation());
  const float scale = HeightInView(*camera, m_Canvas->Position()) / m_UnitsInView;
  m_Canvas->SetLocalScale({scale, scale, scale});
}

}  // namespace presentation

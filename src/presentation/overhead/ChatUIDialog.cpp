/*
 * Shows one message at a time, as text or emotion, and keeps the bubble over the speaker until its
 * time is up. Both versions of Show go through Begin, which picks the visible part and starts the
 * time. After that, OnLateUpdate either moves the bubble or closes it, and Close tells the owner
 * through Callback.
 */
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

constexpr std::size_t LongestText = 60;  // characters; the chat window shows the rest
constexpr float SpareWidth = 8;          // avoids a line break caused by rounding

}  // namespace

void ChatUIDialog::Show(int32_t userId, std::string_view message) {
  Begin(userId, true);
  m_MessageText->Text = engine::SafeLine(message, LongestText);
  // Short texts get a narrow bubble and long ones the full width: with a limit of 280, a text of
  // 100 gives 108, while one of 400 gives 280 and wraps.
  const float width = m_MessageText->MeasureWidth(m_MessageText->Text) + SpareWidth;
  m_MessageText->GetRectTransform().SetWidth(std::min(width, m_WidestText));
}

void ChatUIDialog::Show(int32_t userId, const data::QuickChatMessage& message) {
  if (message.ChatType == data::ZarnMessageType::Text) {
    return Show(userId, data::LocalizeSystem::Get(message.Message));
  }
  const auto emotion = framework::LoadAsset<data::ChatEmotionObject>(message.AssetPath);
  // If the emotion cannot be loaded, its message is shown as text instead.
  if (!emotion) return Show(userId, data::LocalizeSystem::Get(message.Message));
  Begin(userId, false);
  m_Emotion->SetupEmotion(message.Id, emotion->Sprites, false, false);
}

void ChatUIDialog::Begin(int32_t userId, bool isText) {
  UserId = userId;
  ui::SetShown(m_Message, isText);
  ui::SetShown(m_Emotion, !isText);
  // A new message in an open bubble restarts the time and does not call Callback.
  m_ClosesAt = engine::Time::Now() + m_DefineTime;
  m_IsShow = true;
}

void ChatUIDialog::Close() {
  // The flag is cleared before the call, so Callback runs once per showing, and a Close or Show
  // from inside it works on a finished state.
  if (std::exchange(m_IsShow, false)) Callback(*this);
}

void ChatUIDialog::OnLateUpdate() {
  if (!m_IsShow) return;
  const engine::Ref<engine::Camera> camera = engine::Camera::Main();
  const battle::CharacterRef speaker = battle::FindCharacter(UserId);
  // The speaker's body may have gone back to its pool and belong to another player now.
  const bool isOverSpeaker = speaker && GetObject().Parent() == &speaker->GetObject();
  if (!camera || !isOverSpeaker || engine::Time::Now() >= m_ClosesAt) return Close();
  Follow(*speaker, *camera);
}

void ChatUIDialog::Follow(const battle::VornActorBase& speaker, const engine::Camera& camera) {
  const engine::Object& body = speaker.GetObject();
  // The canvas below works in screen pixels, so the position, rotation and scale of the body are
  // reversed.
  const float scale = body.LossyScale().y;
  GetObject().SetPlacement({}, {});
  // A body with a scale of 2 gives 0.5 here, which cancels out. Only y is read, so the body has to
  // be scaled evenly.
  GetObject().SetLocalScale(engine::Vector3::One / scale);

  const engine::Vector3 point =
      camera.WorldToScreen(body.Position() + engine::Vector3::Up * (m_Height * scale));
  const bool isDrawn = speaker.IsShowActor && (camera.CullingMask >> body.Layer() & 1) != 0;
  // Hides the bubble while the speaker is not shown, is on a layer the camera leaves out, or is
  // behind the camera. The time runs on meanwhile.
  m_Bubble->SetActive(isDrawn && point.z > 0);
  m_Bubble->SetPosition({point.x, point.y, 0});
}

}  // namespace presentation

/*
 * Shows chat lines from an object pool in a panel that fades out when no new line comes. Log
 * appends to m_Lines, and lines leave from the front, so the oldest is always the first to go.
 * Each new line also moves m_FadesAt, the time at which the whole panel fades.
 */
#include "ui/hud/notices/VornLayerChat.h"

#include <string>
#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "framework/resources/VornObjectPool.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;
using engine::Label;
using engine::Object;
using engine::Ref;
using engine::Time;

REGISTER_CLASS(VornLayerChat, "Zarn.Vorn.Layer.BattleGround.VornLayerChat");

namespace {

constexpr double LineFadeSeconds = 1;

}  // namespace

std::string VornLayerChat::TagColor(std::string_view text, std::string_view color) {
  return Format("<color=#{0}>{1}</color>", color, text);
}

void VornLayerChat::Log(const std::string& text) {
  const Ref<Object> line = m_ChatPool->GetObject(true);
  line->Child(0)->GetComponent<Label>()->Text = text;
  line->SetParent(m_ChatContainer, false);
  line->SetAsLastSibling();
  m_Lines.push_back({line, std::nullopt});

  // While hidden no fade would be seen, so surplus lines go back to the pool at once.
  const bool isShown = GetObject().IsActiveInScene();
  while (!isShown && int(m_Lines.size()) > m_MaximumLine) RemoveOldest();
  if (int(m_Lines.size()) > m_MaximumLine) {
    // Skips lines that are already fading: with a maximum of 5, the sixth line fades index 0, and
    // a seventh soon after fades index 1.
    Line& surplus = m_Lines[m_Lines.size() - std::size_t(m_MaximumLine) - 1];
    surplus.Element->GetComponent<engine::Animator>()->Play("FadeOut");
    surplus.GoneAt = Time::Now() + LineFadeSeconds;
  }
  SetShown(m_ChatPanelAnimator, true);
  // An empty m_FadesAt means the panel is faded out, so this must be checked before the new time
  // is set.
  if (isShown && !m_FadesAt) m_ChatPanelAnimator->Play("FadeIn");
  m_FadesAt = Time::Now() + m_TimeToLive;
}

void VornLayerChat::OnEnable() {
  // The time may have run out while the layer was hidden; the panel then stays hidden.
  if (m_FadesAt && Time::Now() >= *m_FadesAt) m_FadesAt.reset();
  SetShown(m_ChatPanelAnimator, m_FadesAt.has_value());
}

void VornLayerChat::ClearChatObject() {
  while (!m_Lines.empty()) RemoveOldest();
}

void VornLayerChat::OnUpdate() {
  while (!m_Lines.empty() && m_Lines.front().GoneAt && Time::Now() >= *m_Lines.front().GoneAt)
    RemoveOldest();
  if (!m_FadesAt || Time::Now() < *m_FadesAt) return;
  m_FadesAt.reset();
  m_ChatPanelAnimator->Play("FadeOut");
}

void VornLayerChat::RemoveOldest() {
  m_ChatPool->Pool(m_Lines.front().Element);
  m_Lines.pop_front();
}

}  // namespace ui

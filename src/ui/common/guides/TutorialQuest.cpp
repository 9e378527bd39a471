/*
 * Turns the list of objectives into one rich text, which UpdateText builds anew after each change
 * of the list.
 */
#include "ui/common/guides/TutorialQuest.h"

#include <cmath>
#include <cstdio>

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"

namespace ui {

using std::string;

REGISTER_CLASS(TutorialQuest, "Zarn.Vorn.Layer.TutorialQuest");

namespace {

constexpr float SecondsShownAsDone = 2;

}  // namespace

void TutorialQuest::AddQuest(const string& quest) {
  if (std::ranges::count(m_Quests, quest, &Quest::Key) == 0) m_Quests.push_back({quest});
  UpdateText();
}

void TutorialQuest::CompleteQuest(const string& quest) {
  const auto listed = std::ranges::find(m_Quests, quest, &Quest::Key);
  if (listed == m_Quests.end()) return;
  listed->IsCompleted = true;
  UpdateText();
  CallAfter(SecondsShownAsDone, [this, quest] {
    // Searches by the key again, because the list may have changed during the delay and the
    // iterator may no longer be valid.
    std::erase_if(m_Quests, [&](const Quest& each) { return each.Key == quest; });
    UpdateText();
  });
}

void TutorialQuest::OnEnable() {
  // A hidden list removes nothing.
  std::erase_if(m_Quests, [](const Quest& quest) { return quest.IsCompleted; });
  UpdateText();
}

string TutorialQuest::SetColor(const string& text, engine::Color color) {
  // Limits a part to the range from 0 to 1 and scales it: 0.5 gives 127.5, which is rounded to 128
  // and written as 80.
  const auto byte = [](float part) { return unsigned(std::lround(engine::Clamp01(part) * 255)); };
  char tag[16];
  std::snprintf(tag, sizeof tag, "<#%02X%02X%02X>", byte(color.r), byte(color.g), byte(color.b));
  return tag + text + "</color>";
}

void TutorialQuest::UpdateText() {
  string text = SetColor(data::LocalizeSystem::Get(m_Header, m_Header), m_HeaderColor) +
                "\n<line-indent=0.5em>";
  bool hasOpenOne = false;
  for (const Quest& quest : m_Quests) {
    // The exchange returns the old flag, so the first open objective passes and later ones are
    // skipped. Completed ones do not touch the flag. With A completed and B and C open, A and B
    // are listed.
    if (!quest.IsCompleted && std::exchange(hasOpenOne, true)) continue;
    const string line = data::LocalizeSystem::Get(quest.Key);
    text += "• " + (quest.IsCompleted ? line : SetColor(line, m_HighlightColor)) + "\n";
  }
  m_Text->Text = text;
}

}  // namespace ui

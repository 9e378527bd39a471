#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Object.h"
#include "ui/progression/book/Topic.h"

namespace engine {
class Button;
}

namespace ui {

class CellList;

namespace book {

// Base of all pages of achievements, in the student book and elsewhere. After a change, a page is
// updated once in the frame, and only while it is open.
class BookPage : public engine::Component {
 public:
  // The player wants to collect the rewards of these achievements.
  engine::Callback<const std::vector<int32_t>&> OnCollectingReward;

  void Initialize(std::vector<Step> steps);
  // Opens the first topic.
  virtual void Reset();
  // Adds an achievement that was just reached.
  void Add(const Step& step);
  // Call it when the records have changed.
  void UpdateAchievement();
  bool IsEmpty() const { return m_Topics.empty(); }

  void ShowTab(bool isShown) { GetObject().SetActive(isShown); }
  void ClaimAll();

  void OnEnable() override { m_HasChanged = true; }
  void OnLateUpdate() override;

  FIELDS(m_MenuNotification, m_ClaimAllButton, m_EmptyHint)
  OPERATIONS(&BookPage::ShowTab, &BookPage::ClaimAll)

 protected:
  const std::vector<Topic>& Topics() const { return m_Topics; }
  // None if nothing is chosen.
  const Topic* Chosen() const;
  virtual void Choose(const std::string& topic);
  void Changed() { m_HasChanged = true; }
  virtual void Show() = 0;

 private:
  engine::Ref<engine::Object> m_MenuNotification;  // mark on the tab of the page
  engine::Ref<engine::Button> m_ClaimAllButton;    // may be missing
  engine::Ref<engine::Object> m_EmptyHint;
  std::vector<Step> m_Steps;
  std::vector<Topic> m_Topics;
  std::string m_ChosenTopic;
  bool m_HasChanged = true;
};

}  // namespace book
}  // namespace ui

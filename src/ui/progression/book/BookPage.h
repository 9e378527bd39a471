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

// The base of all pages of achievements, in the student book and elsewhere. A page draws itself
// anew once in the frame after something has changed, and only while it is open.
class BookPage : public engine::Component {
 public:
  // Asks for the rewards of these achievements.
  engine::Callback<const std::vector<int32_t>&> OnCollectingReward;

  // Opens the first topic.
  virtual void Initialize(std::vector<Step> steps);
  // A step that has been reached joins the others.
  void Add(const Step& step);
  // The records have changed.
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
  // None when nothing is chosen.
  const Topic* Chosen() const;
  virtual void Choose(const std::string& topic);
  void Changed() { m_HasChanged = true; }
  virtual void Show() = 0;

 private:
  engine::Ref<engine::Object> m_MenuNotification;  // the dot on the page's tab
  engine::Ref<engine::Button> m_ClaimAllButton;    // may be missing
  engine::Ref<engine::Object> m_EmptyHint;
  std::vector<Step> m_Steps;
  std::vector<Topic> m_Topics;
  std::string m_ChosenTopic;
  bool m_HasChanged = true;
};

}  // namespace book
}  // namespace ui

#pragma once

#include "ui/progression/book/BookPage.h"

namespace engine {
class Label;
}

namespace ui::book {

class NextStar;

// Base of the collections: a grid with all entries, and the details of the chosen one.
class CollectionPage : public BookPage {
 public:
  void OnCreate() override;

  FIELDS(BASE(BookPage), m_TopicPool, m_TitleName, m_NextStar, m_NoMatchHint)

 protected:
  void Show() override;
  virtual void ShowDetail(const Topic& topic) = 0;
  // The topics shown in the grid.
  virtual std::vector<Topic> Listed() const { return Topics(); }

  engine::Ref<engine::Label> m_TitleName;

 private:
  engine::Ref<CellList> m_TopicPool;
  engine::Ref<NextStar> m_NextStar;           // missing on the card page
  engine::Ref<engine::Object> m_NoMatchHint;  // shown if the grid is empty
  // Grows from frame to frame, because new cells have to load their pictures.
  std::size_t m_CellCount = 0;
};

}  // namespace ui::book

#pragma once

#include "ui/progression/book/BookPage.h"

namespace engine {
class Label;
}

namespace ui::book {

class NextStar;

// The base of the collections: all things in a grid, and what there is to know of the chosen one.
class CollectionPage : public BookPage {
 public:
  void OnCreate() override;

  FIELDS(BASE(BookPage), m_TopicPool, m_TitleName, m_NextStar, m_NoMatchHint)

 protected:
  void Show() override;
  virtual void ShowDetail(const Topic& topic) = 0;
  // The topics in the grid.
  virtual std::vector<Topic> Listed() const { return Topics(); }

  engine::Ref<engine::Label> m_TitleName;

 private:
  engine::Ref<CellList> m_TopicPool;
  engine::Ref<NextStar> m_NextStar;           // cards have none
  engine::Ref<engine::Object> m_NoMatchHint;  // in place of an empty grid
  std::size_t m_CellCount = 0;  // It grows with the frames, for new cells load their pictures.
};

}  // namespace ui::book

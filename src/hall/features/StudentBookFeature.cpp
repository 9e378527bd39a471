/*
 * Opens the student book from its button in the side menu and fills it from the manager that
 * AchievementFeature holds. Connect ties both directions: rewards to collect go from the book to
 * the manager, and updated achievements come back from the manager to the book.
 */
#include "engine/reflect/Describe.h"
#include "hall/features/AchievementFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "ui/progression/book/VornLayerStudentBook.h"

namespace hall {
namespace {

using Book = ui::book::VornLayerStudentBook;
using economy::VornAchievementManager;

// Opens the student book with the player's achievements.
class StudentBookFeature : public HallFeature {
 public:
  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("CommunityHall/VornLayerStudentBook", framework::Hidden | framework::Blocking,
                m_LayerStudentBook);
  }

  void Connect() override {
    m_LayerStudentBook->OnCollectingReward = [this](const std::vector<int32_t>& ids) {
      Manager().CollectReward(ids);
    };
    Manager().OnUpdatingAchievement.Add(&*m_LayerStudentBook, &Book::UpdateAchievement);
    GetHall().Get<SideMenuFeature>().Menu().Claim(ui::MenuButton::StudentBook,
                                                  {this, &StudentBookFeature::Open});
  }

  void OnLoaded(bool) override {
    // Only an open book needs new data here, because Open loads it again each time.
    if (m_LayerStudentBook->IsVisible()) Load();
  }

 private:
  VornAchievementManager& Manager() const { return GetHall().Get<AchievementFeature>().Manager(); }

  void Open() {
    m_LayerStudentBook->DialogShow();
    Load();
    m_LayerStudentBook->Reset();
  }

  // Hands over the player's achievements together with the dictionary, read from the manager at
  // the time of the call.
  void Load() {
    m_LayerStudentBook->Initialize(Manager().UserAchievements, Manager().AchievementDict);
  }

  engine::Ref<Book> m_LayerStudentBook;
};

REGISTER_CLASS(StudentBookFeature, "Zarn.Vorn.Hall.StudentBookFeature");

}  // namespace
}  // namespace hall

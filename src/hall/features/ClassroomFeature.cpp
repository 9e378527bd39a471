/*
 * Joins the classroom screen to the manager that sends its skill requests. Start creates the
 * manager and passes its messages and inventory updates on to the hall, and Connect then ties the
 * buttons of the upgrade panel to it. A press on learn or reset travels from the panel to the
 * manager, and the changed skills come back to the panel through OnUpdateUserSkill. Connect
 * dereferences the manager and the screen, so Start and AddScreens have to come first.
 */
#include <optional>

#include "economy/classroom/VornClassroomManager.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "hall/features/GuideFeature.h"
#include "hall/features/InventoryFeature.h"
#include "hall/features/OnboardingFeature.h"
#include "hall/features/ShopFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "ui/wardrobe/classroom/SkillUpgradePanel.h"
#include "ui/wardrobe/classroom/VornLayerClassroom.h"

namespace hall {
namespace {

using economy::VornClassroomManager;
using economy::VornInventoryManager;

// Opens the classroom, where players learn skills and reset them.
class ClassroomFeature : public HallFeature {
 public:
  void Start() override {
    m_Classroom.emplace();
    GetHall().Busy.Watch(m_Classroom->OnBusy);
    m_Classroom->OnShowMessagePopUp.Add(&GetHall().Messages, &HallMessages::ShowMessagePopUp);
    // The same inventory goes to two places: the hall's goods, where it replaces what is filed,
    // and the static update of InventoryFeature.
    m_Classroom->OnUpdateUserInventory.Add(this, [this](const auto& inventory) {
      GetHall().Goods.Receive({.Inventory = inventory, .How = economy::Filing::Replace});
      InventoryFeature::UpdateUserInventory(*inventory);
    });
  }

  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("CommunityHall/VornLayerClassroom", framework::Hidden | framework::Blocking,
                m_LayerClassroom);
  }

  void Connect() override {
    m_LayerClassroom->Init();
    GetHall().Hud.ShowMoneyWith(*m_LayerClassroom);
    m_LayerClassroom->OnGuide =
        GetHall().Get<GuideFeature>().Opener(ui::GuideSubCategory::Classroom);
    m_LayerClassroom->OnGoToShop = [this] {
      GetHall().Get<ShopFeature>().GoToShop(data::ZarnTabShop::Promotion);
    };
    ui::SkillUpgradePanel& panel = m_LayerClassroom->SkillUpgrade();
    panel.OnLearnSkill = {&*m_Classroom, &VornClassroomManager::OnLearnSkillRequest};
    panel.OnResetSkill = [this](data::CharacterClassDepartment department, int32_t userItemId) {
      m_Classroom->OnResetSkillRequest(uint8_t(department), userItemId);
    };
    panel.OnResetPressed = {this, &ClassroomFeature::OfferReset};
    m_Classroom->OnUpdateUserSkill.Add(&panel, &ui::SkillUpgradePanel::OnUpdateUserSkill);
    GetHall().Get<OnboardingFeature>().OnStartAnew.Add(&panel, &ui::SkillUpgradePanel::ForgetPlans);
    GetHall().Get<SideMenuFeature>().Menu().Claim(
        ui::MenuButton::ClassRoom, {m_LayerClassroom.Get(), &ui::VornLayerClassroom::DialogShow});
  }

  // Refreshes an open classroom once loading is done; a hidden one is skipped.
  void OnLoaded(bool) override {
    if (m_LayerClassroom->IsVisible()) m_LayerClassroom->LoadUserData();
  }

 private:
  // Adds up the quantities of all stacks of reset items. Stacks of 2 and 3 offer 5 resets under
  // the UID of the first stack, while an empty list gives a UID of -1 and a count of 0.
  void OfferReset() {
    const auto slots = VornInventoryManager::I().GetUtilityItemList(data::EffectKey::SkillReset);
    int32_t owned = 0;
    if (slots) {
      for (const auto& slot : slots) owned += slot->Quantity;
    }
    m_LayerClassroom->SkillUpgrade().ShowReset(owned > 0 ? slots[0]->UID : -1, owned);
  }

  std::optional<VornClassroomManager> m_Classroom;
  engine::Ref<ui::VornLayerClassroom> m_LayerClassroom;
};

REGISTER_CLASS(ClassroomFeature, "Zarn.Vorn.Hall.ClassroomFeature");

}  // namespace
}  // namespace hall

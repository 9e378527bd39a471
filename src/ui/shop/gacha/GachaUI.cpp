/*
 * Ties a machine in the hall to its table row: Init stores the id and listens to the button,
 * OnClick reports that id, and the animations are chosen by one flag of the animator.
 */
#include "ui/shop/gacha/GachaUI.h"

#include "data/tables/ShopTables.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundManager.h"

namespace ui {

REGISTER_CLASS(GachaUI, "Zarn.Vorn.Gacha.GachaUI");

void GachaUI::Init(const data::GachaponContainer& row) {
  m_Id = row.Id;
  m_GachaName->Text = row.ContainerName;
  m_GachaButton->OnClick.Add(this, &GachaUI::OnClick);
}

void GachaUI::OnClick() {
  OnOpen(m_Id);
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::InteractInterface);
}

void GachaUI::PlayAnimationOpen() {
  // Returns without waiting for the animation. The flag stays set until PlayAnimationNormal clears
  // it.
  GetObject().GetComponent<engine::Animator>()->SetBool("IsOpen", true);
}

void GachaUI::PlayAnimationNormal() {
  GetObject().GetComponent<engine::Animator>()->SetBool("IsOpen", false);
}

}  // namespace ui

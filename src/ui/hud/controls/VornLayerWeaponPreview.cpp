/*
 * Builds the list of weapons and slides it in and out. Initialise copies the template once for
 * each weapon and gives the copy a callback with its position in the list. Each tile marks itself
 * while the local character holds its weapon. The toggle only flips a flag, and OnUpdate moves the
 * container towards the matching place.
 */
#include "ui/hud/controls/VornLayerWeaponPreview.h"

#include <utility>
#include <vector>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/catalogue/VornActorItemRarityObject.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractiveClickButton.h"

namespace ui {

using engine::Callback;
using engine::Object;
using engine::Ref;
using engine::Shared;
using engine::Time;
using engine::Vector2;

REGISTER_CLASS(WeaponPreviewObject, "Zarn.Vorn.Widget.WeaponPreviewObject");
REGISTER_CLASS(VornLayerWeaponPreview, "Zarn.Vorn.Layer.BattleGround.VornLayerWeaponPreview");

void WeaponPreviewObject::Initialise(const data::VornActorItemObject& weapon,
                                     net::ItemRarity rarity, Callback<> callback) {
  ShowSprite(WeaponSprite, weapon.ItemSprite);
  ShowSprite(WeaponFrame, RarityFrame(weapon, rarity, data::ItemFrameType::Normal));
  m_WeaponId = weapon.WeaponId;
  // Without a table row the label keeps the text it has.
  if (const auto row = FindRow<data::Equipment>(m_WeaponId)) SetText(WeaponName, row->Name);
  Button->OnClick.Add(this, std::move(callback));
}

void WeaponPreviewObject::OnUpdate() {
  const battle::CharacterRef own = battle::LocalCharacter();
  // Compared in each update, so the mark follows a change of weapon wherever it came from.
  SetShown(Selected, own && own->UserDetail->WeaponId == m_WeaponId);
}

void VornLayerWeaponPreview::OnCreate() {
  ZarnBaseDialog::OnCreate();
  ToggleButton->SetConfirmCallback({this, &VornLayerWeaponPreview::OnTogglePreview});
}

void VornLayerWeaponPreview::Initialise(
    const std::vector<Shared<data::VornActorItemObject>>& weaponList) {
  for (int position = 0; const auto& weapon : weaponList) {
    const auto row = FindRow<data::Equipment>(weapon->WeaponId);
    const Ref<Object> tile = Object::Copy(WeaponPreviewTemplate, Content);
    // The lambda holds copies of the position and the id, since both loop variables change. It
    // reads m_ChangeCallback only on a tap, so that may be set after this.
    tile->GetComponent<WeaponPreviewObject>()->Initialise(
        *weapon, row ? row->Rarity : net::ItemRarity{}, [this, position, id = weapon->WeaponId] {
          const battle::CharacterRef own = battle::LocalCharacter();
          // Without a local character there is nothing to compare with, and the tap is passed on.
          if (!own || own->UserDetail->WeaponId != id) m_ChangeCallback(position);
        });
    tile->SetActive(true);
    ++position;
  }
}

void VornLayerWeaponPreview::OnUpdate() {
  const Vector2 position = Container->AnchoredPosition();
  const float target = (m_IsShow ? ContainerShowPosition : ContainerHidePosition).y;
  // Scrolling works only while the container is at rest. The exact comparison is fine because
  // MoveTowards ends on the target itself: with a speed of 300 and frames of 0.02 seconds, a
  // distance of 10 shrinks to 4 and then to 0.
  m_ScrollRect->SetEnabled(position.y == target);
  if (position.y == target) return;
  Container->SetAnchoredPosition(
      {position.x, engine::MoveTowards(position.y, target, Speed * Time::Delta())});
}

}  // namespace ui

/*
 * Borrows dots from a named pool and shows an amount by switching their sprites. Init sets the
 * pool name that later calls use, SetCapacity returns the old dots and takes new ones, and
 * SetCurrentBullet fills them. The borrowed dots are in m_BulletArray, whose size is the capacity.
 */
#include "ui/widgets/bars/BulletUI.h"

#include "engine/reflect/Describe.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace ui {

using framework::ObjectType;
using Pools = framework::VornObjectPoolingManager;

REGISTER_CLASS(BulletUI, "Zarn.Vorn.Common.UI.BulletUI");

void BulletUI::Init(const std::string& bulletPoolName) {
  m_BulletPoolName = bulletPoolName;
  m_Bullet->GetObject().SetActive(false);
  if (!Pools::Contain(ObjectType::UI, bulletPoolName)) {
    Pools::Add(ObjectType::UI, &m_Bullet->GetObject(), bulletPoolName);
  }
  m_BulletContainer->SetActive(false);
}

void BulletUI::SetCapacity(uint8_t capacity) {
  if (capacity == GetCapacity()) return;
  ClearCapacity();
  if (capacity > 0) CreateCapacity(capacity);
}

void BulletUI::CreateCapacity(uint8_t capacity) {
  for (int i = 0; i < capacity; ++i) {
    engine::Ref<engine::Object> pip = Pools::Get(ObjectType::UI, m_BulletPoolName);
    // The template may have been removed from the pool together with the screen that registered it.
    if (!pip) pip = Pools::Add(ObjectType::UI, &m_Bullet->GetObject(), m_BulletPoolName, 1, true);
    pip->SetParent(m_BulletContainer, false);
    // A dot from the pool can still have the transform and layer of its last use.
    pip->SetLocalPosition({});
    pip->SetLocalScale(engine::Vector3::One);
    pip->SetLayer(m_BulletContainer->Layer(), true);
    m_BulletArray.push_back(pip->GetComponent<engine::Image>());
    m_BulletArray.back()->Sprite = m_BulletSprite.at(0);
  }
  m_BulletContainer->SetActive(true);
}

void BulletUI::ClearCapacity() {
  if (m_BulletArray.empty()) return;
  for (const engine::Ref<engine::Image>& pip : m_BulletArray) {
    if (!pip) continue;
    pip->Sprite = m_BulletSprite.at(0);
    Pools::Return(ObjectType::UI, &pip->GetObject(), false);
  }
  m_BulletArray.clear();
  // New dots start empty. If Current stayed at 3, SetCurrentBullet(3) would return early and leave
  // them empty.
  Current = 0;
  m_BulletContainer->SetActive(false);
}

void BulletUI::SetCurrentBullet(uint8_t amount) {
  if (amount == Current) return;
  Current = amount;
  for (std::size_t i = 0; i < m_BulletArray.size(); ++i) {
    // With an amount of 2, dots 0 and 1 get the filled sprite and the others the empty one.
    m_BulletArray[i]->Sprite = m_BulletSprite.at(i < Current ? 1 : 0);
  }
}

}  // namespace ui

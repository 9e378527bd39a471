/*
 * Keeps a list of active debuff groups, oldest first, and shows icons for the newest few. Each
 * change edits the list and then brings the icons into line with it, so the list decides what is
 * visible. Icons are taken from a named pool, which setup fills from a hidden template, and go
 * back there when they are no longer shown. Setup must run first, since it also loads the atlas.
 */
#include "presentation/overhead/panels/DebuffUI.h"

#include <algorithm>

#include "engine/content/Assets.h"
#include "engine/reflect/Describe.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace presentation {

using data::EffectGroup;
using engine::Object;
using engine::Ref;
using framework::ObjectType;
using Pools = framework::VornObjectPoolingManager;

REGISTER_CLASS(DebuffUI, "Zarn.Vorn.Actor.DebuffUI");

namespace {

constexpr const char* DEBUFF_POOL_NAME = "Debuff";
constexpr const char* DEBUFF_SPRITE_ATLAS_PATH = "2D/UI/Atlas/EffectStatus/Debuff";

void ReturnIcon(Ref<Object> icon) {
  Pools::Return(ObjectType::UI, icon, false);
}

}  // namespace

void DebuffUI::Init() {
  if (!m_DebuffAtlas) {
    m_DebuffAtlas = engine::Assets::Current().Load<engine::SpriteAtlas>(DEBUFF_SPRITE_ATLAS_PATH);
  }
  m_Debuff->GetObject().SetActive(false);
  // The pool is found by name, so a further row reuses an existing one instead of adding it again.
  if (!Pools::Contain(ObjectType::UI, DEBUFF_POOL_NAME)) {
    Pools::Add(ObjectType::UI, &m_Debuff->GetObject(), DEBUFF_POOL_NAME);
  }
}

void DebuffUI::AddDebuff(EffectGroup group, float duration, float timer) {
  const auto listed = std::ranges::find(DebuffList, group, &DataDebuff::effectGroup);
  if (listed != DebuffList.end()) {
    // Moves the group to the end and keeps the order of the others: A, B, C becomes B, C, A when A
    // is added again.
    std::rotate(listed, listed + 1, DebuffList.end());
  } else if (m_DebuffAtlas && m_DebuffAtlas->GetSprite(engine::EnumText(group))) {
    DebuffList.push_back({group, duration, timer});
  }
  ShowNewest();
}

void DebuffUI::RemoveDebuff(EffectGroup group) {
  std::erase_if(DebuffList, [&](const DataDebuff& each) { return each.effectGroup == group; });
  ReturnIcon(RemoveItem(engine::EnumText(group)));
  // A debuff that had no room may now be among the newest, and gets its icon here.
  ShowNewest();
}

void DebuffUI::ShowNewest() {
  for (std::size_t i = 0; i < DebuffList.size(); ++i) {
    const std::string name = engine::EnumText(DebuffList[i].effectGroup);
    // With 7 debuffs, the values are 7, 6, 5 and so on, so the two oldest lose their icons and the
    // other five keep theirs.
    if (DebuffList.size() - i > MAXIMUM_DEBUFF_DISPLAY) {
      ReturnIcon(RemoveItem(name));
    } else if (IsContainsKey(name)) {
      // Each icon is put at the front in turn from oldest to newest, so the newest ends up first.
      UpdateOrder(name, 0);
    } else {
      AddItem(name, TakeIcon(name), 0);
    }
  }
}

Ref<Object> DebuffUI::TakeIcon(const std::string& name) {
  Ref<Object> icon = Pools::Get(ObjectType::UI, DEBUFF_POOL_NAME);
  // An earlier match may have removed the template from the pool when it ended.
  if (!icon) icon = Pools::Add(ObjectType::UI, &m_Debuff->GetObject(), DEBUFF_POOL_NAME, 1, true);
  // Groups enter the list only if the atlas has a sprite for them, so both are present here.
  icon->GetComponent<engine::Image>()->Sprite = m_DebuffAtlas->GetSprite(name);
  icon->SetLayer(GetObject().Layer());
  return icon;
}

bool DebuffUI::IsDebuff(EffectGroup group) const {
  return std::ranges::count(DebuffList, group, &DataDebuff::effectGroup) > 0;
}

void DebuffUI::Clear() {
  DebuffList.clear();
  RemoveAll(ReturnIcon);
}

}  // namespace presentation

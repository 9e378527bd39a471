#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/ui/Image.h"

namespace ui {

// A row of dots, of which the first ones are filled. The dots come from the pool for interface
// elements.
class BulletUI : public engine::Component {
 public:
  uint8_t Current = 0;  // number of filled dots

  // Call it first. It registers the dot with the pool.
  virtual void Init(const std::string& bulletPoolName);
  // If the number changes, all dots become empty.
  void SetCapacity(uint8_t capacity);
  void CreateCapacity(uint8_t capacity);
  virtual void ClearCapacity();
  void SetCurrentBullet(uint8_t amount);
  int GetCapacity() const { return int(m_BulletArray.size()); }
  bool IsFullCapacity() const { return GetCapacity() == Current; }

  engine::Ref<engine::Object> m_BulletContainer;
  engine::Ref<engine::Image> m_Bullet;                         // the template
  std::vector<engine::Shared<engine::Sprite>> m_BulletSprite;  // empty, filled
  FIELDS(m_BulletContainer, m_Bullet, m_BulletSprite)

 protected:
  std::vector<engine::Ref<engine::Image>> m_BulletArray;

 private:
  std::string m_BulletPoolName;
};

}  // namespace ui

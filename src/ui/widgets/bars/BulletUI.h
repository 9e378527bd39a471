#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/ui/Image.h"

namespace ui {

// A row of pips of which the first few are filled. The pips come from the pool of interface
// elements.
class BulletUI : public engine::Component {
 public:
  uint8_t Current = 0;  // how many are filled

  // Comes before all else: it registers the pip with the pool.
  virtual void Init(const std::string& bulletPoolName);
  // Another number than the present one leaves all pips empty.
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

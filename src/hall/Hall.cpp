/*
 * Joins the parts of one visit through the display's events and creates the features, which find
 * the other parts through their hall.
 */
#include "hall/Hall.h"

#include "engine/reflect/Class.h"
#include "hall/HallFeature.h"

namespace hall {

Hall::Hall(engine::Component& host, const HallScene& scene) : Host(host), Scene(scene) {
  Hud.OnShown.Add(&Messages, [this] { Messages.SetOverHud(true); });
  Hud.OnHidden.Add(&Messages, [this] { Messages.SetOverHud(false); });
  Hud.OnViewChanged.Add(&Portrait, [this](bool) { Portrait.Renew(); });
  for (const engine::Class* feature : engine::Class::Below(typeid(HallFeature))) {
    Features.push_back(feature->Create<HallFeature>());
    // Set only after construction, so a feature's constructor cannot use GetHall.
    Features.back()->m_Hall = this;
  }
}

Hall::~Hall() = default;

}  // namespace hall

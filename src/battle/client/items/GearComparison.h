#pragma once

#include <array>

namespace data {
struct Equipment;
}  // namespace data

namespace battle::client {

class OwnInventory;

// How a piece of equipment compares with what the player's character holds or wears in its place.
struct GearComparison {
  // In this order: physical and magic attack, physical and magic defence, health, move speed,
  // attack speed, critical rate, dodge, regeneration, penetration, life steal and cooldown.
  using Statistics = std::array<float, 13>;

  // At the character's level. All are 0 if the place is empty.
  Statistics Offered = {};
  Statistics Current = {};
  // Whether it should be put on: its place is empty, or it has a higher rarity. A weapon of another
  // class is not better than one that was found, because it would also change the class and its
  // skills.
  bool IsBetter = false;

  GearComparison(const OwnInventory& inventory, const data::Equipment& candidate);
};

}  // namespace battle::client

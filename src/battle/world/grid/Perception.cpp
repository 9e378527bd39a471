/*
 * Keeps, for each registered thing, a sorted list of the users who see it, and sends show and hide
 * messages as users enter or leave that list. A moving user is compared with the things in the
 * cells around the old and new positions; a moving object first loses distant viewers and then
 * gains near ones. Distance does not end the view between party members. Cell contents are only
 * read here, so the caller must keep the grid up to date.
 */
#include "battle/world/grid/Perception.h"

#include "battle/world/grid/Parties.h"
#include "battle/world/grid/ViewMessages.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Object.h"

namespace battle {
namespace {

using engine::Vector2;

// In the order in which clients are informed. Money and spawn points are never visible.
constexpr GridKind ObjectKinds[] = {GridKind::Monster, GridKind::Item, GridKind::Equipment,
                                    GridKind::Reward, GridKind::Shop};

// Keeps the list sorted and free of duplicates. The result tells Enter whether the user is new and
// needs a message.
bool Insert(std::vector<int32_t>& sorted, int32_t id) {
  const auto place = std::lower_bound(sorted.begin(), sorted.end(), id);
  if (place != sorted.end() && *place == id) return false;
  sorted.insert(place, id);
  return true;
}

bool Erase(std::vector<int32_t>& sorted, int32_t id) {
  const auto place = std::lower_bound(sorted.begin(), sorted.end(), id);
  if (place == sorted.end() || *place != id) return false;
  sorted.erase(place);
  return true;
}

bool IsWithin(Vector2 a, Vector2 b, float squaredRadius) {
  return (a - b).LengthSquared() <= squaredRadius;
}

}  // namespace

// Users start in their own list without a message, so they later count as already informed about
// themselves. Registering an id again keeps its entry.
void Perception::Register(GridKind kind, int32_t id) {
  Seen& seen = m_Tables[std::size_t(kind)][id];
  if (kind == GridKind::User) Insert(seen.Perceivers, id);
}

void Perception::Remove(GridKind kind, int32_t id) {
  // With the entry taken out first, the user's own id finds nothing in the loop. No hide message
  // is sent from here.
  const auto entry = m_Tables[std::size_t(kind)].extract(id);
  if (!entry || kind != GridKind::User) return;
  for (int32_t perceiver : entry.mapped().Perceivers) {
    if (Seen* other = Find(GridKind::User, perceiver)) Erase(other->Perceivers, id);
  }
}

void Perception::UserMoved(int32_t userId, Vector2 position) {
  Seen* user = Find(GridKind::User, userId);
  if (user == nullptr) return;

  const float radius = data::GameConfigModel::I().FieldOfView;
  const auto collect = [&](const VornMapCell& cell) {
    if (std::find(m_Cells.begin(), m_Cells.end(), &cell) == m_Cells.end()) m_Cells.push_back(&cell);
  };
  m_Cells.clear();
  // The old circle is needed for what is left behind: after a jump from x 10 to x 200 with a
  // radius of 20, only it reaches the things near 10.
  if (user->Position)
    m_Grid.ForCellsInCircle(user->Position->x, user->Position->y, radius, collect);
  m_Grid.ForCellsInCircle(position.x, position.y, radius, collect);
  // LookAround measures from this stored position, so it must change first.
  user->Position = position;
  for (const VornMapCell* cell : m_Cells) LookAround(userId, *user, *cell, radius * radius);
}

void Perception::LookAround(int32_t userId, Seen& user, const VornMapCell& cell,
                            float squaredRadius) {
  const Parties::Members& party = m_Parties.MembersWith(userId);
  for (int32_t otherId : cell.Ids(GridKind::User)) {
    // Party members stay visible to each other at any distance, so they must not reach the Leave
    // calls below.
    if (otherId == userId || std::ranges::find(party, otherId) != party.end()) continue;
    const std::optional<Vector2> otherPosition = PositionOfUser(otherId);
    Seen* other = Find(GridKind::User, otherId);
    if (!otherPosition || other == nullptr) continue;

    if (IsWithin(*otherPosition, *user.Position, squaredRadius)) {
      Enter(GridKind::User, userId, user, otherId);
      Enter(GridKind::User, otherId, *other, userId);
    } else {
      Leave(GridKind::User, userId, user, otherId);
      // Someone always active keeps the viewer listed; SetAlwaysActive removes distant ones when
      // that state ends.
      if (!other->IsAlwaysActive) Leave(GridKind::User, otherId, *other, userId);
    }
  }

  for (GridKind kind : ObjectKinds) {
    for (int32_t id : cell.Ids(kind)) {
      Seen* object = Find(kind, id);
      // Objects have no position until their first ObjectMoved, and are left alone until then.
      if (object == nullptr || !object->Position) continue;
      if (IsWithin(*object->Position, *user.Position, squaredRadius)) {
        Enter(kind, id, *object, userId);
      } else if (!object->IsAlwaysActive) {
        Leave(kind, id, *object, userId);
      }
    }
  }
}

void Perception::ObjectMoved(GridKind kind, int32_t id, Vector2 position) {
  Seen* object = Find(kind, id);
  if (object == nullptr) return;
  object->Position = position;

  const float radius = data::GameConfigModel::I().FieldOfView;
  const auto isNear = [&](int32_t userId) {
    const std::optional<Vector2> user = PositionOfUser(userId);
    return user && IsWithin(*user, position, radius * radius);
  };
  // Users who do not see it any more may be outside of the cells around its new position.
  for (std::size_t i = object->Perceivers.size(); i-- > 0 && !object->IsAlwaysActive;) {
    // Counting backwards is needed because Leave erases entry i: with 4, 7, 9, removing 7 shifts
    // only 9, and 4 is still next.
    const int32_t userId = object->Perceivers[i];
    if (!isNear(userId)) Leave(kind, id, *object, userId);
  }
  m_Grid.ForCellsInCircle(position.x, position.y, radius, [&](const VornMapCell& cell) {
    for (int32_t userId : cell.Ids(GridKind::User)) {
      // Cells reach beyond the circle, hence the exact test. Enter does nothing for users already
      // listed.
      if (isNear(userId)) Enter(kind, id, *object, userId);
    }
  });
}

void Perception::EnterPartyPerceptionArea(int32_t userId) {
  Seen* user = Find(GridKind::User, userId);
  if (user == nullptr || !PositionOfUser(userId)) return;
  // The list can contain the user too, whose own entry from Register makes Enter do nothing.
  for (int32_t memberId : m_Parties.MembersWith(userId)) {
    Seen* member = Find(GridKind::User, memberId);
    if (member == nullptr || !PositionOfUser(memberId)) continue;
    Enter(GridKind::User, userId, *user, memberId);
    Enter(GridKind::User, memberId, *member, userId);
  }
}

void Perception::SetAlwaysActive(GridKind kind, int32_t id, bool isActive) {
  Seen* seen = Find(kind, id);
  if (seen == nullptr || seen->IsAlwaysActive == isActive) return;
  // Must change before any Leave, which sends no message while the flag is set.
  seen->IsAlwaysActive = isActive;
  const Audience::Addresses others = m_Audience.OfAllExcept(seen->Perceivers);
  if (isActive) {
    m_Messages.Show(kind, id, true, others);
    return;
  }

  m_Messages.Hide(kind, id, others);
  // Users who were near are still in the list at this point.
  if (kind != GridKind::User) {
    // A move to the same place drops distant viewers, now that the flag is off.
    if (seen->Position) ObjectMoved(kind, id, *seen->Position);
    return;
  }
  const float radius = data::GameConfigModel::I().FieldOfView;
  const std::optional<Vector2> position = PositionOfUser(id);
  // Works on a copy because Leave erases from the list. ObjectMoved would not do for users, since
  // it ignores parties.
  for (int32_t userId : std::vector(seen->Perceivers)) {
    const std::optional<Vector2> user = PositionOfUser(userId);
    if (!position || !user || IsWithin(*user, *position, radius * radius)) continue;
    if (!m_Parties.AreTogether(id, userId)) Leave(kind, id, *seen, userId);
  }
}

void Perception::ShowAlwaysActive(const net::SystemAddress& to) {
  for (GridKind kind : ObjectKinds) {
    for (const auto& [id, seen] : m_Tables[std::size_t(kind)]) {
      if (seen.IsAlwaysActive) m_Messages.Show(kind, id, true, {&to, 1});
    }
  }
}

bool Perception::IsAlwaysActive(GridKind kind, int32_t id) {
  const Seen* seen = Find(kind, id);
  return seen != nullptr && seen->IsAlwaysActive;
}

std::span<const int32_t> Perception::Perceivers(GridKind kind, int32_t id) const {
  const auto& table = m_Tables[std::size_t(kind)];
  const auto found = table.find(id);
  return found != table.end() ? found->second.Perceivers : std::span<const int32_t>();
}

bool Perception::IsUserSeenBy(int32_t userId, int32_t viewerId) const {
  const auto& users = m_Tables[std::size_t(GridKind::User)];
  const auto found = users.find(userId);
  return found != users.end() && (found->second.IsAlwaysActive ||
                                  std::ranges::binary_search(found->second.Perceivers, viewerId));
}

// The pointer stays valid while other entries are added or removed, and ends with its own entry.
Perception::Seen* Perception::Find(GridKind kind, int32_t id) {
  auto& table = m_Tables[std::size_t(kind)];
  const auto found = table.find(id);
  return found != table.end() ? &found->second : nullptr;
}

void Perception::Enter(GridKind kind, int32_t id, Seen& seen, int32_t userId) {
  if (Insert(seen.Perceivers, userId)) {
    m_Messages.Show(kind, id, seen.IsAlwaysActive, m_Audience.OfViewer(userId));
  }
}

void Perception::Leave(GridKind kind, int32_t id, Seen& seen, int32_t userId) {
  // Erase comes first, so the list is updated even for an always active thing, for which no hide
  // message follows.
  if (Erase(seen.Perceivers, userId) && !seen.IsAlwaysActive) {
    m_Messages.Hide(kind, id, m_Audience.OfViewer(userId));
  }
}

// Reads the character's present position, not the one stored in Seen.
std::optional<Vector2> Perception::PositionOfUser(int32_t userId) const {
  const data::ActorRef* actor = m_UserCache->ActorDict.Find(userId);
  if (actor == nullptr || !*actor) return std::nullopt;
  return (*actor)->GetObject().Position().XZ();
}

}  // namespace battle

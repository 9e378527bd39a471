#include <cmath>
#include <numbers>

#include "LobbyFeature.h"
#include "engine/content/Assets.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/navigation/Navigation.h"
#include "net/protocol/map/MoveRecords.h"

namespace peer {
namespace {

using engine::Vector3;
using Ids = net::User::MessageId;

constexpr float Speed = 3;  // metres per second; the game moves its avatars at the same speed
constexpr float StepSeconds = 0.1F;

// Moves the players as they steer, on the floor of the hall. Each message contains the end of the
// step that is just beginning, so that the avatars can walk without pauses.
class Walking : public LobbyFeature {
 public:
  explicit Walking(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
    Hear(Ids::MoveCommandRequest, &Walking::Steer);
  }

  void Update() override {
    std::erase_if(m_Walks, [this](const auto& walk) {
      const Player* player = m_Lobby.Find(walk.first);
      return player == nullptr || !player->IsInHall;
    });
    for (auto& [userId, walk] : m_Walks) {
      if (walk.NextStep <= engine::Time::Now()) Step(*m_Lobby.Find(userId), walk);
    }
    std::erase_if(m_Walks, [](const auto& walk) { return walk.second.HasStopped; });
  }

 private:
  struct Walk {
    Vector3 Direction;
    double NextStep = 0;
    bool HasStopped = false;
  };

  void Steer(Player& player, const net::MoveCommandRequest& request) {
    const bool isSound =
        request.Direction && std::isfinite(request.Direction->ToVector3().LengthSquared());
    if (!isSound) return;
    const auto walk = m_Walks.try_emplace(player.UserId, Walk{.NextStep = engine::Time::Now()});
    walk.first->second.Direction = request.Direction->ToVector3().Normalized();
  }

  void Step(Player& player, Walk& walk) {
    walk.NextStep += StepSeconds;
    walk.HasStopped = walk.Direction == Vector3::Zero;
    if (!walk.HasStopped) {
      player.Position = Reach(player.Position, walk.Direction * (Speed * StepSeconds));
      player.Angle =
          std::atan2(walk.Direction.x, walk.Direction.z) * 180 / std::numbers::pi_v<float>;
    }
    net::MoveCommandBroadcast move;
    move.UserId = player.UserId;
    move.UserPosition = net::New<net::Position>(player.Position);
    move.Direction = net::New<net::Position>(walk.Direction);
    TellHall(player.Channel, Ids::MoveCommandBroadcast, move);
  }

  // Returns the end of the step. If something blocks it, the player slides along the obstacle.
  Vector3 Reach(const Vector3& from, const Vector3& step) {
    if (!m_Room) {
      m_Room = engine::Object::Copy(engine::Assets::Current().LoadTemplate("Prefab/Hall/Room"));
    }
    const uint32_t walkable = engine::NavAreaMask(engine::NavArea::Walkable);
    return engine::Navigation::NearestPoint(from + step, 2, walkable).value_or(from);
  }

  std::map<int32_t, Walk> m_Walks;
  engine::Ref<engine::Object> m_Room;
};

LOBBY_FEATURE(Walking);

}  // namespace
}  // namespace peer

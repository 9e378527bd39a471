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

constexpr float Speed = 3;  // metres a second, as the game walks its avatars
constexpr float StepSeconds = 0.1F;

// Moves players where they steer, over the floor of the game's own room. Each broadcast names the
// end of the step that begins with it, so that avatars walk without waiting.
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
    if (!request.Direction) return;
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

  // Slides along what is in the way.
  Vector3 Reach(const Vector3& from, const Vector3& step) {
    if (!m_Room) {
      m_Room = engine::Object::Copy(engine::Assets::Current().LoadTemplate("Prefab/Hall/Room"));
    }
    return engine::Navigation::NearestPoint(from + step, 2).value_or(from);
  }

  std::map<int32_t, Walk> m_Walks;
  engine::Ref<engine::Object> m_Room;
};

LOBBY_FEATURE(Walking);

}  // namespace
}  // namespace peer

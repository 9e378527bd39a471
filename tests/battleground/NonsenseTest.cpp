/*
 * Floods the handlers of a match with forged server messages and checks that the game stays
 * usable. The Forger builds any record type by reflection, fills it with numbers and serializes
 * it; Flood() hands the bytes directly to the managers of Ann's phone, without the network. The
 * tests do this at different times: while she plays, observes, loads, or has already left.
 */
#include <cstring>

#include "BattleTest.h"
#include "battle/client/spawns/VornSpawnObject.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/VornUdpRakNetSystemId.h"
#include "net/transport/BitStream.h"

namespace battleground {
namespace {

using engine::ValueKind;
using Systems = net::VornUdpRakNetSystemId;

// Fills records with numbers that may or may not be valid ids of users, skills, items or places.
class Forger {
 public:
  // The type must derive from ZarnIUdpRakNetMessage, because the cast is not checked. The bytes
  // come from the record's own writer, so their layout is valid and only the values are odd.
  std::vector<uint8_t> Forge(const engine::Class& type) {
    const auto record = std::static_pointer_cast<net::ZarnIUdpRakNetMessage>(type.CreateRecord());
    Fill(type, record.get(), 0);
    net::BitStream stream;
    record->WriteToBitStream(stream);
    return {stream.Bytes().begin(), stream.Bytes().end()};
  }

 private:
  void Fill(const engine::Class& type, void* record, int depth) {
    for (const engine::Field& field : type.Fields().Fields)
      Fill(*field.Type, field.In(record), depth);
  }
  void Fill(const engine::ValueType& type, void* value, int depth) {
    // Small numbers are repeated to make them likelier: 1 has three of the 18 places, 0 and 2 have
    // two each.
    constexpr int64_t Numbers[] = {0,  0,   1,   1,   1,   2,    2,    3,    7,
                                   -1, 101, 120, 255, 501, 1001, 2001, 3001, 2'000'000'000};
    const int64_t number = Numbers[m_Random.NextInt(0, int32_t(std::size(Numbers)))];
    if (type.Kind == ValueKind::Float) {
      *static_cast<float*>(value) = float(number);
    } else if (type.Kind == ValueKind::Bool) {
      *static_cast<bool*>(value) = number > 0;
    } else if (type.Kind == ValueKind::Shared) {
      // The record is always made, but filled only above a depth of 4, so that types which contain
      // themselves come to an end.
      type.Make(value);
      if (depth < 4) Fill(*type.GetClass(), type.At(value, 0), depth + 1);
    } else if (type.Kind == ValueKind::List) {
      // A list gets one element at most. It stays empty if the number is 0 or the depth has
      // reached 3.
      type.Make(value);
      if (depth < 3 && number != 0) Fill(type.Element(), type.Append(value), depth);
    } else if (type.Kind == ValueKind::Enum || type.Kind <= ValueKind::UInt64) {
      // Copies as many bytes as the type has, which on a little-endian machine are the lowest
      // ones. In a single byte, 255 stays 255, but 501 becomes 245. An enum may thus get a value
      // that it does not name.
      std::memcpy(value, &number, type.Size);
    }
  }

  // The fixed seed gives the same numbers in each run, so that a failure can be repeated.
  engine::Random m_Random{1};
};

// Returns whether the message may end a match.
bool IsEnding(net::ZarnUdpRakNetSystemId system, int id) {
  using Id = net::Gameplay::MessageId;
  const auto isId = [id](net::ZarnUdpRakNetMessageId each) { return each.ToInt() == id; };
  if (system == Systems::ResultSystem) return true;
  return system == Systems::GamePlaySystem &&
         (isId(Id::ForceQuitBroadcast) || isId(Id::UserLeaveBroadcast) ||
          isId(Id::MatchTimeBroadcast) || isId(Id::RegisterResponse));
}

class NonsenseTest : public BattleTest {
 protected:
  // Sends every record type of the servers to every handler of a match. Returns how many messages
  // were handled.
  int Flood(int rounds, bool mayEndTheMatch) {
    int handled = 0;
    for (const engine::Class* type : engine::Class::Below(typeid(net::ZarnIUdpRakNetMessage))) {
      if (!type->ShortName().ends_with("Broadcast") && !type->ShortName().ends_with("Response"))
        continue;
      ann.Use();
      for (const auto system :
           {Systems::GamePlaySystem, Systems::InventorySystem, Systems::DropoutSystem,
            Systems::MonsterSystem, Systems::PlayzoneSystem, Systems::NavigationSystem,
            Systems::MapSystem, Systems::SpawnSystem, Systems::PingSystem,
            Systems::AreaEffectSystem, Systems::ResultSystem}) {
        // Goes through the ids 0 to 99 once per round. With 8 rounds, a record type is sent 800
        // times to each system, less the ids that are left out. Most pairs of type and id do not
        // belong together, which is intended.
        for (int each = 0; each < 100 * rounds; ++each) {
          const int id = each % 100;
          if (!mayEndTheMatch && IsEnding(system, id)) continue;
          net::BitStream stream(m_Forger.Forge(*type));
          engine::Guard([&] {
            // Nothing is added if the handler throws.
            handled +=
                battle::client::ClientModule()->GetManager(system)->OnReceive(uint8_t(id), stream);
          });
        }
      }
      // Lets some frames pass, so that whatever the handlers have started shows its effect before
      // the next type follows.
      ann.Wait(0.1);
      ann.Log.clear();
    }
    return handled;
  }
  // Errors are expected, because refused messages are logged.
  void TearDown() override {
    ann.Errors.clear();
    BattleTest::TearDown();
  }

  Forger m_Forger;
  Phone& ann = Enter();
  Phone& bob = Enter();
};

TEST_F(NonsenseTest, AnInvalidMessageIsDroppedAndTheMatchGoesOn) {
  Play({.Parties = {{&ann}, {&bob}}});
  Place(ann, 120, 120);
  Place(bob, 121, 120);
  // The lower bound makes sure that many messages were really handled and not all turned away at
  // the door. Messages that end a match are left out, because it must still end in the ordinary
  // way below.
  EXPECT_GT(Flood(8, false), 1000);
  ann.Wait(5);
  Strike(bob, &ann);
  ann.Tap("VornLayerResult/ExitButton");
  ann.AwaitHall();
}

// Ann has no part in the fight here, so the same handlers meet a phone without a player of its
// own. The defeat of Bob must still bring her the result.
TEST_F(NonsenseTest, InvalidMessagesDoNotDisturbAnObserver) {
  Phone& cho = Enter();
  Play({.Parties = {{&bob}, {&cho}}, .Observers = {&ann}});
  EXPECT_GT(Flood(2, false), 1000);
  Strike(bob, &cho);
  ann.Tap("VornLayerResult/ExitButton");
  ann.AwaitHall();
}

TEST_F(NonsenseTest, FromTheFirstFrameOfTheLoadingOnThereIsAlwaysAWayOut) {
  OpenMatch({.Parties = {{&bob}, {&Enter()}}});
  Join(ann);
  // Waits only for the session, not for the controls, so that the messages arrive during loading.
  // They may end the match, so either the error panel or the result will do as a way out.
  Await(ann, "no loading", [&] { return Session(ann) != nullptr; });
  Flood(1, true);
  Await(
      ann, "no way out",
      [&] {
        return ann.CanTap("VornLayerErrorPanel/AcceptButton") ||
               ann.CanTap("VornLayerResult/ExitButton");
      },
      150);
}

TEST_F(NonsenseTest, NoHandlerOfAMatchThatWasLeftPutsAnythingIntoTheHall) {
  Play({.Parties = {{&ann}, {&bob}}});
  ann.Tap("MenuButton");
  ann.Tap("QuitGameButton");
  ann.Tap("ConfirmButton");
  ann.AwaitHall();
  ann.Wait(10);
  // The managers of the match can still be reached from the hall, so the messages get to them
  // although nothing of the match is shown any more.
  Flood(1, true);
  EXPECT_EQ(data::UserCache()->MonsterDict.Count(), 0);
  EXPECT_EQ(Shown<battle::client::VornSpawnObject>(ann), nullptr);
  for (const char* screen : {"VornLayerErrorPanel", "VornLayerPartyBroadcast", "VornLayerDropout"})
    EXPECT_FALSE(ann.Shows(screen)) << screen;
  EXPECT_TRUE(ann.IsInHall());
}

}  // namespace
}  // namespace battleground

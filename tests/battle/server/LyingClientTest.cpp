#include <sstream>

#include "../Match.h"
#include "RequestFuzzer.h"
#include "Requests.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/spawns/InstanceData.h"
#include "data/cache/VornUserCache.h"

namespace battle {
namespace {

using net::EquipmentSubType;
using net::InventorySource;
using net::ItemGroupType;
using Message = net::Gameplay::MessageId;

constexpr int32_t Fay = 6;
constexpr int32_t Stranger = 77;

// Ann's client cheats. Bob, her team mate, is knocked down next to her, and Fay is dead. Cho, an
// enemy, stands far away next to a carton of milk. Cho's team mate Dan is also knocked down next to
// Ann. Eve observes the match.
class LyingClientTest : public testing::Test {
 protected:
  LyingClientTest() {
    m_Match.Client(Ann).ChooseClass(Foil);
    m_Match.RunUntil(net::MatchTimeState::MatchStart);
    m_Match.Server().Shops.AddShopProducts(LostAndFound, LostAndFound, {50, 50});
    m_Match.PlaceBeside(Ann, Bob);
    m_Match.Place(Dan, 50.6F, 49.2F);
    m_Match.Place(Cho, 50, 80);
    m_Match.Give(Cho, Milk, ItemGroupType::Item);
    m_Match.Client(Cho).Send(Drop(0, 0));
    m_Match.Run(0.1);
    for (const int32_t userId : {Bob, Dan, Fay, Fay}) m_Match.Strike(userId);
    for (const int32_t userId : {Ann, Bob, Cho, Fay}) {
      m_Match.Give(userId, Milk, ItemGroupType::Item, 2);
      m_Match.Give(userId, Whistle, ItemGroupType::Item);
      m_Match.Give(userId, -1, ItemGroupType::Currency, 500);
    }
    m_Match.Connect(Stranger);
    m_Match.Run(2);
  }

  std::string State() {
    std::ostringstream text;
    for (const int32_t userId : {Ann, Bob, Cho, Dan, Fay}) {
      VornActorCharacter& actor = m_Match.Actor(userId);
      const net::InventoryData& inventory = m_Match.Inventory(userId);
      text << userId << " at " << net::Position(actor.Position()).ToString() << " from "
           << m_Match.Server().Users.GetUserAddress(userId).ToString() << " weapon "
           << actor.UserDetail->WeaponId << " down " << actor.GetIsIncapacitated() << " health "
           << actor.Dynamic().HitPoint << " charges " << actor.ActorSkill().ChargingSkillId()
           << " watches " << m_Match.Server().Users.GetViewpoint(userId)->UID() << " money "
           << inventory.Currency << " wears " << inventory.GetEquipmentsById().Count() << " pouch "
           << inventory.BackpackMaterialList.Count() << " backpack";
      for (const auto& stack : inventory.BackpackList) text << " " << stack->Quantity;
      text << "\n";
    }
    text << data::UserCache()->ItemDict.Count() << " items lie around, " << m_Match.Results.size()
         << " results, " << engine::EnumText(m_Match.Server().Data.TimeState);
    return text.str();
  }

  Match m_Match{{.Parties = {{Ann, Bob, Fay}, {Cho, Dan}},
                 .Observers = {Eve},
                 .Configure = [](data::GameConfigModel& config) {
                   config.KnockdownDamageInterval = config.BehaviorIdleTime1 = 1e9F;
                 }}};
  ScriptedClient& m_Ann = m_Match.Client(Ann);
};

TEST_F(LyingClientTest, InvalidRequestsDoNotChangeTheMatch) {
  const auto from = [this](int32_t userId, auto request) {
    return [=, this] { m_Match.Client(userId).Send(request); };
  };
  const auto with = [](auto request, auto change) {
    change(request);
    return request;
  };
  net::PlayerLootItemRequest loot;
  loot.ObjectType = framework::ObjectType::Item;
  ASSERT_EQ(data::UserCache()->ItemDict.Count(), 1);
  loot.UID = data::UserCache()->ItemDict.begin()->first;
  net::SkillCommandRequest foreignSkill;
  foreignSkill.EquipmentSubTypeId = uint8_t(EquipmentSubType::None);
  foreignSkill.SkillId = 2604;
  foreignSkill.TargetId = Dan;
  foreignSkill.TargetTypeId = uint8_t(net::eActorType::Character);
  net::PickupItemRequest gift;
  gift.Quantity = 1000;

  const std::pair<const char*, std::function<void()>> lies[] = {
      {"a hit from afar", [&] { m_Match.Client(Cho).Attack(Ann); }},
      {"a skill that the weapon lacks", from(Ann, foreignSkill)},
      {"charging such a skill",
       [&] { m_Ann.Send(GameplayId(Message::SkillChargeRequest), foreignSkill); }},
      {"a button that does not exist", [&] { m_Ann.Attack(Dan, 200); }},
      {"an attack from the ground", [&] { m_Match.Client(Dan).Attack(Ann); }},
      {"an attack by an observer", [&] { m_Match.Client(Eve).Attack(Ann); }},
      {"a second user on one connection", [&] { m_Ann.Register(Cho); }},
      {"a connected user from elsewhere", [&] { m_Match.Client(Stranger).Register(Cho); }},
      {"a user of no party", [&] { m_Match.Client(Stranger).Register(Stranger); }},
      {"a request without registering", from(Stranger, Drop(0, 0))},
      {"a better weapon", [&] { m_Ann.ChooseClass(GoldenFoil); }},
      {"a weapon that is none", [&] { m_Ann.ChooseClass(Relic); }},
      {"a class change from the ground", [&] { m_Match.Client(Bob).ChooseClass(Foil); }},
      {"reviving oneself", from(Bob, Rescue(Bob, Bob))},
      {"reviving oneself with an item", from(Bob, Use(1, Bob))},
      {"reviving in another's name", from(Bob, Rescue(Ann, Bob))},
      {"reviving an enemy", from(Ann, Rescue(Ann, Dan))},
      {"reviving an enemy with an item", from(Ann, Use(1, Dan))},
      {"reviving from afar", from(Cho, Rescue(Cho, Dan))},
      {"reviving from afar with an item", from(Cho, Use(1, Dan))},
      {"watching while alive", from(Ann, Watch(Bob))},
      {"watching an enemy", from(Fay, Watch(Cho, net::EnterMode::Observer))},
      {"looting from afar", from(Ann, loot)},
      {"a pick-up out of thin air", from(Ann, gift)},
      {"using a slot out of range", from(Ann, Use(-1))},
      {"dropping a slot out of range", from(Ann, Drop(200, 1))},
      {"dropping from a list that is none", from(Ann, Drop(0, 1, Milk, InventorySource::Shop))},
      {"dropping an item that has moved", from(Ann, Drop(0, 1, Whistle))},
      {"dropping a weapon that was replaced", from(Ann, DropWorn(EquipmentSubType::Weapon, Bow))},
      {"dropping when dead", from(Fay, Drop(0, 1))},
      {"dropping from the ground", from(Bob, Drop(0, 1))},
      {"sorting as an observer", from(Eve, net::SortItemRequest())},
      {"wearing milk", from(Ann, net::EquipItemRequest())},
      {"milk among the materials",
       from(Ann, Move(InventorySource::Backpack, 0, InventorySource::Material))},
      {"a move without a stack", from(Ann, net::MoveItemRequest())},
      {"selling what is not owned", from(Ann, Sell(FirstAidKit, ItemGroupType::Item, 1))},
      {"selling more than is owned", from(Ann, Sell(Milk, ItemGroupType::Item, 3))},
      {"selling less than nothing", from(Ann, Sell(Milk, ItemGroupType::Item, -5))},
      {"selling one weapon many times",
       from(Ann, Sell(Foil, ItemGroupType::Weapon, 1000, EquipmentSubType::Weapon))},
      {"selling a weapon as a better one",
       from(Ann, Sell(GoldenFoil, ItemGroupType::Weapon, 1, EquipmentSubType::Weapon))},
      {"buying a shirt as a material",
       from(Ann, Buy(LostAndFound, Shirt, ItemGroupType::Material))},
      {"buying from afar", from(Cho, Buy(LostAndFound, Shirt, ItemGroupType::Equipment))},
      {"buying from the ground", from(Bob, Buy(LostAndFound, Shirt, ItemGroupType::Equipment))},
      {"selling from afar", from(Cho, Sell(Milk, ItemGroupType::Item, 1))},
      {"selling from the ground", from(Bob, Sell(Milk, ItemGroupType::Item, 1))},
      {"buying when dead", from(Fay, Buy(LostAndFound, Shirt, ItemGroupType::Equipment))},
      {"completing no purchase", from(Ann, Keep(GoldenFoil, ItemGroupType::Weapon))},
      {"a result while alive", [&] { m_Ann.Send(LeaveWithResult); }},
      {"a second drop", from(Ann, with(net::DropoutInformRequest(),
                                       [](auto& request) {
                                         request.DropPosition =
                                             engine::New<net::Position>(5.0F, 5.0F);
                                       }))},
      {"being ready again", [&] { m_Ann.ConfirmReady(); }},
  };
  for (const auto& [name, lie] : lies) {
    const std::string before = State();
    m_Ann.Forget();
    lie();
    m_Match.Run(3.5);
    EXPECT_EQ(State(), before) << name;
    EXPECT_TRUE(m_Ann.Received<net::HitBroadcast>().empty()) << name;
    EXPECT_TRUE(m_Ann.Received<net::DropoutInformResponse>().empty()) << name;
    EXPECT_TRUE(m_Ann.Received<net::StartRescueBroadcast>().empty()) << name;
    EXPECT_TRUE(m_Ann.Received<net::StartUseItemBroadcast>().empty()) << name;
  }
}

// NaN cannot be sent, because directions travel as whole hundredths.
TEST_F(LyingClientTest, LongDirectionsIncreaseNeitherSpeedNorRange) {
  const auto walk = [&](float x, float z) {
    m_Match.Place(Ann, 20, 20);
    m_Ann.Move(x, z);
    m_Match.Run(1);
    m_Ann.Move(0, 0);
    m_Match.Run(0.2);
    return (m_Match.Actor(Ann).Position() - Vector3(20, 0, 20)).Length();
  };
  const float honest = walk(0, 1);
  EXPECT_GT(honest, 2);
  EXPECT_NEAR(walk(300, 300), honest, 0.2);
  EXPECT_LE(walk(0, NAN), honest + 0.2);

  m_Ann.Attack(-1, 1, {150, 200});
  const auto command = m_Ann.Await<net::SkillCommandBroadcast>();
  EXPECT_NEAR(command.Direction->X, 0.6, 0.02);
  EXPECT_NEAR(command.Direction->Z, 0.8, 0.02);
}

TEST_F(LyingClientTest, TheShopDeliversOnlyWhatWasBought) {
  auto sale = Sell(Foil, ItemGroupType::Weapon, 1, EquipmentSubType::Weapon);
  sale.IsSellCondition = true;
  sale.PurchaseProductId = GoldenFoil;
  sale.PurchaseItemGroupType = ItemGroupType::Weapon;
  m_Ann.Send(sale);
  m_Ann.Await<net::PlayerSellItemResponse>();
  EXPECT_TRUE(m_Match.Inventory(Ann).GetEquipmentsById().IsEmpty());
  EXPECT_EQ(m_Match.Actor(Ann).UserDetail->WeaponId, Ruler);
}

template <class Request>
std::vector<uint8_t> PacketOf(const Request& request) {
  net::BitStream packet;
  packet.WriteByte(uint8_t(net::FirstMessageByte + RecordId<Request>::Value.SystemId.ToInt()));
  packet.WriteByte(RecordId<Request>::Value.MessageId.ToByte());
  request.WriteToBitStream(packet);
  return {packet.Bytes().begin(), packet.Bytes().end()};
}

// A short and repeatable version of the fuzzer.
TEST(GarbledRequestTest, CreatesNeitherMoneyNorItems) {
  const std::vector<uint8_t> requests[] = {
      PacketOf(Use(0)),
      PacketOf(Drop(0, 1)),
      PacketOf(DropWorn(EquipmentSubType::UpperBody, OldShirt)),
      PacketOf(Move(InventorySource::Backpack, 0, InventorySource::Material)),
      PacketOf(Buy(SnackStand, Milk, ItemGroupType::Item)),
      PacketOf(
          Buy(LostAndFound, Shirt, ItemGroupType::Equipment, net::TransactionState::BuyAndEquip)),
      PacketOf(Keep(Shirt, ItemGroupType::Equipment)),
      PacketOf(Sell(Milk, ItemGroupType::Item, 1)),
      PacketOf(Sell(OldShirt, ItemGroupType::Equipment, 1, EquipmentSubType::UpperBody)),
      PacketOf(net::EquipItemRequest()),
      PacketOf(net::SortItemRequest())};
  RequestFuzzer fuzzer;
  engine::Random random(7);
  for (int i = 0; i < 6000; ++i) {
    std::vector<uint8_t> packet = requests[random.NextInt(0, std::size(requests))];
    for (int changes = random.NextInt(0, 3); changes > 0; --changes) {
      packet[std::size_t(random.NextInt(1, int(packet.size())))] = uint8_t(random.NextInt(-2, 80));
    }
    i % 3 == 0 ? fuzzer.Send(std::span(packet).subspan(1)) : fuzzer.SendPacket(packet);
  }
  EXPECT_GT(fuzzer.Trades, 50);
}

}  // namespace
}  // namespace battle

#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "RecordIds.h"
#include "engine/core/Application.h"
#include "net/protocol/gameplay/PlaceKey.h"
#include "net/transport/BitStream.h"
#include "net/transport/MemoryNetwork.h"
#include "net/transport/Notice.h"
#include "net/transport/Peer.h"

namespace battle {

// The connection of a player without the game. It sends records and keeps everything that arrives.
class ScriptedClient {
 public:
  using MessageId = net::ZarnUdpRakNetId;
  // Runs the match until the condition is true. Returns false if that takes too long.
  using Runner = std::function<bool(const std::function<bool()>&)>;

  // If the network is null, the real one is used.
  ScriptedClient(int32_t userId, std::string ip, engine::Application& phones,
                 net::MemoryNetwork* network, Runner runUntil)
      : UserId(userId),
        Ip(std::move(ip)),
        m_Phones(phones),
        m_Network(network),
        m_RunUntil(std::move(runUntil)) {}

  // Connects to the server. An earlier connection is dropped without a notice, as if the program
  // had been killed.
  void Connect(uint16_t port) {
    engine::Application::Scope scope(m_Phones);
    if (m_Network != nullptr) m_Network->Join(Ip);
    m_IsConnected = false;
    // Keeps the old port occupied, so that the new peer gets another one.
    const auto former = std::exchange(m_Peer, net::NewPeer());
    m_Peer->Start({.IsPacedByFrames = true});
    net::SystemAddress::Parse("127.0.0.1", port, m_Server);
    m_Peer->Connect(m_Server, "development", 20, 500);
  }
  void Disconnect() {
    engine::Application::Scope scope(m_Phones);
    m_Peer->Close(m_Server);
  }
  bool IsConnected() const { return m_IsConnected; }

  template <class Record>
  void Send(const Record& record) {
    Send(RecordId<Record>::Value, record);
  }
  void Send(MessageId id, const net::ZarnIUdpRakNetMessage& record = net::EmptyRequest()) {
    net::BitStream packet;
    packet.WriteByte(uint8_t(net::FirstMessageByte + id.SystemId.ToInt()));
    packet.WriteByte(id.MessageId.ToByte());
    record.WriteToBitStream(packet);
    SendBytes(packet.Bytes());
  }
  void SendBytes(std::span<const uint8_t> packet) {
    engine::Application::Scope scope(m_Phones);
    m_Peer->Send(packet, net::Priority::High, net::Reliability::ReliableOrdered, 0, m_Server);
  }

  void Register(int32_t userId) {
    net::RegisterRequest request;
    request.UserId = userId;
    request.RoomId = PlaceKey;
    Send(request);
  }
  void ConfirmReady() { Send(GameplayId(net::Gameplay::MessageId::ConfirmReadyStateRequest)); }
  void AskForGameState() { Send(GameplayId(net::Gameplay::MessageId::UpdateGameStateRequest)); }
  void ChooseClass(int32_t weaponId) {
    net::ChangeClassRequest request;
    request.WeaponId = weaponId;
    Send(request);
  }
  // Walks in this direction until the next call. (0, 0) stops.
  void Move(float x, float z) {
    net::MoveCommandRequest request;
    request.Direction = engine::New<net::Position>(x, z);
    Send(request);
  }
  // Presses a button of the weapon. The first one is the normal attack.
  void Attack(int32_t targetId, uint8_t button = 1, net::Position direction = {},
              net::eActorType targetType = net::eActorType::Character) {
    net::SkillCommandRequest request;
    request.EquipmentSubTypeId = uint8_t(net::EquipmentSubType::Weapon);
    request.Sequence = button;
    request.Direction = engine::New<net::Position>(direction);
    request.TargetId = targetId;
    request.TargetTypeId = uint8_t(targetType);
    Send(request);
  }

  // Returns all records of this type that have arrived since the last Forget.
  template <class Record>
  std::vector<Record> Received(MessageId id = RecordId<Record>::Value) {
    std::vector<Record> records;
    for (const auto& body : InboxOf(id).Bodies) records.push_back(Read<Record>(body));
    return records;
  }
  // Returns the oldest record of this type that has not been returned yet. If there is none, runs
  // the match until one arrives. Throws if that takes too long.
  template <class Record>
  Record Await(MessageId id = RecordId<Record>::Value) {
    if (!m_RunUntil([&] { return InboxOf(id).Awaited < InboxOf(id).Bodies.size(); })) {
      throw std::runtime_error("user " + std::to_string(UserId) + " got no " +
                               net::MessageName(id.SystemId, id.MessageId));
    }
    return Read<Record>(InboxOf(id).Bodies[InboxOf(id).Awaited++]);
  }
  void Forget() { m_Inboxes.clear(); }

  // Call it every frame.
  void Update() {
    engine::Application::Scope scope(m_Phones);
    if (!m_Peer) return;
    m_Peer->BeginFrame();
    net::SystemAddress sender;
    while (m_Peer->Receive(m_Packet, sender)) {
      const auto bytes = m_Packet.Bytes();
      if (bytes[0] < net::FirstMessageByte) {
        m_IsConnected = net::Notice(bytes[0]) == net::Notice::ConnectionRequestAccepted;
        continue;
      }
      BytesReceived += bytes.size();
      if (!KeepsMessages) continue;
      InboxOf({bytes[0] - net::FirstMessageByte, bytes[1]})
          .Bodies.emplace_back(bytes.begin() + 2, bytes.end());
    }
    m_Peer->EndFrame();
  }

  const int32_t UserId;
  std::string Ip;
  std::size_t BytesReceived = 0;
  bool KeepsMessages = true;
  net::PlaceKey PlaceKey = 0;  // what the lobby has told the player's game

 private:
  struct Inbox {
    std::vector<std::vector<uint8_t>> Bodies;
    std::size_t Awaited = 0;
  };

  Inbox& InboxOf(MessageId id) { return m_Inboxes[{id.SystemId.ToInt(), id.MessageId.ToInt()}]; }
  template <class Record>
  static Record Read(const std::vector<uint8_t>& body) {
    net::BitStream stream(body);
    Record record;
    record.ReadBitStream(stream);
    return record;
  }

  engine::Application& m_Phones;
  net::MemoryNetwork* m_Network;
  Runner m_RunUntil;
  std::unique_ptr<net::Peer> m_Peer;
  net::SystemAddress m_Server;
  net::BitStream m_Packet;
  bool m_IsConnected = false;
  std::map<std::pair<int, int>, Inbox> m_Inboxes;
};

}  // namespace battle

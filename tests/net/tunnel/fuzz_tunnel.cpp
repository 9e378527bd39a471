/*
 * Checks that made-up bytes are refused by both sides of a handshake and by an open connection,
 * and traps where they are accepted, which the fuzzer reports as a crash. The forged message goes
 * first, and the genuine handshake must then still succeed with the same objects. The rest of the
 * input goes to the server's open end as datagrams.
 */
#include <fuzzer/FuzzedDataProvider.h>

#include "net/tunnel/Noise.h"
#include "net/tunnel/Tunnel.h"

// Passes random data to the handshake of a server, to that of a client, and to an open connection.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, std::size_t size) {
  FuzzedDataProvider input(data, size);
  static const auto keys = net::tunnel::KeyPair::Generate();
  cat::ServerEasyHandshake server;
  cat::ClientEasyHandshake client;
  cat::AuthenticatedEncryption ofServer, ofClient;
  uint8_t challenge[cat::EasyHandshake::CHALLENGE_BYTES];
  uint8_t answer[cat::EasyHandshake::ANSWER_BYTES];
  server.Initialize(keys.Public.data(), keys.Private.data());
  client.Initialize(keys.Public.data());
  client.GenerateChallenge(challenge);

  const std::string forged = input.ConsumeBytesAsString(sizeof(challenge));
  // The calls below get no length, so a shorter string must not reach them.
  if (forged.size() == sizeof(challenge)) {
    if (server.ProcessChallenge(forged.data(), answer, &ofServer)) __builtin_trap();
    if (client.ProcessAnswer(forged.data(), &ofClient)) __builtin_trap();
  }
  if (!server.ProcessChallenge(challenge, answer, &ofServer)) __builtin_trap();
  if (!client.ProcessAnswer(answer, &ofClient)) __builtin_trap();
  while (input.remaining_bytes() > 0) {
    std::string datagram = input.ConsumeRandomLengthString(1492);
    unsigned length = unsigned(datagram.size());
    if (ofServer.Decrypt(reinterpret_cast<uint8_t*>(datagram.data()), length)) __builtin_trap();
  }
  return 0;
}

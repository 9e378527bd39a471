/*
 * Generates one key pair and stores each half in its own text file, refusing to start when either
 * file is already there.
 */
#include <cstdio>
#include <filesystem>

#include "engine/device/Files.h"
#include "net/tunnel/KeyFiles.h"

// Creates the key pair of a server that encrypts its connections.
int main(int count, char** arguments) {
  if (count != 2 || arguments[1][0] == '-') {
    std::fputs(
        "Usage: royale_keys NAME\n"
        "Writes NAMEPrivate.txt, which must stay on the servers, and NAMEPublic.txt for "
        "everybody.\n",
        stderr);
    return 2;
  }
  const std::string name = arguments[1];
  const std::string secret = name + "Private.txt", open = name + "Public.txt";
  // Both names are checked before a key is generated, so an existing pair stays as it is.
  for (const std::string& file : {secret, open}) {
    if (!std::filesystem::exists(file)) continue;
    std::fprintf(stderr, "%s exists already; choose another name or move the file\n", file.c_str());
    return 1;
  }
  using namespace net::tunnel;
  const KeyPair keys = KeyPair::Generate();
  // The private half goes first, with owner-only access; if that fails, && skips the public half.
  const bool isWritten =
      engine::ReplaceFile(secret, WritePrivateKey(keys), engine::FileAccess::OwnerOnly) &&
      engine::ReplaceFile(open, WritePublicKey(keys.Public));
  if (!isWritten) std::fprintf(stderr, "Cannot write %s\n", secret.c_str());
  return isWritten ? 0 : 1;
}

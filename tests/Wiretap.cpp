/*
 * Records network traffic by defining the socket functions themselves. Each one passes its bytes
 * to Hear and leaves the real work to the system call. Hear collects them in one shared text while
 * a Wiretap exists, and the mutex guards that text against sockets used on several threads.
 */
#include "Wiretap.h"

#include <sys/socket.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <mutex>

namespace {

std::mutex mutex;
bool isListening = false;
std::string heard;

void Hear(const void* bytes, ssize_t size) {
  const std::lock_guard lock(mutex);
  // The size is -1 after a failed call, so nothing is added then.
  if (isListening && size > 0) heard.append(static_cast<const char*>(bytes), std::size_t(size));
}

}  // namespace

// These replace the system library's functions in the whole test program.
extern "C" ssize_t sendto(int handle, const void* bytes, size_t size, int flags,
                          const sockaddr* address, socklen_t length) {
  Hear(bytes, ssize_t(size));
  // Calls the kernel directly, since sendto would be this function again.
  return syscall(SYS_sendto, handle, bytes, size, flags, address, length);
}

extern "C" ssize_t recvfrom(int handle, void* bytes, size_t size, int flags, sockaddr* address,
                            socklen_t* length) {
  const ssize_t received = syscall(SYS_recvfrom, handle, bytes, size, flags, address, length);
  // Comes after the call, as the buffer is filled only then.
  Hear(bytes, received);
  return received;
}

extern "C" int sendmmsg(int handle, mmsghdr* messages, unsigned count, int flags) {
  for (unsigned i = 0; i < count; ++i) {
    const iovec& part = messages[i].msg_hdr.msg_iov[0];
    Hear(part.iov_base, ssize_t(part.iov_len));
  }
  return int(syscall(SYS_sendmmsg, handle, messages, count, flags));
}

extern "C" int recvmmsg(int handle, mmsghdr* messages, unsigned count, int flags,
                        timespec* timeout) {
  const auto received = int(syscall(SYS_recvmmsg, handle, messages, count, flags, timeout));
  // After a failure the count is -1 and the loop does not run. msg_len is the size of the
  // datagram, whereas iov_len would be that of the buffer.
  for (int i = 0; i < received; ++i)
    Hear(messages[i].msg_hdr.msg_iov[0].iov_base, ssize_t(messages[i].msg_len));
  return received;
}

namespace tests {

Wiretap::Wiretap() {
  const std::lock_guard lock(mutex);
  // Drops what an earlier Wiretap has recorded.
  heard.clear();
  isListening = true;
}

Wiretap::~Wiretap() {
  const std::lock_guard lock(mutex);
  isListening = false;
}

bool Wiretap::HasHeard(const std::string& text) const {
  const std::lock_guard lock(mutex);
  // Datagrams are joined without a separator, so a match may span two of them.
  return heard.find(text) != std::string::npos;
}

}  // namespace tests

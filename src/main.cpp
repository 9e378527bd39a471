#include <cstdio>

int main() {
  std::puts("royale");
  return 0;
}

/*
 * Passes the words after the program's name to RunCommand and turns an exception into exit code 1.
 */
#include <iostream>

#include "Commands.h"

int main(int count, char** arguments) {
  try {
    return tools::RunCommand({arguments + 1, arguments + count});
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}

#pragma once

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <ctime>

#include "DrawingCount.h"
#include "engine/device/Window.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/ImageFilter.h"

namespace bench {

// Returns the CPU time of all threads for some work and its drawing, in milliseconds.
template <class Work>
double CpuMilliseconds(Work work) {
  const std::clock_t start = std::clock();
  work();
  glFinish();
  return double(std::clock() - start) * 1000 / CLOCKS_PER_SEC;
}

// Measures whole frames and reports their cost as a multiple of the cheapest possible frame: one
// that clears the window, draws a single textured rectangle over all of it, and swaps. Both kinds
// alternate, so that other programs on the machine slow them down equally. Also reports what a
// frame sends to the graphics device, and the memory in use, which includes that of the software
// that draws and of servers in the same process.
template <class Frame>
void MeasureAgainstFloor(benchmark::State& state, Frame frame) {
  engine::Window& window = engine::Window::Current();
  const engine::Texture picture(window.Width(), window.Height());
  const auto floor = [&] {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, window.Width(), window.Height());
    glClear(GL_COLOR_BUFFER_BIT);
    engine::FillWith(picture);
    window.Present();
  };
  engine::Graphics::Current().KeepsFrames = false;  // as in the game
  // The first frames compile shaders and upload meshes.
  for (int i = 0; i < 5; ++i) CpuMilliseconds(frame), CpuMilliseconds(floor);
  double frames = 0, floors = 0;
  DrawingCount sent;
  for (auto _ : state) {
    const DrawingCount before = CountDrawing();
    frames += CpuMilliseconds(frame);
    sent.Calls += CountDrawing().Calls - before.Calls;
    sent.Bytes += CountDrawing().Bytes - before.Bytes;
    floors += CpuMilliseconds(floor);
  }
  state.counters["frame ms"] = frames / double(state.iterations());
  state.counters["floor ms"] = floors / double(state.iterations());
  state.counters["times the floor"] = frames / floors;
  state.counters["draw calls"] = double(sent.Calls) / double(state.iterations());
  state.counters["uploaded kB"] = double(sent.Bytes) / 1000 / double(state.iterations());
  const struct mallinfo2 memory = mallinfo2();
  state.counters["memory MB"] = double(memory.uordblks + memory.hblkhd) / 1e6;
  // One more frame, for benchmarks that save a picture of it.
  engine::Graphics::Current().KeepsFrames = true;
  frame();
}

}  // namespace bench

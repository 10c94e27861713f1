#include "engine/device/Hardware.h"

#include <cstdlib>
#include <fstream>

#include <SDL.h>
#include <malloc.h>
#include <sys/utsname.h>

#include "engine/base/BlockPoolUse.h"

namespace Orvane {
namespace {

constexpr std::int64_t k_kilobyte = 1024;

/// What follows `label` on the first line of a system file that begins with it.
std::string ReadEntry(const char* path, std::string_view label = {}) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
        if (!line.starts_with(label)) continue;
        return line.erase(0, line.find_first_not_of(" \t:", label.size()));
    }
    return {};
}

std::int64_t ReadNumber(const char* path, std::string_view label = {}) {
    return std::strtoll(ReadEntry(path, label).c_str(), nullptr, 10);
}

int ProcessorSpeed() {
    const std::int64_t kilohertz = ReadNumber("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq");
    return static_cast<int>(kilohertz > 0 ? kilohertz / 1000 : ReadNumber("/proc/cpuinfo", "cpu MHz"));
}

float ScreenDensity() {
    float dotsPerInch = 0;
    const bool isKnown = SDL_WasInit(SDL_INIT_VIDEO) != 0 && SDL_GetDisplayDPI(0, &dotsPerInch, nullptr, nullptr) == 0;
    return isKnown ? dotsPerInch : 0;
}

}  // namespace

Hardware Hardware::Measure() {
    utsname system{};
    uname(&system);
    const std::string product = ReadEntry("/sys/devices/virtual/dmi/id/product_name");
    const std::int64_t graphicsBytes = ReadNumber("/sys/class/drm/card0/device/mem_info_vram_total");
    return {
        .DeviceName = system.nodename,
        .Model = product.empty() ? system.machine : product,
        .OperatingSystem = std::string(system.sysname) + " " + system.release + " " + system.machine,
        .MemoryMegabytes = SDL_GetSystemRAM(),
        .GraphicsMemoryMegabytes = static_cast<int>(graphicsBytes / (k_kilobyte * k_kilobyte)),
        .ProcessorCount = SDL_GetCPUCount(),
        .ProcessorMegahertz = ProcessorSpeed(),
        .ScreenDotsPerInch = ScreenDensity(),
    };
}

MemoryUse MemoryUse::Measure() {
    const struct mallinfo2 heap = mallinfo2();
    const BlockPoolUse pool = BlockPoolUse::Measure();
    return {
        .Resident = ReadNumber("/proc/self/status", "VmRSS") * k_kilobyte,
        .PeakResident = ReadNumber("/proc/self/status", "VmHWM") * k_kilobyte,
        .HeapReserved = static_cast<std::int64_t>(heap.arena + heap.hblkhd) + pool.Reserved,
        .HeapAllocated = static_cast<std::int64_t>(heap.uordblks + heap.hblkhd) + pool.Allocated,
    };
}

}  // namespace Orvane

#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Orvane.h"

namespace Orvane {

/// What the machine is made of. A figure that cannot be measured is 0.
struct Hardware {
    std::string DeviceName;
    std::string Model;
    std::string OperatingSystem;
    int MemoryMegabytes = 0;
    int GraphicsMemoryMegabytes = 0;
    int ProcessorCount = 0;
    int ProcessorMegahertz = 0;
    float ScreenDotsPerInch = 0;

    static Hardware Measure();
};

/// The memory of this process, in bytes. A figure that cannot be measured is 0.
struct MemoryUse {
    std::int64_t Resident = 0;
    std::int64_t PeakResident = 0;
    std::int64_t HeapReserved = 0;  // taken from the system, in use or not
    std::int64_t HeapAllocated = 0;

    static MemoryUse Measure();
};

}  // namespace Orvane

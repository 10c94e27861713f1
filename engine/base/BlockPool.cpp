#include "engine/base/BlockPool.h"

#include <memory>
#include <new>
#include <utility>

#include <sys/mman.h>

#include "engine/base/BlockPoolUse.h"

namespace Orvane {
namespace {

constexpr std::size_t k_granule = 16;
constexpr std::size_t k_slabSize = 32 * 1024;
constexpr std::size_t k_regionSize = 2 * 1024 * 1024;

// The address checks must see every block come and go.
constexpr std::size_t k_largestBlock = __has_feature(address_sanitizer) ? 0 : 2048;

struct FreeBlock {
    FreeBlock* Next;
};

FreeBlock* g_freeBlocks[k_largestBlock / k_granule + 1];
BlockPoolUse g_poolUse;

std::size_t GranulesFor(std::size_t size) {
    return (size + k_granule - 1) / k_granule;
}

/// Slabs come from regions the size of a huge page: a walk over a horde would otherwise spend much of its time on
/// looking up where its thousands of small pages are.
std::byte* NewRegion() {
    std::size_t room = 2 * k_regionSize;  // to find a whole huge page in; the rest is never touched
    void* region = mmap(nullptr, room, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (region == MAP_FAILED) throw std::bad_alloc();
    std::align(k_regionSize, k_regionSize, region, room);
    madvise(region, k_regionSize, MADV_HUGEPAGE);  // a wish: small pages do as well
    ++g_poolUse.Regions;
    g_poolUse.Reserved += k_regionSize;
    return static_cast<std::byte*>(region);
}

std::byte* NewSlab() {
    static std::byte *next = nullptr, *end = nullptr;
    if (next == end) {
        next = NewRegion();
        end = next + k_regionSize;
    }
    return std::exchange(next, next + k_slabSize);
}

FreeBlock* CutSlab(std::size_t blockSize) {
    std::byte* slab = NewSlab();
    FreeBlock* first = nullptr;
    for (std::size_t index = k_slabSize / blockSize; index-- > 0;)
        first = new (slab + index * blockSize) FreeBlock{first};
    return first;
}

}  // namespace

void* FromBlockPool::operator new(std::size_t size) {
    if (size > k_largestBlock) return ::operator new(size);

    FreeBlock*& first = g_freeBlocks[GranulesFor(size)];
    if (!first) first = CutSlab(GranulesFor(size) * k_granule);
    FreeBlock* block = first;
    first = block->Next;
    g_poolUse.Allocated += size;
    return block;
}

void FromBlockPool::operator delete(void* block, std::size_t size) {
    if (size > k_largestBlock) return ::operator delete(block);

    FreeBlock*& first = g_freeBlocks[GranulesFor(size)];
    first = new (block) FreeBlock{first};
    g_poolUse.Allocated -= size;
}

BlockPoolUse BlockPoolUse::Measure() {
    return g_poolUse;
}

}  // namespace Orvane

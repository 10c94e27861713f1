#pragma once

// A disk to put under the real saving code. It works on a real folder, counts the steps, and goes wrong at one of
// them. Beside that it notes what has been flushed, and so can tell everything that a power cut might leave.

#include <atomic>
#include <climits>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/base/Disk.h"
#include "engine/base/Random.h"
#include "engine/device/TemporaryFolder.h"

namespace Orvane {

enum class DiskFault {
    Stops,      // that step and all after it never happen
    FailsOnce,  // only that step fails
    RunsFull,   // that step fails, and from then on whatever needs more space than other files have given back
};

class FaultyDisk : public IDisk {
public:
    const std::string& Folder() const { return _folder.Path(); }

    /// Fills this disk, which must be new, with what the other holds.
    void CopyFrom(const FaultyDisk& other);

    /// Counts from the next step, which is 0. A write that goes wrong gets half-way.
    void GoWrongAt(int step, DiskFault fault);
    bool HasGoneWrong() const { return _stepsToFault < 0; }
    void Recover() { _stepsToFault = INT_MAX; }

    /// Calls with a folder of its own for each outcome of a power cut now: every choice among the changes of names
    /// that were not flushed, with unflushed content lost, half there and whole.
    void ForEachOutcomeOfAPowerCut(const std::function<void(const std::string& folder, IDisk& disk)>& look) const;

    /// Leaves one of these outcomes here, and is sound again. What was not written through this disk stays.
    void CutPower(RandomGenerator& chance);

    std::error_code Write(const std::string& path, std::string_view content, FileAccess access) override;
    std::error_code Flush(const std::string& path) override;
    std::error_code Rename(const std::string& from, const std::string& to) override;
    std::error_code RemoveFile(const std::string& path) override;
    std::error_code MakeFolder(const std::string& path) override;

private:
    struct Node {
        bool IsFolder = false;
        bool IsFlushed = false;
        std::string Content;
    };
    using Names = std::map<std::string, std::shared_ptr<Node>>;  // null: the name is gone

    std::error_code CountStep(std::int64_t blocksNeeded = 0);
    void ChangeNames(const Names& change);
    void LayOut(const Names& names, int halvesOfUnflushed, const std::string& folder) const;

    TemporaryFolder _folder;
    std::atomic<int> _stepsToFault = INT_MAX;  // a worker may take the step that a test waits for
    DiskFault _fault = DiskFault::Stops;
    std::int64_t _blocksGivenBack = 0;  // since it ran full
    Names _names;
    Names _flushedNames;
    std::vector<Names> _unflushedChanges;  // each is all or nothing, and within one folder
};

}  // namespace Orvane

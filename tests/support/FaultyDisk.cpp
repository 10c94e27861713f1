/*
 * Does the work on a real folder while keeping a model of what a power cut would leave. `_names`
 * holds what is there now, `_flushedNames` the names that are sure to survive, and
 * `_unflushedChanges` the steps between them, in order. The maps share their nodes, so new content
 * shows in both at once, while a name passes over only when its folder is flushed. Operations go
 * through CountStep before they change the folder, and the power-cut methods turn the maps back
 * into real files.
 */
#include "tests/support/FaultyDisk.h"

#include <filesystem>
#include <set>

#include "tests/support/Files.h"

namespace Orvane {
namespace {

std::string ParentOf(const std::string& path) {
    return path.substr(0, path.rfind('/'));
}

/// A file takes up whole blocks.
std::int64_t BlocksFor(std::uintmax_t bytes) {
    constexpr std::uintmax_t block = 4096;
    // 4096 bytes take one block, 4097 take two, and an empty file takes none.
    return static_cast<std::int64_t>((bytes + block - 1) / block);
}

/// None for what is not there.
std::int64_t BlocksAt(const std::string& path) {
    std::error_code isMissing;
    const std::uintmax_t bytes = std::filesystem::file_size(path, isMissing);
    return isMissing ? 0 : BlocksFor(bytes);
}

// Null nodes are copied too, so that a removal hides the older entry.
template <class Names>
void Apply(const Names& change, Names& names) {
    for (const auto& [path, node] : change) names[path] = node;
}

}  // namespace

void FaultyDisk::CopyFrom(const FaultyDisk& other) {
    namespace fs = std::filesystem;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(other.Folder())) {
        const std::string path = fs::path(Folder()) / fs::relative(entry, other.Folder());
        entry.is_directory() ? MakeFolder(path) : Write(path, ContentOf(entry.path()), FileAccess::Usual);
        // The first flush secures the content and the second the name, so the copy starts with no
        // change pending.
        Flush(path);
        Flush(ParentOf(path));
    }
}

void FaultyDisk::GoWrongAt(int step, DiskFault fault) {
    _stepsToFault = step;
    _fault = fault;
    _blocksGivenBack = 0;
}

std::error_code FaultyDisk::Write(const std::string& path, std::string_view content, FileAccess access) {
    // Asked before this step is counted: the write at which the disk stops still leaves half its
    // content, and later ones leave nothing.
    const bool hadStopped = HasGoneWrong() && _fault == DiskFault::Stops;
    // Only growth needs space: 9000 bytes over a file of 5000 take 3 - 2 = 1 block.
    const std::error_code fault = CountStep(BlocksFor(content.size()) - BlocksAt(path));
    if (hadStopped) return fault;

    if (fault) content = content.substr(0, content.size() / 2);
    _blocksGivenBack += BlocksAt(path) - BlocksFor(content.size());
    if (const std::error_code failure = SystemDisk().Write(path, content, access)) return failure;
    // An existing name keeps its node, which `_flushedNames` may share. So overwriting a flushed
    // file puts its content at risk again, though no name changes.
    if (!_names[path]) ChangeNames({{path, std::make_shared<Node>()}});
    *_names[path] = {.Content = std::string(content)};
    return fault;
}

std::error_code FaultyDisk::Flush(const std::string& path) {
    if (const std::error_code fault = CountStep()) return fault;

    const std::string flushed = path.ends_with('/') ? ParentOf(path) : path;
    if (_names[flushed]) _names[flushed]->IsFlushed = true;
    std::vector<Names> others;
    for (const Names& change : _unflushedChanges) {
        // A change lies within one folder, so its first path tells which. The rest keep their
        // order, as later changes must win over earlier ones.
        ParentOf(change.begin()->first) == flushed ? Apply(change, _flushedNames) : others.push_back(change);
    }
    _unflushedChanges = others;
    return {};
}

std::error_code FaultyDisk::Rename(const std::string& from, const std::string& to) {
    // Measured first, because the rename destroys the file that it replaces.
    const std::int64_t replaced = BlocksAt(to);
    std::error_code failure = CountStep();
    if (!failure) failure = SystemDisk().Rename(from, to);
    if (failure) return failure;
    _blocksGivenBack += replaced;

    // What lies in a folder goes with it, and is as safe under the new name as it was under the old.
    const auto movedAlong = [&](const Names& names) {
        Names moved;
        for (const auto& [path, node] : names) {
            if (path.starts_with(from + '/')) moved[to + path.substr(from.size())] = node;
        }
        return moved;
    };
    // One entry for both names, so that a power cut takes this rename whole or not at all.
    Names change = {{to, _names[from]}, {from, nullptr}};
    for (const auto& [path, node] : _names) {
        // Marked as gone first, since the entries moved next may take some of the same paths
        // again.
        if (path.starts_with(from + '/') || path.starts_with(to + '/')) change[path] = nullptr;
    }
    Apply(movedAlong(_flushedNames), change);

    // Both copies are taken before ChangeNames, which clears the old paths and adds to the list.
    const Names content = movedAlong(_names);
    const std::vector<Names> earlierChanges = _unflushedChanges;
    ChangeNames(change);
    Apply(content, _names);
    // Repeated under the new paths, so that each pending change in the folder can still be lost by
    // itself.
    for (const Names& earlier : earlierChanges) {
        if (Names moved = movedAlong(earlier); !moved.empty()) _unflushedChanges.push_back(std::move(moved));
    }
    return {};
}

std::error_code FaultyDisk::RemoveFile(const std::string& path) {
    const std::int64_t removed = BlocksAt(path);
    std::error_code failure = CountStep();
    if (!failure) failure = SystemDisk().RemoveFile(path);
    if (failure) return failure;

    _blocksGivenBack += removed;
    ChangeNames({{path, nullptr}});
    return {};
}

std::error_code FaultyDisk::MakeFolder(const std::string& path) {
    // A folder counts as one block, so a full disk refuses it until enough has been given back.
    std::error_code failure = CountStep(1);
    if (!failure) failure = SystemDisk().MakeFolder(path);
    if (!failure) ChangeNames({{path, std::make_shared<Node>(Node{.IsFolder = true})}});
    return failure;
}

void FaultyDisk::ForEachOutcomeOfAPowerCut(const std::function<void(const std::string&, IDisk&)>& look) const {
    std::set<Names> seen;
    // Each bit stands for one change: of three changes, choice 5 applies the first and the third.
    // The work doubles with each pending change, and the shift needs fewer than 32 of them.
    for (unsigned choice = 0; choice < 1u << _unflushedChanges.size(); ++choice) {
        Names names = _flushedNames;
        for (std::size_t index = 0; index < _unflushedChanges.size(); ++index) {
            if (choice >> index & 1) Apply(_unflushedChanges[index], names);
        }
        // Without this, a removed file and one that never was would count as different outcomes.
        std::erase_if(names, [](const auto& name) { return !name.second; });
        if (!seen.insert(names).second) continue;

        bool isAllFlushed = true;
        for (const auto& [path, node] : names) isAllFlushed &= node->IsFolder || node->IsFlushed;
        // With nothing unflushed the three layouts would be equal, so only the whole one is made.
        for (int halves = isAllFlushed ? 2 : 0; halves <= 2; ++halves) {
            FaultyDisk survivor;  // a sound one, which spares the test the wait for real flushes
            LayOut(names, halves, survivor.Folder());
            look(survivor.Folder(), survivor);
        }
    }
}

void FaultyDisk::CutPower(RandomGenerator& chance) {
    for (const auto& [path, node] : _names) {
        if (node) std::filesystem::remove_all(path);
    }
    for (const Names& change : _unflushedChanges) {
        if (chance.Chance(0.5f)) Apply(change, _flushedNames);
    }
    _names.clear();
    for (const auto& [path, node] : _flushedNames) {
        const std::string folder = ParentOf(path);
        // The map's order brings a folder before what lies in it, so a folder missing here by now
        // is lost, and its files go too.
        if (!node || (folder != Folder() && !_names.contains(folder))) continue;
        if (!node->IsFlushed) node->Content.resize(node->Content.size() * chance.Range(0, 3) / 2);
        node->IsFlushed = true;
        _names.insert({path, node});
    }
    // Both maps agree again and nothing is pending, as on a disk that was just flushed.
    _flushedNames = _names;
    _unflushedChanges.clear();
    LayOut(_names, 2, Folder());
    Recover();
}

std::error_code FaultyDisk::CountStep(std::int64_t blocksNeeded) {
    // After GoWrongAt(2) two steps see 2 and 1 and pass, the third sees 0 and fails, and later
    // ones see negative numbers.
    const int stepsLeft = _stepsToFault--;
    // Steps that need no blocks pass on a full disk even when the balance is negative, hence the
    // test against 0.
    const bool lasts = _fault == DiskFault::Stops ||
                       (_fault == DiskFault::RunsFull && blocksNeeded > 0 && blocksNeeded > _blocksGivenBack);
    if (stepsLeft > 0 || (stepsLeft < 0 && !lasts)) return {};
    return std::make_error_code(_fault == DiskFault::RunsFull ? std::errc::no_space_on_device : std::errc::io_error);
}

void FaultyDisk::ChangeNames(const Names& change) {
    Apply(change, _names);
    _unflushedChanges.push_back(change);
}

// Takes no null nodes: both callers drop them before.
void FaultyDisk::LayOut(const Names& names, int halvesOfUnflushed, const std::string& folder) const {
    for (const auto& [path, node] : names) {
        const std::string copy = folder + path.substr(Folder().size());
        const std::size_t length = node->Content.size() * (node->IsFlushed ? 2 : halvesOfUnflushed) / 2;

        // A file whose folder was lost is lost too: its write fails.
        node->IsFolder ? SystemDisk().MakeFolder(copy)
                       : SystemDisk().Write(copy, node->Content.substr(0, length), FileAccess::Usual);
    }
}

}  // namespace Orvane

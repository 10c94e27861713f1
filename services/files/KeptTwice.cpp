/*
 * Compares the two files and asks the caller's test only when they differ, then writes the good
 * content over the other file. Reading and mending both go through the `IFileSystem` that is
 * passed in, so its own `SaveFile` decides how a mended file is stored. A refused read is
 * remembered apart from a missing file, because the unread one may still hold the good content.
 */
#include "services/files/KeptTwice.h"

#include <optional>
#include <sstream>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Veskar::Core::FileManagement {
namespace {

/// For a write whose failure costs nothing: the other file is sound, and the next look finds that they differ.
template <class Write>
void IfPossible(Write write) {
    try {
        write();
    } catch (const std::exception&) {
    }
}

}  // namespace

std::string KeptTwice::CopyOf(const std::string& path) {
    return path + ".copy";
}

std::string KeptTwice::FindSound(IFileSystem& files, const std::string& path,
                                 const std::function<bool(const std::string& path)>& isSound) {
    std::exception_ptr refusal;
    const auto read = [&](const std::string& from) -> std::optional<std::string> {
        try {
            return files.LoadFile(from);
        } catch (const FileNotFoundError&) {
        } catch (const std::system_error&) {
            refusal = std::current_exception();
        }
        return std::nullopt;
    };
    const std::string copy = CopyOf(path);
    const std::optional<std::string> original = read(path), second = read(copy);
    // A lone original is still tested: without a copy `second` is empty, and so never equals it.
    if (original && original == second) return path;

    if (original && isSound(path)) {
        IfPossible([&] { files.SaveFile(copy, *original); });
        return path;
    }
    if (second && isSound(copy)) {
        Log::Warning(Format("{0} is missing or damaged, and comes back from its copy.", path));
        IfPossible([&] { files.SaveFile(path, *second); });
        // The copy's path is given even after the mend, since that write may have failed
        // unnoticed.
        return copy;
    }
    // Without this a caller would take a locked file for a missing one.
    if (refusal) std::rethrow_exception(refusal);
    return path;
}

void KeptTwice::RenewCopy(IFileSystem& files, const std::string& path) {
    IfPossible([&] {
        std::istringstream content(files.LoadFile(path));
        files.CopyStreamToPath(content, files.GetPath(CopyOf(path)));
    });
}

}  // namespace Veskar::Core::FileManagement

/*
 * Extraction runs in two passes over one open archive. The first reads only what the entries
 * declare, drops those that may not be written, tests the limits and yields a `Plan`; the second
 * creates the planned folders, streams each file through an `EntryBuffer` and flushes everything.
 * A broken limit therefore throws before anything is written, while damaged contents show up only
 * during the second pass. The plan refers to entries by index, so it holds only for the archive it
 * was made from.
 */
#include "content/archives/ZipExtractor.h"

#include <istream>
#include <memory>
#include <set>
#include <vector>

#include <sys/stat.h>
#include <zip.h>

#include "framework/debug/DebugManager.h"
#include "services/files/FileSystem.h"

namespace Veskar::Core::FileManagement {
namespace {

const auto k_extractorLog = Debug::DebugManager::GetDebug("Veskar.Core.FileManagement.ZipExtractor");

// In bytes. A longer name refuses the whole archive, where other unwanted entries are merely
// skipped.
constexpr std::size_t k_maxNameLength = 1024;

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;

struct PlannedFile {
    zip_uint64_t Index;
    zip_uint64_t Size;
    std::string Name;  // below the folder
};

// The set is sorted, so a folder comes before those inside it: "", "a", "a/b". Creating them in
// this order never needs a parent that is still to come.
struct Plan {
    std::vector<PlannedFile> Files;
    std::set<std::string> Folders;  // below the folder, which itself is ""
};

/// The bytes of one entry. Damage shows only in the read that finds the end, and is thrown from there.
class EntryBuffer : public std::streambuf {
public:
    EntryBuffer(zip_t* archive, const PlannedFile& file)
        : _entry(zip_fopen_index(archive, file.Index, 0), zip_fclose), _name(file.Name), _bytesLeft(file.Size) {
        if (!_entry) Fail(zip_strerror(archive));
    }

private:
    // Hands out up to 64 KB at a time and counts down the declared size. Of 100,000 bytes, a full
    // first piece leaves 34,464; the end is accepted only once nothing is left.
    int_type underflow() override {
        const zip_int64_t count = zip_fread(_entry.get(), _piece, sizeof _piece);
        if (count < 0) Fail(zip_file_strerror(_entry.get()));
        if (std::cmp_greater(count, _bytesLeft)) Fail("It is longer than declared");
        if (count == 0 && _bytesLeft > 0) Fail("It is shorter than declared");
        if (count == 0) return traits_type::eof();

        _bytesLeft -= count;
        setg(_piece, _piece, _piece + count);
        // The conversion keeps a byte of 0xFF from being taken for the end of the stream.
        return traits_type::to_int_type(_piece[0]);
    }

    [[noreturn]] void Fail(const char* reason) const {
        throw ArchiveError(Format("The entry '{0}' cannot be read: {1}.", _name, reason));
    }

    std::unique_ptr<zip_file_t, decltype(&zip_fclose)> _entry;
    std::string _name;
    zip_uint64_t _bytesLeft;
    char _piece[1 << 16];
};

Archive OpenArchive(const std::string& path) {
    int code = 0;
    // Discarding closes the archive without writing to it. When opening fails, the pointer is null
    // and the deleter is not called.
    Archive archive(zip_open(path.c_str(), ZIP_RDONLY, &code), zip_discard);
    if (archive) return archive;

    zip_error_t error;
    zip_error_init_with_code(&error, code);
    // Copied, because the text belongs to `error` and goes with it in the next line.
    const std::string reason = zip_error_strerror(&error);
    zip_error_fini(&error);
    throw ArchiveError(Format("The archive cannot be opened: {0}.", reason));
}

// On Unix the upper 16 bits of the attributes are the file's mode: 0100644 gives S_IFREG, a link
// S_IFLNK. An entry that names no kind counts as plain.
bool IsPlainFile(zip_t* archive, zip_uint64_t index) {
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    zip_file_get_external_attributes(archive, index, 0, &system, &attributes);
    const zip_uint32_t kind = system == ZIP_OPSYS_UNIX ? attributes >> 16 & S_IFMT : 0;
    return kind == 0 || kind == S_IFREG;
}

/// No entry may be longer than declared, so the limits can be tested before anything is written.
Plan PlanExtraction(zip_t* archive, const std::string& base, const ExtractionRules& rules) {
    Plan plan;
    zip_uint64_t bytesLeft = rules.MaxBytes;
    const zip_uint64_t entryCount = zip_get_num_entries(archive, 0);
    for (zip_uint64_t index = 0; index < entryCount; ++index) {
        zip_stat_t entry;
        if (zip_stat_index(archive, index, 0, &entry) != 0) throw ArchiveError(zip_strerror(archive));
        if (std::string_view(entry.name).size() > k_maxNameLength) throw ArchiveError("An entry's name is too long.");

        const auto skip = [&](const char* reason) {
            k_extractorLog->WarnFormat("Skipping the archive entry '{0}': {1}.", entry.name, reason);
        };
        // Tested as a full path, so that "a/../../b" is judged by where it ends up and not by how
        // it is spelt.
        const std::string target = FileSystem::GetFullPath(FileSystem::CombinePath(base, entry.name));
        if (!target.starts_with(base)) {
            skip("it leads out of its folder");
            continue;
        }
        if (target.ends_with('/')) continue;  // folders come with their files
        const std::string name = target.substr(base.size());
        if (!IsPlainFile(archive, index)) {
            skip("it is no plain file");
            continue;
        }
        // Every name begins with an empty string, so without the first test an empty rule would
        // skip all entries.
        if (!rules.ReservedName.empty() && name.starts_with(rules.ReservedName)) {
            skip("its name is reserved");
            continue;
        }

        // Compared before subtracting, as the unsigned rest would wrap around. With a limit of
        // 100, a file of 60 leaves 40, and one of 50 then throws. Skipped entries use up nothing.
        if (entry.size > bytesLeft) throw ArchiveError(Format("It holds more than {0} bytes.", rules.MaxBytes));
        bytesLeft -= entry.size;
        plan.Files.push_back({index, entry.size, name});
        // Adds the file's folder and its parents up to the first one already known, whose own
        // parents are then in the set too. "a/b/c.txt" adds "a/b", "a" and ""; "a/d.txt" after it
        // adds none.
        std::string folder = FileSystem::GetDirectoryName(name);
        while (plan.Folders.insert(folder).second) folder = FileSystem::GetDirectoryName(folder);
        // One less, since "" stands for the target folder itself.
        if (std::max(std::ssize(plan.Files), std::ssize(plan.Folders) - 1) > rules.MaxFiles)
            throw ArchiveError(Format("It holds more than {0} files or folders.", rules.MaxFiles));
    }
    return plan;
}

}  // namespace

void ExtractZip(IFileSystem& files, const std::string& archivePath, const std::string& folder,
                const ExtractionRules& rules) {
    const Archive archive = OpenArchive(files.GetPath(archivePath));
    // The slash at the end keeps a neighbour such as "packs2" from passing as part of "packs", and
    // lets names be appended directly.
    const std::string base = FileSystem::GetFullPath(files.GetPath(folder) + "/");
    const Plan plan = PlanExtraction(archive.get(), base, rules);

    for (const std::string& subfolder : plan.Folders) files.CreateDirectory(base + subfolder);
    for (const PlannedFile& file : plan.Files) {
        EntryBuffer bytes(archive.get(), file);
        std::istream stream(&bytes);
        stream.exceptions(std::ios::badbit);  // passes on what the buffer throws
        files.CopyStreamToPath(stream, base + file.Name);
    }

    // Folders follow once all files are written and flushed, since a folder's flush is for the
    // names in it.
    for (const PlannedFile& file : plan.Files) files.Flush(base + file.Name);
    for (const std::string& subfolder : plan.Folders) files.Flush(base + subfolder);
}

}  // namespace Veskar::Core::FileManagement

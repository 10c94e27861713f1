/*
 * Logs what goes wrong with stored manifests and writes their cache files. The loading templates
 * in the header call the two log functions and do the deleting themselves; nothing here removes a
 * file.
 */
#include "content/dlc/ManifestFiles.h"

#include "content/dlc/DLCLog.h"

namespace Veskar::Core::DLCService {
namespace {

/// The addresses in a manifest may be signed: from each "?" to the end of its text is left out.
std::string WithoutQueries(std::string_view json) {
    std::string shown;
    bool isInQuery = false;
    for (const char letter : json) {
        // The closing quote ends the query and is itself kept, so `"a/b?key=1","c"` is shown as
        // `"a/b","c"`. Outside a query a quote changes nothing.
        isInQuery = letter == '?' || (isInQuery && letter != '"');
        if (!isInQuery) shown += letter;
    }
    return shown;
}

}  // namespace

void LogUnreadableJson(const JsonError& failure, std::string_view text, StoredKind kind) {
    const bool isCache = kind == StoredKind::ManifestCache;
    const char* const mismatch =
        isCache ? "Data validation failed! Malformed data!" : "Data validation failed!Malformed data!";
    // The cast tells the two failures apart: a mismatch gets the validation message, and any other
    // `JsonError` the deserialisation one.
    const bool isJson = dynamic_cast<const JsonMismatchError*>(&failure);
    DLCLog().ErrorFormat("[DLCService] {0} {1}Error: '{2}', Data: '{3}",
                         isJson ? mismatch : "Deserialisation failed! Malformed data!",
                         isCache ? "Deleting the file... " : "", failure.what(), WithoutQueries(text));
}

void LogEmptyManifestCache(const std::string& path) {
    DLCLog().ErrorFormat(
        "[DLCService] Impossible to load the game content asset manifest '{0}', the file is corrupted or it has been "
        "tempered, deleting it...",
        path);
}

void SaveManifestCache(FileManagement::IFileSystem& fileSystem, const std::string& path, std::string_view json,
                       const char* kindForLog) {
    try {
        // An exception derived from `std::exception` stops here, so callers carry on with the
        // manifest they hold in memory.
        fileSystem.SaveFile(path, json);
    } catch (const std::exception& failure) {
        DLCLog().ErrorFormat("[DLCService] Could not save the {0} manifest! Error: '{1}'", kindForLog, failure.what());
    }
}

}  // namespace Veskar::Core::DLCService

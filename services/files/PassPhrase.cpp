/*
 * Supplies the pass phrase of one save folder. A phrase from the settings, read once at
 * construction, wins, and then the folder's file is not consulted. Otherwise reading and writing
 * both go back to the file through `ReadKept` and share `_phrase` and `_isSafe`, but only
 * `ForWriting` makes up a phrase or marks it safe.
 */
#include "services/files/PassPhrase.h"

#include <algorithm>

#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "services/files/Cryptography.h"
#include "services/files/KeptTwice.h"

namespace Veskar::Core::FileManagement {
namespace {

std::string RandomPhrase() {
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
    std::string phrase = Cryptography::RandomBytes(PassPhrase::Length);
    // There are 64 letters and 256 byte values, so each letter is equally likely: byte 200 gives
    // index 8, an "I". The cast keeps a negative `char` from becoming a huge index.
    for (char& letter : phrase) letter = letters[static_cast<unsigned char>(letter) % letters.size()];
    return phrase;
}

}  // namespace

bool PassPhrase::IsWellFormed(std::string_view phrase) {
    return phrase.size() == Length && std::ranges::all_of(phrase, [](char sign) { return sign >= ' ' && sign <= '~'; });
}

PassPhrase::PassPhrase(std::string folder, IDisk& disk, Test opensAnyFile)
    : UnencryptedFileSystem(std::move(folder), disk),
      _opensAnyFile(std::move(opensAnyFile)),
      _setting(Global<EncryptionSettings>().RandomKey) {}

const std::string& PassPhrase::ForReading() {
    if (!_setting.empty()) return _setting;

    // When nothing is kept, the last known phrase stays in use. A different one replaces it, and
    // is not yet known to be flushed.
    if (std::string kept = ReadKept(); !kept.empty() && kept != _phrase) {
        _phrase = std::move(kept);
        _isSafe = false;
    }
    return _phrase;
}

const std::string& PassPhrase::ForWriting() {
    if (!_setting.empty()) return _setting;

    const std::string kept = ReadKept();
    if (_isSafe && kept == _phrase) return _phrase;

    // Cleared first, so that a throw below makes the next call try again.
    _isSafe = false;
    if (kept.empty()) {
        // A phrase whose file has gone comes back: the files that are left were written under it.
        if (_phrase.empty()) _phrase = RandomPhrase();
        SaveFile(FileName, _phrase);
    } else {
        _phrase = kept;
        FlushName(FileName);
    }
    _isSafe = true;
    return _phrase;
}

std::string PassPhrase::ReadKept() {
    const auto phraseIn = [this](const std::string& path) {
        return std::string(TrimEnd(ReadBytes(path)));  // editors add a line break
    };
    // Mends go through the `SaveFile` override of this class, so the copy too is for the owner
    // only.
    const std::string path = KeptTwice::FindSound(
        *this, FileName, [&](const std::string& candidate) { return _opensAnyFile(phraseIn(candidate)); });
    try {
        return phraseIn(path);
    } catch (const FileNotFoundError&) {
        // Only this failure means "none yet". After any other, a new phrase would make all saves unreadable.
        return {};
    }
}

}  // namespace Veskar::Core::FileManagement

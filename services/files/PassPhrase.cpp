#include "services/files/PassPhrase.h"

#include "engine/base/Global.h"
#include "services/files/Cryptography.h"

namespace Veskar::Core::FileManagement {
namespace {

std::string RandomPhrase() {
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
    std::string phrase = Cryptography::RandomBytes(PassPhrase::Length);
    for (char& letter : phrase) letter = letters[static_cast<unsigned char>(letter) % letters.size()];
    return phrase;
}

}  // namespace

PassPhrase::PassPhrase(std::string folder, IDisk& disk)
    : UnencryptedFileSystem(std::move(folder), disk),
      _phrase(Global<EncryptionSettings>().RandomKey),
      _isSafe(!_phrase.empty()) {}

const std::string& PassPhrase::ForReading() {
    if (!_phrase.empty()) return _phrase;
    try {
        _phrase = ReadBytes(FileName);
    } catch (const FileNotFoundError&) {
        // Only this failure means "none yet". After any other, a new phrase would make all saves unreadable.
    }
    return _phrase;
}

const std::string& PassPhrase::ForWriting() {
    if (_isSafe) return _phrase;

    if (ForReading().empty()) {
        std::string phrase = RandomPhrase();
        WriteBytes(FileName, phrase, FileAccess::OwnerOnly);
        _phrase = std::move(phrase);
    } else {
        FlushName(FileName);
    }
    _isSafe = true;
    return _phrase;
}

}  // namespace Veskar::Core::FileManagement

#pragma once

// Owns the player's language. It begins as the stored choice or, without one, as the best match for the device's
// locales. Whatever is wrong with the tables costs their language, never the start. Main thread only.

#include "framework/locator/ServiceManager.h"
#include "player/localisation/Formatters.h"

namespace Veskar::Core::FileManagement {
struct IFileSystem;
}

namespace Veskar::Core::Localisation {

class LocalisationManager : public Services::IService {
public:
    using FileSystem = std::shared_ptr<FileManagement::IFileSystem>;

    Localisation::TextLocalisationManager TextLocalisationManager;
    Localisation::DateLocalisationManager DateLocalisationManager;
    Localisation::TimeLocalisationManager TimeLocalisationManager;
    Localisation::NumbersLocalisationManager NumbersLocalisationManager{TextLocalisationManager};

    /// Raised when the four above speak the new language.
    Event<LocalisationManager&> LocaleChanged;

    /// Over the built-in languages.
    LocalisationManager(FileSystem fileSystem, FileSystem encryptedFileSystem);
    LocalisationManager(std::shared_ptr<Language::ILanguagesProvider> languagesProvider, FileSystem fileSystem,
                        FileSystem encryptedFileSystem);
    LocalisationManager(const LocalisationManager&) = delete;

    /// Null when neither the device's languages nor English are offered.
    const Language::LanguagePtr& CurrentLanguage() const { return _currentLanguage; }
    /// Empty while there is no current language.
    std::string CurrentLanguageCode() const { return _currentLanguage ? _currentLanguage->LanguageCode() : ""; }
    void SetCurrentLanguage(Language::LanguagePtr language);

    Language::ILanguagesProvider& LanguagesProvider() const { return *_languagesProvider; }
    /// Null for a code that is not offered.
    Language::LanguagePtr GetLanguageWithCode(std::string_view languageCode) const;

    /// For the next starts; the current language stays.
    void SavePersistedLanguage() const { Persist(CurrentLanguageCode()); }
    void DeletePersistedLanguage() const { Persist(""); }

    void HandleUpdate(float /*deltaTime*/) override {}

private:
    class LanguageDataStore;

    Language::LanguagePtr LoadPersistedLanguage(const Language::LanguagePtr& fallback) const;
    void Persist(const std::string& languageCode) const;
    void RefreshLocalisationManagers();

    std::shared_ptr<Language::ILanguagesProvider> _languagesProvider;
    FileSystem _fileSystem;
    FileSystem _encryptedFileSystem;
    Language::LanguagePtr _currentLanguage;
};

}  // namespace Veskar::Core::Localisation

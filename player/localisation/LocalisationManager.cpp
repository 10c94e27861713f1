/*
 * Picks the language at construction and hands it to the text, date, time and number managers.
 * Each later switch goes through SetCurrentLanguage, which refreshes those managers and then
 * raises LocaleChanged. Storing the choice is a separate path: reading and writing each open a
 * short-lived DataStoreManager over the two file systems, and neither touches the current
 * language.
 */
#include "player/localisation/LocalisationManager.h"

#include <system_error>

#include "player/localisation/LocalisationLog.h"
#include "services/datastore/DataStoreManager.h"

namespace Veskar::Core::Localisation {

class LocalisationManager::LanguageDataStore : public DataStore::Definition::DataStoreBase {
public:
    const std::string& Language() const { return _language; }
    void SetLanguage(std::string language) { SetField(_language, std::move(language), "Language"); }

    static void Describe(RulesOf<LanguageDataStore>& rules) {
        // The name is spelled out as text, so renaming or moving the C++ class does not change it.
        rules.FullName("Veskar.Core.Localisation.LocalisationManager+LanguageDataStore");
        rules.Names(Naming::Capitalised);
    }

private:
    std::string _language;
    ORVANE_MEMBERS(LanguageDataStore, (), _language)
};

LocalisationManager::LocalisationManager(FileSystem fileSystem, FileSystem encryptedFileSystem)
    : LocalisationManager(std::make_shared<Language::BuiltInLanguagesProvider>(), std::move(fileSystem),
                          std::move(encryptedFileSystem)) {}

LocalisationManager::LocalisationManager(std::shared_ptr<Language::ILanguagesProvider> languagesProvider,
                                         FileSystem fileSystem, FileSystem encryptedFileSystem)
    : _languagesProvider(std::move(languagesProvider)),
      _fileSystem(std::move(fileSystem)),
      _encryptedFileSystem(std::move(encryptedFileSystem)) {
    // The device's match is worked out first because it is the fallback for a stored choice that
    // is absent or unreadable. If that is null too, SetCurrentLanguage returns at once, as the
    // current language is still null, and no tables are loaded.
    const auto locales = DeviceLocaleProviders::AndroidDeviceLocaleProvider().GetPreferredLocales();
    SetCurrentLanguage(LoadPersistedLanguage(_languagesProvider->GetRecommendedLanguage(locales)));
}

void LocalisationManager::SetCurrentLanguage(Language::LanguagePtr language) {
    // Compares pointers, not codes: the same object again neither reloads the tables nor raises
    // the event.
    if (language == _currentLanguage) return;
    _currentLanguage = std::move(language);
    // Must come before the event, since listeners look up their texts while it is raised.
    RefreshLocalisationManagers();
    LocaleChanged.Raise(*this);
}

Language::LanguagePtr LocalisationManager::GetLanguageWithCode(std::string_view languageCode) const {
    return Language::FindLanguage(_languagesProvider->AllLanguages(), languageCode);
}

Language::LanguagePtr LocalisationManager::LoadPersistedLanguage(const Language::LanguagePtr& fallback) const {
    try {
        DataStore::DataStoreManager stores(_fileSystem, _encryptedFileSystem);
        // A stored code that no offered language has gives null here and so ends in the fallback.
        const auto stored = GetLanguageWithCode(stores.RegisterPlayerStorage<LanguageDataStore>()->Language());
        if (stored) return stored;
    } catch (const std::system_error& error) {
        k_localisationLog->ErrorFormat("The stored language cannot be read: {0}", error.what());
    }
    return fallback;
}

// Unlike in LoadPersistedLanguage, an exception from the store reaches the caller. Commit comes
// last, once the store holds the new code.
void LocalisationManager::Persist(const std::string& languageCode) const {
    DataStore::DataStoreManager stores(_fileSystem, _encryptedFileSystem);
    stores.RegisterPlayerStorage<LanguageDataStore>()->SetLanguage(languageCode);
    stores.Commit<LanguageDataStore>();
}

void LocalisationManager::RefreshLocalisationManagers() {
    // Null both without a language and for a language without a culture; either way the managers
    // get a default CultureInfo.
    const CultureInfo* own = _currentLanguage ? _currentLanguage->GetCultureInfo() : nullptr;
    const CultureInfo culture = own ? *own : CultureInfo();

    TextLocalisationManager.LoadAssets(_currentLanguage, _languagesProvider->BaseLanguage());
    DateLocalisationManager.CurrentCultureInfo = culture;
    TimeLocalisationManager.LoadAssets(_currentLanguage);
    NumbersLocalisationManager.CurrentCultureInfo = culture;
}

}  // namespace Veskar::Core::Localisation

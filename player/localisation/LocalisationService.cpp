/*
 * Ties the fonts to the language. The constructor builds both managers, registers them, gives the
 * font manager the starting language and then passes on each later change through LocaleChanged.
 * Nothing else has to be called after construction.
 */
#include "player/localisation/LocalisationService.h"

#include "engine/assets/Assets.h"
#include "player/localisation/FontGroups.h"

namespace Veskar::Game::Localisation {

namespace Shared = Core::Localisation;

LocalisationService::LocalisationService(FileSystem unencrypted, FileSystem encrypted,
                                         std::shared_ptr<Shared::Language::ILanguagesProvider> languagesProvider,
                                         std::string_view fontGroupLibraryPath)
    : LocalisationManager(std::make_shared<Shared::LocalisationManager>(
          languagesProvider ? std::move(languagesProvider)
                            : std::make_shared<Shared::Language::BuiltInLanguagesProvider>(),
          std::move(unencrypted), std::move(encrypted))),
      FontManager(std::make_shared<Shared::LTyplexFontManager>(
          Assets::Load<Shared::LocalisedTyplexFontGroupLibrary>(fontGroupLibraryPath),
          std::make_shared<Shared::ResourcesCachingFontProvider>())) {
    Core::Services::ServiceManager::Add(LocalisationManager);
    Core::Services::ServiceManager::Add(FontManager);

    // The manager chose its language inside its own constructor, before anyone could subscribe, so
    // the first locale has to be handed over directly.
    FontManager->SetActiveLocale(LocalisationManager->CurrentLanguageCode());
    // The callback asks the manager for the code, which is already the new one when the event is
    // raised.
    LocalisationManager->LocaleChanged.Subscribe(
        this, [this] { FontManager->OnLocaleChanged(LocalisationManager->CurrentLanguageCode()); });
}

}  // namespace Veskar::Game::Localisation

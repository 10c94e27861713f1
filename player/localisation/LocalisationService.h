#pragma once

// Makes the localisation manager and the font manager, puts both into the static locator and keeps the fonts in step
// with the language. It hears of a change before any label does.

#include "framework/service/IService.h"
#include "player/localisation/LTyplexFontManager.h"
#include "player/localisation/LocalisationManager.h"

namespace Veskar::Game::Localisation {

class LocalisationService : public Framework::Service::IService, public Referable {
public:
    using FileSystem = Core::Localisation::LocalisationManager::FileSystem;

    static constexpr std::string_view DefaultLibraryPath = "Fonts/FontGroupLibrary";

    const std::shared_ptr<Core::Localisation::LocalisationManager> LocalisationManager;
    const std::shared_ptr<Core::Localisation::LTyplexFontManager> FontManager;

    /// Without a provider, over the built-in languages.
    LocalisationService(FileSystem unencrypted, FileSystem encrypted,
                        std::shared_ptr<Core::Localisation::Language::ILanguagesProvider> languagesProvider = nullptr,
                        std::string_view fontGroupLibraryPath = DefaultLibraryPath);
};

}  // namespace Veskar::Game::Localisation

#pragma once

#include "game/shell/QORVFileSystems.h"
#include "player/localisation/LocalisationService.h"

namespace Veskar::Game {

/// The built-in languages and the shipped fonts, over the application's files.
class GameLocalisationService : public Localisation::LocalisationService {
public:
    explicit GameLocalisationService(const QORVFileSystems& files)
        : LocalisationService(files.Unencrypted, files.Encrypted) {}
};

}  // namespace Veskar::Game

#include "game/screens/hud/ObjectiveMessageDisplay.h"

#include "game/arena/objectives/data/ObjectiveData.h"

namespace Veskar::Mirel::Game {

void ObjectiveMessageDisplay::Initialise(const Objectives::ObjectiveMessageData& message) {
    Fill(message.Text, message.AdvantageTrooperImage, message.AdvantageBannerImage);
    ShowFor(message.Duration - ExitDuration());  // so that it has left by the time it is destroyed
}

}  // namespace Veskar::Mirel::Game

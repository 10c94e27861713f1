/*
 * Prepares a row of icons with the prize at a fixed place, hidden and at rest, so that Play can
 * run its clip.
 */
#include "game/screens/choices/SkillLotteryRowDisplay.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Random.h"
#include "engine/ui/Picture.h"

namespace Veskar::Mirel::Game {

void SkillLotteryRowDisplay::Initialise(std::span<Sprite* const> sprites, Sprite* selectedSprite) {
    _canvasGroup->Alpha = 0;
    for (int i = 0; i < std::ssize(_skillImages); ++i) {
        // The empty case is settled here, so no random index is asked of an empty span.
        const bool showsPrize = i == _resultIndex || sprites.empty();
        _skillImages[i]->SetSprite(showsPrize ? selectedSprite : sprites[Random::Index(sprites.size())]);
    }
    _animation->Stop();
}

void SkillLotteryRowDisplay::Play() {
    _animation->Play();
}

}  // namespace Veskar::Mirel::Game

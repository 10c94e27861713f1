#pragma once

// One row of icons that runs past and stops on a prize. Its clip shows it, moves it, and knows where the prize lies.

#include <span>
#include <vector>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class ClipPlayer;
class Picture;
class Sprite;
class WidgetGroup;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

class SkillLotteryRowDisplay final : public Component {
public:
    /// Hides it, and deals it icons at random. Without any to deal, all show the prize.
    void Initialise(std::span<Sprite* const> sprites, Sprite* selectedSprite);
    void Play();

private:
    std::vector<Ref<Picture>> _skillImages;
    int _resultIndex = 0;
    Ref<ClipPlayer> _animation;
    Ref<WidgetGroup> _canvasGroup;

    ORVANE_MEMBERS(SkillLotteryRowDisplay, (), _skillImages, _resultIndex, _animation, _canvasGroup)
};

}  // namespace Veskar::Mirel::Game

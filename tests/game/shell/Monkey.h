#pragma once

// A player without patience. The automatic player walks for him; he himself presses whatever takes input, at any moment
// and sometimes two things in one frame, turns away from the phone, and does not wait for adverts to end.

#include "engine/base/Random.h"

namespace Veskar::Framework::Flow {
class FIButton;
}

namespace Veskar::Mirel::Game {

class Monkey {
public:
    explicit Monkey(std::uint64_t seed) : _chance(seed) {}

    /// Decides whether he will give this run up, and from when on.
    void BeginRun();
    /// Between any two frames of a run.
    void Act();
    /// At its end he may have turned away.
    static void ComeBack();

private:
    void PressSomething();
    float LikingFor(const Framework::Flow::FIButton& button) const;
    void TurnAwayOrBack();

    RandomGenerator _chance;
    double _givesUpFrom = 0;  // running time
};

}  // namespace Veskar::Mirel::Game

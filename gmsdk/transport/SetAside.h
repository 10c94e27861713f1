#pragma once

// What a service does without for a while: a step that puts it back is added before it is taken away. All steps run
// when this goes, the last first, and each whether or not another fails.

#include <functional>
#include <vector>

#include "engine/base/Log.h"

namespace Veskar::GameManager {

class SetAside {
public:
    SetAside() = default;
    SetAside(const SetAside&) = delete;
    ~SetAside() {
        for (auto step = _steps.rbegin(); step != _steps.rend(); ++step) Guarded(*step);
    }

    void PutBack(std::function<void()> step) { _steps.push_back(std::move(step)); }
    /// Nothing is put back.
    void GiveUp() { _steps.clear(); }

private:
    std::vector<std::function<void()>> _steps;
};

}  // namespace Veskar::GameManager

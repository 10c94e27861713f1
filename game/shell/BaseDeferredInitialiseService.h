#pragma once

// Work of the start-up that needs the network, and so runs beside the loading of the save: named steps, one after the
// other. A step that fails does not stop those behind it, so whatever was started reports its end.

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Task.h"
#include "framework/service/IService.h"

namespace Veskar::Framework::Utils::Tasks::Sequence {
class Sequence;
}

namespace Veskar::Game {

class BaseDeferredInitialiseService : public Framework::Service::IService, public Referable {
public:
    void Start();
    /// Also true before `Start`.
    bool IsComplete() const { return !_sequence; }

    /// Raised once. A handler may end this service.
    Event<> DeferredCompletedEvent;

protected:
    using Sequence = Framework::Utils::Tasks::Sequence::Sequence;

    struct Step {
        const char* Name;
        std::function<AnyTask()> StartWork;
    };

    virtual std::shared_ptr<Sequence> CreateSequence() = 0;
    static std::shared_ptr<Sequence> InOrder(std::string name, std::initializer_list<Step> steps);

private:
    void OnSequenceEnded();

    std::shared_ptr<Sequence> _sequence;
};

}  // namespace Veskar::Game
